#include "extensions/food/eating.h"

#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_renderer.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/effect_copy.h"

namespace Tillory::Extensions {

void TYEFoodParticle::ShowFoodParticle(Vector3 position, int sortingLayerID, int sortingOrder, Color color) {
  auto pool = TYPoolManager::Instance();
  if (!pool || !pool->foodParticle)
    return TYCDebugLogDisplayer::OwnPrinterWarning("Please assign foodParticle prefab in GeneralGameManager");
  position.z -= 0.01f;
  auto crumbs = ShowEffect(pool->foodParticle, position, {.seconds = 0.5f});
  auto vary = [](float channel) { return channel + Random::Range(-0.04f, 0.06f); };
  Color from{vary(color.r), vary(color.g), vary(color.b), color.a};
  Color to{vary(color.r), vary(color.g), vary(color.b), color.a};
  if (auto renderer = crumbs->GetComponent<ParticleRenderer>()) {
    renderer->SetSortingLayerID(sortingLayerID);
    renderer->sortingOrder = sortingOrder;
  }
  if (auto system = crumbs->GetComponent<ParticleSystem>()) {
    system->main.startColor = {from, to};
    system->Play();
  }
}

bool IsMouth(const TYHovering& region) {
  return region.hoverTag.IsEqual(TYTagsDefinitions::DefaultHoverTags::CharMouth) ||
         region.hoverTag.name == animalMouthTag;
}

void ShowCrumbsAt(TYHovering& mouth, Color color) {
  // The mouth's own order counts only within its owner.
  Ref<SortingGroup> outermost = mouth.SortingGroup();
  for (Transform* above = &mouth.transform; above; above = above->ParentPointer()) {
    if (auto group = above->GetComponent<SortingGroup>()) outermost = group;
  }
  TYEFoodParticle::ShowFoodParticle({mouth.WorldPosition(), 0}, outermost->SortingLayerID(),
                                    outermost->sortingOrder + 1, color);
}

Ref<AudioClip> ConsumingClip(GeneralConsumingSound kind) {
  static constexpr std::string_view names[] = {"Default", "Bite", "Drink", "Custom"};
  auto sounds = TYSoundManager::Instance();
  if (!sounds || kind > GeneralConsumingSound::Custom) return nullptr;
  auto* entry = TYSoundManager::GetFoodSoundData(sounds->consumingSounds, names[static_cast<size_t>(kind)]);
  return entry ? entry->audio : nullptr;
}

bool PutInto(TYSocket& socket, TYDraggableObject& toy) {
  const TYSocketTag plain{.socketTag = socket.socketTag};
  return socket.Receive(toy, {.tagData = &plain});
}

void DestroyUnsaved(const Ref<SceneObject>& object) {
  if (!object) return;
  object->SetDoNotSave(neverSaved);
  object->SetActive(false);
  Destroy(object);
}

}
