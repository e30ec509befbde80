#include "locations/bakery/drinks.h"

#include "core/listen_once.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCBakeryJuiceDispenserWithLevel::OnStarted() {
  TYEWaterFiller::OnStarted();
  HearComingAndGoing(*socket, *this, &TYCBakeryJuiceDispenserWithLevel::HandleCup,
                     &TYCBakeryJuiceDispenserWithLevel::HandleCupTaken);
}

void TYCBakeryJuiceDispenserWithLevel::SetLevel(float level) {
  Vector3 scale = juiceLevel->transform.LocalScale();
  juiceLevel->transform.SetLocalScale({scale.x, std::max(level, 0.f), scale.z});
}

void TYCBakeryJuiceDispenserWithLevel::HandleStep() { SetLevel(Level() - 0.02f); }

void TYCBakeryJuiceDispenserWithLevel::HandleCupTaken() {
  if (Level() > 0.21f) return;
  StopRoutine(refilling);
  refilling = StartRoutine(FillDispenser());
}

Routine TYCBakeryJuiceDispenserWithLevel::FillDispenser() {
  while (Level() < 0.96f) {
    SetLevel(Level() + 0.1f);
    co_await Seconds(0.2f);
  }
  SetLevel(1);
}

}

namespace Tillory::Custom::Bakery {

using Extensions::TYECup;

// ---- TYCBakeryJuiceMachine

void TYCBakeryJuiceMachine::OnStarted() {
  _socket->draggableIgnoreInterogations.Add(*this, &TYCBakeryJuiceMachine::IgnoreInteractionWithDraggable);
  HearComingAndGoing(*_socket, *this, &TYCBakeryJuiceMachine::Socket_OnReceivedObject,
                     &TYCBakeryJuiceMachine::Socket_OnRemovedObject);
  Refill();
  Stop();
}

void TYCBakeryJuiceMachine::SetCurrentLevel(int32_t value) {
  _currentLevel = value;
  if (liquidLevel && refills > 0)
    liquidLevel->transform.SetLocalScale({1, static_cast<float>(value) / static_cast<float>(refills), 1});
}

void TYCBakeryJuiceMachine::OnPointerDown(Sender, Vector2) {
  if (_currentLevel <= 0) return RefillLater();
  isOn ? TurnOff() : TurnOn();
}

void TYCBakeryJuiceMachine::TurnOn() {
  isOn = true;
  if (!_socket->FirstToy()) {
    Run(soundWithNoGlass);
    CancelCalls("StopPouring");
    return CallLater("StopPouring", 2);
  }
  auto glass = Glass();
  if (!glass || glass->IsFilled()) return;  // this press is lost
  Run(sound);
  FillGlass(*glass);
  SetCurrentLevel(_currentLevel - 1);
  if (_currentLevel == 0) RefillLater();
}

void TYCBakeryJuiceMachine::TurnOff() {
  Stop();
  CancelCalls();
  if (auto glass = Glass()) glass->StopFilling();
  if (_socket->FirstToy()) OnIsFull(*this);
}

void TYCBakeryJuiceMachine::RefillLater() {
  if (refillWhenEmpty && !HasCalls("Refill")) CallLater("Refill", refillInterval);
}

void TYCBakeryJuiceMachine::Run(const Ref<AudioClip>& clip) {
  if (leverOn) leverOn->SetActive(true);
  if (leverOff) leverOff->SetActive(false);
  _audio.Play(clip);
  partInst->Play();
}

void TYCBakeryJuiceMachine::Stop() {
  isOn = false;
  if (leverOn) leverOn->SetActive(false);
  if (leverOff) leverOff->SetActive(true);
  _audio.Stop();
  partInst->Stop();
}

void TYCBakeryJuiceMachine::StopPouring() {
  Stop();
  if (auto stream = partInst->ParticleSystem()) stream->Clear();
}

// ---- The glass

Ref<TYECup> TYCBakeryJuiceMachine::Glass() const {
  auto toy = _socket->FirstToy();
  return toy ? toy->GetComponentBelow<TYECup>() : nullptr;
}

void TYCBakeryJuiceMachine::FillGlass(TYECup& glass) {
  glass.FillWith(liquidColor);
  OnFilling(*this);
}

void TYCBakeryJuiceMachine::Socket_OnReceivedObject(Sender, TYDraggableObject&) {
  auto glass = Glass();
  if (!glass) return;
  ListenOnce(glass->OnIsFull, *this, &TYCBakeryJuiceMachine::Controller_OnIsFull);
  CancelCalls("StopPouring");
  if (!isOn) return;
  if (glass->IsFilled()) return Stop();
  FillGlass(*glass);
}

void TYCBakeryJuiceMachine::Socket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  if (auto glass = toy.GetComponentBelow<TYECup>()) {
    glass->StopFilling();
    glass->OnIsFull.Remove(*this, &TYCBakeryJuiceMachine::Controller_OnIsFull);
  }
  Stop();
  OnIsFull(*this);
}

void TYCBakeryJuiceMachine::Controller_OnIsFull() {
  auto glass = Glass();
  if (!glass) return;
  Stop();
  glass->StopFilling();
  OnIsFull(*this);
}

bool TYCBakeryJuiceMachine::IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponentBelow<TYECup>();
}

// ---- TYCBakeryCoffeeMachineParticleSystem

void TYCBakeryCoffeeMachineParticleSystem::OnStarted() {
  leftIsOn = rightIsOn = false;  // nothing pours after a start
  left->OnFilling.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::ClickLeft_OnPointerDown);
  right->OnFilling.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::ClickRight_OnPointerDown);
  left->OnIsFull.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::Left_OnIsFull);
  right->OnIsFull.Add(*this, &TYCBakeryCoffeeMachineParticleSystem::Right_OnIsFull);
}

void TYCBakeryCoffeeMachineParticleSystem::Left_OnIsFull() {
  TYCDebugLogDisplayer::OwnPrinter("im never called");
  Show(leftIsOn = false, rightIsOn);
}

}
