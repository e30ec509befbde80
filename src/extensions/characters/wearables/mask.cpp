/*
 * Gives a mask a look for where it is: the base one on a face or over its slot, another in the
 * hand, and folded when it is let go elsewhere. A mask with discardGlasses also empties the
 * glasses slot and shuts it while worn. The second class plays a breathing sound for a short while
 * after a mask lands on a character.
 */
#include "extensions/characters/wearables/mask.h"

#include "engine/physics/collider.h"
#include "extensions/characters/character_parts.h"

namespace Tillory::Extensions {

static Ref<TYSocket> GlassesSlotBeside(const TYSocket& slot) {
  auto* slots = Wearer(slot).Slots();
  return slots ? slots->glasses : nullptr;
}

void TYEMask::OnCreated() {
  TYEClothItem::OnCreated();
  type = ClothType::MASK;
}

void TYEMask::OnStarted() {
  if (WearPreview::IsCopy(draggableObject->object)) return SetBase();
  if (draggableObject->HoldingSocket()) {
    // A mask that starts out in a socket without being worn hangs there. A worn one keeps its
    // look.
    if (!IsWorn()) SetHanged();
  } else if (object.name.find("(Clone)") == std::string::npos) {
    // A loose mask starts folded, unless its name marks it as a clone, which keeps the look it
    // has.
    SetFolded();
  }
}

void TYEMask::ShowHideHeadStuff(TYSocket& socket, bool isPreview) {
  Wearer(socket).SortHead(nullptr, isPreview ? this : nullptr, nullptr);
}

void TYEMask::OnPointerDown(Sender sender, Vector2 position) {
  Show(dragState);
  Refit();
  TYEClothItem::OnPointerDown(sender, position);
}

void TYEMask::OnPointerUp(Sender sender, Vector2 position) {
  IsWorn() ? SetBase() : SetFolded();
  Refit();
  TYEClothItem::OnPointerUp(sender, position);
}

void TYEMask::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  SetBase();
  Refit();
  TYEClothItem::OnOverSocketEnter(toy, socket);
  ShowHideHeadStuff(socket, true);
}

void TYEMask::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  Show(dragState);
  Refit();
  TYEClothItem::OnOverSocketExit(toy, socket);
  ShowHideHeadStuff(socket, false);
}

void TYEMask::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  SetBase();
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  ShowHideHeadStuff(socket, false);
  SwitchToyColliders(toy, true);
  auto glasses = discardGlasses ? GlassesSlotBeside(socket) : nullptr;
  if (!glasses) return;
  glasses->DiscardAll();
  // The mask notes only a slot that it has shut itself. One whose collider was already off stays
  // off when the mask is removed.
  if (!glasses->Collider() || !glasses->Collider()->IsEnabled()) return;
  glasses->SetCollider(false);
  disabledGlassesSocket = true;
}

void TYEMask::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  SetFolded();
  Refit();
  TYEClothItem::OnRemovedFromSocket(toy, socket);
  ShowHideHeadStuff(socket, false);
  // Clearing the flag here means that one shutting is undone just once.
  if (!std::exchange(disabledGlassesSocket, false)) return;
  if (auto glasses = GlassesSlotBeside(socket)) glasses->SetCollider(true);
}

// ---- Breathing

void TYEGasMaskSound::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!Wearer(socket).character || !socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharMask)) return;
  // A second landing starts the time afresh: with landings at 0 and 2 seconds the sound stops at
  // 5, not at 3.
  CancelCalls();
  breathing.Play();
  CallLater("DisableSound", 3);
}

void TYEGasMaskSound::DisableSound() {
  CancelCalls();
  breathing.Stop();
}

}
