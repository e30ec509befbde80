/*
 * Shows a clean picture of a buried bone while the lens is held over it. At the start, bones that
 * have a picture and states get a hidden copy. Holding the lens shows the copy of the bone
 * beneath, and letting go or losing the bone hides the copies again.
 */
#include "extensions/toys/magnifying_glass.h"

#include "core/optional_parts.h"
#include "core/touch/sorting.h"
#include "core/utilities.h"
#include "engine/physics/queries.h"
#include "extensions/household/dino_digging.h"

namespace Tillory::Extensions {

// It looks through whatever else is there: the mud counts as in front while it shows a clean bone.
static Ref<TYEDinoBones> BoneUnderLens(Vector2 lens) {
  for (auto& under : Physics::OverlapPointAll(lens, Layers::Mask("L_INTERACTIVE"))) {
    if (auto bone = under->GetComponent<TYEDinoBones>()) return bone;
  }
  return nullptr;
}

void TYEMagnifyingForBones::OnStarted() {
  hasFound = false;
  for (auto& bone : TYUtilities::FindAllComponentsOfType<TYEDinoBones>()) {
    auto dirty = bone->GetComponentBelow<SpriteRenderer>(true);
    if (!dirty || bone->states.empty()) continue;
    SceneObject& copy = SceneObject::Create(bone->object.name + "(Clean)", bone->transform.ParentPointer());
    copy.SetDoNotSave(neverSaved);
    copy.SetActive(false);
    copy.transform.SetPosition(dirty->transform.Position());
    copy.transform.SetRotation(dirty->transform.Rotation());
    // The copy has the same parent as the bone, so the local scale can be taken over unchanged.
    copy.transform.SetLocalScale(bone->transform.LocalScale());
    Ref<SpriteRenderer> clean = copy.AddComponent<SpriteRenderer>();
    clean->sprite = bone->states.back();
    clean->sharedMaterial = mat;
    clean->SetSortingLayerID(SortingLayerOf(SpriteLayer::S_INTERACTIVE));
    clean->sortingOrder = 30000;
    shaders.push_back({bone, copy});
  }
}

void TYEMagnifyingForBones::OnPointerHold(Sender, Vector2) {
  auto bone = BoneUnderLens(WorldPosition());
  auto found = std::ranges::find(shaders, bone, &CleanCopy::bone);
  // The copy stays where the bone lay at the start, so a bone 1 unit or more away no longer fits
  // it: at 0.6 it shows, at 1.2 not.
  if (!bone || bone->hasBeenMoved || found == shaders.end() || !found->copy ||
      Distance(bone->WorldPosition(), Vector2(found->copy->transform.Position())) >= 1)
    return LookAway();
  found->copy->SetActive(true);
  // hasFound keeps the sound from playing again on further hold events, until LookAway clears it.
  if (!std::exchange(hasFound, true)) PlaySound(foundSound, 1);
}

void TYEMagnifyingForBones::LookAway() {
  hasFound = false;
  SetAllShaderInactive();
}

void TYEMagnifyingForBones::SetAllShaderInactive() {
  for (auto& each : shaders) {
    ShowThing(each.copy, false);
  }
}

void TYEMagnifyingForBones::OnDestroyed() {
  for (auto& each : shaders) {
    // The copies hang under the bones' parents, not under the lens, so they wouldn't go with it.
    if (each.copy) Destroy(each.copy);
  }
}

}
