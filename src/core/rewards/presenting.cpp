/*
 * Gathers the steps that rewards share: hiding a window's graphics, playing sounds and effects,
 * changing layers and paying or giving hearts.
 */
#include "core/rewards/presenting.h"

#include "core/sound/sound_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "save/save_manager.h"

namespace Tillory::Core {

void HiddenGraphics::SetVisible(const SceneObject& window, bool visible) {
  // Only graphics that are on now are remembered, so showing the window later leaves alone those
  // that were off before. Hiding twice keeps the first list.
  if (!visible && disabled.empty()) {
    disabled = window.GetComponentsBelow<Graphic>(true);
    std::erase_if(disabled, [](auto& graphic) { return !graphic->IsEnabled(); });
  }
  for (auto& graphic : disabled) {
    // A graphic may have been destroyed while the window was hidden.
    if (graphic) graphic->SetEnabled(visible);
  }
  // Emptied, so that the next hiding looks at the window afresh.
  if (visible) disabled.clear();
}

void PlayRewardSound(std::string_view name) {
  if (TYSoundManager::Instance()) TYSoundManager::Instance()->PlayGiftSound(name);
}

Ref<SceneObject> Celebrate(const Ref<SceneObject>& effect, const Vector3& position, float seconds) {
  if (!effect) return nullptr;
  // An effect is turned so that its particles fly upwards.
  SceneObject& copy = Copy(*effect, position, effect->transform.Rotation());
  if (auto renderer = copy.GetComponent<Renderer>()) {
    // Set on the copy only; the template keeps its own layer and order.
    renderer->SetSortingLayerName("S_DRAGGABLE");
    renderer->sortingOrder = frontmostOrder;
  }
  if (auto particles = copy.GetComponent<ParticleSystem>()) particles->Play();
  Destroy(&copy, seconds);
  return copy;
}

void PutOnLayer(SceneObject& gift, SpriteLayer layer) {
  for (auto& sprite : gift.GetComponentsBelow<SpriteRenderer>(true)) sprite->SetSortingLayerID(SortingLayerOf(layer));
  // Its keys and knobs too, or they would lie behind it.
  for (auto& group : gift.GetComponentsBelow<SortingGroup>(true)) {
    // Groups with no sprite below them keep their layer.
    if (group->GetComponentBelow<SpriteRenderer>(true)) group->SetSortingLayerID(SortingLayerOf(layer));
  }
}

void AddHearts(int count) {
  TYSaveManager& saves = *TYSaveManager::Instance();
  // The count is added as it is, with no lower limit here, so whoever takes hearts must know that
  // there are enough.
  saves.commonData.SetHearts(saves.commonData.Hearts() + count);
  saves.Save();
}

}
