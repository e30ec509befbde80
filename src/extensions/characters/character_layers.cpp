#include "core/sound/sound_manager.h"
#include "core/utilities.h"
#include "engine/effects/particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/characters/wearables/hat.h"
#include "extensions/characters/wearables/leg_cast.h"
#include "extensions/characters/wearables/mask.h"
#include "extensions/characters/wearables/wig.h"

// What lies over what on somebody's head and legs.
namespace Tillory::Extensions {

void TYECharacterController::SortHatMaskAndWig(Ref<TYEHat> hat, Ref<TYEMask> mask, Ref<TYEWig> wig) {
  if (!hat) hat = CharacterSocketData::Worn<TYEHat>(socketData.hat);
  if (!mask) mask = CharacterSocketData::Worn<TYEMask>(socketData.mask);
  if (!wig) wig = CharacterSocketData::Worn<TYEWig>(socketData.wig);
  socketData.SortHead(hat, mask);
  visualData.SortHead(hat, mask, wig);

  bool hatLeavesHair = !hat || HasEffect(hat->effect, HairEffect::HideNothing);
  bool maskDecides = hatLeavesHair && mask;
  bool keep = maskDecides ? mask->keepHairAndWig : hatLeavesHair;
  if (wig && hat ? wig->actAsHairExtension : keep) {
    ShowWig();
  } else {
    if (maskDecides) visualData.SafeHair(true);
    HideWig();
  }
  removeShampooPS();
}

void TYECharacterController::HideWig() {
  if (socketData.wig) socketData.wig->SetActive(false);
}

void TYECharacterController::ShowWig() {
  if (socketData.wig) socketData.wig->SetActive(true);
}

void TYECharacterController::SortLegcast(Ref<TYELegCast> legCast) {
  if (!legCast) legCast = GetComponentBelow<TYELegCast>();
  auto outfit = CharacterSocketData::Worn<TYEClothing>(socketData.outfit);
  if (legCast && outfit)
    TYUtilities::QuickSort(legCast->GetComponent<SortingGroup>(), outfit->forceShoesBack ? 40 : 60);
}

void TYECharacterController::ChangeHairColor(const Color& color) {
  for (auto& layer : {visualData.hairRenderer, visualData.hairRenderer2}) {
    if (layer) layer->color = color;
  }
}

// ---- Shampoo

bool TYECharacterController::hasShampooPS() const {
  return visualData.hairRenderer && visualData.hairRenderer->GetComponentBelow<ParticleSystem>();
}

void TYECharacterController::addShampoo(const Ref<SceneObject>& bubbles, const Ref<AudioClip>& bubbleSound,
                                        float resetAfter) {
  if (!bubbles || !visualData.hairRenderer) return;
  SceneObject& copy = Copy(*bubbles, &visualData.hairRenderer->transform);
  copy.SetDoNotSave(neverSaved);
  copy.transform.SetLocalPosition({});
  shampoo.push_back(copy);
  if (auto group = copy.GetComponent<SortingGroup>(); group && socketData.wig)
    group->sortingOrder = socketData.wig->SortingOrder() + 1;

  if (!_shampooAudio && TYSoundManager::Instance())
    _shampooAudio = TYSoundManager::Instance()->AllocForCustomUse(bubbleSound, true, true, transform);
  if (_shampooAudio) {
    _shampooAudio->SetLoop(true);
    _shampooAudio->Play();
  }
  if (auto foam = copy.GetComponentBelow<ParticleSystem>(true)) resetAfter = std::min(resetAfter, foam->main.duration);
  CallLater("removeShampooPS", resetAfter);
}

// Also those that short hair has hidden, or they would come back with the long one, and stay.
void TYECharacterController::removeShampooPS() {
  CancelCalls("removeShampooPS");
  for (auto& bubbles : std::exchange(shampoo, {})) {
    if (!bubbles) continue;
    bubbles->SetActive(false);
    Destroy(bubbles);
  }
  if (_shampooAudio) _shampooAudio->Stop();
}

}
