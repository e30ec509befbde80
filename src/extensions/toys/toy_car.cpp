/*
 * Lets a toy car roll to the right after it is set down, with sound and turning wheels until it
 * arrives or is halted. Both ground events end in HandleDrop, which halts an earlier drive, works
 * out where to stop and starts the routine.
 */
#include "extensions/toys/toy_car.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/motion/rolling.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Extensions {

void TYEToyCar::OnGroundDroped(TYDraggableObject& toy, const Contact& contact) {
  // With dropHeight at -3, ground at -3.1 counts as set down, but ground at -3.2 is a fall, and
  // the car stays put.
  bool wasSetDown = std::abs(contact.otherObject->transform.Position().y - dropHeight) <= 0.15f;
  if (wasSetDown && !toy.HoldingSocket()) HandleDrop(*contact.other);
}

void TYEToyCar::HandleDrop(Collider& ground) {
  Halt();
  if (ground.object.Layer() != PhysicsLayer::L_FLOOR()) return;
  float end = RightEndOfFloor(ground, WorldPosition());
  // The nearer limit wins: a floor that ends at 12 in a room that ends at 9 gives 9.
  if (auto* room = TYCameraManager::Instance()->CurrentRoom()) end = std::min(end, room->rightLimit);
  auto box = Draggable()->Physics()->DraggableCollider().As<BoxCollider>();
  float offsetX = box ? box->Size().x / 2 - box->Offset().x : 0;
  StartRoutine(YMoveCar(end - offsetX));
}

Routine TYEToyCar::YMoveCar(float x) {
  ac.KeepPlaying();
  if (anim) anim->PlayTheAnimation();
  co_await RollTo(*Draggable(), x, 2);
  StopAnimation();
}

void TYEToyCar::StopAnimation() {
  ac.Stop();
  Rewind(anim);
}

void TYEToyCar::Halt() {
  // A stopped YMoveCar never reaches its own StopAnimation, so Halt makes that call itself.
  StopAllRoutines();
  StopAnimation();
}

}
