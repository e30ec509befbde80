/*
 * Turns a list of points into a ribbon with width, colour and texture position at each point, and
 * draws it. Width and colour are looked up by the share of the whole length that lies before a
 * point, while the texture mode decides how the texture runs along.
 */
#include "engine/effects/line_renderer.h"

#include "engine/drawing/material.h"
#include "engine/drawing/paint.h"
#include "engine/effects/ribbon.h"

namespace Tillory {

void LineRenderer::SetPosition(int index, const Vector3& position) {
  if (index < 0 || static_cast<size_t>(index) >= positions.size())
    return LogWarning(*this, ": the line has no point ", index);
  positions[static_cast<size_t>(index)] = position;
}

// The curve holds the real widths, so the multiplier must go back to 1 or it would scale them.
void LineRenderer::SetWidths(float start, float end) {
  widthCurve = AnimationCurve::Through({{0, start}, {1, end}});
  widthMultiplier = 1;
}

void LineRenderer::SetColors(const Color& start, const Color& end) {
  // The alphas get keys of their own, so alpha is blended apart from the colour.
  colorGradient = Gradient{{{start, 0}, {end, 1}}, {{start.a, 0}, {end.a, 1}}, GradientMode::Blend};
}

Ref<Material>* LineRenderer::MaterialPlace() {
  // Makes an empty first place if there is none. The pointer leads into the list and is invalid
  // once that is resized beyond its capacity.
  if (sharedMaterials.empty()) sharedMaterials.resize(1);
  return &sharedMaterials[0];
}

Bounds LineRenderer::Bounds() const {
  if (positions.empty()) return {transform.Position(), {}};
  float half = 0;
  if (widthCurve) {
    for (auto& key : widthCurve->keys) half = std::max(half, std::abs(key.value * widthMultiplier));
  } else {
    // Without a curve the multiplier alone is the width.
    half = std::abs(widthMultiplier);
  }
  Vector3 reach{half, half};  // the corners of its turns reach out as far as this
  Tillory::Bounds box{Place(positions[0]), {}};
  for (auto& position : positions) box.Encapsulate(Place(position));
  return Tillory::Bounds::MinMax(box.Min() - reach, box.Max() + reach);
}

std::vector<Vector2> LineRenderer::FindWay() const {
  std::vector<Vector2> way;
  for (auto& position : positions) way.push_back(Place(position));
  return way;
}

void LineRenderer::Draw(Painter& painter) const {
  const std::vector<Vector2> way = FindWay();
  // One point makes no line, and the number of segments below must not be zero.
  if (way.size() < 2) return;
  Paint paint(painter, *this, sharedMaterials.empty() ? nullptr : sharedMaterials[0].Get(), nullptr);
  std::vector<float> lengths{0};  // up to each point
  for (size_t i = 1; i < way.size(); ++i) lengths.push_back(lengths.back() + Distance(way[i], way[i - 1]));
  // Points that all lie in one place have no length; the minimum avoids dividing by zero.
  const float whole = std::max(lengths.back(), 1e-6f);
  // How long its texture is when it is as wide as the line.
  float tile = std::max(std::abs(WidthAt(0)), 1e-3f);
  if (paint.texture) tile *= static_cast<float>(paint.texture->Width()) / static_cast<float>(paint.texture->Height());

  Ribbon ribbon;
  ribbon.isClosed = loop;
  ribbon.corners = Clamp(numCornerVertices, 0, 30);
  ribbon.caps = Clamp(numCapVertices, 0, 30);
  for (size_t i = 0; i < way.size(); ++i) {
    auto segment = static_cast<float>(i), segments = static_cast<float>(way.size() - 1);
    // For three points at lengths 0, 1 and 4, the middle one has the share 0.25. That is its place
    // in the texture too, unless a mode below changes it: DistributePerSegment gives 0.5,
    // RepeatPerSegment 1.
    float share = lengths[i] / whole, along = share;
    if (textureMode == LineTextureMode::Tile) along = lengths[i] / tile;
    if (textureMode == LineTextureMode::DistributePerSegment) along = segment / segments;
    if (textureMode == LineTextureMode::RepeatPerSegment) along = segment;
    ribbon.points.push_back({way[i], std::abs(WidthAt(share)), paint.Mix(ColorAt(share)), along});
  }
  ribbon.Draw(painter, paint);
}

}
