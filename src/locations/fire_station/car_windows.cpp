/*
 * Moves window panes up and down, for two kinds of window. A DoorWindow takes the tap itself and
 * slides one pane; when its door starts or ends its animation, it swaps the pane's picture and
 * refits its own collider. TYCCarWindow listens to two buttons, either of which flips one shared
 * state and moves all its panes together.
 */
#include "locations/fire_station/car_windows.h"

#include "core/motions.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- In a door

void DoorWindow::OnStarted() {
  auto door = GetComponentAbove<Extensions::TYEClickObjectAnimation>();
  if (!Needs(door, "the door above") || !Needs(FillFromCildren(sp), "its pane")) return;
  door->onStartAnimReached.Add(*this, &DoorWindow::DoorState_onStartAnimReached);
  door->onEndAnimReached.Add(*this, &DoorWindow::DoorState_onEndAnimReached);

  // A save may hold it on the way.
  Vector3 place = sp->transform.LocalPosition();
  // The nearer end wins: with 0 and -0.8 the middle is -0.4, so a pane found at -0.5 counts as
  // down and is put at -0.8.
  isDown = place.y < (upPosition + downPosition) / 2;
  sp->transform.SetLocalPosition({place.x, isDown ? downPosition : upPosition, place.z});
  ShowDoor(door->IsOpen());
}

void DoorWindow::OnPointerDown(Sender, Vector2) {
  // A tap during a slide is dropped, as a second routine would pull at the same pane.
  if (sp && !isSliding) StartRoutine(Slide());
}

Routine DoorWindow::Slide() {
  isSliding = true;
  isDown = !isDown;
  _audioController.Play();
  co_await MoveLocalTo(sp, {sp->transform.LocalPosition().x, isDown ? downPosition : upPosition}, 0.65f);
  _audioController.Stop();
  isSliding = false;
}

// It is touched where the pane is when it is up.
void DoorWindow::ShowDoor(bool isOpen) {
  Ref<Sprite> picture = isOpen ? openedDoor : closedDoor;
  auto area = GetComponent<BoxCollider>();
  if (!picture || !area) return;
  sp->sprite = picture;
  const Rect& pane = picture->Box();
  bool isBelow = sp->transform.IsBelow(transform);
  // A pane on this same object shares the collider's transform, so its scale and place must not be
  // added again.
  float scale = isBelow ? sp->transform.LocalScale().x : 1, place = isBelow ? sp->transform.LocalPosition().x : 0;
  // Only x and width follow the picture. A box from 1 that is 2 wide has its centre at 2; with
  // scale 0.5 and place 3 the offset is 4 and the width 1.
  area->SetOffset({place + (pane.x + pane.width / 2) * scale, area->Offset().y});
  area->SetSize({pane.width * scale, area->Size().y});
}

// ---- With buttons

void TYCCarWindow::OnStarted() {
  for (auto& button : {click1, click2}) button->OnPointerUp.Add(*this, &TYCCarWindow::HandleClick);
  SetWindowPos(isDown ? downPos : upPos);
}

void TYCCarWindow::HandleClick() { StartRoutine(YMove()); }

Routine TYCCarWindow::YMove() {
  // Both buttons are blocked until the move is over, since either would flip isDown again.
  auto areas = {click1->EventCollider(), click2->EventCollider()};
  for (auto& area : areas) {
    if (area) SwitchOff(*area);
  }
  isDown = !isDown;
  PlaySound(isDown ? soundDown : soundUp, {.is3D = true, .target = transform});
  // Keeps the division below valid; a speed of 2 halves the time to 0.125 seconds.
  if (speed <= 0) speed = 1;
  float from = isDown ? upPos : downPos, to = isDown ? downPos : upPos;
  co_await Over(0.25f / speed, [&](float share) { SetWindowPos(Lerp(from, to, share)); });
  for (auto& area : areas) {
    if (area) SwitchOn(*area);
  }
}

void TYCCarWindow::SetWindowPos(float y) {
  for (auto& window : windows) {
    if (window && window->ChildCount() > 0) window->Child(0).SetLocalPosition({0, y, 0});
  }
}

}
