/*
 * Moves a disc in and out of a player's socket, with the disc's own collider as the only record of
 * where it is: switched off means inside. The slides share one tween name, so that Release can
 * stop whichever of them is running.
 */
#include "locations/apartment/disc_slot.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Apartment::DiscSlot {

constexpr const char* slideName = "disc slide";

static void Slide(TYDraggableObject& disc, const Vector3& place, TweenSettings how) {
  how.value = place;
  how.islocal = true;
  how.name = slideName;
  Tween::MoveTo(disc.object, how);
}

bool ThrowsOut(TYSocket& slot, TYDraggableObject& toy) {
  if (toy.object.name.find("CD") != std::string::npos) return false;
  slot.Discard(toy);
  return true;
}

bool Takes(TYSocket& slot, TYDraggableObject& disc, const Vector3& inside, const Vector3& outside) {
  auto grip = disc.Physics()->DraggableCollider();
  // Without a receive sound the disc isn't new, so it is placed at once instead of sliding in
  // again.
  if (!slot.IsPlayingSoundThisReceive()) {
    bool isInside = grip && !grip->IsEnabled();
    disc.SetLocalPosition(isInside ? inside : outside);
    return isInside;
  }
  Slide(disc, inside, {.time = 1.5f});
  if (grip) grip->SetEnabled(false);
  return true;
}

void SlideOut(TYDraggableObject& disc, const Vector3& outside, TweenSettings how) {
  how.easetype = Ease::linear;
  Slide(disc, outside, std::move(how));
}

void Unlock(TYDraggableObject& disc) {
  if (auto grip = disc.Physics()->DraggableCollider()) grip->SetEnabled(true);
}

void Release(TYDraggableObject& disc) {
  // The slide works in local space, so if it ran on it would drag the disc about after it has left
  // the socket.
  Tween::Stop(disc.object, {.name = slideName});
  Unlock(disc);
}

}
