#include "extensions/characters/content_managers.h"

#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static void SwitchSlotsOf(TYECharacterController& character, HideTag tags, const Ref<TYBehaviour>& lastSlot, bool show,
                          bool discard) {
  using enum HideTag;
  auto has = [&](HideTag tag) { return (static_cast<int>(tags) & static_cast<int>(tag)) != 0; };
  const CharacterSocketData& slots = character.socketData;
  const std::pair<HideTag, Ref<TYBehaviour>> all[] = {{CharacterGloves, slots.gloveLeft},
                                                      {CharacterGloves, slots.gloveRight},
                                                      {CharacterWig, slots.wig},
                                                      {CharacterHat, slots.hat},
                                                      {CharacterItems, slots.leftHand},
                                                      {CharacterItems, slots.rightHand},
                                                      {CharacterAccessory, slots.accesory},
                                                      {CharacterGlasses, slots.glasses},
                                                      {CharacterMask, slots.mask},
                                                      {CharacterShoes, lastSlot}};
  for (auto& [tag, slot] : all) {
    if (!slot || !has(tag)) continue;
    if (auto socket = slot.As<TYSocket>(); socket && discard) socket->DiscardAll();
    slot->SetActive(show);
  }
  // A hat that is back has its own say on hair and wig.
  if (show && (has(CharacterHair) || has(CharacterWig))) character.SortHatMaskAndWig();
  if (!show && has(CharacterHair)) character.visualData.SafeHair(true);
}

// ---- A socket's

void TYESocketContentManager::OnStarted() {
  if (!Fill(socket)) return SetEnabled(false);
  socket->OnReceivedObject.Add(*this, &TYESocketContentManager::OnSocketReceive);
  socket->OnRemovedObject.Add(*this, &TYESocketContentManager::OnSocketRemove);
  TYSharing::Instance().onAfterSave.Add(*this, &TYESocketContentManager::AfterSave);
}

void TYESocketContentManager::ShowHideObjects(bool show) {
  if (character) SwitchSlotsOf(*character, hideTags, character->socketData.shoes, show, discard);
}

void TYESocketContentManager::OnSocketReceive(TYSocket&, TYDraggableObject& toy) {
  auto comer = toy.GetComponent<TYECharacterController>();
  if (!comer) return;
  OnSocketRemove();  // it follows only one, and the one before would never get their things back
  character = comer;
  character->OnBecameInvisible.Add(*this, &TYESocketContentManager::OnCharacterMenuEnter);
  character->OnBecameVisible.Add(*this, &TYESocketContentManager::OnCharacterMenuExit);
  ShowHideObjects(false);
}

void TYESocketContentManager::OnSocketRemove() {
  if (!character) return;
  character->OnBecameInvisible.Remove(*this, &TYESocketContentManager::OnCharacterMenuEnter);
  character->OnBecameVisible.Remove(*this, &TYESocketContentManager::OnCharacterMenuExit);
  ShowHideObjects(true);
  character = nullptr;
}

void TYESocketContentManager::OnCharacterMenuEnter() {
  if (!discard) ShowHideObjects(true);
}

void TYESocketContentManager::OnCharacterMenuExit() {
  if (character && std::ranges::count(socket->DraggablesList(), character->DraggableObject())) ShowHideObjects(false);
}

// ---- A toy's

void TYEDraggableContentManager::OnStarted() {
  auto draggable = GetComponent<TYDraggableObject>();
  if (!draggable) return SetEnabled(false);
  draggable->OnOverSocketRecieve.Add(*this, &TYEDraggableContentManager::OnSocketReceive);
  draggable->OnRemovedFromSocket.Add(*this, &TYEDraggableContentManager::OnRemovedFromSocket);
}

void TYEDraggableContentManager::ShowHideObjects(bool show) {
  if (character) SwitchSlotsOf(*character, hideTags, character->socketData.mouth, show, false);
}

void TYEDraggableContentManager::OnSocketReceive(TYDraggableObject&, TYSocket& socket) {
  if (!std::ranges::count(socketTags, socket.socketTag)) return;
  character = GetComponentAbove<TYECharacterController>();
  if (!character) return;
  character->OnBecameInvisible.Add(*this, &TYEDraggableContentManager::OnCharacterMenuEnter);
  character->OnBecameVisible.Add(*this, &TYEDraggableContentManager::OnCharacterMenuExit);
  ShowHideObjects(false);
}

void TYEDraggableContentManager::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!character || !std::ranges::count(socketTags, socket.socketTag)) return;
  character->OnBecameInvisible.Remove(*this, &TYEDraggableContentManager::OnCharacterMenuEnter);
  character->OnBecameVisible.Remove(*this, &TYEDraggableContentManager::OnCharacterMenuExit);
  ShowHideObjects(true);
  character = nullptr;
}

}
