#pragma once
#include <vector>

#include "engine/math.h"
#include "engine/objects/registry.h"

// Values that change over time, or along a length.
namespace Tillory {

struct Keyframe {
  float time = 0, value = 0;
  float inTangent = 0, outTangent = 0;  // slopes; after an infinite one the value stands still until the next key
  int32_t tangentMode = 0;              // only stored
};

// What comes before the first key and after the last one.
enum class WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };

struct AnimationCurve {
  std::vector<Keyframe> keys;  // in order of time
  WrapMode preWrapMode = WrapMode::ClampForever;
  WrapMode postWrapMode = WrapMode::ClampForever;

  // Smooth, and nowhere higher or lower than its points.
  static AnimationCurve Through(const std::vector<Vector2>& points);
  float At(float time) const;
};

struct GradientColorKey {
  Color color;
  float time = 0;  // 0 to 1
};
struct GradientAlphaKey {
  float alpha = 1;
  float time = 0;
};
enum class GradientMode { Blend, Fixed };

struct Gradient {
  std::vector<GradientColorKey> colorKeys;
  std::vector<GradientAlphaKey> alphaKeys;  // without any, the colours' own alpha counts
  GradientMode mode = GradientMode::Blend;  // a fixed one shows each colour up to its key

  Color At(float time) const;
};

}
