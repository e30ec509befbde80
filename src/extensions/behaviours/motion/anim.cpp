/*
 * Switches an animator between an interactive and a default state, with its sounds, when its
 * activator is tapped, filled or emptied or the room changes. The handlers decide what is wanted;
 * Play then ends a pause, starts the state, marks it active or not and notes when it will be over.
 * A pause sets the animator's speed to 0 and keeps the former one for later. The rest serves the
 * animator's own calls: effects, sounds, colliders, camera and drawing order.
 */
#include "extensions/behaviours/motion/anim.h"

#include <sstream>

#include "core/listen_once.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static void PutCameraAt(const Vector3& position) {
  TYCameraManager::Instance()->CameraTransform().SetPosition(position);
  TYCameraManager::Instance()->SetCameraXPosition(position.x);
}

void IsPlayingRoomState::GoToStartRoom() const {
  if (!ignoreStartRoom && animation && animation->isActive()) PutCameraAt(cameraPosition);
}

void TYCMallAnim::OnStarted() {
  if (!anim) anim = rAnim.GetTarget<Animator>();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallAnim::OnAfterLoad);
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCMallAnim::HandleRoomChanged);
  if (std::ranges::none_of(particleSystems, [](auto& effect) { return !!effect; })) {  // no save holds one
    particleSystems.clear();
    for (auto& maker : GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>(true)) {
      if (maker->GetComponentAbove<TYDraggableObject>() == GetComponentAbove<TYDraggableObject>())  // not a rider's
        particleSystems.push_back(maker->ParticleSystem());
    }
  }
  if (anim) {
    // A speed of 0 beside a remembered one of, say, 1.5 means a pause, and 1.5 is kept for
    // UnPauseAnimator. At a first start the remembered speed is still 0, so the animator's own is
    // taken.
    _isPaused = anim->speed == 0 && _currentAnimatorSpeed != 0;  // it was saved so
    if (!_isPaused) _currentAnimatorSpeed = anim->speed;
    bool isKnown = _defaultAnimatorSpeed != noSpeed && _defaultAnimatorSpeed != 0;  // older saves bring it back as 0
    if (!isKnown) _defaultAnimatorSpeed = _currentAnimatorSpeed;
  }
  OnAfterLoad();
}

// Runs at the start and again after a load, so the handlers are attached through ListenOnce. An
// assigned rActivator replaces activator even when its target isn't there, and then nothing is
// listened to.
void TYCMallAnim::OnAfterLoad() {
  if (rActivator.IsAssigned()) activator = rActivator.Target();
  if (!activator) return;
  if (auto button = activator->GetComponent<TYClickableObject>())
    ListenOnce(button->OnPointerDown, *this, &TYCMallAnim::HandleTap);
  auto socket = activator->GetComponent<TYSocket>();
  if (!socket) return;
  // _isActive begins as true and no save holds it. Left so on an empty socket, entering the room
  // could run a loop with nobody in it.
  if (socket->Count() == 0 && !socket->GetComponentBelow<TYDraggableObject>()) SetIsActive(false);
  ListenOnce(socket->OnReceivedObject, *this, &TYCMallAnim::HandleReceived);
  ListenOnce(socket->OnRemovedObject, *this, &TYCMallAnim::HandleRemoved);
  ListenOnce(socket->OnDiscardObject, *this, &TYCMallAnim::HandleRemoved);
}

void TYCMallAnim::OnBeforeSave() {
  // The save gets the colliders as they were before the flip. The animation's second call is still
  // to come, and SetActivatorColliders then has to swallow it.
  if (FlipCollidersBack()) wasFlippedBackEarly = true;
  if (!resetBeforeSave) return;
  TYCDebugLogDisplayer::OwnPrinter("STOP");
  PlayDefaultState();
}

// ---- What starts and stops it

void TYCMallAnim::HandleTap() {
  // With loop the flag is turned over first, and the branches below read the new value. Without
  // it, a tap under Stop is ignored until the state has run its length: an interactive state asked
  // for at 10 with a length of 3 gives way from 13 on.
  if (loop) SetIsActive(!_isActive);
  if (activatorEffect == ActivatorChangeAction::Pause) {
    loop && !_isPaused ? PauseAnimator() : UnPauseAnimator(interactiveState);
  } else if (loop) {
    Play(_isActive ? interactiveState : defaultState);
  } else if (activatorEffect == ActivatorChangeAction::DoNothing) {
    PlayInteractiveState();
  } else if (_isActive) {
    if (!IsInteractiveStatePlaying()) PlayDefaultState();
  } else if (!IsDefaultStatePlaying()) {
    PlayInteractiveState();
  }
}

void TYCMallAnim::HandleReceived() {
  if (loop) SetIsActive(!_isActive);
  activatorEffect == ActivatorChangeAction::Pause ? UnPauseAnimator(interactiveState) : PlayInteractiveState();
}

void TYCMallAnim::HandleRemoved() {
  if (!_isActive) return;
  if (activatorEffect == ActivatorChangeAction::Stop) PlayDefaultState();
  if (activatorEffect == ActivatorChangeAction::Pause) PauseAnimator();
  // Stopped outright whatever soundHandling says, also when the animator itself runs on under
  // DoNothing.
  for (auto& sound : sounds) {
    if (sound) sound->Stop(0);
  }
}

// One that is inactive or paused ignores the room. Moving the camera doesn't depend on loop;
// running and resting by room does.
void TYCMallAnim::HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered) {
  if (!_isActive || _isPaused) return;
  if (entered.RoomName == isPlayingStartRoom.startRoom.RoomName) isPlayingStartRoom.GoToStartRoom();
  if (!loop || inOtherRoomAction != OnRoomChangeAction::Stop) return;
  if (entered.RoomName == room.RoomName) return PlayInteractiveState();
  PlayDefaultState();
  SetIsActive(true);  // for the return
}

// ---- The animator

void TYCMallAnim::Play(const std::string& state) {
  if (!anim || (state == interactiveState && disableOnInteractive && IsInteractiveStatePlaying())) return;
  bool rests = state == defaultState;
  // The name none brings back only speed and sounds; a state's name would call Play again from
  // here.
  if (_isPaused || !rests) UnPauseAnimator("none");
  // Another state cuts off the animation that still owed a collider call after a save. This has to
  // be asked before Play changes the state.
  if (!anim->IsIn(state)) wasFlippedBackEarly = false;
  anim->Play(state);
  isJumpTriggered = false;
  SetIsActive(!rests);
  // Taken after Play, so that the length is the new state's: asked for at 12 with a length of 3,
  // it is over at 15. While the object is off, the former end stays.
  if (object.IsActive()) (rests ? defaultStateEnd : interactiveStateEnd) = Clock::Now() + GetCurrentStateLength();
  if (rests) {
    FlipCollidersBack();
    if (onStop.stopSounds) StopAllSoundManager();
  } else {
    if (onPlay.playSounds) PlayAllSoundManager();
    OnPlayAnimation(*this);
  }
}

void TYCMallAnim::Enable() {
  PlayDefaultState();
  // Play marks it inactive as well, but returns early without an animator.
  SetIsActive(false);
}

void TYCMallAnim::SetIsActive(bool value) {
  _isActive = value;
  if (!synchronize) return;
  // Sets the field itself: through SetIsActive two synchronized ones would call each other without
  // end. Only the flag is shared; no animator starts or stops here.
  for (auto& other : GetComponents<TYCMallAnim>()) other->_isActive = value;
}

void TYCMallAnim::PauseAnimator() {
  if (!anim) return;
  // _currentAnimatorSpeed stays as it was: UnPauseAnimator needs it, and OnStarted knows a saved
  // pause by it.
  anim->speed = 0;
  _isPaused = true;
  if (onPause.stopSounds) StopAllSoundManager();
}

void TYCMallAnim::UnPauseAnimator(const std::string& stateName) {
  if (!anim) return;
  SetAnimatorSpeed(_currentAnimatorSpeed);
  if (onUnPause.playSounds) PlayAllSoundManager();
  if (stateName != "none") Play(stateName.empty() ? interactiveState : stateName);
}

// Also ends a pause. A 0 set here is remembered as well, so the next start doesn't take it for a
// pause.
void TYCMallAnim::SetAnimatorSpeed(float value) {
  if (!anim) return;
  _currentAnimatorSpeed = anim->speed = value;
  _isPaused = false;
}

void TYCMallAnim::ResetAnimatorSpeed() {
  if (anim && _defaultAnimatorSpeed != noSpeed) anim->speed = _defaultAnimatorSpeed;
}

float TYCMallAnim::GetAnimatorSpeed() const { return anim ? anim->speed : noSpeed; }
float TYCMallAnim::GetCurrentStateLength() const { return anim ? anim->Length() : 0; }

void TYCMallAnim::JumpCheck(float normalizedTime) {
  // The request is used up even without an animator. A time of 0.5 lands halfway through the
  // state; the end noted by Play doesn't move.
  if (std::exchange(isJumpTriggered, false) && anim) anim->Play(interactiveState, normalizedTime);
}

// ---- The camera

void TYCMallAnim::DropAllObject() { TYCameraManager::Instance()->DropAllObjects(); }
void TYCMallAnim::GoToRoom(const std::string& roomName) { TYCameraManager::Instance()->GoToRoom(roomName, -0.1f); }

void TYCMallAnim::SetCameraPosition(const std::string& position) {
  if (Vector3 place; StringToPosition(position, place)) PutCameraAt(place);
}

void TYCMallAnim::SetStartRoomCameraPosition(const std::string& position) {
  if (Vector3 place; StringToPosition(position, place)) isPlayingStartRoom.cameraPosition = place;
}

// ---- Effects and sounds

void TYCMallAnim::PlayParticleSystem(int index) {
  if (HasIndex(index, particleSystems.size(), "PlayParticleSystem", "particle systems") && particleSystems[index])
    particleSystems[index]->Play();
}

void TYCMallAnim::StopParticleSystem(int index) {
  if (HasIndex(index, particleSystems.size(), "StopParticleSystem", "particle systems") && particleSystems[index])
    particleSystems[index]->Stop();
}

void TYCMallAnim::PlaySoundManager(int index) {
  // An index out of range is passed over silently here, while StopSoundManager reports it. Each
  // way of starting a sound has its counterpart there, and the two have to match.
  if (index < 0 || index >= std::ssize(sounds) || !sounds[index]) return;
  if (soundHandling == SoundHandling::play_stop) sounds[index]->Play(0);
  if (soundHandling == SoundHandling::pause_unpause) sounds[index]->UnPause(true);
  if (soundHandling == SoundHandling::mute_unmute) sounds[index]->UnMute(true);
}

void TYCMallAnim::StopSoundManager(int index) {
  if (!HasIndex(index, sounds.size(), "StopSoundManager", "TYCMallSoundManager") || !sounds[index]) return;
  if (soundHandling == SoundHandling::play_stop) sounds[index]->Stop(0);
  if (soundHandling == SoundHandling::pause_unpause) sounds[index]->Pause();
  if (soundHandling == SoundHandling::mute_unmute) sounds[index]->Mute();
}

void TYCMallAnim::PlayRandomSoundManager() { PlaySoundManager(PickPlace(sounds)); }

void TYCMallAnim::PlayAllSoundManager() {
  for (int i = 0; i < std::ssize(sounds); ++i) PlaySoundManager(i);
}

void TYCMallAnim::StopAllSoundManager() {
  for (int i = 0; i < std::ssize(sounds); ++i) StopSoundManager(i);
}

// ---- Objects and their order

void TYCMallAnim::SetActivatorColliders() {
  // The first call flips, the second flips back. After a save in between the colliders are already
  // back, so the second call only clears the flag; flipping again would leave them the wrong way
  // round.
  if (std::exchange(wasFlippedBackEarly, false) || FlipCollidersBack() || !activator) return;
  flipped = activator->GetComponentsBelow<Collider>();
  for (auto& collider : flipped) collider->SetEnabled(!collider->IsEnabled());
}

// The same ones, also those of a rider who has left since.
bool TYCMallAnim::FlipCollidersBack() {
  for (auto& collider : flipped) {
    if (collider) collider->SetEnabled(!collider->IsEnabled());
  }
  return !std::exchange(flipped, {}).empty();
}

void TYCMallAnim::ShowObject(int index, bool shown, std::string_view caller) {
  if (!HasIndex(index, rSceneObjects.size(), caller, "RSceneobjects")) return;
  if (auto target = rSceneObjects[index].Target()) return target->SetActive(shown);
  TYCDebugLogDisplayer::OwnPrinter(*this, " : ", caller, " rSceneobjects[", index, "] is null!");
}

static void MoveOrderWithChildren(const Ref<SpriteRenderer>& renderer, int order) {
  if (!renderer) return;
  // Taken before the order changes. From 10 to 25 is 15, so a child at 12 goes to 27. Only direct
  // children move.
  int change = order - renderer->sortingOrder;
  renderer->sortingOrder = order;
  for (Transform* child : renderer->transform.Children()) {
    if (auto picture = child->GetComponent<SpriteRenderer>()) picture->sortingOrder += change;
    if (auto group = child->GetComponent<SortingGroup>()) group->sortingOrder += change;
  }
}

void TYCMallAnim::SetSortingGroup(const std::string& indexValue) {
  int index = 0, value = 0;
  if (!StringToIndexValue(indexValue, index, value) || index < 0 || index >= std::ssize(spriteRenderers)) return;
  if (spriteRenderers[index]) spriteRenderers[index]->sortingOrder = value;
}

void TYCMallAnim::SetSortingGroups(int value) {
  for (auto& renderer : spriteRenderers) {
    if (renderer) renderer->sortingOrder = value;
  }
}

void TYCMallAnim::SetSortingGroupRecursiveRelative(const std::string& indexValue) {
  int index = 0, value = 0;
  if (StringToIndexValue(indexValue, index, value) && index >= 0 && index < std::ssize(spriteRenderers))
    MoveOrderWithChildren(spriteRenderers[index], value);
}

void TYCMallAnim::SetSortingGroupsRecursiveRelative(int value) {
  for (auto& renderer : spriteRenderers) MoveOrderWithChildren(renderer, value);
}

// ---- Arguments

template <class... Numbers>
static bool ReadSpacedNumbers(std::string_view text, Numbers&... numbers) {
  std::istringstream words{std::string(text)};
  // The classic locale keeps the point in 1.5 a decimal point whatever the global locale is.
  // Reading stops at the first number that fails, with the earlier ones already written, so
  // callers look at the result first.
  words.imbue(std::locale::classic());
  return static_cast<bool>((words >> ... >> numbers));
}

bool TYCMallAnim::StringToPosition(std::string_view text, Vector3& position) {
  return ReadSpacedNumbers(text, position.x, position.y, position.z);
}

bool TYCMallAnim::StringToIndexValue(std::string_view text, int& index, int& value) {
  return ReadSpacedNumbers(text, index, value);
}

bool TYCMallAnim::HasIndex(int index, size_t count, std::string_view caller, std::string_view list) const {
  if (index >= 0 && static_cast<size_t>(index) < count) return true;
  TYCDebugLogDisplayer::OwnPrinter(*this, " : ", caller, " (int index) index parameter is ",
                                   index < 0 ? "less than 0!" : Text("equal or larger than ", list, " array length!"));
  return false;
}

}
