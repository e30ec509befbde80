/*
 * Four effects that are worked out anew in each frame. The rope sets the points of a line, the
 * drink and the vanishing sprite feed shader values, and the banner bends its own mesh. Banner
 * builds that mesh at the start, changes only heights and colours afterwards, and releases it when
 * destroyed.
 */
#include "tests/props/effects_props.h"

#include "engine/drawing/material.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/line_renderer.h"
#include "engine/effects/mesh_renderer.h"

namespace Tillory::Test {

void Rope::OnLateFrame() {
  auto line = GetComponent<LineRenderer>();
  constexpr int last = 14;
  line->SetPositionCount(last + 1);
  Vector3 begin = from->transform.Position(), end = to->transform.Position();
  for (int i = 0; i <= last; ++i) {
    float share = static_cast<float>(i) / last;
    // The factor 4 * share * (1 - share) is 0 at both ends and 1 in the middle, so the lowest
    // point of a level rope hangs exactly sag below the straight line.
    line->SetPosition(i, Lerp(begin, end, share) - Vector3{0, 4 * sag * share * (1 - share)});
  }
}

void Drink::OnLateFrame() {
  // Moves by at most 0.02 a frame: a sip from 1 to 0.75 takes 13 frames to show.
  shown += Clamp(level - shown, -0.02f, 0.02f);
  auto& values = GetComponent<SpriteRenderer>()->Values();
  values.Set("_Angle", transform.Angle() * degreesToRadians);
  values.Set("_Cutoff", shown);
  values.Set("_Radian", 15);
}

void Vanishing::OnFrame() {
  float wave = std::sin(static_cast<float>(Clock::Now()) * 2);
  // Brings the sine from -1..1 to 0..1.
  GetComponent<SpriteRenderer>()->OwnMaterial().Set("_Cutoff", wave * 0.5f + 0.5f);
}

static constexpr int flagColumns = 16;

void Banner::OnStarted() {
  cloth = Mesh::Create("flag");
  for (int i = 0; i <= flagColumns; ++i) {
    float share = static_cast<float>(i) / flagColumns;
    for (float high : {0.f, 1.f}) {
      cloth->vertices.push_back({share * 2, high * 1.2f});
      cloth->uv.push_back({share, high});
    }
    // The last column has no neighbour: 17 columns make 16 quads.
    if (i == flagColumns) break;
    // Column i owns vertices 2i (low) and 2i + 1 (high), an order that OnLateFrame relies on.
    // Column 0 gives the triangles 0, 1, 3 and 0, 3, 2.
    for (int corner : {0, 1, 3, 0, 3, 2}) cloth->triangles.push_back(2 * i + corner);
  }
  GetComponent<MeshFilter>()->mesh = cloth;
}

// Its folds run towards the free end, darker where they turn away.
void Banner::OnLateFrame() {
  if (!cloth) return;
  cloth->colors.clear();
  for (int i = 0; i <= flagColumns; ++i) {
    float share = static_cast<float>(i) / flagColumns, wave = share * 9 - static_cast<float>(Clock::Now()) * 6;
    for (int high = 0; high < 2; ++high) {
      // Multiplying by share keeps the edge at the pole still and lets the free end move by 0.14.
      cloth->vertices[static_cast<size_t>(2 * i + high)].y =
          static_cast<float>(high) * 1.2f + std::sin(wave) * 0.14f * share;
      float light = 1 - 0.18f * share * (std::cos(wave) < 0 ? 1 : 0);
      cloth->colors.push_back(Color{light, light, light});
    }
  }
}

void Banner::OnDestroyed() { Mesh::Release(cloth); }

}
