/*
 * Hands out new things and switches places on and off as toys come and go. The packager keeps a
 * single wait running for its next package, and the counter sends dishes through Refill both on
 * arrival and by a timer. The fridge door's picture steers the magnets' board and the shelves by
 * being shown and hidden.
 */
#include "locations/street/counters.h"

#include "core/lower_case.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Street {

// ---- To take away

Routine TYCStreetFoodPackager::OnStarted() {
  HearComingAndGoing(*packageSocket, *this, &TYCStreetFoodPackager::HandlePackageReceive,
                     &TYCStreetFoodPackager::HandlePackageRemove);
  spawner->OnDraggableAdded.Add(*this, &TYCStreetFoodPackager::AwaitNext);
  co_await EndOfStart();
  AwaitNext();
}

void TYCStreetFoodPackager::HandlePackageReceive(Sender, TYDraggableObject& received) {
  // A package put back by hand ends the wait. If it is taken again, the full time starts anew: 5
  // seconds, not the 2 that were left after 3.
  StopRoutine(coming);
  package = received;
}

void TYCStreetFoodPackager::HandlePackageRemove() {
  package = nullptr;
  AwaitNext();
}

// Also when all were out, and one is back.
void TYCStreetFoodPackager::AwaitNext() {
  // A removal and a returned package can both call this, and the check for a running wait keeps
  // them from ordering two.
  if (!packageSocket->FirstToy() && !coming.IsRunning()) coming = StartRoutine(Spawn());
}

Routine TYCStreetFoodPackager::Spawn() {
  co_await Seconds(spawnTime);
  // Checked again, as the place may have been filled during the wait.
  if (spawner && packageSocket && !packageSocket->FirstToy()) spawner->GenerateNewItem();
}

// ---- The counter

void TYCStreetBowlSocketRespawner::OnStarted() { StartRoutine(CheckSometimes()); }

void TYCStreetBowlSocketRespawner::OnReceivedObject(TYSocket&, TYDraggableObject& dish) { Refill(dish); }

Routine TYCStreetBowlSocketRespawner::CheckSometimes() {
  while (true) {
    // A dish emptied while it stands here is not received again, so this timer is what fills it.
    co_await Seconds(30);
    CheckBowlsInSocket();
  }
}

void TYCStreetBowlSocketRespawner::CheckBowlsInSocket() {
  if (!Needs(Socket(), "its socket")) return;
  for (auto& dish : Socket()->Toys()) {
    if (dish) Refill(*dish);
  }
}

void TYCStreetBowlSocketRespawner::Refill(TYDraggableObject& dish) {
  // A name with both words counts as a plate.
  bool isPlate = HasWord(dish.object.name, "plate");
  if (!isPlate && !HasWord(dish.object.name, "bowl")) return;
  auto& spawner = *(isPlate ? plateFoodSpawner : bowlFoodSpawner);
  auto hollow = dish.GetComponentBelow<TYSocket>();
  if (!hollow || hollow->FirstToy() || spawner.PoolChildrens().empty()) return;
  if (spawner.GenerateNewItem()) hollow->Receive(spawner.SpawnedDraggable());
}

// ---- The jar and the rack

void TYCStreetCookieJarReturnToPool::OnReceivedObject(TYSocket&, TYDraggableObject& cookie) { cookie.DestroyMe(); }

void TYCStreetPlateInSocketDisabler::OnReceivedObject(TYSocket&, TYDraggableObject& plate) { SetPlaces(plate, false); }
void TYCStreetPlateInSocketDisabler::OnRemovedObject(TYSocket&, TYDraggableObject& plate) { SetPlaces(plate, true); }

void TYCStreetPlateInSocketDisabler::SetPlaces(TYDraggableObject& plate, bool enabled) {
  if (!plate.Sprites()) return;
  for (auto& place : plate.Sprites()->GetComponentsBelow<TYSocket>()) place->SetEnabled(enabled);
}

// ---- The fridge

bool TYCStreetFridgeMagnets::IsOpen() const {
  auto pictures = GetComponent<Extensions::TYEClickObjectAnimation>();
  return Needs(pictures, "the door's pictures") && pictures->IsOpen();
}

void TYCStreetFridgeMagnets::Activate(bool isShut) {
  socket->SetActive(isShut);
  // Board and shelves take turns, so a finger reaches either the outside or the inside.
  for (auto& shelf : {fridgeSocket1, fridgeSocket2}) SetWithinReach(*shelf, !isShut);
}

// The door is half way now, so the board narrows. When shutting, it also has to appear already;
// when opening, it stays until OnDisabled puts it away. It keeps its narrow width until the door
// is next shut.
void TYCStreetFridgeDoor::OnEnabled() {
  if (!magnetScript) return;
  magnetScript->ScaleDown();
  if (!magnetScript->IsOpen()) magnetScript->Activate(true);
}

void TYCStreetFridgeDoor::OnDisabled() {
  if (!magnetScript) return;
  magnetScript->IsOpen() ? magnetScript->Activate(false) : magnetScript->ScaleUp();
}

}
