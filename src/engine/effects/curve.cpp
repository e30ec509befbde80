/*
 * Evaluates curves and colour gradients at a time. A curve first brings a time outside its keys
 * back among them by its wrap modes, then finds the two keys around it and blends them by their
 * values and slopes. Gradients look up colour and alpha separately, each in its own list of keys.
 */
#include "engine/effects/curve.h"

namespace Tillory {

AnimationCurve AnimationCurve::Through(const std::vector<Vector2>& points) {
  AnimationCurve curve;
  auto slope = [&](size_t i) {
    Vector2 step = points[i + 1] - points[i];
    // Points at the same x would divide by zero, so they count as level.
    return step.x > 0 ? step.y / step.x : 0;
  };
  for (size_t i = 0; i < points.size(); ++i) {
    // The first and last points lack a neighbour, whose slope counts as 0, so the curve is level
    // there. Between them, slopes of 1 and 3 give 2 * 1 * 3 / 4 = 1.5.
    float before = i > 0 ? slope(i - 1) : 0, after = i + 1 < points.size() ? slope(i) : 0;
    // Level at its turns, and elsewhere never so steep that it would swing beyond a point.
    float tangent = before * after <= 0 ? 0 : 2 * before * after / (before + after);
    // Two points make a straight line; otherwise both ends would be level.
    if (points.size() == 2) tangent = slope(0);
    curve.keys.push_back({points[i].x, points[i].y, tangent, tangent});
  }
  return curve;
}

// The time within the keys that a time beyond them stands for.
static float WrapTime(float time, float first, float last, WrapMode mode) {
  float length = last - first;
  if ((mode != WrapMode::Loop && mode != WrapMode::PingPong) || length <= 0) return Clamp(time, first, last);
  // With keys from 0 to 2, time 3.5 is 1.75 rounds, so the share is 0.75: Loop gives 1.5, and
  // PingPong, backwards in odd rounds, gives 0.5. Floor keeps the share from 0 to 1 for negative
  // rounds too.
  float rounds = (time - first) / length, round = std::floor(rounds), share = rounds - round;
  bool isBackwards = mode == WrapMode::PingPong && std::fmod(std::abs(round), 2.f) == 1;
  return first + length * (isBackwards ? 1 - share : share);
}

float AnimationCurve::At(float time) const {
  if (keys.empty()) return 0;
  const Keyframe &first = keys.front(), &last = keys.back();
  if (time < first.time) time = WrapTime(time, first.time, last.time, preWrapMode);
  if (time > last.time) time = WrapTime(time, first.time, last.time, postWrapMode);
  const Keyframe* next = keys.data();
  while (next != &last && next->time < time) ++next;
  // Past this line the time lies strictly between two keys, so the length below is above zero.
  if (next == keys.data() || next->time <= time) return next->value;
  const Keyframe& from = next[-1];
  if (!std::isfinite(from.outTangent) || !std::isfinite(next->inTangent)) return from.value;
  float length = next->time - from.time, t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
  // A cubic Hermite curve; the slopes are multiplied by the length because t runs from 0 to 1.
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.outTangent +
         (3 * t2 - 2 * t3) * next->value + (t3 - t2) * length * next->inTangent;
}

// The keys around a time, and how far it is from the first to the second.
template <class Key>
static std::tuple<const Key&, const Key&, float> FindKeys(const std::vector<Key>& keys, float time, GradientMode mode) {
  // Needs at least one key, which the callers check.
  const Key *next = keys.data(), *last = &keys.back();
  while (next != last && next->time < time) ++next;
  if (next == keys.data() || next->time <= time || mode == GradientMode::Fixed) return {*next, *next, 0};
  return {next[-1], *next, (time - next[-1].time) / (next->time - next[-1].time)};
}

Color Gradient::At(float time) const {
  Color color;
  if (!colorKeys.empty()) {
    auto [from, to, share] = FindKeys(colorKeys, time, mode);
    color = Lerp(from.color, to.color, share);
    if (alphaKeys.empty() && color.a > 0 && from.color.a != to.color.a) {
      // What fades away keeps its colour, whatever colour "clear" has.
      Color mixed = Lerp(from.color, to.color, share * to.color.a / color.a);
      color = mixed.WithAlpha(color.a);
    }
  }
  if (!alphaKeys.empty()) {
    auto [from, to, share] = FindKeys(alphaKeys, time, mode);
    color.a = Lerp(from.alpha, to.alpha, share);
  }
  return color;
}

}
