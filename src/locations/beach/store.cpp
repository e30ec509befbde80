/*
 * Holds three independent helpers, each of which hooks an event in OnStarted and does its work in
 * the handler. One shows and hides a freezer's shelves with its door, one sets spawned toys on
 * their feet, and one shuts the store's door once the room changes to the store.
 */
#include "locations/beach/store.h"

#include "core/optional_parts.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- TYCBeachStoreFreezerShelves

void TYCBeachStoreFreezerShelves::OnStarted() {
  auto door = rAnim.GetTarget<Extensions::TYEClickObjectAnimation>();
  if (!Needs(door, "rAnim")) return;
  door->onEndAnimReached.Add(*this, &TYCBeachStoreFreezerShelves::ShowShelves);
  // While the door closes the shelves still show; they go when its first frame is reached.
  door->onStartAnimReached.Add(*this, &TYCBeachStoreFreezerShelves::HideShelves);
}

void TYCBeachStoreFreezerShelves::ShowShelves() {
  TYCDebugLogDisplayer::OwnPrinter("show shelves");
  Show(true);
}

void TYCBeachStoreFreezerShelves::HideShelves() {
  TYCDebugLogDisplayer::OwnPrinter("hide shelves");
  Show(false);
}

void TYCBeachStoreFreezerShelves::Show(bool isShown) {
  for (auto& shelf : shelves) {
    ShowThing(shelf, isShown);
  }
}

// ---- TYCBeachConstantSpawnerHelper

void TYCBeachConstantSpawnerHelper::OnStarted() {
  auto spawner = GetComponent<TYConstantSpawner>();
  if (calculateFromBase && Needs(spawner, "a spawner"))
    spawner->OnDraggableSpawned.Add(*this, &TYCBeachConstantSpawnerHelper::AlterPosition);
}

void TYCBeachConstantSpawnerHelper::AlterPosition(Sender, TYDraggableObject& toy) {
  Rectangle pictures = TYUtilities::CalculateBoundsFromRenderers(toy);
  Vector2 place = toy.WorldPosition();
  float foot = pictures.y - pictures.height / 2;
  // Lifts the toy by the distance from foot to pivot. With the pivot at 3 and the foot at 2.5 the
  // new height is 3.5, which puts the foot at 3.
  toy.transform.SetPosition({place.x, 2 * place.y - foot, 0});
  auto support = toy.Physics() ? toy.Physics()->SupportCollider() : nullptr;
  if (!support) return;
  // This has to follow the move, because the order comes from the lower edge of the support at its
  // new place.
  TYUtilities::QuickSort(toy.GetComponent<SortingGroup>(), TYUtilities::GetOrderByY(support->Bounds().Min().y));
}

// ---- TYCAutoCloseDoor

namespace Beach {

void TYCAutoCloseDoor::OnStarted() {
  if (!Needs(Fill(anim), "its frames")) return;
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAutoCloseDoor::HandleOnRoomChanged);
}

void TYCAutoCloseDoor::HandleOnRoomChanged(TYGeneralGameManager::RoomInformations& info) {
  if (info.RoomName != "BeachStore" || anim->objects.empty()) return;
  // The first object is the shut frame. If it already shows, playing would open the door.
  if (auto& closed = anim->objects.front(); closed && !closed->IsActive()) anim->PlayAnimation();
}

}
}
