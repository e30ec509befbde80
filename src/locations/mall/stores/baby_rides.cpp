/*
 * Runs two rides that a tap starts and stops. The swing moves its parent through a loop of short
 * tweens, and Show is hooked to the after-load event so that the motion agrees with isOn again.
 * The unicorn's taps, its socket's removal event and its start all pass through TurnOnOff, which
 * keeps looks, sound and animator in step.
 */
#include "locations/mall/stores/baby_rides.h"

#include "core/sockets/socket.h"
#include "engine/time/tween.h"
#include "extensions/characters/character_controller.h"
#include "locations/mall/stores/machine_parts.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- The swing

void TYCStoresBabySwing::OnStarted() {
  if (auto parent = transform.Parent()) parentObj = parent->object;
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCStoresBabySwing::Show);
  TapSwitch::OnStarted();
}

void TYCStoresBabySwing::OnDestroyed() {
  if (!parentObj) return;
  Tween::Stop(*parentObj);
  parentObj->transform.SetLocalPosition({});
}

void TYCStoresBabySwing::Switched() {
  if (isOn) OnSwingStart();
}

void TYCStoresBabySwing::Show() {
  if (!Needs(parentObj, "a parent")) return;
  // Both must end here: a living routine would start another leg within half a second, and a
  // living tween would work against the new one.
  StopAllRoutines();
  Tween::Stop(*parentObj);
  if (isOn) {
    StartRoutine(MoveSwing());
  } else {
    Tween::MoveTo(*parentObj, {.x = 0, .y = 0, .time = 1, .easetype = Ease::linear, .islocal = true});
  }
}

Routine TYCStoresBabySwing::MoveSwing() {
  const Vector2 path[] = {{0.185f, 0.081f}, {0, 0}, {-0.185f, 0.081f}, {0, 0}};
  // A round takes 2 seconds, with leg going 0, 1, 2, 3 and back to 0.
  for (size_t leg = 0; parentObj; leg = (leg + 1) % std::size(path)) {
    Vector2 to = path[leg];
    Tween::MoveTo(*parentObj, {.x = to.x, .y = to.y, .time = 0.5f, .easetype = Ease::linear, .islocal = true});
    co_await Seconds(0.5f);
  }
}

// ---- The unicorn

void TYCStoresUnicornRide::OnStarted() {
  if (socket) socket->OnRemovedObject.Add(*this, &TYCStoresUnicornRide::TurnOff);
  TurnOff();  // a restored one stands still: it is to look so, and to run at the first tap
}

void TYCStoresUnicornRide::OnPointerDown(Sender, Vector2) {
  // Stopping needs no rider; starting needs a character below the socket.
  TurnOnOff(!isOn && socket && socket->GetComponentBelow<Extensions::TYECharacterController>());
}

void TYCStoresUnicornRide::TurnOnOff(bool status) {
  isOn = status;
  ShowOnOrOff(isOn, on, off);
  isOn ? gallop.Play() : gallop.Stop();
  anim->SetBool("status", isOn);
  if (isOn) anim->Play("Start");
}

}
