/*
 * Helpers that react to who or what is in a socket. The shade listens to the person on its seat
 * and to their slots, and on each event undoes its changes and makes them anew, with two lists as
 * its record of what to put back. The permission check only answers what a socket or toy asks
 * before they join. The last one turns a toy in the right hand when its bearer's state changes.
 */
#include "extensions/characters/placement_helpers.h"

#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/wearables/mannequin.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- The seat in the shade

void TYEShadingCharacters::OnStarted() {
  auto sitSocket = GetComponent<TYSocket>();
  if (!Needs(sitSocket, "a socket")) return;
  characterInSocket = nullptr;  // the socket tells of them again
  sitSocket->OnReceivedObject.Add(*this, &TYEShadingCharacters::HandleReceivedObject);
  sitSocket->OnRemovedObject.Add(*this, &TYEShadingCharacters::HandleRemovedObject);
}

void TYEShadingCharacters::HandleReceivedObject(TYSocket&, TYDraggableObject& toy) {
  auto character = toy.GetComponent<TYECharacterController>();
  if (!character) return;
  characterInSocket = character;
  if (auto first = toy.GetComponentBelow<SpriteRenderer>()) originalShader = first->sharedMaterial;
  character->OnBecameInvisible.Add(*this, &TYEShadingCharacters::Release);
  character->OnBecameVisible.Add(*this, &TYEShadingCharacters::Refresh);
  for (auto& slot : character->socketData.Sockets()) {
    if (!slot) continue;
    slot->OnReceivedObject.Add(*this, &TYEShadingCharacters::Refresh);
    slot->OnRemovedObject.Add(*this, &TYEShadingCharacters::Refresh);
  }
  if (SecondsUntilShaded() == 0) return Refresh();
  // Leaves one pending call at most, so the delay counts from this arrival and not from an earlier
  // one.
  CancelCalls("Refresh");
  CallLater("Refresh", SecondsUntilShaded());
}

void TYEShadingCharacters::HandleRemovedObject(TYSocket&, TYDraggableObject& toy) {
  if (!characterInSocket || &characterInSocket->object != &toy.object) return;
  // Cleared before the rest, so a delayed Refresh that is still pending finds nobody and changes
  // nothing.
  auto character = std::exchange(characterInSocket, nullptr);
  character->OnBecameInvisible.Remove(*this, &TYEShadingCharacters::Release);
  character->OnBecameVisible.Remove(*this, &TYEShadingCharacters::Refresh);
  for (auto& slot : character->socketData.Sockets()) {
    if (!slot) continue;
    slot->OnReceivedObject.Remove(*this, &TYEShadingCharacters::Refresh);
    slot->OnRemovedObject.Remove(*this, &TYEShadingCharacters::Refresh);
  }
  Release();
}

// After a restart nobody would know what the shade has changed.
void TYEShadingCharacters::OnBeforeSave() {
  Release();
  if (characterInSocket) CallLater("Refresh", 0);
}

void TYEShadingCharacters::Refresh() {
  // Has to come first: a second pass over shaded pictures would note the shade itself as their own
  // material, and the real one would be lost.
  Release();
  // While a save is being prepared this only undoes, so an event that comes in between can't bring
  // the shade back into it.
  if (!characterInSocket || characterInSocket->IsInMenu() || TYSharing::Instance().BeforeSave()) return;
  for (auto& item : characterInSocket->GetComponentsBelow<TYDraggableObject>()) {
    // The person's own box is left out, so only the things on them are locked.
    if (&item->object != &characterInSocket->object) Lock(item->GetComponent<BoxCollider>());
  }
  if (ClosesHands()) {
    auto& slots = characterInSocket->socketData;
    for (auto& hand : {slots.leftHand, slots.rightHand}) Lock(hand ? hand->Collider() : nullptr);
  }
  // Takes hidden pictures as well, so that one shown later is dark too.
  for (auto& picture : characterInSocket->GetComponentsBelow<SpriteRenderer>(true)) {
    if (picture->GetComponentAbove<TYEEmotions>()) continue;
    ownMaterials.emplace_back(picture, std::exchange(picture->sharedMaterial, shader));
  }
}

void TYEShadingCharacters::Lock(const Ref<Collider>& place) {
  // Notes only what it switches off itself. A collider that was off before stays off after
  // Release, and none gets into the list twice.
  if (!place || !place->IsEnabled() || !place->IsTrigger()) return;
  place->SetEnabled(false);
  lockedItems.push_back(place);
}

void TYEShadingCharacters::Release() {
  // The list is emptied as it is taken, so a second Release does nothing. A picture may have been
  // destroyed in the meantime.
  for (auto& [picture, material] : std::exchange(ownMaterials, {})) {
    if (picture) picture->sharedMaterial = material;
  }
  for (auto& box : std::exchange(lockedItems, {})) {
    if (box) box->SetEnabled(true);
  }
}

// ---- Who may

void TYEAllowCharacter::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->draggableIgnoreInterogations.Add(*this, &TYEAllowCharacter::IgnoreDraggable);
  if (auto toy = GetComponent<TYDraggableObject>())
    toy->socketIgnoreInterogations.Add(*this, &TYEAllowCharacter::IgnoreSocket);
}

bool TYEAllowCharacter::IgnoreDraggable(TYDraggableObject& toy, Vector2) {
  auto socket = GetComponent<TYSocket>();
  auto character = toy.GetComponent<TYECharacterController>();
  // A toy that isn't a character can be refused by the count alone.
  return socket->Count() > socket->maxAcceptedItems || (character && IgnoreCharacter(*character));
}

bool TYEAllowCharacter::IgnoreSocket(TYSocket& socket) {
  auto character = socket.GetComponentAbove<TYECharacterController>();
  // A socket with no character above it, such as a mannequin's, is not refused.
  return character && IgnoreCharacter(*character);
}

bool TYEAllowCharacter::IgnoreCharacter(const TYECharacterController& character) const {
  // Any gender but Male goes by the female flags; for babies it doesn't matter.
  bool isMale = character.gender == CharacterGender::Male;
  switch (character.bodyType) {
    case CharacterBodyType::Adult:
      return !(isMale ? adultMale : adultFemale);
    case CharacterBodyType::Teenager:
      return !(isMale ? teenMale : teenFemale);
    case CharacterBodyType::Child:
      return !(isMale ? kidMale : kidFemale);
    case CharacterBodyType::Baby:
      return !baby;
  }
  return true;
}

// ---- In the right hand

void TYERotateDraggableWithHand::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharRightHand)) return;
  // Stops listening to the previous bearer, whose changes would otherwise go on turning the toy.
  ForgetBearer();
  character = socket.GetComponentAbove<TYECharacterController>();
  if (character) {
    character->OnStateChanged.Add(*this, &TYERotateDraggableWithHand::OnStateChanged);
    // The event tells only of changes, so the present state is applied by hand.
    return OnStateChanged(character->charState());
  }
  // A mannequin isn't listened to; its pose is read once, on receiving.
  auto mannequin = socket.GetComponentAbove<TYECharacterMannequin>();
  if (mannequin && mannequin->outfitState == ClothStateType::Sitting) OnStateChanged(CharState::Sitting);
}

void TYERotateDraggableWithHand::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { ForgetBearer(); }

void TYERotateDraggableWithHand::OnStateChanged(CharState state) {
  // Starts from the tag's own angle and not from the present one, so repeated calls don't add up:
  // with 10 it is -57.8 sitting and 10 again afterwards.
  if (auto* entry = Draggable()->CurrentSocketTag())
    SetLocalRotation(entry->rotate + (state == CharState::Sitting ? -67.8f : 0));
}

void TYERotateDraggableWithHand::ForgetBearer() {
  if (auto bearer = std::exchange(character, nullptr))
    bearer->OnStateChanged.Remove(*this, &TYERotateDraggableWithHand::OnStateChanged);
}

}
