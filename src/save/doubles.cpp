/*
 * Counts toys by number and removes surplus ones, while things they hold can go back to their
 * place. The counts of the built scene tell later what belongs here, so TakeStock has to run
 * before anything asks for them. Exchange swaps a brought copy for one built here, and Doubles
 * compares the scene before and after rooms are restored. Both rely on a removal that takes the
 * identifiers away at once, though the object itself goes later.
 */
#include "save/doubles.h"

#include "core/pool/identifier.h"
#include "core/pool/spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "save/travel/share_item.h"
#include "save/travel/supplies.h"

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
  return number != 0 && builtToys.contains(number);
}

// Without what visitors have brought.
static bool AreMoreThanBuilt(int32_t number) {
  int count = 0;
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) {
    if (NumberOfToy(*toy) != number) continue;
    auto owner = toy->GetComponentAbove<TYShareItem>();
    count += !owner || owner->BelongToThisGame();
  }
  // The lookup would add an unknown number with a count of 0, and IsFromHere would then accept it;
  // so callers check that first.
  return count > builtToys[number];
}

// Of what lay in a bag that is now in another app. All that is there, too; here it stays only where it is at home.
static void AppendStaying(const Transform& bag, std::vector<Ref<TYDraggableObject>>& found, bool isPacked = false) {
  std::vector<Ref<TYDraggableObject>> held;
  AppendOutermostToys(bag, held);
  for (auto& toy : held) {
    // Inside something that has left, everything has left with it. Directly in the bag, a
    // traveller of its own or a thing marked to stay behind has not.
    bool hasLeft = isPacked || !(toy->GetComponent<TYShareItem>() || (toy->object.DoNotSave() & staysBehind));
    // What is unknown here goes at any count. Of a built number, it goes with 1 built and 2 here,
    // and stays with 1 here. Whatever is inside one that goes is then judged in the same way.
    if (hasLeft && (!Luggage::IsFromHere(*toy) || AreMoreThanBuilt(NumberOfToy(*toy)))) {
      AppendStaying(toy->transform, found, true);
    } else {
      found.push_back(toy);
    }
  }
}

static void Remove(Component& thing, const std::vector<Ref<TYDraggableObject>>& staying) {
  for (auto& toy : staying) {
    if (!toy) continue;
    // Read before the toy leaves its socket, as leaving may change its parent.
    bool wasInSocket = static_cast<bool>(toy->transform.ParentPointer()->GetComponent<TYSocket>());
    if (auto socket = toy->CurrentSocketParent()) socket->Remove(toy);
    toy->ResetToInitialPosition(!wasInSocket);
  }
  if (auto toy = thing.GetComponent<TYDraggableObject>()) {
    if (auto socket = toy->CurrentSocketParent()) socket->Remove(toy);
  }
  TYUtilities::FreeTransform(thing);
  // Nobody finds what goes with it, though that is there until the frame ends.
  for (auto& item : thing.GetComponentsBelow<TYShareItem>(true)) {
    if (&item->object != &thing.object) DestroyNow(item);
  }
  // Without identifiers these toys count as number 0 until they are gone, so neither the counts
  // nor Exchange take them for ones that are still here.
  for (auto& identifier : thing.GetComponentsBelow<TYIdentifier>(true)) DestroyNow(identifier);
  Destroy(&thing.object);
}

void RemoveForGood(Component& thing) {
  if (!thing.object.IsActive()) {
    TYUtilities::FreeTransform(thing);
    thing.object.SetActive(true);
  }
  std::vector<Ref<TYDraggableObject>> held;
  // Only part of a traveller's contents may stay; of any other thing the outermost toys all do,
  // with what is in them.
  thing.GetComponent<TYShareItem>() ? AppendStaying(thing.transform, held) : AppendOutermostToys(thing.transform, held);
  Remove(thing, held);
}

void RecountToy(int32_t number, const std::vector<Ref<TYSpawnerBase>>& spawners) {
  for (auto& spawner : spawners) {
    if (spawner && std::ranges::count(spawner->prefabsToSpawn, number)) spawner->ForceUpdateAvailItemsCount();
  }
}

// ---- Luggage

void Luggage::TakeStock() { builtToys = CountToysByNumber(); }

Ref<TYDraggableObject> Luggage::HolderOf(const TYShareItem& item) {
  if (item.IsCharacter()) return nullptr;
  for (Transform* above = item.transform.ParentPointer(); above; above = above->ParentPointer()) {
    auto toy = above->GetComponent<TYDraggableObject>();
    if (toy && !above->GetComponent<TYShareItem>()) return toy;
  }
  return nullptr;
}

void Luggage::Exchange(const TYShareItem& traveller) {
  auto brought = traveller.GetComponentsBelow<TYDraggableObject>(true);
  std::erase_if(brought, [](auto& toy) { return !IsFromHere(*toy) || toy->template GetComponent<TYShareItem>(); });
  if (brought.empty()) return;
  auto others = Scene::Current().FindAll<TYDraggableObject>(true);
  // This also drops the brought toys themselves, which lie below a traveller, so none is exchanged
  // for itself.
  std::erase_if(others, [](auto& toy) { return toy->IsMoving() || toy->template GetComponentAbove<TYShareItem>(); });
  std::ranges::stable_partition(others, [](auto& toy) { return !toy->Active(); });  // first those that wait in a pool
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  for (auto& toy : brought) {
    // Removing an earlier one may have taken this one's identifier along; then its number is 0 and
    // it is skipped.
    int32_t number = toy ? NumberOfToy(*toy) : 0;
    auto own = std::ranges::find_if(others, [&](auto& each) { return each && NumberOfToy(*each) == number; });
    auto bag = toy ? toy->HoldingSocket() : nullptr;
    // With 2 built and 3 here, the first is exchanged; that leaves 2, and another of the same
    // number stays as it is.
    if (number == 0 || !bag || own == others.end() || !AreMoreThanBuilt(number)) continue;
    if (auto socket = (*own)->HoldingSocket()) socket->Remove(*own);
    std::vector<Ref<TYDraggableObject>> onlyHere;
    AppendStaying(toy->transform, onlyHere, true);
    Remove(*toy, onlyHere);
    (*own)->SetActive(true);
    bag->Receive(*own, {.playSound = false, .disableAnimation = true});
    *own = nullptr;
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
    // With 1 before and 2 now, one suspect goes and the count falls to 1, so the next with that
    // number stays.
    if (number == 0 || now[number] <= before[number] || Supplies::IsKept(**toy)) continue;
    // Counted down before the attempt, so a removal that fails doesn't cost another copy.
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
