#include "extensions/characters/character_controller.h"

#include "core/reports/logging.h"
#include "core/start/game_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/wearables/mannequin.h"
#include "extensions/stacking/socket_targets.h"
#include "save/travel/share_item.h"

// How somebody begins and ends, what their slots take, and what a finger does with them.
namespace Tillory::Extensions {

void TYECharacterController::OnCreated() {
  TYInteractive::OnCreated();
  if (!IsEnabled()) return;
  draggableObject = Draggable();
  if (!draggableObject) return LogError("Somebody must be a toy, too", *this);
  characters.push_back(*this);

  // A new person says each of these once, at the picture.
  const CharacterVisualData unset;
  if (auto hair = visualData.hairRenderer) {
    hairColor = hair->color;
    if (!visualData.hairSprite) visualData.hairSprite = hair->sprite;
    if (visualData.originalHairColor == unset.originalHairColor) visualData.originalHairColor = hairColor;
  }
  if (Emotions() && emotions->exterior && visualData.originalLipsColor == unset.originalLipsColor)
    visualData.originalLipsColor = emotions->exterior->color;
  visualData.NormalHair();
  if (!visualData.eyesLaughRenderer || !visualData.hairRenderer2) {
    TYCDebugLogDisplayer::OwnPrinterError(
        "<b>Please make sure you update the Character", object.name,
        "</b>\nSelect the character, Click ''Character Editor'' and close the new window. Done.");
  }

  for (auto& slot : socketData.Sockets()) {
    if (slot) slot->OnReceivedObject.Add(*this, &TYECharacterController::SocketRecieve);
  }
  for (auto& hand : socketData.Hands())
    hand->draggableIgnoreInterogations.Add(*this, &TYECharacterController::SocketIgnoreChecks_Hands);
  for (auto& socket : GetComponentsBelow<TYSocket>()) {
    if (!socket->GetComponent<TYELimitSocketInteractionToOne>())
      socket->object.AddComponent<TYELimitSocketInteractionToOne>();
  }
  for (auto& region : GetComponentsBelow<TYHovering>(true)) {
    bool isOwn = region->GetComponentAbove<TYDraggableObject>() == draggableObject;
    if (isOwn && region->hoverTag.IsEqual(TYTagsDefinitions::DefaultHoverTags::Character)) headRegion = region;
  }
  MakeTouchOutline(*draggableObject);
  ForceUpdatePositions();
}

void TYECharacterController::OnEnabled() {
  if (!draggableObject) return;
  SwitchBody(true);
  ChangeState(CharState::Standing);
  OpenEyes();
}

// So that they are as large as everywhere, also in a seat that is stretched. Who rides to the left stays turned.
static void TakeFullSize(Transform& person) {
  const Transform* parent = person.ParentPointer();
  const Vector3 around = parent ? parent->Scale() : Vector3{1, 1, 1}, own = person.LocalScale();
  auto fit = [](float around, float own) { return std::copysign(around == 0 ? 1 : 1 / around, own); };
  person.SetLocalScale({fit(around.x, own.x), fit(around.y, own.y), fit(around.z, own.z)});
}

Routine TYECharacterController::OnStarted() {
  if (!draggableObject) co_return;
  draggableObject->SetTapDelay(0);  // people are in the hand at once
  draggableObject->canBeDestroyed = false;
  draggableObject->socketIgnoreInterogations.Add(*this, &TYECharacterController::ShouldIgnoreSocket);
  if (auto drawer = BottomMenu::Instance()) drawer->AddMenuGroup(GetGroupString());
  for (auto& slot : {socketData.leftHand, socketData.rightHand, socketData.outfit, socketData.accesory}) {
    if (!slot) continue;
    slot->OnReceivedObject.Add(*this, &TYECharacterController::FitMarker);
    slot->OnRemovedObject.Add(*this, &TYECharacterController::FitMarker);
  }
  Visibility();

  while (!TYGameManager::Instance() || !TYGameManager::Instance()->GameStarted()) co_await NextFrame();
  co_await EndOfFrame();
  // Whose seat or bed has taken them back stays as they are: a prop may have given them a face and a pose since.
  _charState == CharState::Standing ? ForceUpdatePositions() : ApplyLayout();
  TakeFullSize(transform);
  FitMarker();
  ResetMarker();
}

void TYECharacterController::OnDestroyed() {
  std::erase_if(characters, [&](auto& each) { return !each || each == *this; });
  if (!draggableObject) return;
  draggableObject->socketIgnoreInterogations.Remove(*this, &TYECharacterController::ShouldIgnoreSocket);
  gap.End();
  if (!visibility) return;
  visibility->onDestroyed.Remove(*this, &TYECharacterController::DestroyVisibility);
  Destroy(&visibility->object);
}

Ref<TYEEmotions> TYECharacterController::Emotions() const {
  if (emotions) return emotions;
  for (auto& each : GetComponentsBelow<TYEEmotions>(true)) {
    if (each->GetComponentAbove<TYECharacterController>() == *this) return emotions = each;
  }
  return nullptr;
}

void TYECharacterController::HideCharacter() {
  forcedHidden = true;
  SetActive(false);
}

void TYECharacterController::ShowCharacter() {
  SetActive(true);
  forcedHidden = false;
}

// ---- What goes where

void TYECharacterController::SocketRecieve(TYSocket& slot, TYDraggableObject& item) {
  int flags = item.object.DoNotSave();
  if ((flags & neverSaved) == neverSaved) return;
  auto share = item.GetComponent<TYShareItem>();
  item.object.SetDoNotSave(share && share->enabledSharing ? 0 : flags | Core::staysBehind);
  if (SocketIgnoreChecks_Hands(item, {})) slot.Discard(item);
}

bool TYECharacterController::SocketIgnoreChecks_Hands(TYDraggableObject& item, Vector2) {
  return bodyType == CharacterBodyType::Baby && item.GetComponent<IPet>();
}

bool TYECharacterController::ShouldIgnoreSocket(TYSocket& socket) {
  auto owner = socket.GetComponentAbove<TYECharacterController>();
  if (!owner) return static_cast<bool>(socket.GetComponentAbove<TYECharacterMannequin>());
  // Or else the hands of who sits on a bench would hide the place beside them.
  if (!socket.IsFor(*draggableObject)) return true;
  bool isSmall = owner->bodyType == CharacterBodyType::Child || owner->bodyType == CharacterBodyType::Baby;
  return bodyType == CharacterBodyType::Baby && isSmall;
}

// ---- Under a finger

void TYECharacterController::OnPointerDown(Sender, Vector2 position) {
  if (!draggableObject) return;
  auto drawer = BottomMenu::Instance();
  if (drawer && drawer->RemoveIfInMenu(GetGroupString(), object)) {
    draggableObject->IgnoreSamePositionCheck();
    if (auto sprites = draggableObject->Sprites()) sprites->SetScale({1, 1});
    AttachMarker();
    BackFromDrawer();
  }
  if (_charState == CharState::Sleeping && draggableObject->IsMoving()) {
    // Their soles lay at the other end of the bed: they get up where the finger is.
    constexpr Vector2 grip{0, -0.5f};
    SetWorldPosition(position + grip);
    draggableObject->SetPointerOffset(grip);
  }
  ChangeState(CharState::Standing);
  FitMarker();
  if (draggableObject->IsMoving()) gap.Follow(*draggableObject);
  OnPointerDownEvent(*this);
  gestures.Press(position);
}

void TYECharacterController::OnPointerHold(Sender, Vector2 position) {
  if (gestures.IsHeldStill(position)) OnHoldNotMovedEvent(*this);
}

void TYECharacterController::OnPointerDrag(Sender, Vector2) {
  if (draggableObject && draggableObject->IsMoving()) gap.Follow(*draggableObject);
}

void TYECharacterController::OnPointerUp(Sender, Vector2) {
  if (!draggableObject) return;
  bool isLoose = draggableObject->DoNotHaveASocketParent();
  if (isLoose) ChangeState(CharState::Standing);
  gap.Close(*draggableObject);
  if (isLoose && FeetsBelowGround() && BottomMenu::IsVisible()) {
    ForceAddToMenu(true, false, true);
    onManualAddToMenu(*this);
    gestures.CountRelease();
  } else if (gestures.IsDoubleTap(OnDoubleClickEvent.HasListeners())) {
    OnDoubleClickEvent(*this);
  }
  OnPointerUpEvent(*this);
}

}
