#include "locations/cinema/drinks.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "extensions/food/cup.h"

namespace Tillory::Custom::Cinema {

using Extensions::TYECup;

void TYCCinemaWaterFiller::OnStarted() {
  SetCurrentLevel(_currentLevel < 0 ? refills : _currentLevel);
  if (_currentLevel == 0) RefillLater();
  _socket->draggableIgnoreInterogations.Add(*this, &TYCCinemaWaterFiller::IgnoreInteractionWithDraggable);
  _socket->OnReceivedObject.Add(*this, &TYCCinemaWaterFiller::Socket_OnReceivedObject);
  _socket->OnRemovedObject.Add(*this, &TYCCinemaWaterFiller::Socket_OnRemovedObject);
}

bool TYCCinemaWaterFiller::IgnoreInteractionWithDraggable(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponentBelow<TYECup>();
}

Ref<TYECup> TYCCinemaWaterFiller::Cup() const {
  auto toy = _socket ? _socket->FirstToy() : nullptr;
  return toy ? toy->GetComponentBelow<TYECup>() : nullptr;
}

void TYCCinemaWaterFiller::SetCurrentLevel(int32_t value) {
  _currentLevel = value;
  float share = refills > 0 ? static_cast<float>(value) / static_cast<float>(refills) : 0;
  if (liquidLevel) liquidLevel->transform.SetLocalScale({1, std::max(share, 0.f), 1});
}

void TYCCinemaWaterFiller::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (_currentLevel < 1) return RefillLater();
  auto cup = Cup();
  if (isOn) {
    StopPouring();
    if (!cup) return;
    cup->StopFilling();
    return OnIsFull(*this);
  }
  if (cup && cup->IsFilled()) return;
  Pour(cup);
  CallLater("StopPouring", 1);
  if (!cup) return;
  SetCurrentLevel(_currentLevel - 1);
  if (_currentLevel == 0) RefillLater();
}

void TYCCinemaWaterFiller::Pour(const Ref<TYECup>& cup) {
  isOn = true;
  if (anim) anim->Play("on");
  partInst->Play();
  pastIt.Stop();
  (cup ? intoCup : pastIt).Play();
  if (!cup) return;
  cup->FillWith(Color(liquidColor));
  OnFilling(*this);
}

// The cup fills up by itself.
void TYCCinemaWaterFiller::StopPouring() {
  CancelCalls("StopPouring");
  isOn = false;
  if (anim) anim->Play("off");
  intoCup.Stop();
  pastIt.Stop();
  partInst->Stop();
}

// One that comes while it pours is filled to the brim, and costs nothing.
void TYCCinemaWaterFiller::Socket_OnReceivedObject(Sender, TYDraggableObject&) {
  auto cup = Cup();
  if (!cup) return;
  cup->OnIsFull.Add(*this, &TYCCinemaWaterFiller::Controller_OnIsFull);
  CancelCalls("StopPouring");
  if (isOn) cup->IsFilled() ? StopPouring() : Pour(cup);
}

void TYCCinemaWaterFiller::Socket_OnRemovedObject(Sender, TYDraggableObject& toy) {
  if (auto cup = toy.GetComponentBelow<TYECup>()) {
    cup->StopFilling();
    cup->OnIsFull.Remove(*this, &TYCCinemaWaterFiller::Controller_OnIsFull);
  }
  StopPouring();
  OnIsFull(*this);
}

void TYCCinemaWaterFiller::Controller_OnIsFull() {
  auto cup = Cup();
  if (!cup) return;
  cup->StopFilling();
  StopPouring();
  OnIsFull(*this);
}

void TYCCinemaWaterFiller::RefillLater() {
  if (refillWhenEmpty) CallLater("Refill", refillInterval);
}

void TYCCinemaWaterFiller::Refill() {
  CancelCalls("Refill");
  SetCurrentLevel(refills);
}

}

namespace Tillory::Extensions {

void TYCCinemaStrawHolder::OnStarted() {
  if (!Needs(Fill(strawSpawner), "a spawner of straws")) return;
  strawSpawner->OnDraggableSpawned.Add(*this, &TYCCinemaStrawHolder::HandleDraggableSpawned);
  strawSpawner->OnDraggableAdded.Add(*this, &TYCCinemaStrawHolder::HandleDraggableAdded);
  ShowStraws();
}

void TYCCinemaStrawHolder::ShowStraws() {
  strawSpawner->ForceUpdateAvailItemsCount();
  int left = std::min(strawSpawner->AvailItemsCount(), static_cast<int32_t>(strawSprites.size()));
  strawToDisable = static_cast<int16_t>(left - 1);
  for (auto& straw : strawSprites) {
    if (auto picture = straw.GetTarget<SpriteRenderer>()) picture->SetEnabled(left-- > 0);
  }
}

}
