#include "save/doubles.h"

#include "core/pool/identifier.h"
#include "core/pool/spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

int32_t NumberOfToy(const TYDraggableObject& toy) {
  auto identifier = toy.GetComponent<TYIdentifier>();
  return identifier ? identifier->ID : 0;
}

ToyCounts CountToysByNumber() {
  ToyCounts counts;
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) ++counts[NumberOfToy(*toy)];
  return counts;
}

// Not what those hold in turn.
static void AppendOutermostToys(const Transform& parent, std::vector<Ref<TYDraggableObject>>& found) {
  for (Transform* child : parent.Children()) {
    if (auto toy = child->GetComponent<TYDraggableObject>()) {
      found.push_back(toy);
    } else {
      AppendOutermostToys(*child, found);
    }
  }
}

static ToyCounts builtToys;

bool Luggage::IsFromHere(const TYDraggableObject& toy) {
  int32_t number = NumberOfToy(toy);
  return number != 0 && builtToys.contains(number) && !toy.GetComponent<TYShareItem>();
}

// What lay in a bag that is now in another app is there, too. It stays only where it is at home.
static bool HasLeftWith(const Component& bag, const TYDraggableObject& toy) {
  bool travels = bag.GetComponent<TYShareItem>() && !toy.GetComponent<TYShareItem>();
  if (!travels || (toy.object.DoNotSave() & staysBehind)) return false;
  int32_t number = NumberOfToy(toy);
  return !Luggage::IsFromHere(toy) || CountToysByNumber()[number] > builtToys[number];
}

void RemoveForGood(Component& thing) {
  if (!thing.object.IsActive()) {
    TYUtilities::FreeTransform(thing);
    thing.object.SetActive(true);
  }
  std::vector<Ref<TYDraggableObject>> held;
  AppendOutermostToys(thing.transform, held);
  for (auto& toy : held) {
    if (!toy || HasLeftWith(thing, *toy)) continue;
    bool wasInSocket = static_cast<bool>(toy->transform.ParentPointer()->GetComponent<TYSocket>());
    if (auto socket = toy->CurrentSocketParent()) socket->Remove(toy);
    toy->ResetToInitialPosition(!wasInSocket);
  }
  if (auto toy = thing.GetComponent<TYDraggableObject>()) {
    if (auto socket = toy->CurrentSocketParent()) socket->Remove(toy);
  }
  TYUtilities::FreeTransform(thing);
  for (auto& identifier : thing.GetComponentsBelow<TYIdentifier>(true)) DestroyNow(identifier);
  Destroy(&thing.object);
}

void RecountToy(int32_t number, const std::vector<Ref<TYSpawnerBase>>& spawners) {
  for (auto& spawner : spawners) {
    if (spawner && std::ranges::count(spawner->prefabsToSpawn, number)) spawner->ForceUpdateAvailItemsCount();
  }
}

// ---- Luggage

void Luggage::TakeStock() { builtToys = CountToysByNumber(); }

void Luggage::RemoveTwins(const TYShareItem& traveller) {
  auto brought = traveller.GetComponentsBelow<TYDraggableObject>(true);
  std::erase_if(brought, [](auto& toy) { return !IsFromHere(*toy); });
  if (brought.empty()) return;
  auto now = CountToysByNumber();
  auto others = Scene::Current().FindAll<TYDraggableObject>(true);
  std::erase_if(others, [](auto& toy) { return toy->IsMoving() || toy->template GetComponentAbove<TYShareItem>(); });
  std::ranges::stable_partition(others, [](auto& toy) { return !toy->Active(); });  // first those that wait in a pool
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  for (auto& toy : brought) {
    int32_t number = NumberOfToy(*toy);
    auto twin = std::ranges::find_if(others, [&](auto& each) { return each && NumberOfToy(*each) == number; });
    if (now[number] <= builtToys[number] || twin == others.end()) continue;
    --now[number];
    LogInfo((*twin)->object, " has come back with ", traveller);
    RemoveForGood(*std::exchange(*twin, nullptr));
    RecountToy(number, spawners);
  }
}

// ---- Rooms

Doubles::Doubles() : before(CountToysByNumber()) {}

void Doubles::AddSuspects(SceneObject& builtRoom) { builtRoom.AppendComponentsBelow(suspects, true); }

void Doubles::Remove() {
  std::erase(suspects, nullptr);  // they went with their rooms
  if (suspects.empty()) return;
  auto now = CountToysByNumber();
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  // What is held comes before who holds it, or it would be dropped first.
  for (auto toy = suspects.rbegin(); toy != suspects.rend(); ++toy) {
    int32_t number = *toy ? NumberOfToy(**toy) : 0;
    if (number == 0 || now[number] <= before[number]) continue;
    --now[number];
    Guard(toy->Get(), [&] {
      LogInfo((*toy)->object, " was saved in another room");
      auto traveller = (*toy)->GetComponent<TYShareItem>();
      traveller ? traveller->ProperDestroy() : RemoveForGood(**toy);
      RecountToy(number, spawners);
    });
  }
}

}
