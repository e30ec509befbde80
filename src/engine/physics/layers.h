#pragma once
#include <initializer_list>
#include <string_view>

#include "engine/math.h"

// What scene objects are sorted into: queries look for some layers only, and not all of them bump into each other.
// Saves hold the numbers, so the table never changes.
namespace Tillory {

struct Layers {
  static constexpr LayerMask all{-1};

  // The number of a layer; an unknown name is logged and gives -1.
  static int Find(std::string_view name);
  static std::string_view Name(int layer);  // empty for those that are known by number only
  static LayerMask Mask(std::initializer_list<std::string_view> names);
  static LayerMask Mask(std::string_view name) { return Mask({name}); }
  static LayerMask Mask(int layer) { return {static_cast<int32_t>(1u << layer)}; }

  // Whether things of two layers can touch, solid ones and triggers alike. Queries don't ask this. Toys, all on
  // "L_INTERACTIVE", neither push nor notice each other: what is to notice them, such as the tip of a tool or a belt,
  // lies on another layer.
  static bool Meet(int a, int b) { return MeetingWith(a).Has(b); }
  static LayerMask MeetingWith(int layer);
  static void SetMeet(int a, int b, bool meet);
};

}
