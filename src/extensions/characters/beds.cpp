/*
 * Puts people to bed and gets them up again, driven by the events of sockets that are hooked up at
 * the start. One part closes and opens their eyes, others show and hide blankets. In the bed with
 * places, NoteSide remembers where somebody is held, TuckIn then passes them on to a place, and
 * HandleGotUp keeps the bed's list and the places in step when they leave.
 */
#include "extensions/characters/beds.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/occupant.h"

namespace Tillory::Extensions {

void ShowEyes(TYECharacterController& person, bool areOpen, bool areLocked) {
  if (areOpen) {
    person.visualData.OpenEyes();
    person.OpenCharacterEyes(areLocked);
  } else {
    person.visualData.CloseEyes();
    person.CloseCharacterEyes(areLocked);
  }
}

Routine SleepersEyes::OnStarted() {
  co_await Seconds(0.1f);
  if (Needs(Fill(Bed()), "its socket")) HearComingAndGoing(*Bed(), *this, &SleepersEyes::LieDown, &SleepersEyes::GetUp);
}

void SleepersEyes::LieDown(TYSocket& bed, TYDraggableObject& toy) {
  if (auto person = toy.GetComponent<TYECharacterController>()) StartRoutine(FallAsleep(bed, person));
}

Routine SleepersEyes::FallAsleep(Ref<TYSocket> bed, Ref<TYECharacterController> person) {
  co_await Seconds(0.1f);
  // Much can happen during the wait. Somebody taken out meanwhile has had GetUp already, and
  // closing their eyes now would leave them asleep outside the bed.
  if (!bed || !person || !person->transform.IsBelow(bed->transform) || AreAwake()) co_return;
  ShowEyes(*person, false, true);
  if (auto snoring = person->SleepAudioController(); snoring && !snoring->IsPlaying()) snoring->Play();
}

void SleepersEyes::GetUp(TYSocket&, TYDraggableObject& toy) {
  if (auto person = toy.GetComponent<TYECharacterController>()) ShowEyes(*person, true, false);
}

Routine TYEAutoPositionBed::OnStarted() {
  _sleepSocket = GetComponentBelow<TYSocket>();
  if (!_sleepSocket) {
    TYCDebugLogDisplayer::OwnPrinter("[TYEAutoPositionBed] Requires socket to work!");
    co_return;
  }
  if (!firstBlanket)
    TYCDebugLogDisplayer::OwnPrinter("[TYEAutoPositionedBed]Top blanked not set. Component won't work!");
  _sleepSocket->OnDraggableEnterOverMe.Add(*this, &TYEAutoPositionBed::NoteSide);
  _sleepSocket->OnReceivedObject.Add(*this, &TYEAutoPositionBed::TuckIn);
  _sleepSocket->OnRemovedObject.Add(*this, &TYEAutoPositionBed::HandleGotUp);
  for (auto& blanket : {firstBlanket, secondBlanket}) {
    auto socket = blanket ? blanket->GetComponentBelow<TYSocket>(true) : nullptr;
    if (!socket) continue;
    // The first blanket's place comes first, which TuckIn relies on. A blanket without a socket
    // makes no place and doesn't count towards the bed's limit.
    places.push_back({blanket, socket});
    socket->OnRemovedObject.Add(*this, &TYEAutoPositionBed::HandleGotUp);
    blanket->SetActive(static_cast<bool>(socket->FirstToy()));
  }
  _sleepSocket->maxAcceptedItems = static_cast<int>(places.size());

  // Who lay here from the beginning didn't come through it.
  co_await EndOfStart();
  auto& listed = _sleepSocket->DraggablesList();
  for (auto& place : places) {
    auto sleeper = place.socket->FirstToy();
    if (sleeper && !std::ranges::count(listed, sleeper)) listed.push_back(sleeper);
  }
}

void TYEAutoPositionBed::NoteSide(TYSocket& area, TYDraggableObject& toy, Vector2) {
  if (IsCharacter(toy.object)) _addToBottomBlanket = toy.WorldPositionY() <= area.WorldPositionY();
}

void TYEAutoPositionBed::TuckIn(TYSocket& area, TYDraggableObject& toy) {
  if (!IsCharacter(toy.object)) return;
  // Of two free places, the front one is the first blanket's and the back one the second's. If one
  // is left, front and back are the same, and the side no longer matters.
  auto free = places;
  std::erase_if(free, [](auto& place) { return static_cast<bool>(Occupant(place.socket)); });
  if (free.empty()) return area.Discard(toy);
  Place& place = _addToBottomBlanket ? free.front() : free.back();
  // Shown before the socket receives, as that lies on the blanket or below it. If the socket
  // refuses, the blanket is hidden again.
  place.blanket->SetActive(true);
  place.blanket->SetActive(place.socket->Receive(toy, {.playSound = false}));
}

// Whichever of its two sockets lets a sleeper go, the other one does too.
void TYEAutoPositionBed::HandleGotUp(TYSocket& socket, TYDraggableObject& toy) {
  // Hooked to the bed's socket and to those of the places. If a place lets go, its blanket goes
  // and the bed stops listing the sleeper; if the bed lets go, the place that still lists them has
  // to remove them.
  for (auto& place : places) {
    if (place.socket == socket) {
      place.blanket->SetActive(false);
      _sleepSocket->RemoveOnBeforeRecieveObject(toy);
    } else if (std::ranges::count(place.socket->DraggablesList(), Ref(toy))) {
      place.socket->Remove(toy);
    }
  }
}

Routine TYEShownWhileOccupied::OnStarted() {
  // Without a socket nothing is hooked up, so Show can use it unchecked.
  if (!Fill(socket)) co_return;
  socket->OnReceivedObject.Add(*this, &TYEShownWhileOccupied::Show);
  socket->OnRemovedObject.Add(*this, &TYEShownWhileOccupied::Show);
  co_await EndOfStart();
  Show();
}

void TYEShownWhileOccupied::Show() { ShowThing(shown, socket->Count() > 0); }

void SleepersBlanket::OnReceivedObject(TYSocket& bed, TYDraggableObject& sleeper) {
  // Whoever heard of them first may have sent them away.
  if (Blanket() && sleeper.HoldingSocket() == bed) Blanket()->SetActive(true);
}

void SleepersBlanket::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (Blanket()) Blanket()->SetActive(false);
}

}
