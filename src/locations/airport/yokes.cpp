/*
 * Turns the handles with a sideways drag and swings them back on release, with the first handle
 * measured for all of them, so there must be at least one.
 */
#include "locations/airport/yokes.h"

#include <cmath>

#include "core/motions.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Airport {

// Brings the angle to between -180 and 180: 350 becomes -10.
static float AngleOf(const SceneObject& handle) { return std::remainder(handle.transform.LocalEulerAngles().z, 360.f); }

void Yoke::Begin(std::vector<Ref<SceneObject>> parts, std::vector<Ref<BoxCollider>> boxes) {
  handles = std::move(parts);
  colliders = std::move(boxes);
  for (auto& handle : handles) RestsHere(handle->transform);
}

void Yoke::OnPointerDrag(Sender, Vector2 position) {
  float way = position.x - std::exchange(previousX, position.x);
  if (way == 0 || std::abs(AngleOf(*handles[0])) > 35) return;
  // Only the direction of the drag counts, not its length: at 90 degrees a second, a frame of 0.02
  // seconds turns 1.8.
  float turn = (way > 0 ? -1 : 1) * TurnSpeed() * Clock::FrameSeconds();
  for (auto& handle : handles) handle->transform.SetLocalEulerAngles({0, 0, AngleOf(*handle) + turn});
}

Routine Yoke::PointerUp() {
  // No new touch until the handles are straight again.
  for (auto& collider : colliders) SwitchOff(*collider);
  float seconds = std::abs(AngleOf(*handles[0])) / std::max(ReturnSpeed(), 1.f);
  for (size_t i = 1; i < handles.size(); ++i) StartRoutine(TurnTo(handles[i], 0, seconds, Ease::easeInOutSine));
  co_await TurnTo(handles[0], 0, seconds, Ease::easeInOutSine);
  for (auto& collider : colliders) SwitchOn(*collider);
}

void TYCAirportPilotHandle::OnStarted() { Begin({object.Handle<SceneObject>()}, {GetComponent<BoxCollider>()}); }

}
