/*
 * Grows a sown plant by small steps, hangs crops on its heads and finally takes it away. Grow
 * works by scale or by pictures, and both ways hand the heads to instantiateDraggable and set
 * allGrown. Each step also puts off Dying, which swaps the living look for the withered one.
 * Removal goes through a button whose collider is switched on once CanBeRemoved agrees or the
 * plant has died.
 */
#include "extensions/pets/garden/sprout.h"

#include "extensions/food/eating.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

// Those of crops are left out.
static std::vector<Ref<SpriteRenderer>> PlantPicturesBelow(const Ref<Transform>& part) {
  // A missing part gives an empty list, so callers can loop without a test of their own; Dying
  // relies on this.
  if (!part) return {};
  auto pictures = part->GetComponentsBelow<SpriteRenderer>();
  std::erase_if(pictures, [&](const Ref<SpriteRenderer>& picture) {
    auto toy = picture->GetComponentAbove<TYDraggableObject>();
    // Only a toy below the part marks a crop. A toy that the whole plant lies in does not.
    return toy && toy->transform.IsBelow(*part);
  });
  return pictures;
}

std::vector<Ref<SpriteRenderer>> TYESprout::Heads() const { return PlantPicturesBelow(flowers); }

void TYESprout::OnStarted() {
  // Crops already on the plant at its start need the handler too; later ones get it in
  // instantiateDraggable.
  for (auto& crop : GetComponentsBelow<TYDraggableObject>())
    crop->OnPointerDown.Add(*this, &TYESprout::HandlePointerDownCrop);
  if (!Needs(FillFromCildren(destroyClickable), "a button that removes it")) return;
  destroyClickable->OnPointerDown.Add(*this, &TYESprout::DestroyClick_OnPointerDown);
  OfferRemoval();
}

void TYESprout::SetFlowerSprites(const Ref<Sprite>& sprite) {
  for (auto& head : Heads()) head->sprite = sprite;
}

void TYESprout::SetFlowerScaleToOne() {
  for (auto& head : Heads()) head->transform.SetLocalScale({1, 1, 1});
}

void TYESprout::SetFlowerMaterial(const Ref<Material>& material) {
  for (auto& head : Heads()) head->SetSharedMaterial(material);
}

// ---- Growing

void TYESprout::Grow() {
  if (isDead) return;
  // A full-grown plant still accepts steps, so watering keeps it from withering.
  PutOffWithering(*this, "Dying", dyingTime);
  growSprites.empty() ? GrowByScale() : GrowByPicture();
}

void TYESprout::GrowByPicture() {
  auto picture = GetComponent<SpriteRenderer>();
  if (!Needs(picture, "its picture")) return;
  currentGrowValue += growSpriteSpeed;
  // The index starts at -1. With 3 pictures, speed 1 and a limit of 60, steps 60, 120 and 180 show
  // them in turn, and step 181 comes in here.
  if (currentGrowthSprite >= std::ssize(growSprites) - 1) {
    if (!hasBeenCut) picture->sprite = growSprites.back();  // it may have been skipped
    for (auto& head : Heads()) instantiateDraggable(*head);
    allGrown = true;
    return;
  }
  if (currentGrowValue < spriteSwitchLimit) return;
  currentGrowthSprite = std::max(currentGrowthSprite + 1, 0);
  // During a jolt the index has moved on, but neither the picture nor the count changes, so the
  // next step moves it again. The end branch then makes sure of the last picture.
  if (std::exchange(_tweenStarted, true)) return;
  picture->sprite = growSprites[static_cast<size_t>(currentGrowthSprite)];
  jolts.Start(object, 0.5f, object, "tweenComplete");
  currentGrowValue = 0;
}

void TYESprout::tweenComplete() {
  // Until this is cleared, GrowByPicture shows no further picture.
  _tweenStarted = false;
  PlaySoundAt(*this, grownSound);
}

void TYESprout::GrowByScale() {
  // The heads wait until the stem has its full height.
  if (growThis->LocalScale().y < 1) return GrowBy(*growThis, growSpeed);
  for (auto& head : Heads()) {
    if (head->transform.LocalScale().x >= 1)
      instantiateDraggable(*head);
    else if (!isBush)
      GrowBy(head->transform, {growSpeed.y, growSpeed.y, 0});
  }
  // The heads of a bush are neither scaled nor turned into crops; for it this flag means that
  // WaitsForScissors agrees until it is cut.
  allGrown = true;
}

void TYESprout::instantiateDraggable(SpriteRenderer& head) {
  // Later steps come here again for the same heads. A head is switched off when it gets its crop,
  // which keeps it to one, even after the crop is picked.
  if (isBush || !head.IsEnabled() || _generatedDraggables >= std::ssize(Heads())) return;
  // A plant that grows by pictures has not been through the scaling, so its parts get their full
  // size here, before the crop is hung below them.
  if (!growSprites.empty()) {
    for (Transform* part : {&*flowers, &*growThis, &head.transform}) part->SetLocalScale({1, 1, 1});
  }
  if (draggable) {
    SceneObject& crop = Copy(*draggable, &head.transform);
    crop.transform.SetLocalPosition({});
    // Of copies with one number only one would travel.
    if (auto share = crop.GetComponent<TYShareItem>()) share->shareInformations.objectID = Random::Range(1, 1 << 30);
    head.SetEnabled(false);
    crop.SetActive(true);
    cropJolts.Start(crop, 1);
    ++_generatedDraggables;
    if (auto toy = crop.GetComponent<TYDraggableObject>())
      toy->OnPointerDown.Add(*this, &TYESprout::HandlePointerDownCrop);
  } else if (allGrown) {
    // Without a crop the head only jolts; once allGrown is set, later steps repeat neither the
    // jolt nor the sound.
    return;
  } else {
    jolts.Start(head.object, 1);
  }
  PlaySoundAt(*this, grownSound);
}

void TYESprout::HandlePointerDownCrop(TYDraggableObject& crop, Vector2) {
  // Only the first touch of a crop matters to the plant.
  crop.OnPointerDown.Remove(*this, &TYESprout::HandlePointerDownCrop);
  cropJolts.Settle();
  crop.transform.SetLocalScale({1, 1, 1});  // the whole plant may be in a jolt
  OfferRemoval();
}

// ---- Its end

void TYESprout::Trim() {
  if (isBush) Cut();
}

void TYESprout::Cut() {
  // At least one child is needed, as one of them is picked below.
  if (isDead || !Needs(cutState && cutState->ChildCount() > 0, "cutState")) return;
  for (auto& look : PlantPicturesBelow(state)) {
    if (look->IsEnabled()) look->sprite = nullptr;  // or withering would bring it back
    look->SetEnabled(false);
  }
  auto shape = cutState->Child(Random::Range(0, cutState->ChildCount())).GetComponent<SpriteRenderer>();
  if (shape) shape->SetEnabled(true);
  hasBeenCut = true;
}

void TYESprout::Dying() {
  // A second run would flip the looks back to the living one.
  if (std::exchange(isDead, true)) return;
  for (auto& look : PlantPicturesBelow(state)) look->SetEnabled(!look->IsEnabled());
  for (auto& head : Heads()) head->SetEnabled(false);
  for (auto& shape : PlantPicturesBelow(isBush ? cutState : nullptr)) shape->SetEnabled(false);
  if (auto picture = GetComponent<SpriteRenderer>(); picture && !growSprites.empty() && draggable)
    picture->sprite = nullptr;
  if (destroyClickable) destroyClickable->SetCollider(true);
}

bool TYESprout::CanBeRemoved() const {
  auto look = destroyClickable->GetComponent<SpriteRenderer>();
  // A visible picture on the button is enough, even with crops left. Otherwise the plant must have
  // no toy below it.
  return (look && look->IsEnabled()) || !GetComponentBelow<TYDraggableObject>();
}

void TYESprout::OfferRemoval() {
  if (destroyClickable && CanBeRemoved()) destroyClickable->SetCollider(true);
}

void TYESprout::DestroyClick_OnPointerDown() {
  // A further tap in the half second before Destroy is ignored.
  if (!CanBeRemoved() || HasCalls("Destroy")) return;
  if (auto look = destroyClickable->GetComponent<SpriteRenderer>()) look->SetEnabled(false);
  CallLater("Destroy", 0.5f);
}

void TYESprout::Destroy() { DestroyUnsaved(object); }

void TYESprout::OnBeforeSave() {
  jolts.Settle();
  cropJolts.Settle();
  // If this stayed true, the picture would not change again after the save.
  _tweenStarted = false;
  // A plant already tapped away is removed at once, so that it does not get into the save.
  if (HasCalls("Destroy")) Destroy();
}

}
