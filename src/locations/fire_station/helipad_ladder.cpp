/*
 * Lowers and raises the ladder, and brings a climber from it to the helipad. A tap on the cord
 * flips isgoingdown and starts an animation towards the new state, while a start of the scene
 * jumps to the stored state without one. The colliders of the two sockets follow the ladder, so
 * that the pole takes someone only when the ladder is up or on its way up. A climber who lands in
 * the ladder's socket is moved up, set down beside the hatch and then let go by the socket.
 */
#include "locations/fire_station/helipad_ladder.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/characters/carried.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// Local heights: all sections share one when up, and each has its own when down, from the top one
// to the lowest.
constexpr float sectionUp = 1.896f, sectionsDown[] = {-0.21f, -2.31f, -4.31f};

Ref<TYClickableObject> TYCFireStationOpenLadder::lace() const { return Lace1.GetTarget<TYClickableObject>(); }
Ref<TYSocket> TYCFireStationOpenLadder::poleSocket() const { return PoleSocket.GetTarget<TYSocket>(); }
Ref<TYSocket> TYCFireStationOpenLadder::ladderSocket() const { return LadderSocket.GetTarget<TYSocket>(); }
Ref<TYRoomNavigator> TYCFireStationOpenLadder::upButton() const { return UpButton.GetTarget<TYRoomNavigator>(); }

void TYCFireStationOpenLadder::OnStarted() {
  if (!Needs(lace(), "Lace1") || !Needs(ladderSocket(), "LadderSocket") || !Needs(upButton(), "UpButton")) return;
  lace()->OnPointerDown.Add(*this, &TYCFireStationOpenLadder::lace_OnPointerDown);
  ladderSocket()->OnReceivedObject.Add(*this, &TYCFireStationOpenLadder::SocketOnReceivedObject);
  // No animation runs at a start, and a flag left true would make the cord ignore every tap.
  isanim = false;
  QuickSet(!isgoingdown);
}

void TYCFireStationOpenLadder::lace_OnPointerDown() {
  // Taps during a move are dropped here. Lace itself has no such check: called directly, it stops
  // the running move and turns it round.
  if (!isanim) Lace();
}

void TYCFireStationOpenLadder::Lace() {
  PlaySound(sound, {.is3D = true, .target = transform});
  isgoingdown = !isgoingdown;
  StopRoutine(moving);
  moving = StartRoutine(GoingDownAnimation(!isgoingdown));
}

// ---- Its three sections

static Ref<SceneObject> SectionOf(const TYCFireStationOpenLadder& ladder, int number) {
  return (number == 0 ? ladder.ladder1 : number == 1 ? ladder.ladder2 : ladder.ladder3).Target();
}

// isUp is the state to reach, not the present one. The pole's socket changes at once, but the
// ladder's only when the last section has arrived, so nobody can be put on a ladder that is still
// coming down.
Routine TYCFireStationOpenLadder::GoingDownAnimation(bool isUp) {
  isanim = true;
  if (ladderParent.IsAssigned()) ladderParent.Target()->transform.SetPosition(afterClickPosition);
  if (auto pole = poleSocket()) pole->SetCollider(isUp);
  // The hatch opens before the sections come down, and shuts only after they are up again.
  if (!isUp) ShowHatch(true);
  LetHatchBePressed(false);
  // Puts the sections where the move begins, at the opposite end, so that a move which was cut
  // short doesn't leave them somewhere between.
  SetSections(!isUp);
  for (int i = 0; i < 3; ++i) {
    // Down goes from the top section to the lowest, 0, 1, 2, and up goes 2, 1, 0. At half a second
    // each, that makes 1.5 seconds.
    int section = isUp ? 2 - i : i;
    co_await MoveLocalTo(SectionOf(*this, section), {0, isUp ? sectionUp : sectionsDown[section]}, 0.5f);
  }
  ladderSocket()->SetCollider(!isUp);
  if (isUp) {
    co_await Seconds(0.2f);
    ShowHatch(false);
    if (ladderParent.IsAssigned()) ladderParent.Target()->transform.SetPosition(beforeClickPosition);
  }
  LetHatchBePressed(true);
  isanim = false;
}

void TYCFireStationOpenLadder::QuickSet(bool isUp) {
  SetSections(isUp);
  ladderSocket()->SetCollider(!isUp);
  if (auto pole = poleSocket()) pole->SetCollider(isUp);
  ShowHatch(!isUp);
  if (ladderParent.IsAssigned())
    ladderParent.Target()->transform.SetPosition(isUp ? beforeClickPosition : afterClickPosition);
}

void TYCFireStationOpenLadder::SetSections(bool isUp) {
  for (int i = 0; i < 3; ++i) {
    if (auto section = SectionOf(*this, i))
      section->transform.SetLocalPosition({0, isUp ? sectionUp : sectionsDown[i]});
  }
}

void TYCFireStationOpenLadder::ShowHatch(bool isOpen) {
  for (auto* shown : {&openstate, &opendoor}) {
    if (shown->IsAssigned()) shown->Target()->SetActive(isOpen);
  }
  // The button belongs to the shut hatch, so it is gone while the ladder is down.
  for (auto* shown : {&closestate, &closedoor, &hideButton}) {
    if (shown->IsAssigned()) shown->Target()->SetActive(!isOpen);
  }
  auto button = hideButton.Target();
  if (auto navigator = button ? button->GetComponent<TYRoomNavigator>() : nullptr) navigator->startLocation = 1;
}

void TYCFireStationOpenLadder::LetHatchBePressed(bool canBe) {
  for (auto* door : {&opendoor, &closedoor})
    SwitchOnOrOff(door->IsAssigned() ? door->Target()->GetComponent<Collider>() : nullptr, canBe);
}

// ---- Who climbs it

void TYCFireStationOpenLadder::SocketOnReceivedObject(TYSocket&, TYDraggableObject& climber) {
  StartRoutine(GoToYControlRoom(climber));
}

// Holds its own Ref, because it runs on long after the socket's event has returned. In spite of
// the name, the way ends on the helipad.
Routine TYCFireStationOpenLadder::GoToYControlRoom(Ref<TYDraggableObject> character) {
  if (auto person = character->GetComponent<Extensions::TYECharacterController>()) {
    for (auto& hand : person->socketData.Hands()) hand->DiscardAll();
  }
  // Lives until the routine ends, whichever way it ends.
  Extensions::Carried ride(*character, minYHelipadRoom->Position());
  // Straight up: x stays as it is, and only the height comes from maxYControlRoom.
  Vector2 top{character->WorldPositionX(), maxYControlRoom->Position().y};
  // The longer the way, the faster they are.
  float way = std::max(std::abs(top.y - character->WorldPositionY()), 1.f);
  // The time is 2 / way seconds, so a way of 4 takes 0.5. Ways below 1 count as 1, which keeps the
  // climb within 2 seconds and avoids a division by zero. If the move reports false, the jump to
  // the helipad and the camera's move are left out.
  if (!co_await MoveTo(character, top, 2 / way)) co_return;

  character->SetWorldPosition(minYHelipadRoom->Position());
  if (auto room = GetComponentAbove<TYRoom>(); room && upButton())
    TYCameraManager::Instance()->TakeAlong(room->RoomTag, upButton()->goToRoom, upButton()->startLocation,
                                           upButton()->delay);
  if (auto foot = character->Physics()->SupportCollider()) {
    // Lifts the character until its foot is 0.01 above the marker. With the marker at 5 and the
    // foot's lower edge at 4.6, it rises by 0.41.
    float sunk = minYHelipadRoom->Position().y + 0.01f - foot->Bounds().Min().y;
    character->SetWorldPositionY(character->WorldPositionY() + sunk);
  }
  ladderSocket()->Discard(character);
}

}
