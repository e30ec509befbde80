/*
 * Works out numbers and colours for particles: the time finds the point on a curve or gradient,
 * and the share blends from the lower bound to the upper. The mode decides which of the two
 * arguments count. A missing curve gives 0, a missing gradient a default colour.
 */
#include "engine/effects/particle_values.h"

namespace Tillory {

static float CurveAt(const Optional<AnimationCurve>& curve, float time) { return curve ? curve->At(time) : 0; }
static Color GradientAt(const Optional<Gradient>& gradient, float time) {
  return gradient ? gradient->At(time) : Color();
}

void MinMaxCurve::SetMultiplier(float value) {
  if (HasCurves()) {
    curveMultiplier = value;
    return;
  }
  // Keeps the ratio of the bounds, so it must come before the upper one is overwritten: (1 3) set
  // to 6 becomes (2 6). An upper bound of 0 has no ratio; the lower one then only drops if it
  // would exceed the new value.
  constantMin = constantMax != 0 ? constantMin * (value / constantMax) : std::min(constantMin, value);
  constantMax = value;
}

float MinMaxCurve::At(float time, float share) const {
  switch (mode) {
    case MinMaxCurveMode::Constant:
      return constantMax;
    case MinMaxCurveMode::TwoConstants:
      return Lerp(constantMin, constantMax, share);
    case MinMaxCurveMode::Curve:
      return curveMultiplier * CurveAt(curveMax, time);
    case MinMaxCurveMode::TwoCurves:
      return curveMultiplier * Lerp(CurveAt(curveMin, time), CurveAt(curveMax, time), share);
  }
  return 0;
}

Color MinMaxGradient::At(float time, float share) const {
  switch (mode) {
    case MinMaxGradientMode::Color:
      return colorMax;
    case MinMaxGradientMode::TwoColors:
      return Lerp(colorMin, colorMax, share);
    case MinMaxGradientMode::Gradient:
      return GradientAt(gradientMax, time);
    case MinMaxGradientMode::TwoGradients:
      return Lerp(GradientAt(gradientMin, time), GradientAt(gradientMax, time), share);
    case MinMaxGradientMode::RandomColor:
      // Here the share is the place on the gradient, so time changes nothing.
      return GradientAt(gradientMax, share);
  }
  return {};
}

}
