/*
 * Runs the shower door, the tub's jets and the shower taps. The door has three looks, and
 * SlidingEffect leads through them in opposite orders for opening and shutting, with QuickSet
 * fixing places, look and colliders at the end. Jets and shower leave the switching to TapSwitch
 * and only show its result.
 */
#include "locations/fire_station/bathroom.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// ---- The sliding door

void TYCFireStationBathroomSlideDoor::OnStarted() {
  for (auto* part : {&leftDoor, &leftDoor2, &leftDoor3, &rightDoor, &rightDoor2, &rightDoor3, &doorStateLeft,
                     &doorStateRight, &doorStateLeft2, &doorStateRight2}) {
    // With a part missing the door disables itself before any leaf is added.
    if (!Needs(part->IsAssigned(), "all its leaves and looks")) return SetEnabled(false);
  }
  // Only x changes. With distance at 1, leftDoor goes from 2.923 to 1.923 and rightDoor from about
  // 3.59 to 4.59.
  auto add = [&](const RSceneObject& leaf, Vector2 shut, float way) { leaves.Add(leaf, shut, shut + Vector2{way, 0}); };
  constexpr float y = -0.229f;
  add(leftDoor, {2.923f, y}, -distance);
  add(rightDoor, {3.590014f, y}, distance);
  add(leftDoor2, {2.311998f, y}, -distance2);
  add(rightDoor2, {4.198992f, y}, distance2);
  QuickSet();
}

void TYCFireStationBathroomSlideDoor::QuickSet() {
  leaves.Stand(doorisopened);
  Show(doorisopened ? Look::Open : Look::Leaves);
  theBigOne->SetEnabled(!doorisopened);
  leftCollider->SetEnabled(doorisopened);
  rightCollider->SetEnabled(doorisopened);
}

void TYCFireStationBathroomSlideDoor::OnPointerDown(Sender, Vector2) {
  // One slide at a time: taps are ignored until the routine is done, 1.1 seconds with delay at 1.
  if (!tempCor.IsRunning()) tempCor = StartRoutine(SlidingEffect());
}

Routine TYCFireStationBathroomSlideDoor::SlidingEffect() {
  constexpr float moment = 0.1f;
  // Turned over at the start, so from here on it tells where the door is going.
  doorisopened = !doorisopened;
  (doorisopened ? ac : ac2).Play();
  // Shutting has to bring back the leaves before they can be seen sliding, and blocks the way at
  // once. When opening, they already show, and the way is freed only after the slide.
  if (!doorisopened) {
    theBigOne->SetEnabled(true);
    Show(Look::Between);
    co_await Seconds(moment);
    Show(Look::Leaves);
    leftCollider->SetEnabled(false);
    rightCollider->SetEnabled(false);
  }
  leaves.Slide(doorisopened, {.time = delay, .easetype = Ease::easeInOutQuad});
  co_await Seconds(delay);
  if (doorisopened) {
    theBigOne->SetEnabled(false);
    Show(Look::Between);
    co_await Seconds(moment);
  }
  // Opening gets its last look and its side colliders only here.
  QuickSet();
}

void TYCFireStationBathroomSlideDoor::Show(Look look) {
  // Switches the renderer and not the object, so the parts stay active while unseen. Only one
  // renderer per part is touched.
  auto show = [](const RSceneObject& part, bool isShown) {
    auto picture = part.found ? part.found->GetComponentBelow<SpriteRenderer>(true) : Ref<SpriteRenderer>();
    if (picture) picture->SetEnabled(isShown);
  };
  for (auto* leaf : {&leftDoor, &leftDoor2, &leftDoor3, &rightDoor, &rightDoor2, &rightDoor3})
    show(*leaf, look == Look::Leaves);
  for (auto* side : {&doorStateLeft, &doorStateRight}) show(*side, look == Look::Between);
  for (auto* side : {&doorStateLeft2, &doorStateRight2}) show(*side, look == Look::Open);
}

// ---- The tub's jets

void TYCFireStationBathRoomJets::OnStarted() {
  // Without tapOn the jets begin switched off.
  isOn = tapOn.found && tapOn.found->IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCFireStationBathRoomJets::Show() {
  ShowThing(tapOff.found, !isOn);
  ShowThing(tapOn.found, isOn);
  for (auto& jet : particleInstantiate) PlayOrStop(jet, isOn);
}

// ---- A shower's tap

void TYCFireStationShower::Show() {
  PlayOrStop(particle, isOn);
  if (!rotateThis.found) return;
  // A new turn replaces one that is still under way, or both would pull at the handle.
  StopRoutine(turning);
  turning = StartRoutine(TurnTo(rotateThis.found, isOn ? 180.f : 0.f, 1));
}

void TYCFireStationShower::Switched() {
  // Off for the same 1 that Show gives the turn, so that no tap lands while the handle moves.
  if (auto area = GetComponent<Collider>()) SwitchOffFor(*area, 1);
}

}
