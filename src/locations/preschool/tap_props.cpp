/*
 * Three small props that share no state. The telephone's voice follows what leaves and enters its
 * cradle. One behaviour turns the pictures of each toy as its spawners hand it out, and another
 * switches spawners on and off with a door.
 */
#include "locations/preschool/tap_props.h"

#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- The telephone

void TYCPreschoolPickUpPhone::OnRemovedObject(TYSocket&, TYDraggableObject&) { voice.Play(); }

void TYCPreschoolPickUpPhone::OnReceivedObject(TYSocket& sender, TYDraggableObject&) {
  voice.Stop();
  // Sets the height of all that lies in the cradle, not just of the newcomer.
  for (auto& receiver : sender.Toys()) receiver->transform.SetLocalPosition({0, 0.16f, 0});
}

// ---- Spawners

void TYCPreschoolSetRotationOnSpawn::OnStarted() {
  for (auto& spawner : GetComponentsBelow<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCPreschoolSetRotationOnSpawn::HandleOnSpawn);
}

void TYCPreschoolSetRotationOnSpawn::HandleOnSpawn(Sender, TYDraggableObject& toy) {
  auto sprites = toy.Sprites();
  if (!sprites) return;
  Vector3 angles = sprites->transform.EulerAngles();
  // The angle is in world space: with 30 set, the pictures of a toy turned by 10 lie at 30, not
  // 40. The toy itself isn't turned.
  sprites->transform.SetEulerAngles({angles.x, angles.y, angle});
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::OnStarted() {
  if (Needs(Fill(anim), "the door's pictures")) Switch(!anim->IsOpen());
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::OnPointerDown(Sender, Vector2) { StartRoutine(FollowDoor()); }

// The door may hear of the press before or after this.
Routine TYCPreschoolSpawnOnlyWhenDoorClosed::FollowDoor() {
  co_await EndOfFrame();
  if (!anim) co_return;
  // A closing a moment ago may still have its Enable pending, which would fill the spawners behind
  // an open door.
  CancelCalls("Enable");
  if (anim->IsOpen()) co_return Disable();
  // Waits until all pictures have had their time: five at 0.1 each make half a second.
  CallLater("Enable", anim->frameSpeed * static_cast<float>(anim->objects.size()));
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::Switch(bool enabled) {
  for (auto& each : spawners) {
    if (auto spawner = each.GetTarget<TYSpawnerBase>()) spawner->SetEnabled(enabled);
  }
}

}
