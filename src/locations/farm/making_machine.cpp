/*
 * Turns a thing into a product by the word it carries. The button switches off the colliders of
 * what lies in the socket, and they stay off until CheckDraggable switches them on again.
 * CheckDraggable unpacks a box by calling itself, looks up a spawner, and either replaces the
 * thing or leaves it to be taken out.
 */
#include "locations/farm/making_machine.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::FarmHouse {

static void SetFree(const TYDraggableObject& item, bool isFree) {
  for (auto& collider : item.GetComponents<Collider>()) SwitchOnOrOff(collider, isFree);
}

Ref<TYClickSpawner> TYCFarmHouseMakingMachine::SpawnerFor(const TYDraggableObject& item) const {
  auto word = item.GetComponent<TYEDataHolder>();
  if (!word) return nullptr;
  const std::pair<const char*, const Ref<TYClickSpawner>&> products[] = {
      {"apple", appleSpawner},       {"orange", orangeSpawner},     {"strawberry", strawberrySpawner},
      {"tomato", tomatoSpawner},     {"egg", eggSpawner},           {"milk", milkSpawner},
      {"wool", wool1Spawner},        {"potato", potatoSpawner},     {"corn", cornSpawner},
      {"wheat", wheatSpawner},       {"cucumber", cucumberSpawner}, {"raspberry", raspberrySpawner},
      {"bucket1", bucket1Spawner},   {"bucket2", bucket2Spawner},   {"bucket3", bucket3Spawner},
      {"bucket4", bucket4Spawner},   {"bucket5", bucket5Spawner},   {"bucket6", bucket6Spawner},
      {"bucket7", bucket7Spawner},   {"bucket8", bucket8Spawner},   {"bucket9", bucket9Spawner},
      {"bucket10", bucket10Spawner},
  };
  // The word has to match exactly. A spawner that isn't set comes back as null, like an unknown
  // word, and both end in failSound.
  for (auto& [kind, spawner] : products) {
    if (word->strings == kind) return spawner;
  }
  return nullptr;
}

void TYCFarmHouseMakingMachine::CheckDraggable(Ref<SceneObject> found) {
  auto item = found ? found->GetComponent<TYDraggableObject>() : nullptr;
  if (!item) return;
  if (found->name.find("Box_") != std::string::npos) {
    auto packed = item->Sprites() ? item->Sprites()->GetComponentBelow<TYDraggableObject>() : nullptr;
    // The contents come first, while they are still below the box: an apple is used up through
    // appleSpawner, then the box goes. An empty box goes without a sound.
    if (packed) CheckDraggable(packed->object.Handle<SceneObject>());
    SetFree(*item, true);
    return item->DestroyMe();
  }
  auto spawner = SpawnerFor(*item);
  // This comes before the failure returns, so that a refused thing can be taken out again.
  SetFree(*item, true);
  if (!spawner || !spawner->GenerateNewItem()) return PlaySound(failSound, 1);
  PlaySound(successSound, {.is3D = true, .target = transform});
  if (instPart) instPart->Play();
  item->DestroyMe();
}

void TYCFarmHouseMakingMachineButton::OnPointerDown(Sender, Vector2) {
  auto socket = GetComponentBelow<TYSocket>(true);
  if (auto item = socket ? socket->FirstToy() : nullptr) SetFree(*item, false);
}

}
