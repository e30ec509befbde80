/*
 * Flies a tapped toy once or more around an ellipse and then lets it drop. OnTapped frees it from
 * its parent and from physics, and MakingACircle moves it frame by frame until enough half loops
 * are done. While isLooping is set, BreakOff can end the flight early, for instance when the toy
 * is grabbed or disabled; saving also puts it back on its parent.
 */
#include "extensions/toys/airplane.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"

namespace Tillory::Extensions {

void TYEAirplane::OnStarted() {
  if (!Needs(Draggable(), "its toy")) return;
  Draggable()->OnPointerDown.Add(*this, &TYEAirplane::BreakOff);
  Draggable()->OnBeforeSocketReceieve.Add(*this, &TYEAirplane::BreakOff);
  Draggable()->OnDestroyEvent.Add(*this, &TYEAirplane::BreakOff);
}

void TYEAirplane::OnTapped(TYDraggableObject& toy) {
  // A plane that is already flying, sits in a socket or is tilted at all ignores the tap.
  if (isLooping || GetComponentAbove<TYSocket>() || transform.LocalEulerAngles() != Vector3()) return;
  isLooping = true;
  start = WorldPosition();
  saveParent = transform.Parent();
  toy.StopFalling();
  toy.SetCurrentPlacementParent(nullptr);
  toy.Physics()->SetKinematic(true);
  TYUtilities::FreeTransform(toy);
  toy.UpdateSorting(0, SpriteLayer::S_DRAGGABLE);
  SetCollider(false);
  PlaySound(planeSound, 1);
  StartRoutine(MakingACircle());
}

// An ellipse with its lowest point at the start, clockwise.
Routine TYEAirplane::MakingACircle() {
  const Vector2 centre = start + Vector2{0, 1.5f};
  // Just short of 3π/2 (about 4.712), where the sine is -1: the offset from the centre is about
  // (0.05, -1.5), which is almost exactly the start.
  float angle = 4.7f;
  auto advance = [&] {
    angle += Clock::FrameSeconds();
    return Vector2{-4 * std::cos(angle), 1.5f * std::sin(angle)};
  };
  Vector2 before = centre, next = advance();
  for (int flips = 0;;) {
    Vector2 here = centre + next, step = here - before;
    SetWorldPosition(here);
    float aside = std::abs(here.x - start.x);
    if (aside > 0.2f) transform.SetLocalAngle(std::atan2(step.y, step.x) * radiansToDegrees + 180);
    float lastY = std::exchange(next, advance()).y;
    // Counts each crossing of the centre's height. With 2 flips, one falls on the way up and one
    // on the way down, and the flight then ends within 0.06 of the start.
    flips += lastY * next.y < 0;
    before = here;
    if (flips >= numberOfFlips && aside < 0.06f) break;
    co_await NextFrame();
  }
  transform.SetParent(saveParent);
  SetLocalPositionX(LocalPositionX() + 0.1f);
  Level();
  Draggable()->BeginDrop();
}

void TYEAirplane::OnBeforeSave() {
  if (!isLooping) return;
  BreakOff();
  if (!Draggable()->Physics()->PlacementHit()) SetWorldPosition(start);  // the loop reaches beyond the room
  transform.SetParent(saveParent);
  Draggable()->BeginDrop();
}

void TYEAirplane::BreakOff() {
  if (!isLooping) return;
  StopAllRoutines();
  Level();
}

void TYEAirplane::Level() {
  isLooping = false;
  transform.SetLocalAngle(0);
  SetCollider(true);
}

}
