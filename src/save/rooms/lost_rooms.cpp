/*
 * Holds back built toys that no saved record contains while their rooms are replaced, and puts
 * them back afterwards. Keep has to run before the built rooms are destroyed; over several loads
 * the toys gather in one shared list, until GiveBack empties it. By then a toy may have turned up
 * elsewhere, so the counts from before decide whether it is returned or removed. A separate pass
 * brings back toys that lie out of reach.
 */
#include "save/rooms/lost_rooms.h"

#include "core/pool/identifier.h"
#include "core/pool/pool_manager.h"
#include "core/pool/spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "engine/physics/step_scene.h"
#include "save/doubles.h"
#include "save/stream/hierarchy.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

namespace {
struct LostToys {
  std::vector<Ref<TYDraggableObject>> toys;
  ToyCounts built;  // of all toys, before anything was replaced
};
LostToys lost;

ToyCounts CountSaved(const std::vector<const FastSerializer::SceneObjectWrapperSerializer*>& records) {
  ToyCounts counts;
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& identifier = stand.AddComponent<TYIdentifier>();
  for (auto* record : records) {
    // Each identifier in the record is read into this one; returning false leaves the thing in the
    // record, so this only counts.
    record->Without(identifier, [&] {
      ++counts[identifier.ID];
      return false;
    });
  }
  DestroyNow(&stand);
  return counts;
}

void TakeOut(TYDraggableObject& toy) {
  if (auto socket = toy.CurrentSocketParent()) socket->Remove(toy);
  TYUtilities::FreeTransform(toy);
}
}

void LostRooms::Keep(const std::vector<Ref<SceneObject>>& builtRooms,
                     const std::vector<const FastSerializer::SceneObjectWrapperSerializer*>& records) {
  // Counted only while nothing is kept yet: after an earlier load the scene may already hold
  // restored toys, which would raise the limit that GiveBack compares with.
  if (lost.toys.empty()) lost.built = CountToysByNumber();
  ToyCounts saved = CountSaved(records);
  for (auto& room : builtRooms) {
    if (!room) continue;
    std::vector<Ref<TYDraggableObject>> toys;
    room->AppendComponentsBelow(toys, true);
    for (auto& toy : toys) {
      int32_t number = toy ? NumberOfToy(*toy) : 0;
      // With 1 saved and 2 built, the first copy is left to be replaced and the second is kept.
      if (number == 0 || saved[number]-- > 0) continue;
      TakeOut(*toy);
      lost.toys.push_back(toy);
    }
  }
  // What they still hold is saved somewhere.
  for (auto& toy : lost.toys) {
    if (!toy) continue;
    std::vector<Ref<TYDraggableObject>> held;
    toy->transform.object.AppendComponentsBelow(held, true);
    for (auto& each : held) {
      // This one may have gone already, with a toy that held it.
      if (!each || each == toy) continue;
      TakeOut(*each);
      DestroyNow(&each->object);
    }
  }
}

bool LostRooms::AreThingsMissing() { return !lost.toys.empty(); }

bool LostRooms::IsKept(const Component& person) {
  return std::ranges::count(lost.toys, person.GetComponent<TYDraggableObject>()) > 0;
}

void LostRooms::GiveBack() {
  auto [toys, built] = std::exchange(lost, {});
  std::erase(toys, nullptr);  // they were found elsewhere
  if (toys.empty()) return;
  ToyCounts now = CountToysByNumber();
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  for (auto& toy : toys) {
    if (!toy) continue;
    Guard(toy.Get(), [&, &built = built] {
      int32_t number = NumberOfToy(*toy);
      if (number == 0) return;  // it is about to go
      // With 1 built and 2 now, the kept toy is surplus and goes; with 1 now it is the only one,
      // and is returned.
      if (now[number] > built[number]) {
        --now[number];
        auto traveller = toy->GetComponent<TYShareItem>();
        return traveller ? traveller->ProperDestroy() : RemoveForGood(*toy);
      }
      LogInfo(toy->object, " is in no saved room: it is as it was built");
      if (!toy->object.IsActive()) TYPoolManager::Instance()->DestroySceneObject(*toy);
      RecountToy(number, spawners);
      if (toy->transform.ParentPointer()) return;  // one of them has taken it back
      toy->SetActive(true);
      toy->ResetToInitialPosition(true);
    });
  }
}

void LostRooms::FetchFromFarAway() {
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) {
    if (!toy || IsInReach(toy->WorldPosition())) continue;
    LogInfo(toy->object, " was far away");
    // In a socket it stays there and only moves to the origin of its parent; a loose one goes back
    // to where it began.
    if (toy->HoldingSocket()) {
      toy->SetLocalPosition({});
    } else {
      Guard(toy.Get(), [&] { toy->ResetToInitialPosition(true); });
    }
  }
}

}
