/*
 * Moves a toy on wheels sideways, frame by frame, after it has been put down. Turn notes the
 * direction during the drag, and Start then runs a routine that calls Step until Step finds the
 * ride over or Stop ends it. Movement and sound end together on both ways.
 */
#include "extensions/characters/rolling.h"

#include <functional>

#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

bool Rolling::Turn() {
  Vector2 position = wheels.transform.Position();
  // A short move leaves previousPosition as it was, so slow drags add up: after steps of 0.04, the
  // third one counts with 0.12.
  if (Distance(position, previousPosition) < 0.1f) return false;
  goingLeft = position.x < previousPosition.x;
  previousPosition = position;
  return true;
}

static Routine RollOn(std::function<bool()> step) {
  while (step()) co_await NextFrame();
}

void Rolling::Start(Collider& floor, const Ride& ride) {
  if (IsRolling() || !wheels.object.IsActive() || ride.rollDistance * ride.speed <= 0) return;
  // The routine ends with the component that this is a member of.
  moving = wheels.StartRoutine(RollOn(
      [this, floor = Ref(floor), ride, handovers = ride.moved->Handovers()] { return Step(floor, ride, handovers); }));
}

void Rolling::Stop() {
  wheels.StopRoutine(std::exchange(moving, {}));
  sound.Stop();
}

bool Rolling::Step(const Ref<Collider>& floor, const Ride& ride, int handovers) {
  auto& toy = ride.moved;
  // Handovers was read at the start; another count now means that the toy has changed hands, and
  // the ride must not pull it away.
  if (!toy || toy->Handovers() != handovers || !HasRoom(floor, ride)) return sound.Stop(), false;
  sound.KeepPlaying();
  // With a distance of 3 and a speed of 2, a frame of 0.02 seconds gives 0.12. The clamp keeps a
  // long frame to one rollDistance.
  float step = ride.rollDistance * Clamp01(Clock::FrameSeconds() * ride.speed);
  toy->SetWorldPosition(toy->WorldPosition() + Vector2{goingLeft ? -step : step, 0});
  return true;
}

bool Rolling::HasRoom(const Ref<Collider>& floor, const Ride& ride) const {
  if (!floor || !ride.rider) return false;
  Vector2 position = wheels.transform.Position();
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  if (ride.stopsAtRightLimit && room && room->rightLimit <= position.x) return false;
  const Camera& camera = *TYGameManager::Instance()->gameCamera;
  float x = ride.rider->transform.Position().x, margin = 2 * ride.cameraLimitOffset;
  if (x < camera.ViewportToWorld({0, 0}).x + margin || x > camera.ViewportToWorld({1, 0}).x - margin) return false;

  if (floor.As<PolygonCollider>()) return floor->Contains(position);
  if (!floor.As<EdgeCollider>()) return false;
  // A line that ends at 5, with an offset of 0.2, lets it roll right while it is short of 4.8.
  return goingLeft ? floor->Bounds().Min().x < position.x - ride.stoppingOffset
                   : floor->Bounds().Max().x > position.x + ride.stoppingOffset;
}

}
