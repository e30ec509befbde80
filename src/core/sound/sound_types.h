#pragma once
#include <cstdint>

namespace Tillory::Core {

// What a thing sounds like when it lands.
enum class GeneralDropSoundClipsType : int32_t {
  Default,
  Glass,
  Heavy,
  Wood,
  Clothes,
  Paper,
  Foods,
  Plastic,
  NecklaceEasymetal,
  Metal,
  None,
  Diamond,
  LightMetal,
  Ball,
  Bandage
};

// What eating or drinking a thing sounds like.
enum class GeneralConsumingSound : uint8_t { Default, Bite, Drink, Custom };

}
