/*
 * Small helpers for a kitchen: a tap that plays its frames, a plate that gets food, a fridge that
 * fills a glass, and an animation that follows a water filler. The plate and its food may appear
 * in either order, and whichever comes second brings them together through Serve. The fridge pours
 * until its time is up or the glass is taken, and both ways end in StopWater.
 */
#include "locations/fire_station/kitchen_helpers.h"

#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/food/cup.h"
#include "extensions/food/plate.h"
#include "extensions/food/water_filler.h"

namespace Tillory::Custom {

// ---- The tap

void TYCFirestationTap::OnPointerDown(Sender, Vector2) {
  if (auto frames = tapanim.GetTarget<Extensions::TYEObjectAnimation>()) frames->PlayTheAnimation();
}

namespace FireStation {

// ---- The plate

static Ref<TYDraggableObject> ToyAt(const TYConstantSpawner& spawner) {
  // Only the first place of a spawner counts.
  auto place = spawner.spawnTargets.empty() ? nullptr : spawner.spawnTargets.front();
  return place ? place->GetComponentBelow<TYDraggableObject>() : nullptr;
}

Routine TYCSpawnInPlate::OnStarted() {
  spawnerPlate->OnDraggableSpawned.Add(*this, &TYCSpawnInPlate::HandleSpawnPlate);
  spawnerFood->OnDraggableSpawned.Add(*this, &TYCSpawnInPlate::HandleSpawnFood);
  plate = Plate.GetTarget<Extensions::TYEPlate>();
  auto toy = plate ? plate->GetComponentAbove<TYDraggableObject>() : nullptr;
  if (!Needs(toy, "Plate")) co_return;
  toy->OnDestroyEvent.Add(*this, &TYCSpawnInPlate::HandleOnDestroy);
  co_await EndOfStart();
  // Goes on only if the plate still lies in its spawner's place. One that was moved elsewhere gets
  // no food at the start.
  if (!toy || ToyAt(*spawnerPlate) != toy) co_return;
  isSpawned = true;
  if (plate->IsBare()) spawnerFood->GenerateNewItem();
}

void TYCSpawnInPlate::HandleSpawnPlate() {
  isSpawned = true;
  // Makes food only when none is waiting and the spawner has some left.
  if (!ToyAt(*spawnerFood) && spawnerFood->AvailItemsCount() > 0) spawnerFood->GenerateNewItem();
  Serve(ToyAt(*spawnerFood));  // unless that has served it
}

void TYCSpawnInPlate::HandleSpawnFood(Sender, TYDraggableObject& food) {
  // Food that comes before its plate stays where it is, and HandleSpawnPlate picks it up later.
  // When the plate no longer exists, the food goes to the plate's place instead.
  if (isSpawned && plate) return Serve(food);
  auto place = spawnerPlate->spawnTargets.empty() ? nullptr : spawnerPlate->spawnTargets.front();
  if (!plate && place) food.SetWorldPosition(place->Position());
}

void TYCSpawnInPlate::Serve(const Ref<TYDraggableObject>& food) {
  if (!food || !plate) return;
  TYCDebugLogDisplayer::OwnPrinter(*food, " ", *plate);
  // Leaves its old socket first, so that two sockets don't hold it at once.
  if (auto holder = food->HoldingSocket()) holder->Remove(food);
  plate->PlateSocket()->Receive(food);
  StartRoutine(YSetActive(food));
}

Routine TYCSpawnInPlate::YSetActive(Ref<TYDraggableObject> food) {
  co_await Seconds(0.5f);
  // The food may have been destroyed during the wait.
  if (!food) co_return;
  food->SetScale({1, 1});
  food->SetActive(true);
}

// ---- The fridge's water

void TYCFireStationFridgeCreateWater::OnStarted() {
  isOn = false;
  socket->OnRemovedObject.Add(*this, &TYCFireStationFridgeCreateWater::StopWater);
}

void TYCFireStationFridgeCreateWater::OnPointerDown(Sender, Vector2) {
  auto toy = socket->FirstToy();
  auto below = toy ? toy->GetComponent<Extensions::TYECup>() : nullptr;
  // Pours only into a cup that isn't full, and a tap while it pours changes nothing.
  if (isOn || !below || below->IsFilled()) return;
  isOn = true;
  // Remembered, because StopWater may run when the glass has already left the socket.
  glass = below;
  glass->FillAll(0.035f);
  if (ps) ps->Play();
  ac.Play();
  CallLater("StopWater", 3);
}

void TYCFireStationFridgeCreateWater::StopWater() {
  // Without this, the timer of a glass taken early could cut the next one short: taken after 1
  // second, its call would still come 2 seconds later.
  CancelCalls("StopWater");
  // Only the first call after a start does the work, so removing a glass when nothing flows has no
  // effect.
  if (!std::exchange(isOn, false)) return;
  if (glass) glass->StopFilling();
  if (ps) ps->Stop();
  ac.Stop();
}

// ---- The filler

void TYCWaterfillerFix::OnStarted() {
  if (!Needs(Fill(water), "a filler")) return;
  for (auto& entry : water->buttons) {
    if (entry.button) entry.button->OnPointerUp.Add(*this, &TYCWaterfillerFix::HandleClick);
  }
}

void TYCWaterfillerFix::PlayAnim(bool isOn) {
  if (water->anim) water->anim->Play(isOn ? "on" : "off");
}

// With nothing below, the animation follows the filler. With a liquid item it shows "on" only
// while that isn't full, and any other toy leaves the animation as it was.
void TYCWaterfillerFix::HandleClick() {
  auto below = water->socket->FirstToy();
  if (!below) return PlayAnim(water->isPlaying);
  if (auto cup = below->GetComponent<Extensions::TYELiquidItem>()) PlayAnim(water->isPlaying && !cup->IsFilled());
}

}
}
