/*
 * When the wipe is held over an empty slot, it tries the face of a person first and then the dirt
 * of a pet, and is used up only if one of them had something to take off. Being used means that
 * its picture gives way to another object and further slots are ignored. Renew undoes both when
 * the toy raises its destroy event.
 */
#include "extensions/household/wipe.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/props/sticker.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Extensions {

void TYEMakeupRemover::OnStarted() {
  auto toy = Draggable();
  if (!Needs(toy && toy->Sprites(), "its toy")) return SetEnabled(false);
  toy->OnDestroyEvent.Add(*this, &TYEMakeupRemover::Renew);
  for (const char* slot : {"Pets\\PetWearOutfit", "Pets\\PetWearCollar"}) {
    // Added for hovering only, so that the wipe notices these slots of a pet without being
    // received by them.
    if (!toy->ContainsTagType(slot)) toy->socketTags.push_back({.socketTag = {slot}, .onlyDetectHover = true});
  }
}

void TYEMakeupRemover::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  // WipePet is asked only if WipeFace took nothing off. A slot that holds a toy is left alone.
  if (wasUsed || socket.Count() > 0 || !(WipeFace(socket) || WipePet(socket))) return;
  wasUsed = true;
  PlaySound(sound);
  if (effect) {
    for (auto& renderer : effect->GetComponentsBelow<ParticleRenderer>()) {
      renderer->SetSortingLayerName("S_DRAGGABLE");
      renderer->sortingOrder = 0;
    }
    effect->Play();
  }
  SetSprites(false);
}

bool TYEMakeupRemover::WipeFace(TYSocket& socket) {
  auto person = socket.HasTag(target) ? socket.GetComponentAbove<TYECharacterController>() : nullptr;
  if (!person) return false;
  CharacterVisualData& face = person->visualData;
  // Read before the flags are cleared below, or the result would miss the make-up and the
  // lipstick.
  bool hadAny = face.isMakeupChanged || face.isLipsColorChanged;

  // The exchange comes first, so the flag is cleared even where there is no mouth to colour back.
  if (auto emotions = person->Emotions();
      std::exchange(face.isLipsColorChanged, false) && emotions && emotions->exterior)
    emotions->exterior->color = face.originalLipsColor;
  if (auto makeup = face.makeupRenderer) {
    if (std::exchange(face.isMakeupChanged, false)) makeup->color.a = 0;
    for (auto& sticker : makeup->GetComponentsBelow<TYESticker>()) {
      sticker->DestroyMe();
      hadAny = true;
    }
  }
  // What they hold or wear may have a holder too, which must not hide the pack.
  for (auto& pack : person->GetComponentsBelow<TYEDataHolder>()) {
    if (pack->strings != "Facial" || pack->GetComponentAbove<TYECharacterController>() != person) continue;
    // The pack lives on while it fades, and a save made meanwhile must not bring it back.
    pack->object.SetDoNotSave(neverSaved);
    // The fade runs on the pack, not on the wipe, and lasts exactly until the pack is destroyed.
    pack->StartRoutine(FadeTo(pack, 0, removeFacialDuration));
    Destroy(&pack->object, removeFacialDuration);
    hadAny = true;
  }
  return hadAny;
}

bool TYEMakeupRemover::WipePet(TYSocket& socket) {
  auto pet = socket.GetComponentAbove<TYEPetController>();
  if (!pet || !HasWord(socket.socketTag.name, "petwear")) return false;
  if (!pet->_dirtPatterns || !pet->_dirtPatterns->IsActiveSelf()) return false;
  pet->ResetDirtPatterns();
  return true;
}

void TYEMakeupRemover::Renew() {
  wasUsed = false;
  SetSprites(true);
}

void TYEMakeupRemover::SetSprites(bool isFresh) {
  auto toy = Draggable();
  if (auto picture = toy->Sprites()->MainSprite()) picture->SetEnabled(isFresh);
  ShowThing(used, !isFresh);
  toy->Physics()->UpdateDragCollider();
  toy->Physics()->UpdateSupportCollider();
}

}
