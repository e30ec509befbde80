/*
 * Blows up one balloon at a time in a socket and releases it to rise. Both ways in, switching on
 * with a balloon there and a balloon arriving while it is on, lead through BlowBalloon to YBlow,
 * and isRuning keeps a second run out. The filter makes the socket ignore full balloons, so a
 * released one isn't caught again.
 */
#include "locations/hospital/balloon_blower.h"

#include "core/motions.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom {

bool EmptyBalloonFilter::IgnoreThis(TYDraggableObject& toy, Vector2) {
  constexpr int kindOfBalloons = 1;
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  // Full means a scale of exactly (1, 1), the size to which YBlow grows a balloon. A toy without
  // the data, or of another kind, is ignored as well.
  return toy.Scale() == Vector2{1, 1} || !data || data->ints != kindOfBalloons;
}

void TYCAcceptBalloon::OnStarted() { Guard(GetComponent<TYSocket>()); }

// ---- The blower

static void Tell(const TYDraggableObject& balloon, std::string_view event) {
  for (auto& machine : balloon.GetComponents<StateMachine>()) machine->Send(event);
}

// In a hand it is so high above it.
static void SetStringLength(TYDraggableObject& balloon, float length) {
  for (auto& tag : balloon.socketTags) {
    if (tag.socketTag.name == "Default\\CharRightHand" || tag.socketTag.name == "Default\\CharLeftHand")
      tag.offset = {0, length};
  }
}

void TYCBlowBalloon::OnStarted() {
  isOn = false;
  ShowSwitch();
  if (auto spawner = GetComponentBelow<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCBlowBalloon::HandleSpawned);
  Guard(socket);
  button->OnPointerDown.Add(*this, &TYCBlowBalloon::HandleClick);
  socket->OnReceivedObject.Add(*this, &TYCBlowBalloon::HandleRecieve);
}

// It may have been full when it left play.
void TYCBlowBalloon::HandleSpawned(Sender, TYDraggableObject& balloon) {
  Tell(balloon, "isFalse");
  SetStringLength(balloon, 0);
}

void TYCBlowBalloon::HandleClick() {
  // Switching off doesn't break off a balloon that is growing; it keeps the next one from
  // starting.
  isOn = !isOn;
  ShowSwitch();
  if (isOn) BlowBalloon();
}

void TYCBlowBalloon::ShowSwitch() {
  auto animator = button ? button->GetComponentBelow<Animator>() : nullptr;
  if (animator) animator->Play(isOn ? "on" : "off");
}

void TYCBlowBalloon::HandleRecieve() {
  if (isOn) BlowBalloon();
}

void TYCBlowBalloon::BlowBalloon() {
  auto balloon = isRuning || !socket ? nullptr : socket->FirstToy();
  if (balloon) StartRoutine(YBlow(balloon));
}

Routine TYCBlowBalloon::YBlow(Ref<TYDraggableObject> balloon) {
  constexpr float speed = 1.1f, weight = -0.08f, stringLength = 1.5f;
  isRuning = true;
  if (auto collider = socket->Collider()) SwitchOff(*collider);
  balloon->Physics()->SetSimulated(false);
  aud.KeepPlaying();
  Vector2 size = balloon->Scale();
  float rotation = balloon->LocalRotation();
  // The growth takes 1 / 1.1, about 0.91 seconds; a balloon that starts at scale 0.5 is at 0.75
  // halfway.
  bool isFull = co_await Over(balloon, 1 / speed, [=](float share) {
    balloon->SetLocalRotation(LerpAngle(rotation, 0, share));
    balloon->SetScale(Lerp(size, Vector2{1, 1}, share));
  });
  // If the growth was cut short there is nothing to release, but the steps after this block still
  // run: without them the socket would stay shut and isRuning would refuse each later balloon.
  if (isFull && socket) {
    TYPhysics& physics = *balloon->Physics();
    Tell(*balloon, "isTrigger");
    physics.SetSimulated(true);
    // A negative scale turns gravity round, so the balloon rises.
    physics.Rigidbody2D()->SetGravityScale(weight);
    socket->DiscardAll();
    physics.UpdateDragCollider();
    physics.UpdateSupportCollider();
    SetStringLength(*balloon, stringLength);
  }
  if (auto collider = socket ? socket->Collider() : nullptr) SwitchOn(*collider);
  aud.Stop();
  isRuning = false;
}

}
