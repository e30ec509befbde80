/*
 * Carries a wearable thing from the hand into a slot and out again. Over a slot that CheckSocket
 * accepts, it fades and shows a copy; receiving it there brings back what was hidden, sets the
 * wearer and switches its colliders off. The socket's removal event then leads through ComeOff,
 * which undoes the wearing, to a new fit of the colliders. Stacking is barred from the moment a
 * socket receives it until it is removed.
 */
#include "extensions/characters/wearables/cloth_item.h"

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Extensions {

void TYEClothItem::OnCreated() {
  TYInteractive::OnCreated();
  draggableObject = Draggable();
  // The rest needs the toy. A class that derives from this one has to test draggableObject itself
  // after calling this, as TYEClothing does.
  if (!Needs(draggableObject, "its toy")) return SetEnabled(false);
  draggableObject->Physics()->UpdateDragCollider(false, true);
  draggableObject->Physics()->UpdateSupportCollider();
  if (auto sprites = draggableObject->Sprites()) spriteRenderer = sprites->MainSprite();
  if (!spriteRenderer) TYCDebugLogDisplayer::OwnPrinterError("Sprites.mainSprite not found on ", object.name, "!");
  // From here on CarriesStack has a say in whether the toy passes over a socket.
  draggableObject->socketIgnoreInterogations.Add(*this, &TYEClothItem::CarriesStack);
}

bool TYEClothItem::CheckSocket(const TYSocket& socket) const {
  using enum TYTagsDefinitions::DefaultSocketTags;
  auto& tag = socket.socketTag;
  switch (type) {
    case ClothType::CLOTH:
      return tag.IsEqual(CharOutfit);
    case ClothType::HAT:
      return tag.IsEqual(CharHat);
    case ClothType::WIG:
      return tag.IsEqual(CharWig);
    case ClothType::NECK:
      return tag.IsEqual(CharNeck);
    case ClothType::MASK:
      return tag.IsEqual(CharMask);
    case ClothType::GLOVE:
      return tag.IsEqual(CharGloveLeft) || tag.IsEqual(CharGloveRight);
    case ClothType::GLASSES:
      return tag.IsEqual(CharGlasses);
    // Shoes, accessories and things without a type have no slot here, so IsWorn is false for them
    // too.
    default:
      return false;
  }
}

bool TYEClothItem::IsWorn() const {
  auto socket = draggableObject->HoldingSocket();
  return socket && CheckSocket(*socket);
}

// ---- In the hand

void TYEClothItem::OnPointerDown(Sender, Vector2) {
  currentCharacter = nullptr;
  draggableObject->Physics()->UpdateDragCollider();
}

void TYEClothItem::OnPointerUp(Sender, Vector2) { preview.End(); }

void TYEClothItem::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  if (!CheckSocket(socket) && !overrideSocketTagCheck) return;
  fade.Out();
  auto character = Wearer(socket).character;
  bool wearsHat = character && character->socketData.hat && character->socketData.hat->Count() > 0;
  // A wig gets no copy while the wearer has a hat on, but HideWorn is still called.
  if (type != ClothType::WIG || !wearsHat) GeneratePreview(socket);
  preview.HideWorn(socket);
}

void TYEClothItem::ShowCopy(WearPreview& shown, TYSocket& socket) {
  SceneObject& copy = shown.Show(socket.transform);
  TYUtilities::SocketTagTransform(socket, copy.GetComponent<TYDraggableObject>(), true);
  if (auto item = copy.GetComponent<TYEClothItem>()) item->fade.Opaque();
}

void TYEClothItem::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  WearPreview::Clear(socket);
  preview.End();
  fade.In();
}

// Empty for things without forms of their own. TYEClothing overrides it and runs its receive and
// exit handlers.
void TYEClothItem::ActAsPreview(TYSocket&, bool) {}

// ---- Worn

void TYEClothItem::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  // Comes before the slot check, so a thing in a shelf or another foreign socket can't be stacked
  // either.
  AllowStacking(false);
  WearPreview::Clear(socket);
  currentCharacter = nullptr;
  if (!CheckSocket(socket)) return;
  preview.ShowHidden();
  fade.Opaque();
  toy.Physics()->UpdateDragCollider(false, true);
  toy.SetLocalPositionZ(0);
  // It takes the size of the slot, as its preview did: small heads have small hats.
  toy.SetScale({std::copysign(1.f, toy.Scale().x), std::copysign(1.f, toy.Scale().y)});
  Wearer wearer(socket);
  currentCharacter = wearer.character;
  if (!currentCharacter) currentMannequin = wearer.mannequin;
  SwitchToyColliders(toy, false);
  // Removed before it is added, so that receiving the thing twice leaves one listener and ComeOff
  // runs once.
  socket.OnRemovedObject.Remove(*this, &TYEClothItem::RemovedFromSocket);
  socket.OnRemovedObject.Add(*this, &TYEClothItem::RemovedFromSocket);
}

void TYEClothItem::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  AllowStacking(true);
  WearPreview::Clear(socket);
}

// By now it has its own size again.
void TYEClothItem::RemovedFromSocket(TYSocket& socket, TYDraggableObject& removed) {
  // The event belongs to the socket and may tell of another toy.
  if (draggableObject != removed) return;
  socket.OnRemovedObject.Remove(*this, &TYEClothItem::RemovedFromSocket);
  // ComeOff switches the colliders on again before Refit adapts them.
  ComeOff();
  Refit();
  removed.dropSoundVolume = 1;
}

void TYEClothItem::ComeOff() {
  SwitchToyColliders(*draggableObject, true);
  // The wearer is forgotten even when the conditions below fail; the local copy is what
  // FallPastWearer still needs.
  auto character = std::exchange(currentCharacter, nullptr);
  if (character && character->DraggableObject() && !draggableObject->IsMoving())
    FallPastWearer(*draggableObject, *character->DraggableObject());
}

// ---- For those that derive from it

void TYEClothItem::ShowLook(ClothLooks& looks, BaseClothState state) {
  if (!spriteRenderer) return;
  // Kept before the first change of picture, or a folded one would later pass for the normal one.
  // The caller must therefore hand in the same looks each time.
  if (!looks.normal) looks.normal = spriteRenderer->sprite;
  auto look = state == BaseClothState::FOLDED ? looks.folded : state == BaseClothState::HANGED ? looks.hanged : nullptr;
  spriteRenderer->sprite = look ? look : looks.normal;
}

void TYEClothItem::MakeTouchable() {
  if (auto grip = draggableObject->Physics()->DraggableCollider()) grip->SetEnabled(true);
}

// A slot that is called like its tag shows a picture that was switched off.
void TYEClothItem::RefitOnNamedSlot() {
  auto socket = draggableObject->HoldingSocket();
  if (!socket || socket->object.name != socket->socketTag.name) return;
  if (spriteRenderer) spriteRenderer->object.SetActive(true);
  draggableObject->Physics()->UpdateDragCollider(false, true);
  draggableObject->Physics()->UpdateSupportCollider();
}

// ---- In a pile

Ref<TYEStackable> TYEClothItem::Stackable() {
  // Looked up at the first use. The height and the limit of 5 are set just then, so later changes
  // to them last.
  if (!stackable && Fill(stackable)) {
    stackable->stackHeightOffset = 0.1f;
    stackable->stackLimit = 5;
  }
  return stackable;
}

void TYEClothItem::AllowStacking(bool isAllowed) {
  if (Stackable()) stackable->canStack = isAllowed;
}

// True while something is stacked on it, which keeps a pile from going into a socket as if it were
// one thing.
bool TYEClothItem::CarriesStack(TYSocket&) { return Stackable() && !stackable->stack.empty(); }

}
