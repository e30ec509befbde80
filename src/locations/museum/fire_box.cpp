/*
 * Steps a pane of glass from whole to broken, then opens what the socket holds and lets the shards
 * fall and fade. A finger's press and the hammer's strikes meet in ChangeWindowState, which moves
 * curr on and calls Break once no further state is left. canBreak tells whole from broken: the
 * presses, the picture of the glass, the socket's reach at the start and the hammer's search for a
 * box go by it. The hammer works as a routine during a hold, and letting go or saving ends it
 * halfway.
 */
#include "locations/museum/fire_box.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/household/tools.h"

namespace Tillory::Custom {

void TYCMuseumFirebox::OnStarted() {
  for (auto& shard : glassShards) {
    ShowThing(shard, false);
  }
  if (socket) SetWithinReach(socket->object, !canBreak);
  ShowGlass();
}

void TYCMuseumFirebox::ShowGlass() {
  auto glass = windowsStates.Target();
  if (!Needs(glass, "its glass")) return;
  for (int state = 0; state < glass->transform.ChildCount(); ++state)
    glass->transform.Child(state).object.SetActive(canBreak && state == curr);
}

void TYCMuseumFirebox::OnPointerDown(Sender, Vector2) {
  if (!canBreak) return;
  // curr is still the state before this press. Presses at 0 and 1 sound like a tap and the one at
  // 2 like breaking; from 3 on there is no sound.
  if (curr <= 2) PlaySound(curr < 2 ? tapSound : breakSound, {.is3D = true, .target = transform});
  ChangeWindowState();
}

void TYCMuseumFirebox::ChangeWindowState() {
  auto glass = windowsStates.Target();
  if (!canBreak || !Needs(glass, "its glass")) return;
  // With four children, three calls lead curr from 0 to 3, and the fourth finds nothing further
  // and breaks the glass.
  if (curr + 1 < glass->transform.ChildCount()) {
    ++curr;
  } else {
    Break();
  }
  ShowGlass();
}

void TYCMuseumFirebox::Break() {
  // This comes first, as ShowGlass then hides every pane and further presses or strikes return
  // early.
  canBreak = false;
  SetCollider(false);
  if (selfCollider) selfCollider->SetEnabled(true);
  if (socket) SetWithinReach(socket->object, true);
  StartRoutine(FadingAwayCourutine());
}

// No finger finds the shards.
Routine TYCMuseumFirebox::FadingAwayCourutine() {
  for (auto& shard : glassShards) {
    if (!shard) continue;
    SetWithinReach(*shard, false);
    shard->SetActive(true);
    if (auto toy = shard->GetComponent<TYDraggableObject>()) toy->BeginDrop();
  }
  co_await Seconds(2);
  // Each fade is a routine of its own, so the shards pale together and not one after another. They
  // are hidden after the wait that follows.
  for (auto& shard : glassShards) StartRoutine(FadeTo(shard, 0, 1));
  co_await Seconds(1);
  for (auto& shard : glassShards) {
    ShowThing(shard, false);
  }
}

}

namespace Tillory::Extensions {

constexpr float aimSeconds = 0.5f, strikeSeconds = 0.3f, backSeconds = 0.5f;
constexpr float reachDown = 1, reachLeft = 2;

void TYEEmergencyHammer::OnStarted() {
  auto picture = GetComponentBelow<SpriteRenderer>(true);
  if (!Needs(picture, "its picture")) return;
  head = picture->transform;
  currentRot = head->LocalAngle();
}

void TYEEmergencyHammer::OnPointerHold(Sender, Vector2) {
  auto box = BoxBelow();
  if (!box) return Rest();
  // The flag stays set after the last strike until Rest clears it, so one hold gives one series,
  // however often this is called.
  if (std::exchange(alreadyCalled, true)) return;
  StartRoutine(StartBreaking(box));
}

void TYEEmergencyHammer::OnPointerUp(Sender, Vector2) { Rest(); }

Ref<Custom::TYCMuseumFirebox> TYEEmergencyHammer::BoxBelow() {
  for (auto& under : AllUnderTool(*Draggable(), WorldPosition() - Vector2{0, reachDown})) {
    auto box = under->GetComponent<Custom::TYCMuseumFirebox>();
    // The hammer must be to the right of the box: at x 5 it finds a box at 3.5, but not one at 3
    // or at 5.
    float side = box ? WorldPositionX() - box->WorldPositionX() : 0;
    if (box && box->canBreak && side > 0 && side < reachLeft) return box;
  }
  return nullptr;
}

Routine TYEEmergencyHammer::StartBreaking(Ref<Custom::TYCMuseumFirebox> box) {
  co_await Seconds(aimSeconds);
  for (int strike = 0; strike < 3; ++strike) {
    co_await TurnBy(head, rotateZ, strikeSeconds);
    // The box may go while the head turns, so it is checked again after the waits.
    if (!box) co_return;
    box->ChangeWindowState();
    PlaySound(strike < 2 ? hitGlass : breakGlass);
    co_await TurnBy(head, -rotateZ, backSeconds);
  }
  // Three strikes bring glass of four states from 0 to 3, and this fourth step breaks it. If
  // presses had cracked it before, it breaks sooner and the calls left over do nothing.
  if (box) box->ChangeWindowState();
}

void TYEEmergencyHammer::Rest() {
  if (!std::exchange(alreadyCalled, false)) return;
  // A stopped routine leaves the head at whatever angle it had reached, so the angle from the
  // start is put back.
  StopAllRoutines();
  if (head) head->SetLocalAngle(currentRot);
}

}
