#pragma once
#include "engine/effects/curve.h"

// The settings of particles: each particle has a share of its own, from 0 to 1, which decides between two bounds.
namespace Tillory {

enum class MinMaxCurveMode { Constant, Curve, TwoCurves, TwoConstants };

// A number. In content: 2, (1 3) for between two, {0=0 0.5=1 1=0} for one that changes, or [two of these].
struct MinMaxCurve {
  MinMaxCurveMode mode = MinMaxCurveMode::Constant;
  float curveMultiplier = 1;
  Optional<AnimationCurve> curveMax, curveMin;
  float constantMax = 0, constantMin = 0;
  // Second names of the upper ones.
  [[property(constant, Constant, SetConstant)]] float Constant() const { return constantMax; }
  [[property(curve, Curve, SetCurve)]] const Optional<AnimationCurve>& Curve() const { return curveMax; }

  MinMaxCurve() = default;
  MinMaxCurve(float constant) : constantMax(constant), constantMin(constant) {}
  MinMaxCurve(float from, float to) : mode(MinMaxCurveMode::TwoConstants), constantMax(to), constantMin(from) {}
  MinMaxCurve(const AnimationCurve& curve) : mode(MinMaxCurveMode::Curve), curveMax(curve) {}

  const MinMaxCurve& Itself() const { return *this; }
  void SetItself(const MinMaxCurve& value) { *this = value; }
  void SetConstant(float value) { constantMax = value; }
  void SetCurve(const Optional<AnimationCurve>& value) { curveMax = value; }
  // Of whatever it is: writing it makes both bounds larger or smaller.
  float Multiplier() const { return HasCurves() ? curveMultiplier : constantMax; }
  void SetMultiplier(float value);

  bool HasCurves() const { return mode == MinMaxCurveMode::Curve || mode == MinMaxCurveMode::TwoCurves; }
  bool Is(float constant) const { return mode == MinMaxCurveMode::Constant && constantMax == constant; }
  float At(float time, float share) const;
};

enum class MinMaxGradientMode { Color, Gradient, TwoColors, TwoGradients, RandomColor };

// A colour. In content: white, [red blue] for one of several, {0=white 1=clear} for one that changes.
struct MinMaxGradient {
  MinMaxGradientMode mode = MinMaxGradientMode::Color;  // a random colour is one of those of the upper gradient
  Optional<Gradient> gradientMax, gradientMin;
  Color colorMax, colorMin;
  [[property(color, UpperColor, SetUpperColor)]] const Color& UpperColor() const { return colorMax; }
  [[property(gradient, UpperGradient, SetUpperGradient)]] const Optional<Gradient>& UpperGradient() const {
    return gradientMax;
  }

  MinMaxGradient() = default;
  MinMaxGradient(const Color& color) : colorMax(color), colorMin(color) {}
  MinMaxGradient(const Color& from, const Color& to)
      : mode(MinMaxGradientMode::TwoColors), colorMax(to), colorMin(from) {}

  void SetUpperColor(const Color& value) { colorMax = value; }
  void SetUpperGradient(const Optional<Gradient>& value) { gradientMax = value; }
  Color At(float time, float share) const;
};

}
