#include "extensions/food/drink_machine.h"

#include "core/listen_once.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/food/cup.h"

namespace Tillory::Extensions {

void DrinkMachine::OnStarted() {
  _socket->draggableIgnoreInterogations.Add(*this, &DrinkMachine::IgnoreInteractionWithDraggable);
  HearComingAndGoing(*_socket, *this, &DrinkMachine::Socket_OnReceivedObject, &DrinkMachine::Socket_OnRemovedObject);
  SetCurrentLevel(_currentLevel < 0 ? refills : _currentLevel);
  if (_currentLevel == 0) RefillLater();
  Stop();
}

bool DrinkMachine::IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponentBelow<TYECup>();
}

Ref<TYECup> DrinkMachine::Cup() const {
  auto toy = _socket->FirstToy();
  return toy ? toy->GetComponentBelow<TYECup>() : nullptr;
}

void DrinkMachine::SetCurrentLevel(int32_t value) {
  _currentLevel = value;
  float share = refills > 0 ? static_cast<float>(value) / static_cast<float>(refills) : 0;
  if (liquidLevel) liquidLevel->transform.SetLocalScale({1, std::max(share, 0.f), 1});
}

void DrinkMachine::RefillLater() {
  if (refillWhenEmpty && !HasCalls("Refill")) CallLater("Refill", refillInterval);
}

// ---- Pouring

void DrinkMachine::OnPointerDown(Sender, Vector2) {
  if (_currentLevel < 1) return RefillLater();
  auto cup = Cup();
  if (isOn) {
    Stop();
    if (!cup) return;
    cup->StopFilling();
    return OnIsFull(*this);
  }
  if (cup && cup->IsFilled()) return;
  Pour(cup);
  if (float seconds = SecondsOfPouring(static_cast<bool>(cup)); seconds > 0) CallLater("StopPouring", seconds);
  if (!cup) return;
  SetCurrentLevel(_currentLevel - 1);
  if (_currentLevel == 0) RefillLater();
}

void DrinkMachine::Pour(const Ref<TYECup>& cup) {
  isOn = true;
  ShowPouring(true);
  partInst->Play();
  pastIt.Stop();
  (cup ? intoCup : pastIt).Play();
  if (!cup) return;
  cup->FillWith(Drink());
  OnFilling(*this);
}

void DrinkMachine::Stop() {
  CancelCalls("StopPouring");
  isOn = false;
  ShowPouring(false);
  intoCup.Stop();
  pastIt.Stop();
  partInst->Stop();
}

// A cup that isn't full by then fills up by itself.
void DrinkMachine::StopPouring() {
  Stop();
  if (auto stream = partInst->ParticleSystem()) stream->Clear();
}

// ---- The cup

void DrinkMachine::Socket_OnReceivedObject() {
  auto cup = Cup();
  if (!cup) return;
  ListenOnce(cup->OnIsFull, *this, &DrinkMachine::Controller_OnIsFull);
  CancelCalls("StopPouring");
  if (isOn) cup->IsFilled() ? Stop() : Pour(cup);
}

void DrinkMachine::Socket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  if (auto cup = toy.GetComponentBelow<TYECup>()) {
    cup->StopFilling();
    cup->OnIsFull.Remove(*this, &DrinkMachine::Controller_OnIsFull);
  }
  Stop();
  OnIsFull(*this);
}

void DrinkMachine::Controller_OnIsFull() {
  auto cup = Cup();
  if (!cup) return;
  cup->StopFilling();
  Stop();
  OnIsFull(*this);
}

}
