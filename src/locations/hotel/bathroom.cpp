/*
 * Runs a toilet with a lid, a shelf that fills up with paper rolls, and a shower that rinses
 * people. The toilet keeps the lid's state in isClosed and its movement in motion; YSetSeat shows
 * the pictures and then lets SettleLid decide which socket can be used. Rolls pass from the
 * spawner through HandleSpawn to FindPlace, at once if they are full, or else through
 * HandlePaperAdd. The shower acts on arrival and on a timer, as the water may start later.
 */
#include "locations/hotel/bathroom.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/household/bath.h"

namespace Tillory::Custom {

// ---- The toilet

Routine TYCToilet::OnStarted() {
  HearComingAndGoing(*sitSocket, *this, &TYCToilet::HandleSit, &TYCToilet::HandleRemove);
  // What lands in the bowl takes on the concealment that fits the lid, which SettleLid otherwise
  // sets only when the lid changes.
  toiletSocket->OnReceivedObject.Add(*this, &TYCToilet::HandleRecieve);
  seatButton->OnPointerUp.Add(*this, &TYCToilet::HandleSeatClick);
  button->OnPointerUp.Add(*this, &TYCToilet::HandleClick);
  ScrubIn({.socket = sitSocket, .minY = minY, .maxY = maxY, .orderBelow = sortingOffset});
  co_await EndOfStart();
  ShowLid(isClosed ? seat.size() - 1 : 0);
  SettleLid(!isClosed);
}

void TYCToilet::HandleSeatClick() {
  // A tap during the motion would start a second routine that fights over the same pictures.
  if (motion.IsRunning() || sitSocket->Count() > 0 || seat.empty()) return;
  // YSetSeat gets the old value, since a closed lid has to open. The flag then flips at once, so
  // it tells where the lid will end up, not where it is.
  motion = StartRoutine(YSetSeat(isClosed));
  isClosed = !isClosed;
}

Routine TYCToilet::YSetSeat(bool open) {
  constexpr float stepSeconds = 0.1f;
  LockLid(true);
  Core::PlaySound(open ? downSound : upSound, {.is3D = true, .target = transform});
  for (size_t i = 0; i < seat.size(); ++i) {
    co_await Seconds(stepSeconds);
    // With four pictures, opening shows 3, 2, 1, 0 and shutting shows 0, 1, 2, 3.
    ShowLid(open ? seat.size() - 1 - i : i);
  }
  SettleLid(open);
  co_await Seconds(stepSeconds);
  // SettleLid has already brought the seat within reach, so somebody may have sat down during the
  // last pause; then the lid stays locked.
  LockLid(sitSocket->Count() > 0);
}

void TYCToilet::ShowLid(size_t step) {
  for (size_t i = 0; i < seat.size(); ++i) {
    if (seat[i].IsAssigned()) seat[i].Target()->SetActive(i == step);
  }
}

void TYCToilet::SettleLid(bool isOpen) {
  seatButton->SetLocalPosition(isOpen ? Vector2{-0.157f, 0.797f} : Vector2{0.053f, 0.051f});
  if (!isOpen) sitSocket->DiscardAll();
  SetWithinReach(sitSocket->object, isOpen);
  SetConcealed(*toiletSocket, !isOpen);
}

void TYCToilet::LockLid(bool isLocked) {
  for (auto& collider : seatButton->GetComponents<Collider>()) SwitchOnOrOff(collider, !isLocked);
}

void TYCToilet::HandleSit() {
  LockLid(true);
  constexpr int least = 3, most = 6;  // seconds
  auto pause = [] { return static_cast<float>(Random::Range(least, most + 1)); };
  // Both pauses are whole seconds from 3 to 6. The second is drawn once and remains the interval
  // until somebody sits down again.
  float first = pause();
  // Otherwise another sitter would add a second series of sounds to the first.
  CancelCalls("PlaySound");
  CallRepeatedly("PlaySound", first, pause());
}

void TYCToilet::PlaySound() {
  if (sitSocket->FirstToy()) Core::PlaySound(sound, {.is3D = true, .target = transform});  // or else they are parked
}

void TYCToilet::HandleRemove() {
  CancelCalls();
  LockLid(false);
  PlayFlush();
}

void TYCToilet::PlayFlush() {
  Core::PlaySound(flushSound, {.is3D = true, .target = transform});
  if (auto animator = rbutton.GetTarget<Animator>())
    animator->Play("flush");
  else
    TYCDebugLogDisplayer::OwnPrinter("no anim");
}

// ---- Toilet paper

Routine TYCToiletPaperDisplay::OnStarted() {
  if (!Needs(Fill(spawner), "its spawner")) co_return;
  co_await EndOfStart();
  auto& store = *spawner->spawnTarget;
  if (&store != &transform) SetWithinReach(store.object, false);
  // The rolls are gathered first because HandleSpawn may move them to a shelf place, which changes
  // the children being walked through.
  std::vector<Ref<TYDraggableObject>> waiting;
  for (Transform* child : store.Children()) {
    if (auto roll = child->GetComponent<TYDraggableObject>()) waiting.push_back(roll);
  }
  for (auto& roll : waiting) HandleSpawn(*spawner, *roll);
  spawner->OnDraggableSpawned.Add(*this, &TYCToiletPaperDisplay::HandleSpawn);
  spawner->OnDraggableAdded.Add(*this, &TYCToiletPaperDisplay::HandleAdd);
  while (spawner->GenerateNewItem()) co_await NextFrame();
}

void TYCToiletPaperDisplay::HandleSpawn(Sender, TYDraggableObject& roll) {
  auto pieces = roll.GetComponentBelow<TYClickSpawner>(true);
  if (!pieces) return roll.ComplainOnce("it has no pieces");
  if (pieces->AvailItemsCount() < itemNum)
    pieces->OnDraggableAdded.Add(*this, &TYCToiletPaperDisplay::HandlePaperAdd);
  else
    FindPlace(roll);
}

void TYCToiletPaperDisplay::HandlePaperAdd(TYClickSpawner& pieces, TYBehaviour&) {
  auto roll = pieces.GetComponentAbove<TYDraggableObject>();
  if (!roll || pieces.AvailItemsCount() < itemNum) return;
  // A roll is placed only once, so pieces that are added later don't move it again.
  pieces.OnDraggableAdded.Remove(*this, &TYCToiletPaperDisplay::HandlePaperAdd);
  FindPlace(*roll);
}

bool TYCToiletPaperDisplay::FindPlace(TYDraggableObject& roll) {
  // The first place without a toy wins. If all are taken, the roll stays where it is.
  for (auto& position : positions) {
    auto place = position.Target();
    if (!place || place->GetComponentBelow<TYDraggableObject>(true)) continue;
    roll.StopFalling();
    roll.Physics()->SetKinematic(true);
    roll.transform.SetParent(place->transform);
    roll.SetLocalPosition({});
    return true;
  }
  return false;
}

void TYCToiletPaperDisplay::HandleAdd() { CallLater("SpawnDelayed", delay); }

void TYCToiletPaperDisplay::SpawnDelayed() { spawner->GenerateNewItem(); }

// ---- The shower

void TYCShower::OnStarted() {
  if (!Needs(Fill(sink), "the controller of its water")) return;
  socket->OnReceivedObject.Add(*this, &TYCShower::HandleRecieve);
  // The first check comes after 1.5 seconds, the others every 6.
  CallRepeatedly("CheckShampoo", 1.5f, 6);
}

void TYCShower::HandleRecieve(TYSocket&, TYDraggableObject& toy) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  if (person && sink->isPlaying) person->removeShampooPS();
}

void TYCShower::CheckShampoo() {
  auto first = socket->FirstToy();
  if (first && sink->isPlaying) Extensions::RinseClean(*first);
}

}
