#include "save/rooms/lost_rooms.h"

#include <unordered_map>

#include "core/pool/identifier.h"
#include "core/pool/pool_manager.h"
#include "core/pool/spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "save/doubles.h"
#include "save/stream/hierarchy.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

namespace {
using Counts = std::unordered_map<int32_t, int>;  // by ID: the copies in a pool may share one

struct LostToys {
  std::vector<Ref<TYDraggableObject>> toys;
  Counts built;  // of all toys, before anything was replaced
};
LostToys lost;

int32_t NumberOfLost(const TYDraggableObject& toy) {
  auto identifier = toy.GetComponent<TYIdentifier>();
  return identifier ? identifier->ID : 0;
}

Counts CountAllToys() {
  Counts counts;
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) ++counts[NumberOfLost(*toy)];
  return counts;
}

Counts CountSaved(const std::vector<const FastSerializer::SceneObjectWrapperSerializer*>& records) {
  Counts counts;
  SceneObject& stand = SceneObject::CreateInactive("Stranger");
  auto& identifier = stand.AddComponent<TYIdentifier>();
  for (auto* record : records) {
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
  lost = {{}, CountAllToys()};
  Counts saved = CountSaved(records);
  for (auto& room : builtRooms) {
    if (!room) continue;
    std::vector<Ref<TYDraggableObject>> toys;
    room->AppendComponentsBelow(toys, true);
    for (auto& toy : toys) {
      int32_t number = toy ? NumberOfLost(*toy) : 0;
      // People have records of their own.
      if (number == 0 || saved[number]-- > 0 || IsCharacter(toy->object)) continue;
      TakeOut(*toy);
      lost.toys.push_back(toy);
    }
  }
  // What they still hold is saved somewhere.
  for (auto& toy : lost.toys) {
    std::vector<Ref<TYDraggableObject>> held;
    toy->transform.object.AppendComponentsBelow(held, true);
    for (auto& each : held) {
      if (!each || each == toy) continue;
      TakeOut(*each);
      DestroyNow(&each->object);
    }
  }
}

void LostRooms::GiveBack() {
  auto [toys, built] = std::exchange(lost, {});
  std::erase(toys, nullptr);  // they were found elsewhere
  if (toys.empty()) return;
  Counts now = CountAllToys();
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  for (auto& toy : toys) {
    if (!toy) continue;
    Guard(toy.Get(), [&, &built = built] {
      int32_t number = NumberOfLost(*toy);
      if (now[number] > built[number]) {
        --now[number];
        auto traveller = toy->GetComponent<TYShareItem>();
        return traveller ? traveller->ProperDestroy() : RemoveForGood(*toy);
      }
      LogInfo(toy->object, " is in no saved room: it is as it was built");
      if (!toy->object.IsActive()) TYPoolManager::Instance()->DestroySceneObject(*toy);
      for (auto& spawner : spawners) {
        if (spawner && std::ranges::count(spawner->prefabsToSpawn, number)) spawner->ForceUpdateAvailItemsCount();
      }
      if (toy->transform.ParentPointer()) return;  // one of them has taken it back
      toy->SetActive(true);
      toy->ResetToInitialPosition(true);
    });
  }
}

}
