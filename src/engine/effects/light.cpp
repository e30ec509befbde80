/*
 * Draws a light as three discs of the same colour on top of each other, so that the middle, which
 * all of them cover, is brightest. Their radii are shares of the half size that the bounds give,
 * and so follow the range and the scale.
 */
#include "engine/effects/light.h"

#include "engine/drawing/painter.h"

namespace Tillory {

Bounds Light::Bounds() const {
  Vector3 scale = transform.Scale();
  return {transform.Position(), {2 * range * std::abs(scale.x), 2 * range * std::abs(scale.y)}};
}

void Light::Draw(Painter& painter) const {
  const Surface& white = painter.White();
  Vector2 center = transform.Position(), half = Bounds().size / 2;
  const float pixel = 1 / std::max(painter.PixelsPerUnit(), 1e-3f);
  for (float share : {1.f, 0.72f, 0.45f}) {
    // With half of its alpha a colour is added to what is dark, and still seen on what is bright.
    Color32 light = Premultiplied(color.WithAlpha(Clamp01(color.a * intensity * 0.2f)));
    light.a /= 2;
    constexpr int corners = 48;
    // One centre, an inner and an outer ring of 48 corners each, and three triangles for every
    // corner.
    auto disc = painter.Add(white, 2 * corners + 1, 9 * corners);
    disc.vertices[0] = {center, 0, 0, light};
    uint16_t* index = disc.indices;
    for (int i = 0; i < corners; ++i) {
      float angle = 2 * pi * static_cast<float>(i) / corners;
      Vector2 out{std::cos(angle), std::sin(angle)}, rim = center + out * half * share;
      disc.vertices[1 + i] = {rim, 0, 0, light};
      // The outer ring is one pixel further out and transparent, which softens the edge.
      disc.vertices[1 + corners + i] = {rim + out * pixel, 0, 0, {0, 0, 0, 0}};
      // The last corner joins up with the first again.
      int next = (i + 1) % corners, inner = 1 + i, after = 1 + next;
      for (int corner : {0, inner, after, inner, inner + corners, after + corners, inner, after + corners, after})
        *index++ = static_cast<uint16_t>(disc.first + corner);
    }
  }
}

}
