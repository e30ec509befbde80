/*
 * How three toys respond to the sockets they are held over or put into. The diaper remembers the
 * last socket it entered and decides on release whether a baby has used it, then stays used until
 * the toy's destroy event. The perfume sprays over an outfit, with a flag against repeats. The
 * umbrella switches between an open and a closed object.
 */
#include "extensions/characters/props/care.h"

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/pictures/fade_object.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wearing.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- The diaper

void TYEDiaper::OnStarted() {
  if (!mySpriteRenderer) mySpriteRenderer = GetComponentBelow<SpriteRenderer>();
  if (!usedSprite || !mySpriteRenderer) {
    TYCDebugLogDisplayer::OwnPrinter(object.name, " TYEDiaper missing ", usedSprite ? "SpriteRenderer" : "sprite");
    return SetEnabled(false);
  }
  if (!Draggable()) return;
  defaultSprite = mySpriteRenderer->sprite;
  Draggable()->OnDestroyEvent.Add(*this, &TYEDiaper::MakeClean);
}

void TYEDiaper::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) { currentSocket = socket; }

void TYEDiaper::OnPointerUp(Sender, Vector2) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  // Forgotten as it is read, so a later release elsewhere doesn't count for this socket.
  auto slot = std::exchange(currentSocket, nullptr);
  if (!slot || TYSharing::Instance().BeforeSave()) return;
  auto& tag = slot->socketTag;
  // The baby's hands count as well as the diaper's own slot.
  if (!tag.IsEqual(mySocketTag) && !tag.IsEqual(CharLeftHand) && !tag.IsEqual(CharRightHand)) return;
  auto baby = slot->GetComponentAbove<TYECharacterController>();
  if (!baby || baby->bodyType != CharacterBodyType::Baby) return;

  UpdateSprite(usedSprite);
  if (auto fading = GetComponent<TYEFadeObject>()) fading->StartFade();
  if (disableScriptAfterUse) SetEnabled(false);
  // If the slot has already taken it, it is let go before it is moved to the baby, and it drops
  // only when no socket holds it then.
  if (Draggable()->HoldingSocket() == slot) slot->DiscardAll();
  SetWorldPosition(baby->WorldPosition());
  if (!Draggable()->HaveASocketParent()) Draggable()->BeginDrop();
}

void TYEDiaper::UpdateSprite(const Ref<Sprite>& newSprite) {
  if (!mySpriteRenderer || mySpriteRenderer->sprite == newSprite) return;
  mySpriteRenderer->sprite = newSprite;
  // The colliders were fitted to the former picture.
  if (Draggable()) RefitToyColliders(*Draggable());
}

void TYEDiaper::MakeClean() {
  UpdateSprite(defaultSprite);
  // Undoes the switching off after use, so that the diaper can be used again.
  if (disableScriptAfterUse) SetEnabled(true);
}

// ---- The perfume

void TYEHotelPerfume::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (alreadyCalled || !socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharOutfit)) return;
  // Set before the spray, so further holds return at once; ResetState is called 1.6 seconds later.
  alreadyCalled = true;
  auto effect = GetComponentBelow<TYEInstantiateParticleSystem>();
  if (Needs(effect && effect->particleSys, "an effect")) effect->particleSys->Emit(1);
  PlaySound(perfumeSound);
  CallLater("ResetState", 1.6f);
}

// ---- The umbrella

void TYEUmbrella::OnPointerDown(Sender, Vector2) {
  // Asked before Show closes it, so a press on a closed umbrella is silent.
  if (flipThis && flipThis->object.IsActiveSelf()) PlaySound(closingUmbrella);
  Show(false);
}

void TYEUmbrella::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  bool isLeft = socket.HasTag(leftHand.socketTag);
  if (isLeft || socket.HasTag(rightHand.socketTag)) {
    if (socket.IsPlayingSoundThisReceive()) PlaySound(openingUmbrella);
    Show(true, isLeft);
  } else if (socket.HasTag(umbrellaHolder.socketTag)) {
    // Sockets with other tags leave it as it is.
    Show(false);
  }
}

void TYEUmbrella::Show(bool isOpen, bool isMirrored) {
  flipThis->object.SetActive(isOpen);
  // In the left hand the open umbrella is mirrored by a width of -1.
  flipThis->SetLocalScale({isMirrored ? -1.f : 1.f, 1, 1});
  notInHand->SetActive(!isOpen);
  // Comes after the switch, so that the colliders fit the object now shown.
  if (Draggable()) RefitToyColliders(*Draggable());
}

}
