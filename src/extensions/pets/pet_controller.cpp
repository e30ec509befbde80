/*
 * Turns what fingers and sockets do to a pet into a posture, and the posture into pictures, places
 * of its parts and events. Pointer and socket handlers decide on a state and pass it to
 * ChangeState, which does all of the redrawing. A hand also ties the pet's sound to the holder, so
 * that it pauses when the holder goes out of sight. A pet that itself goes out of sight is moved
 * into the drawer, after its place and posture have been noted for RestoreState.
 */
#include "extensions/pets/pet_controller.h"

#include "core/drawer/bottom_menu.h"
#include "core/reports/logging.h"
#include "core/sound/audio_controller.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_data.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

static bool HoldsPetInHand(const TYSocket& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  return socket.socketTag.IsEqual(CharLeftHand) || socket.socketTag.IsEqual(CharRightHand);
}

static bool SeatsPet(const TYSocket& socket) {
  constexpr std::string_view seats[] = {"Default\\CharSitArea", "Pets\\PetSitArea",     "Pets\\PetSit_Dog",
                                        "Pets\\PetSit_Cat",     "Pets\\PetSit_Hamster", "Pets\\PetSit_Bird"};
  return HoldsPetInHand(socket) || std::ranges::count(seats, socket.socketTag.name);
}

static bool BedsPet(const TYSocket& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  return socket.socketTag.IsEqual(CharSleepAreaLeft) || socket.socketTag.IsEqual(CharSleepAreaRight);
}

// ---- Beginning and end

void TYEPetController::OnCreated() {
  TYInteractive::OnCreated();
  if (!Fill(draggableObject)) return LogError("A pet must be a toy, too", *this);
  MakeTouchOutline(*draggableObject);
  // Forced, since the state is the one it already has and ChangeState would otherwise return
  // before anything is drawn.
  ChangeState(_charState, true);
  auto data = TYEPetDataHolder::Instance();
  if (auto* sounds = data ? data->GetPetSettings(*this) : nullptr) ac.SetClip(sounds->handSound);
  // About half of the new pets that have a pattern start dirty; during a load none is made dirty
  // here.
  if (standDirtPattern && !TYSharing::Instance().IsLoading() && Random::Range(0.f, 1.f) > 0.5f) SetDirtPatterns();
}

void TYEPetController::OnEnabled() {
  if (!draggableObject) return;
  if (draggableObject->HaveASocketParent()) {
    // Kept in a local, because the same socket is needed again after the removal. If it won't take
    // the pet back, the pet stands and drops.
    Ref<TYSocket> socket = draggableObject->CurrentSocketParent();
    socket->Remove(draggableObject);
    if (!socket->Receive(draggableObject, {.playSound = false, .disableAnimation = true})) {
      ChangeState(CharState::Standing);
      draggableObject->BeginDrop();
    }
  } else {
    ChangeState(CharState::Standing);
  }
  OpenEyes();
}

void TYEPetController::OnStarted() {
  if (draggableObject) draggableObject->SetTapDelay(0);
}

void TYEPetController::OnBeforeSave() {
  if (!std::exchange(hasBeenSaved, true)) LogInfo("ONBEFORE SAVE DESTROY");
}

void TYEPetController::OnDestroyed() {
  gap.End();
  ClearFoam();
}

Ref<TYDraggableObject> TYEPetController::DraggableObject() const {
  // Looked up on demand, so that it also works for callers that come before OnCreated.
  if (!draggableObject) Fill(draggableObject);
  return draggableObject;
}

void TYEPetController::HideCharacter() {
  // Set before the object goes off, and cleared only after it is on again, so that
  // VisibilityStatusChanged ignores both switches and doesn't put the pet into the drawer.
  forcedHidden = true;
  SetActive(false);
}

void TYEPetController::ShowCharacter() {
  SetActive(true);
  forcedHidden = false;
}

// ---- Posture and eyes

void TYEPetController::ChangeState(CharState newState, bool force, bool isReceiving) {
  if (!force && newState == _charState) return;
  _charState = newState;
  bool sits = newState == CharState::Sitting;
  // Sleeping skips this block and keeps the pictures it had; its parts are still placed and
  // OnStateChanged still fires.
  if (sits || newState == CharState::Standing) {
    if (sits) transform.SetLocalScale({1, 1, 1});
    // Must be read before the pictures change: eyes that were shut, and not locked, are shut again
    // on the new ones.
    bool blinks = !lockEyesState && !visualData.AreEyesOpen();
    sits ? visualData.ChangeToSit() : visualData.ChangeToStand();
    if (blinks) CloseEyes();
    EnableBody();
    (sits ? OnSit : OnStand)(*this);
    for (auto& head : visualData.headRenderers) {
      // Set outright and not added, so that forced repeats don't sink the head further: -0.166
      // when it sits, 0 when it stands.
      if (head && bodyType == PetBodyType::Sloth) head->transform.SetLocalPosition({0, sits ? -slothSlouch : 0, 0});
    }
    if (_dirtPatterns) SetDirtPatterns();
  }
  if (auto data = editSession ? nullptr : TYEPetDataHolder::Get()) data->GetData(*this, isReceiving);
  OnStateChanged(newState);
}

void TYEPetController::ForceUpdatePositions() {
  // Places the parts even in an editSession, when ChangeState leaves them alone.
  if (auto data = TYEPetDataHolder::Get()) data->GetData(*this, true);
  ChangeState(_charState, true);
}

void TYEPetController::ForceUpdateSprites() {
  ChangeState(_charState, true);
  removeShampooPS();
}

void TYEPetController::SwitchBody(bool isOn) {
  for (auto& slot : {socketData.outfit, socketData.shoesBack, socketData.shoesFront}) {
    if (slot) slot->SetActive(isOn);
  }
}

void TYEPetController::OpenEyes() {
  if (_charState != CharState::Sleeping && !lockEyesState) visualData.OpenEyes();
  // Told even when sleep or a lock has kept the eyes as they were.
  Blinking::AfterOpening(*this);
}

void TYEPetController::CloseEyes() {
  if (!lockEyesState) visualData.CloseEyes();
  Blinking::AfterClosing(*this);
}

void TYEPetController::OpenCharacterEyes(bool lock) {
  OpenEyes();
  lockEyesState = lock;
}

void TYEPetController::CloseCharacterEyes(bool lock) {
  CloseEyes();
  lockEyesState = lock;
}

// ---- Under a finger

void TYEPetController::OnPointerDown(Sender, Vector2 position) {
  holdXPos = position.x;
  if (auto drawer = BottomMenu::Instance()) {
    std::string group = GetGroupString(bodyType);
    // A drawer that shows neither the pet's own group nor DELETE is put away.
    if (drawer->GetActiveGroup() != "DELETE" && drawer->GetActiveGroup() != group) drawer->HideMenu(false);
    if (drawer->RemoveIfInMenu(group, object)) {
      draggableObject->IgnoreSamePositionCheck();
      if (auto sprites = draggableObject->Sprites()) sprites->SetScale({1, 1});
    }
  }
  ChangeState(CharState::Standing);
  CheckMenu();
  OnPointerDownEvent(*this);
  gestures.Press(position);
  if (auto data = TYEPetDataHolder::Instance()) data->PlayPickupSound(*this);
}

void TYEPetController::OnPointerHold(Sender, Vector2 position) {
  if (gestures.IsHeldStill(position)) OnHoldNotMovedEvent(*this);
}

void TYEPetController::OnPointerDrag(Sender, Vector2 position) {
  bool isMirrored = false;
  if (_charState != CharState::Sitting) {
    // For a finger that goes from 5 to 4, goesLeft is true: a dog gets scale -1 and a bird 1. To
    // the right, or straight up, it is the other way round. The position is noted even while the
    // toy isn't moving yet, so the next drag compares with the latest one.
    bool goesLeft = std::exchange(holdXPos, position.x) > position.x;
    isMirrored = goesLeft != (bodyType == PetBodyType::Bird);  // birds are drawn looking left
  }
  if (!draggableObject->IsMoving()) return;
  transform.SetLocalScale({isMirrored ? -1.f : 1.f, 1, 1});
  CheckMenu();
}

void TYEPetController::OnPointerUp(Sender, Vector2) {
  transform.SetLocalScale({1, 1, 1});
  // The posture is settled before the events below, so listeners find the pet as it will stay.
  if (draggableObject->DoNotHaveASocketParent()) ChangeState(CharState::Standing);
  // A bed has turned its head to the pillow.
  if (auto* bed = _charState == CharState::Sleeping ? draggableObject->CurrentSocketTag() : nullptr)
    draggableObject->Sprites()->SetMirror(bed->flipping);
  gap.Close(*draggableObject);
  if (gestures.IsDoubleTap(OnDoubleClickEvent.HasListeners())) OnDoubleClickEvent(*this);
  OnPointerUpEvent(*this);
}

// ---- On seats, in beds and in hands

void TYEPetController::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  // Only a preview while it hovers: it sits as soon as the seat would take it, but isn't received
  // yet.
  if (SeatsPet(socket) && socket.CanRecieve(toy)) ChangeState(CharState::Sitting, false, false);
}

void TYEPetController::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  // A pet that belongs to one socket and merely passes over another keeps its posture.
  if (toy.DoNotHaveASocketParent() || toy.CurrentSocketParent() == socket) ChangeState(CharState::Standing);
}

void TYEPetController::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  if (SeatsPet(socket)) {
    ChangeState(CharState::Sitting);
    Ref<Collider> outline = toy.Physics()->DraggableCollider();
    bool wasEnabled = outline->IsEnabled();
    // On just for SortCharacters; afterwards a collider that was off is off again.
    outline->SetEnabled(true);
    socket.SortCharacters();
    outline->SetEnabled(wasEnabled);
  }
  if (BedsPet(socket)) ChangeState(CharState::Sleeping);
  if (!HoldsPetInHand(socket)) return;
  // Lets go of the holder before, so that a pet passed from hand to hand no longer answers to the
  // first one.
  LeaveCharacter();
  if (FillFromParent(character)) {
    character->OnBecameVisible.Add(*this, &TYEPetController::playSound);
    character->OnBecameInvisible.Add(*this, &TYEPetController::pauseSound);
    character->onManualAddToMenu.Add(*this, &TYEPetController::pauseSound);
  }
  playSound();
}

void TYEPetController::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { LeaveCharacter(); }

void TYEPetController::LeaveCharacter() {
  auto holder = std::exchange(character, nullptr);
  if (!holder) return;
  holder->OnBecameVisible.Remove(*this, &TYEPetController::playSound);
  holder->OnBecameInvisible.Remove(*this, &TYEPetController::pauseSound);
  holder->onManualAddToMenu.Remove(*this, &TYEPetController::pauseSound);
  stopSound();
}

void TYEPetController::playSound() {
  if (ac.IsPlaying() || !object.IsActive() || !ac.Controller()) return;
  AudioSource& source = *ac.Controller()->Source();
  // A time other than 0 means it was paused midway, and it goes on from there.
  source.Time() != 0 ? source.Resume() : ac.Play();
  CancelCalls("stopSound");  // that of the hand before
  // Counts the full time again after each pause: with a duration of 5, a sound paused after 2
  // seconds plays up to 5 more.
  CallLater("stopSound", TYEPetDataHolder::Get()->soundInHandDuration);
}

void TYEPetController::pauseSound() {
  if (!ac.IsPlaying()) return;
  ac.Controller()->Source()->Pause();
  // Otherwise the old timer would run on through the pause and could cut off the sound once it has
  // resumed.
  CancelCalls("stopSound");
}

void TYEPetController::stopSound() {
  if (ac.IsPlaying()) ac.Stop();
}

// ---- The drawer

std::string TYEPetController::GetGroupString(PetBodyType bodyType) {
  // The enum value is the index, so the order must match PetBodyType. A value beyond the list
  // gives its number as text, such as "7". The drawer finds its groups by these strings.
  constexpr std::string_view names[] = {"Dog", "Cat", "Hamster", "Bird", "Lizard", "Sloth", "Bunny"};
  auto index = static_cast<size_t>(bodyType);
  return index < std::size(names) ? std::string(names[index]) : Text(static_cast<int>(bodyType));
}

bool TYEPetController::IsInMenu() const { return BottomMenu::ContainsObjectSlowCheck(object); }

void TYEPetController::CheckMenu() {
  if (BottomMenu::IsVisible() && BottomMenu::Instance()->GetActiveGroup() == GetGroupString(bodyType))
    gap.Follow(*draggableObject);
}

void TYEPetController::VisibilityStatusChanged(bool status) {
  auto drawer = BottomMenu::Instance();
  // Goes on only for a pet that has just gone out of sight, not by HideCharacter, and that isn't
  // in the drawer yet. With status true, as from PullOutFromMenu, nothing happens.
  if (!Exists() || forcedHidden || status || !drawer || !draggableObject || IsInMenu()) return;
  // Has to come first: the steps below overwrite parent, rotation, posture and sorting.
  SaveState();
  draggableObject->Physics()->SetKinematic(true);
  ChangeState(CharState::Standing);
  transform.SetParent(nullptr);
  transform.SetRotation({});
  draggableObject->UpdateSorting(32000, SpriteLayer::S_DRAGGABLE);
  drawer->AddObjectToMenu(GetGroupString(bodyType), object, false, true);
}

void TYEPetController::SaveState() {
  savedParent = transform.Parent();
  savedPos = transform.LocalPosition();
  savedRotation = transform.Rotation();
  savedState = _charState;
  lastOrder = draggableObject->SortingOrder();
}

void TYEPetController::RestoreState(bool fullRestore) {
  if (!fullRestore || !draggableObject) return;
  // Parent before position, because savedPos is local to that parent. If there is none, the pet
  // goes to the top level.
  transform.SetParent(savedParent ? &*savedParent : nullptr);
  transform.SetLocalPosition(savedPos);
  transform.SetRotation(savedRotation);
  draggableObject->UpdateSorting(lastOrder, SpriteLayer::S_INTERACTIVE);
  ChangeState(savedState);
}

}
