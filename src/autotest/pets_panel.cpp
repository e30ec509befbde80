/*
 * Builds one button with a photograph for each pet found at creation, and drops a pet before the
 * camera when its button is pressed. Buttons and pets run in parallel, so a button's number is its
 * pet's place in the sorted list.
 */
#include "autotest/pets_panel.h"

#include "autotest/panels.h"
#include "core/rooms/photograf.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/texture.h"
#include "engine/interface/image.h"

namespace Tillory {

void AutoTest_Pets::OnCreated() {
  pets = TYUtilities::FindAllComponentsOfType<Extensions::TYEPetController>();
  // Stable, so pets of one body type keep the order in which they were found.
  std::ranges::stable_sort(pets, {}, [](auto& pet) { return pet->bodyType; });
  for (auto& pet : pets) {
    Button& button = AddListButton(*petTemplate, *parent, pet->object.name);
    // The size before the push is the index of this pet: the first button gets 0, the second 1.
    CallOnClick(button, *this, "ButtonPressed", buttons.size());
    Transform& picture = button.transform.Child(0);
    picture.GetComponent<Image>()->sprite = Photograph(pet->object);
    using enum Extensions::PetBodyType;
    float scale = pet->bodyType == Dog ? 1.1f : pet->bodyType == Cat ? 1.2f : pet->bodyType == Bird ? 1.7f : 1;
    picture.SetLocalScale({scale, scale, scale});
    buttons.push_back(button);
  }
}

Ref<Sprite> AutoTest_Pets::Photograph(SceneObject& pet) {
  constexpr int side = 200;
  // A pet may be hidden by itself or by something above it. Its own switch is noted separately, so
  // that a pet which was on under a hidden parent is left on again.
  const bool isHidden = !pet.IsActive(), wasOn = pet.IsActiveSelf();
  Transform* holder = pet.transform.ParentPointer();
  const int place = pet.transform.SiblingIndex();
  if (isHidden) {
    pet.transform.SetParent(nullptr);
    pet.SetActive(true);
  }
  auto texture = Extensions::TYEPhotograf::TakePhotograf(side, side, pet, true, 4, 0, 0);
  if (isHidden) {
    pet.SetActive(wasOn);
    pet.transform.SetParent(holder);
    // Coming back under the holder doesn't restore the old place among its children, so that is
    // set last.
    pet.transform.SetSiblingIndex(place);
  }
  // Kept as a pair, because OnDestroyed releases both the sprite and its texture.
  return photographs.emplace_back(Sprite::Create(texture, {0, 0, side, side}, {0.5f, 1}), texture).first;
}

void AutoTest_Pets::OnDestroyed() {
  for (auto& [sprite, texture] : photographs) {
    Sprite::Release(sprite);
    Texture::Release(texture);
  }
}

void AutoTest_Pets::ButtonPressed(int32_t index) {
  auto pet = pets.at(static_cast<size_t>(index));
  auto toy = pet ? pet->DraggableObject() : nullptr;
  if (!toy) return;
  toy->object.SetActive(true);
  // The socket gives the toy up before it is moved, or it would still count as held there while it
  // falls.
  if (auto socket = toy->HoldingSocket()) socket->Discard(toy);
  TYUtilities::FreeTransform(*toy);
  toy->SetWorldPosition(Vector2(Camera::Main()->transform.Position()));
  toy->BeginDrop();
}

}
