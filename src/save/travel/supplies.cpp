#include "save/travel/supplies.h"

#include "core/pool/pool_manager.h"
#include "core/pool/spawner.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "save/doubles.h"
#include "save/travel/shared_objects.h"

namespace Tillory::Core {

static std::vector<Ref<TYDraggableObject>> kept;

namespace {
struct Family {
  SharedObjects::Informations elsewhere = SharedObjects::SavedElsewhere(), inHands = SharedObjects::InHands(),
                              putAway = SharedObjects::PutAwayElsewhere();
};
}

void Supplies::Keep(const std::vector<Ref<SceneObject>>& builtRooms) {
  const auto here = SharedObjects::SavedHere();
  if (!here) return;
  auto isIn = [](auto& all, auto& item) { return std::ranges::count(all, item->shareInformations) > 0; };
  std::optional<Family> family;
  for (auto& room : builtRooms) {
    if (!room) continue;
    for (auto& spawner : room->GetComponentsBelow<TYSpawnerBase>(true)) {
      if (!spawner->OnFoundEmpty.HasListeners()) continue;
      auto items = spawner->GetComponentsBelow<TYShareItem>(true);
      std::erase_if(items, [&](auto& item) {
        auto toy = item->template GetComponent<TYDraggableObject>();
        return !toy || !std::ranges::count(spawner->prefabsToSpawn, NumberOfToy(*toy));
      });
      if (std::ranges::all_of(items, [&](auto& item) { return isIn(*here, item); })) continue;
      if (!family) family.emplace();
      auto isFreeHere = [&](auto& item) { return isIn(*here, item) && !isIn(family->inHands, item); };
      auto liesElsewhere = [&](auto& item) {
        return isIn(family->elsewhere, item) && !isIn(family->inHands, item) && !isIn(family->putAway, item);
      };
      auto left = std::ranges::find_if(items, liesElsewhere);
      if (std::ranges::any_of(items, isFreeHere) || left == items.end()) continue;
      (*left)->UpdateCurrentGame();  // so it is here now, whatever others say
      TYUtilities::FreeTransform(**left);
      kept.push_back((*left)->GetComponent<TYDraggableObject>());
    }
  }
}

bool Supplies::IsKept(const TYDraggableObject& toy) {
  return std::ranges::any_of(kept, [&](auto& each) { return each == toy; });
}

void Supplies::GiveBack() {
  if (kept.empty()) return;
  auto spawners = Scene::Current().FindAll<TYSpawnerBase>(true);
  for (auto& toy : std::exchange(kept, {})) {
    if (!toy) continue;
    LogInfo(toy->object, " comes back from another app");
    TYPoolManager::Instance()->DestroySceneObject(*toy);
    RecountToy(NumberOfToy(*toy), spawners);
  }
}

}
