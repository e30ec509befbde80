#include "extensions/food/coffee.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

// ---- TYECoffeeCup

void TYECoffeeCup::OnCreated() {
  TYEFragile::OnCreated();
  if (!freshSprite && Picture()) freshSprite = Picture()->sprite;
}

bool TYECoffeeCup::TakesCoffee() {
  auto socket = Draggable() ? Draggable()->HoldingSocket() : nullptr;
  bool hangs = socket && socket->HasTag(hangedSocket.socketTag);
  return !isBroken && !hangs && Level() < 1;
}

void TYECoffeeCup::StartGrowingCoffee() {
  if (TakesCoffee()) StartRoutine(GrowCoffee());
}

Routine TYECoffeeCup::GrowCoffee() {
  while (growThis && Level() < 1) {
    growThis->SetLocalScale(growThis->LocalScale() + Vector3{0.001f, 0.001f, 0});
    co_await NextFrame();
  }
}

void TYECoffeeCup::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  if (!socket.HasTag(hangedSocket.socketTag)) return;
  Level() > 0.01f ? socket.Discard(toy) : Turn(rotate);
}

void TYECoffeeCup::Land(float height) {
  if (height <= breakingDistance) return;
  isBroken = true;
  Break(Level() > 0.5f ? brokenWithCoffee : broken, 4, 3);
  Spill();
}

void TYECoffeeCup::Renew() {
  isBroken = false;
  Spill();
  Show(freshSprite);
}

void TYECoffeeCup::Spill() {
  StopGrowingCoffee();
  if (growThis) growThis->SetLocalScale({0, 0, 1});
}

void TYECoffeeCup::Turn(const Vector3& angles) {
  if (auto picture = Picture()) picture->transform.SetLocalEulerAngles(angles);
}

// ---- TYECoffeeRespawner

void TYECoffeeRespawner::OnStarted() {
  if (!Needs(Fill(fooditem), "a food item")) return;
  fooditem->OnStateChanged.Add(*this, &TYECoffeeRespawner::HandleStateChanged);
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnDestroyEvent.Add(*this, &TYECoffeeRespawner::RefillNow);
}

void TYECoffeeRespawner::HandleStateChanged() {
  TYCDebugLogDisplayer::OwnPrinter(fooditem->foodSprites.size());
  if (++timesChanged + 1 != std::ssize(fooditem->foodSprites)) return;
  timesChanged = 0;
  CallLater("Refill", 90);
}

void TYECoffeeRespawner::RefillNow() {
  CancelCalls();
  timesChanged = 0;
  Refill();
}

void TYECoffeeRespawner::Refill() {
  if (!fooditem || !Needs(!fooditem->foodSprites.empty(), "foodSprites")) return;
  fooditem->currentState = static_cast<int>(fooditem->foodSprites.size()) - 1;
  fooditem->foodSprite = fooditem->foodSprites.back();
  fooditem->UpdateSprite();
}

}
