#include "extensions/characters/beds.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"

namespace Tillory::Extensions {

void TYEAutoPositionBed::OnStarted() {
  _sleepSocket = GetComponentBelow<TYSocket>();
  if (!_sleepSocket) return TYCDebugLogDisplayer::OwnPrinter("[TYEAutoPositionBed] Requires socket to work!");
  _sleepSocket->OnDraggableEnterOverMe.Add(*this, &TYEAutoPositionBed::NoteSide);
  _sleepSocket->OnBeforeReceivedObject.Add(*this, &TYEAutoPositionBed::RefuseWhenFull);
  _sleepSocket->OnReceivedObject.Add(*this, &TYEAutoPositionBed::TuckIn);
  _sleepSocket->draggableIgnoreInterogations.Add(*this, &TYEAutoPositionBed::IsFull);
  if (!firstBlanket) TYCDebugLogDisplayer::OwnPrinter("[TYEAutoPositionedBed]Top blanked not set. Component won't work!");
  _firstSocket = SetUpPlace(firstBlanket);
  _secondSocket = SetUpPlace(secondBlanket);
  _sleepSocket->maxAcceptedItems = (firstBlanket ? 1 : 0) + (secondBlanket ? 1 : 0);
}

Ref<TYSocket> TYEAutoPositionBed::SetUpPlace(const Ref<SceneObject>& blanket) {
  auto place = blanket ? blanket->GetComponentBelow<TYSocket>(true) : nullptr;
  if (!place) return nullptr;
  place->OnRemovedObject.Add(*this, &TYEAutoPositionBed::HandleGotUp);
  blanket->SetActive(static_cast<bool>(place->FirstToy()));
  return place;
}

void TYEAutoPositionBed::NoteSide(TYSocket& area, TYDraggableObject& toy, Vector2) {
  if (IsCharacter(toy.object)) _addToBottomBlanket = toy.WorldPositionY() <= area.WorldPositionY();
}

static bool IsFreePlace(const Ref<TYSocket>& place) { return place && place->Count() == 0; }

// After a load only the places know who lies in them.
bool TYEAutoPositionBed::IsFull() { return _firstSocket && !IsFreePlace(_firstSocket) && !IsFreePlace(_secondSocket); }

void TYEAutoPositionBed::RefuseWhenFull(TYSocket& area, TYDraggableObject& toy) {
  if (IsFull()) area.Discard(toy);
}

void TYEAutoPositionBed::TuckIn(TYSocket&, TYDraggableObject& toy) {
  if (!IsCharacter(toy.object)) return;
  bool takesSecond = IsFreePlace(_secondSocket) && (!_addToBottomBlanket || !IsFreePlace(_firstSocket));
  if (!takesSecond && !IsFreePlace(_firstSocket)) return;
  (takesSecond ? secondBlanket : firstBlanket)->SetActive(true);
  (takesSecond ? _secondSocket : _firstSocket)->Receive(toy, {.playSound = false});
}

void TYEAutoPositionBed::HandleGotUp(TYSocket& place, TYDraggableObject& toy) {
  (_firstSocket == place ? firstBlanket : secondBlanket)->SetActive(false);
  _sleepSocket->Remove(toy);
}

Routine TYEShownWhileOccupied::OnStarted() {
  if (!Fill(socket)) co_return;
  socket->OnReceivedObject.Add(*this, &TYEShownWhileOccupied::Show);
  socket->OnRemovedObject.Add(*this, &TYEShownWhileOccupied::Show);
  co_await EndOfStart();
  Show();
}

void TYEShownWhileOccupied::Show() {
  if (shown) shown->SetActive(socket->Count() > 0);
}

}
