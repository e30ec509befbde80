/*
 * Follows a wig through finger and slot events: it swaps between sprites for the head, the hand
 * and the ground, and has the head sorted again as it comes to a slot or leaves it. An extension
 * goes through the same events with extra steps: the colour of the hair, a quarter turn in the
 * hand, a place behind or before the hair, and a decoration to take it off by.
 */
#include "extensions/characters/wearables/wig.h"

#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/hat.h"

namespace Tillory::Extensions {

void TYEWig::OnCreated() {
  TYEClothItem::OnCreated();
  type = ClothType::WIG;
  if (!headSprite && spriteRenderer) headSprite = spriteRenderer->sprite;
  if (!actAsHairExtension) return;
  // Just an extension looks for its decoration, and takes the first picture of that name. For a
  // plain wig _extensionSR stays null, and toggleExtensionVisibilty does nothing.
  for (auto& picture : GetComponentsBelow<SpriteRenderer>(true)) {
    if (!_extensionSR && picture->object.name == "sprite_decor") _extensionSR = picture;
  }
}

// One that was saved under a hat hears nothing until it is seen again, and that may be as it falls off a sleeper.
void TYEWig::OnStarted() {
  if (!transform.ParentPointer()) SwitchToyColliders(*draggableObject, true);
}

void TYEWig::ShowHideHeadStuff(TYSocket& socket, bool isPreview) {
  Wearer(socket).SortHead(nullptr, nullptr, isPreview ? this : nullptr);
}

void TYEWig::ChangeSprite(const Ref<Sprite>& sprite) {
  // No sprite means headSprite, so an extension without an idleSprite falls back to it when it is
  // taken off.
  if (spriteRenderer) spriteRenderer->sprite = sprite ? sprite : headSprite;
  Refit();
}

// ---- As a hair extension

void TYEWig::ActAsHairExtension(bool active, Ref<TYECharacterController> character) {
  if (!character) character = currentCharacter;
  auto hair = active && character ? character->visualData.hairRenderer : nullptr;
  // This sets the opacity as well, so a fade has to start after it. White leaves the sprite as it
  // was drawn.
  if (spriteRenderer) spriteRenderer->color = hair ? hair->color : Color{1, 1, 1, 1};
}

void TYEWig::toggleExtensionVisibilty(bool show) {
  if (!_extensionSR) return;
  // The grip goes off even when the decoration is shown; OnOverSocketRecieve turns it on again
  // after its call.
  if (auto grip = _extensionSR->GetComponent<Collider>()) grip->SetEnabled(false);
  _extensionSR->object.SetActive(show);
}

void TYEWig::PutBehindHair(TYSocket& slot, bool isBehind) {
  if (Wearer(slot).character) slot.SetSortingOrder(isBehind ? 50 : 250);
}

// ---- In the hand

void TYEWig::OnPointerDown(Sender sender, Vector2 position) {
  if (holdSprite) ChangeSprite(holdSprite);
  toggleExtensionVisibilty(false);
  if (actAsHairExtension) SetLocalRotation(90);
  TYEClothItem::OnPointerDown(sender, position);
}

void TYEWig::OnPointerUp(Sender sender, Vector2 position) {
  TYEClothItem::OnPointerUp(sender, position);
  if (actAsHairExtension) SetLocalRotation(0);
}

// Its foot may touch something while it is on a head, or in the hand.
void TYEWig::Land() {
  if (!draggableObject || draggableObject->IsMoving() || IsWorn()) return;
  toggleExtensionVisibilty(false);
  if (actAsHairExtension) SetLocalRotation(0);
  if (idleSprite && spriteRenderer && spriteRenderer->sprite != idleSprite) ChangeSprite(idleSprite);
}

void TYEWig::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  auto character = Wearer(socket).character;
  // An extension needs an empty slot, while a plain wig may also be held over an occupied one.
  // Over a mannequin's slot nothing more happens here.
  if (!CheckSocket(socket) || !character || (actAsHairExtension && socket.Count() > 0)) return;
  // The extension's preview is made while headSprite shows; the wig in the hand gets its
  // holdSprite back afterwards.
  ChangeSprite(headSprite);
  if (actAsHairExtension) {
    if (goBehindHair) PutBehindHair(socket, true);
    ActAsHairExtension(true, character);
    fade.Out();
    toggleExtensionVisibilty(true);  // only the copy keeps it
    GeneratePreview(socket);
    toggleExtensionVisibilty(false);
  } else {
    TYEClothItem::OnOverSocketEnter(toy, socket);
  }
  if (holdSprite) ChangeSprite(holdSprite);
  // Below a hat it would switch off the slot that it is held over, and so leave and enter it in turn.
  bool isBelowHat = !actAsHairExtension && CharacterSocketData::Worn<TYEHat>(character->socketData.hat);
  if (!isBelowHat) ShowHideHeadStuff(socket, true);
}

void TYEWig::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  if (actAsHairExtension) {
    ActAsHairExtension(false);
    // While another one is worn there, the slot keeps the order that it has.
    if (socket.Count() == 0) PutBehindHair(socket, false);
  }
  TYEClothItem::OnOverSocketExit(toy, socket);
  ShowHideHeadStuff(socket, false);
}

// ---- Worn

void TYEWig::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  // With no character given, currentCharacter counts, so it must be set by now, or the wig turns
  // white.
  if (actAsHairExtension) ActAsHairExtension(true);
  ChangeSprite(headSprite);
  toggleExtensionVisibilty(true);
  auto grip = _extensionSR ? _extensionSR->GetComponent<Collider>() : nullptr;
  if (grip) grip->SetEnabled(true);
  // Without a grip, or without a currentCharacter, the wig itself has to take the finger.
  if (!grip || !currentCharacter) MakeTouchable();
  if (_extensionSR && goBehindHair) PutBehindHair(socket, true);
  ShowHideHeadStuff(socket, false);  // last, since a hat hides it
}

void TYEWig::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  TYEClothItem::OnRemovedFromSocket(toy, socket);
  ShowHideHeadStuff(socket, false);
  // A plain wig is done here; the rest undoes what wearing did to an extension and its slot.
  if (!actAsHairExtension) return;
  ActAsHairExtension(false);
  if (Wearer(socket).character) socket.SetCollider(true);
  toggleExtensionVisibilty(false);
  ChangeSprite(idleSprite);
  MakeTouchable();
  PutBehindHair(socket, false);
}

}
