#pragma once
#include <cstdint>

namespace Tillory::Core {

enum class CharacterBodyType : int32_t { Adult, Teenager, Child, Baby };
enum class CharacterGender : int32_t { Male, Female };
enum class CharState : int32_t { Standing, Sitting, Sleeping, None };

}
