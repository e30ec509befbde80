/*
 * Draws a drink as a four-cornered mesh and tilts its surface while the glass is dragged. Drag and
 * release events start YShakeGlass, which moves shake towards a goal and redraws at each step.
 */
#include "extensions/food/glass.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

void TYEGlass::OnCreated() {
  DrawWater();
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnPointerHold.Add(*this, &TYEGlass::HandleDrag);
  toy->OnPointerUp.Add(*this, &TYEGlass::HandleUp);
}

// It may have been saved, or packed away, before it had settled.
void TYEGlass::OnEnabled() {
  if (shake != 0) HandleUp();
}

void TYEGlass::OnDestroyed() {
  if (mesh) Mesh::Release(mesh);
}

void TYEGlass::DrawWater() {
  if (!mesh) {
    filter->mesh = mesh = Mesh::Create();
    // The corners are bottom left, bottom right, top left, top right; both triangles share the
    // edge from 1 to 2.
    mesh->triangles = {0, 2, 1, 2, 3, 1};
    mesh->uv = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
  }
  Vector3 lbot{-widthBottom, heightBot, 0}, ltop{-widthTop, heightTop - shake, 0};
  Vector3 rbot{widthBottom, heightBot, 0}, rtop{widthTop, heightTop + shake, 0};
  // The surface slides along the sides, so the tilt shrinks with it: shake 0.08 at scale 0.3 lifts
  // the right end by 0.024.
  mesh->vertices = {lbot, rbot, Lerp(lbot, ltop, Clamp01(scale)), Lerp(rbot, rtop, Clamp01(scale))};
  mesh->colors.assign(4, Color32(color));
  meshrender->sortingOrder = sprite->sortingOrder;
  meshrender->SetSortingLayerID(sprite->SortingLayerID());
}

void TYEGlass::HandleDrag() {
  float x = WorldPositionX();
  auto before = std::exchange(lastpos, x);
  if (!before) return;
  if (x == *before) return HandleUp();
  // Moving right gives a negative shake, which raises the left end: the drink lags behind.
  StartRoutine(YShakeGlass(x > *before ? -0.08f : 0.08f));
}

void TYEGlass::HandleUp() {
  // Sways still running would write shake against the settling one.
  StopAllRoutines();
  StartRoutine(YShakeGlass(0));
}

Routine TYEGlass::YShakeGlass(float newShake) {
  co_await Over(0.2f, [this, newShake, old = shake](float share) {
    shake = Lerp(old, newShake, share);
    DrawWater();
  });
}

}
