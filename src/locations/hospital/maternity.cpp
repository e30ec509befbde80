/*
 * Plays a birth behind a curtain and looks after the dresses, cots and scale around it. A tap
 * checks the two sockets and the woman's dress; then YStart locks the door, the cot and the woman,
 * waits behind the curtain, brings a baby and unlocks again. isAnim stands for that lock, and fsm
 * carries the dress from the tap to the moment of birth. The other classes each follow a socket:
 * they reset a dress, show a blanket or turn an identifier into a weight.
 */
#include "locations/hospital/maternity.h"

#include "core/drawer/bottom_menu.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/animation/animator.h"
#include "engine/drawing/world_text.h"
#include "engine/interface/control.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"
#include "locations/hospital/random_character.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

static bool IsBaby(const TYDraggableObject& toy) {
  auto who = toy.GetComponent<TYECharacterController>();
  return who && who->bodyType == CharacterBodyType::Baby;
}

// ---- The curtain

void TYCHospitalPregnant::OnStarted() {
  anim = GetComponent<Animator>();
  if (!Needs(anim, "its animator") || !Needs(RbedSocket, "RbedSocket") || !Needs(RbabySocket, "RbabySocket") ||
      !Needs(nav, "nav")) {
    return;
  }
  bedSocket = RbedSocket.Target()->GetComponent<TYSocket>();
  babySocket = RbabySocket.Target()->GetComponent<TYSocket>();
  if (bedSocket) bedSocket->OnRemovedObject.Add(*this, &TYCHospitalPregnant::HandleRemove);
  TellClock("isFalse");  // the game may have been left in the middle of a birth
}

void TYCHospitalPregnant::OnPointerUp(Sender, Vector2) {
  if (!bedSocket || !babySocket) return TYCDebugLogDisplayer::OwnPrinter("sockets are null");
  if (!bedSocket->FirstToy()) return TYCDebugLogDisplayer::OwnPrinter("character in bed");
  // A baby that is out of sight still counts: a small screen shows the curtain without the basket.
  if (babySocket->Count() > 0) return TYCDebugLogDisplayer::OwnPrinter("baby in bed");
  // The dress is looked up at each tap, because she may have been given another one in bed. fsm is
  // kept for YStart, which needs it three seconds later.
  if (auto woman = bedSocket->GetComponentBelow<TYECharacterController>()) {
    fsm = woman->socketData.outfit->GetComponentBelow<StateMachine>(true);
    if (!fsm) return TYCDebugLogDisplayer::OwnPrinter("fsm null");
  }
  if (isAnim || !fsm || !fsm->GetBool("preg")) return;
  // This only asks whether there is a baby at all. Which one comes is decided by FindNewborn after
  // the wait.
  if (TYCGetRandomCharacter::GetRandomDraggable(CharacterBodyType::Baby, 0, false)) StartRoutine(YStart());
}

// The dress leaves with her. A birth that is still running then finds fsm null and skips the
// change of its state.
void TYCHospitalPregnant::HandleRemove() {
  TellClock("isFalse");
  fsm = nullptr;
}

Routine TYCHospitalPregnant::YStart() {
  SetLocked(true);
  TellClock("isTrue");
  anim->SetBool("open", true);
  co_await Seconds(3);
  // The dress changes only if a baby has really come. Otherwise the curtain just opens again, and
  // a later tap can try once more.
  if (BringBaby()) {
    Core::PlaySound(sound, {.is3D = true, .target = transform});
    TYCDebugLogDisplayer::OwnPrinter("fsm send event=", fsm ? Text(fsm->object) : "null");
    if (fsm) fsm->SetState("State 2");
  }
  anim->SetBool("open", false);
  TellClock("isFalse");
  // She is free three seconds before the door and the cot. The exchange empties `mother`, so that
  // the SetLocked(false) below doesn't touch her again, wherever she is by then.
  if (auto woman = std::exchange(mother, nullptr)) SwitchOn(*woman->Physics()->DraggableCollider());
  co_await Seconds(3);
  SetLocked(false);
}

// One who waits in the drawer, so that none vanishes from a cot. If nobody does, any of them.
static Ref<TYDraggableObject> FindNewborn() {
  auto babies = TYCGetRandomCharacter::GetAllCharacters(CharacterBodyType::Baby, 0, false);
  // Drops babies that are outside the drawer, and those in it that are moving just now.
  std::erase_if(babies, [](auto& baby) { return !baby->OwnedByMenu() || baby->DraggableObject()->IsMoving(); });
  // The second choice can be null as well, which BringBaby checks.
  return babies.empty() ? TYCGetRandomCharacter::GetRandomDraggable(CharacterBodyType::Baby, 0, false)
                        : Pick(babies)->DraggableObject();
}

// A finger may have taken the last free one since the tap.
bool TYCHospitalPregnant::BringBaby() {
  auto baby = FindNewborn();
  if (!baby || babySocket->Count() > 0) return false;
  // Without this, the old socket and the cot would both hold the same baby.
  if (auto place = baby->HoldingSocket())
    TYCDebugLogDisplayer::OwnPrinter("removed from socket ", place->Remove(baby) ? "True" : "False");
  auto who = baby->GetComponent<TYECharacterController>();
  who->PullOutFromMenu();
  // Visitors from other apps are still there.
  if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu(who->GetGroupString(), baby->object);
  // A fall and the old ground are cleared before the socket receives the baby, so that nothing of
  // its former place still acts on it in the cot.
  baby->StopFalling();
  baby->SetCurrentPlacementParent(nullptr);
  baby->UpdateSorting(1, SpriteLayer::S_INTERACTIVE);
  baby->SetWorldPosition(babySocket->WorldPosition());
  babySocket->Receive(baby);
  who->ResetMarker();
  return true;
}

void TYCHospitalPregnant::SetLocked(bool isLocked) {
  isAnim = isLocked;
  // Set only when locking: unlocking has to free the one who was locked, even if somebody else is
  // first in the bed by then.
  if (isLocked) mother = bedSocket->FirstToy();
  auto door = nav.GetTarget<TYRoomNavigator>();
  for (auto& collider : {door ? door->EventCollider() : nullptr, babySocket ? babySocket->Collider() : nullptr,
                         mother ? mother->Physics()->DraggableCollider() : nullptr}) {
    SwitchOnOrOff(collider, !isLocked);
  }
  SetButton(!isLocked);
}

// Put away in the middle of a birth, the curtain leaves nothing locked.
void TYCHospitalPregnant::OnDisabled() {
  if (isAnim) SetLocked(false);
}

void TYCHospitalPregnant::TellClock(std::string_view event) {
  auto clock = clockFsm.IsAssigned() ? clockFsm.Target()->GetComponent<StateMachine>() : nullptr;
  if (clock) clock->Send(event);
}

void TYCHospitalPregnant::SetButton(bool isOn) {
  if (!rbutton.IsAssigned()) return;
  rbutton.Target()->SetEnabled(isOn);
  for (auto& button : rbutton.GetTargets<Button>()) button->SetInteractable(isOn);  // to be seen
}

void TYCHospitalPregnant::PlaySound() {
  Core::PlaySound(sound, {.is3D = true, .target = transform, .fadeOut = true, .distance = 3});
}

// ---- The mannequins

Routine TYCHospitalSetPregnant::OnStarted() {
  // The dresses that are on at the start are asked for only once the start is over; later ones
  // come through HandleRecieve.
  co_await EndOfStart();
  for (auto& mannequin : GetComponentsBelow<Extensions::TYECharacterMannequin>(true)) {
    auto outfit = mannequin->socketData.outfit;
    if (mannequin->bodyType == CharacterBodyType::Baby || !outfit) continue;
    if (auto dress = outfit->FirstToy()) SetCloth(*dress);
    outfit->OnReceivedObject.Add(*this, &TYCHospitalSetPregnant::HandleRecieve);
  }
}

void TYCHospitalSetPregnant::SetCloth(TYDraggableObject& drag) {
  auto machine = drag.GetComponent<StateMachine>();
  if (!machine) return;
  machine->Send("isFalse");
  // Set after the event, so that the dress ends in this state wherever the event has led its
  // machine.
  machine->SetState("State 1");
}

// ---- The cots

Routine TYCBabybed::OnStarted() {
  if (!Needs(Fill(socket), "its socket")) co_return;
  socket->draggableIgnoreInterogations.Add(*this, &TYCBabybed::IgnoreDrag);
  socket->OnReceivedObject.Add(*this, &TYCBabybed::FollowSocket);
  socket->OnRemovedObject.Add(*this, &TYCBabybed::FollowSocket);
  // The listeners are in place before the wait, so no arrival during it is missed. The call after
  // it covers a baby that has lain there from the start.
  co_await EndOfStart();
  FollowSocket();
}

// True turns the toy away. Things that are no character at all don't count as babies either, so
// they are refused too.
bool TYCBabybed::IgnoreDrag(TYDraggableObject& toy, Vector2) { return !IsBaby(toy); }
// Reads the count instead of trusting the event, so one handler serves arrivals and departures.
void TYCBabybed::FollowSocket() { ActivateBlanket(socket->Count() > 0); }

void TYCBabybed::ActivateBlanket(bool en) { ShowThing(blanket, en); }

// ---- The scale

void TYCBabyWeight::OnStarted() {
  auto socket = GetComponentBelow<TYSocket>();
  if (!Needs(socket, "a socket")) return;
  socket->OnReceivedObject.Add(*this, &TYCBabyWeight::HandleRecieve);
  socket->OnRemovedObject.Add(*this, &TYCBabyWeight::SetWeightZero);
}

Ref<WorldText> TYCBabyWeight::Textnum() const {
  return rtext.IsAssigned() ? rtext.Target()->GetComponent<WorldText>() : nullptr;
}

// Between 2.30 and 3.29.
void TYCBabyWeight::CalculateWeight(TYDraggableObject& dho) {
  auto identifier = TYUtilities::GetIdentifier(dho);
  auto display = Textnum();
  // Without an identifier the display keeps what it showed before.
  if (!identifier || !display) return;
  // The sign is dropped because fmod keeps it: a negative ID would pull the weight below 230.
  float number = std::abs(static_cast<float>(identifier->ID));
  // Only the last two digits of the ID count: 1234 gives 230 + 34 = 264, and 99 gives the highest
  // value, 329.
  int weight = 230 + static_cast<int>(std::fmod(std::ceil(number), 100.f));
  // The digits are written one by one so that zeros stay: 264 becomes "002.64", and 305 becomes
  // "003.05" rather than "003.5".
  display->text = Text("00", weight / 100, ".", weight / 10 % 10, weight % 10);
}

void TYCBabyWeight::SetWeightZero() {
  // Has the same form as a weight, three digits before the point and two after it.
  if (auto display = Textnum()) display->text = "000.00";
}

}
