#include "map/gps_map_car_parts.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/body.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// ---- Doors

void GPSMapCarDoor::OnCreated() {
  clickObjectAnimation->onEndAnimReached.Add(*this, &GPSMapCarDoor::EndAnim);
  clickObjectAnimation->onStartAnimReached.Add(*this, &GPSMapCarDoor::StartAnim);
}

void GPSMapCarDoor::Simulate(bool simulated) {
  for (auto& body : colliders) {
    if (body) body->SetSimulated(simulated);
  }
}

void GPSMapCarSlidingDoor::OnCreated() { clickable->OnPointerDown.Add(*this, &GPSMapCarSlidingDoor::PointerDown); }

void GPSMapCarSlidingDoor::PointerDown() {
  PlaySound(isOpen ? close : open);
  Slide(!isOpen);
}

void GPSMapCarSlidingDoor::Slide(bool opens) {
  isOpen = opens;
  target = opens ? openedPosition : closedPosition;
  if (socketRigidbody) socketRigidbody->SetSimulated(opens);
}

void GPSMapCarSlidingDoor::OnFrame() {
  if (target == Vector2()) return;
  Vector2 place = TYUtilities::MoveTowards(transform.LocalPosition(), target, speed * Clock::FrameSeconds());
  if (Distance(place, target) < 0.01f) place = std::exchange(target, {});
  transform.SetLocalPosition({place, transform.LocalPosition().z});
}

// ---- Siren

void GPSMapCarSiren::OnCreated() {
  clickable->OnPointerDown.Add(*this, &GPSMapCarSiren::PointerDown);
  if (isOpen) CallLater("Next", speed);
}

void GPSMapCarSiren::PointerDown() {
  isOpen = !isOpen;
  if (isOpen) {
    loop.Play();
    CallLater("Next", speed);
  } else {
    loop.Stop();
    CancelCalls("Next");
    ShowLight(-1);
  }
}

void GPSMapCarSiren::Next() {
  CallLater("Next", speed);
  ShowLight(index);
  if (++index == objects.size()) index = 0;
}

void GPSMapCarSiren::ShowLight(int shown) {
  for (int i = 0; i < std::ssize(objects); ++i) {
    if (objects[i]) objects[i]->SetActive(i == shown);
  }
}

// ---- Bench

void GPSMapCarSocketOffseter::OnCreated() {
  socket->OnReceivedObject.Add(*this, &GPSMapCarSocketOffseter::SocketRecivied);
  socket->OnRemovedObject.Add(*this, &GPSMapCarSocketOffseter::SocketRemoved);
}

void GPSMapCarSocketOffseter::MoveUp(TYDraggableObject& toy, bool isSeated) {
  auto seated = socket->Toys();
  for (size_t i = 0; i < seated.size(); ++i)
    seated[i]->SetLocalPositionX(offsetPerItem * static_cast<float>(seated.size() - 1 - i));
  if (auto character = toy.GetComponent<Extensions::TYECharacterController>()) character->addToMenu = !isSeated;
}

}
