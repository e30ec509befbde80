/*
 * Writes out the short forms of curves and gradients as the full records they stand for.
 * ExpandShortValue chooses by the class of the member and the kind of the value; ExpandCurve and
 * ExpandGradient do the work for a single curve or gradient. The results are TextValues again,
 * made with the line of the short one, so a later fault can still point to it.
 */
#include "tools/bake/effect_text.h"

#include "engine/effects/particle_values.h"
#include "tools/bake/check.h"

namespace Tillory {

// Tells {0=0 1=1} from a record written whole, such as {keys=...}. Only the first name is tried;
// ReadTime refuses a later one that is no number.
static bool HasTimes(const TextValue& value) {
  double time;
  return value.kind == TextValue::Record && !value.fields.empty() && ReadNumber(value.fields[0].name, time);
}

// Times may not go back, so each is held against the one before it.
static float ReadTime(const TextField& field, float last) {
  double time;
  if (!ReadNumber(field.name, time)) throw ContentFault(field.value.line, Text(field.name, " should be a time"));
  if (time < last) throw ContentFault(field.value.line, Text("the time ", field.name, " comes too late"));
  return static_cast<float>(time);
}

// {0=0 0.2=1 1=0}
static TextValue ExpandCurve(const TextValue& value) {
  std::vector<Vector2> points;
  for (auto& field : value.fields) {
    double height = 0;
    if (!ReadNumber(field.value.text, height)) throw ContentFault(field.value.line, "a curve has numbers only");
    // The first time is held against -1e9, so a curve may begin before 0.
    points.push_back({ReadTime(field, points.empty() ? -1e9f : points.back().x), static_cast<float>(height)});
  }
  std::vector<TextValue> keys;
  // The text gives only points; the tangents come from Through. The numbers are written as words
  // again, so the keys look like any record in a text.
  for (auto& key : AnimationCurve::Through(points).keys) {
    auto number = [&](float number) { return WordValue(value.line, Text(number)); };
    keys.push_back(RecordValue(value.line, {{"time", number(key.time)},
                                            {"value", number(key.value)},
                                            {"inTangent", number(key.inTangent)},
                                            {"outTangent", number(key.outTangent)}}));
  }
  return RecordValue(value.line, {{"keys", ListValue(value.line, std::move(keys))}});
}

// {0=white 1=clear}, or [red blue] for steps of one length.
static TextValue ExpandGradient(const TextValue& value) {
  std::vector<TextValue> keys;
  auto add = [&](const TextValue& color, float time) {
    keys.push_back(RecordValue(color.line, {{"color", color}, {"time", WordValue(color.line, Text(time))}}));
  };
  // Unlike a curve, a gradient can't begin before 0.
  float last = 0;
  for (auto& field : value.fields) add(field.value, last = ReadTime(field, last));
  // A step's key stands at its end: [red blue] gives red the time 0.5 and blue the time 1. The
  // mode Fixed then keeps each colour up to its key, where times from a record are blended.
  for (size_t i = 0; i < value.items.size(); ++i)
    add(value.items[i], static_cast<float>(i + 1) / static_cast<float>(value.items.size()));
  return RecordValue(value.line, {{"colorKeys", ListValue(value.line, std::move(keys))},
                                  {"mode", WordValue(value.line, value.items.empty() ? "Blend" : "Fixed")}});
}

// Unfolds one level only. {0=0 1=1} for a MinMaxCurve becomes {curveMax={0=0 1=1} mode=Curve}, and
// the inner value stays short until it is expanded as an AnimationCurve. A kind or length that
// fits no form, such as three numbers for a MinMaxCurve, gives nullopt.
std::optional<TextValue> ExpandShortValue(const ClassInfo& type, const TextValue& value) {
  auto whole = [&](const char* mode, std::vector<TextField> fields) {
    fields.push_back({"mode", WordValue(value.line, mode)});
    return RecordValue(value.line, std::move(fields));
  };
  if (&type == &ClassInfo::Of<AnimationCurve>() && HasTimes(value)) return ExpandCurve(value);
  if (&type == &ClassInfo::Of<Gradient>() && (HasTimes(value) || value.kind == TextValue::List))
    return ExpandGradient(value);
  bool isPair = value.items.size() == 2;
  if (&type == &ClassInfo::Of<MinMaxCurve>()) {
    // One number fills both ends: 2 becomes constantMax=2 and constantMin=2. For a pair the lower
    // end is written first, so (1 3) has the minimum 1 and the maximum 3.
    if (value.kind == TextValue::Word) return whole("Constant", {{"constantMax", value}, {"constantMin", value}});
    if (value.kind == TextValue::Numbers && isPair)
      return whole("TwoConstants", {{"constantMin", value.items[0]}, {"constantMax", value.items[1]}});
    if (value.kind == TextValue::List && isPair)
      return whole("TwoCurves", {{"curveMin", value.items[0]}, {"curveMax", value.items[1]}});
    if (HasTimes(value)) return whole("Curve", {{"curveMax", value}});
  }
  if (&type == &ClassInfo::Of<MinMaxGradient>()) {
    // Four numbers are one colour, but two are a pair of colours, so the length must be looked at
    // as well as the kind.
    bool isColor = value.kind == TextValue::Word || (value.kind == TextValue::Numbers && value.items.size() == 4);
    if (isColor) return whole("Color", {{"colorMax", value}, {"colorMin", value}});
    if (value.kind == TextValue::Numbers && isPair)
      return whole("TwoColors", {{"colorMin", value.items[0]}, {"colorMax", value.items[1]}});
    if (value.kind == TextValue::List) return whole("RandomColor", {{"gradientMax", value}});
    if (HasTimes(value)) return whole("Gradient", {{"gradientMax", value}});
  }
  return std::nullopt;
}

}
