#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory {
class Animator;
class ParticleSystem;
class SpriteRenderer;
}

namespace Tillory::Custom {

class TYCMallAnim;
class TYCMallSoundManager;

// Where the camera goes when a room is entered while a ride runs.
struct IsPlayingRoomState {
  Ref<TYCMallAnim> animation;
  TYGeneralGameManager::RoomInformations startRoom;
  Vector3 cameraPosition;
  bool ignoreStartRoom = true;

  void GoToStartRoom() const;
};

// A ride or a machine that runs and rests: it switches an animator between two states, and its sounds with them, when
// its activator is tapped or somebody is put into it.
class TYCMallAnim : public TYBehaviour {
 public:
  enum class OnRoomChangeAction { Stop, DoNothing };
  enum class ActivatorChangeAction { Stop, Pause, DoNothing };
  enum class SoundHandling { play_stop, pause_unpause, mute_unmute };
  struct OnPlay {
    bool playSounds = false;
  };
  struct OnStop {
    bool stopSounds = false;
  };
  struct OnPause {
    bool stopSounds = false;
  };
  struct OnUnPause {
    bool playSounds = false;
  };

  RComponent rAnim;  // unless anim is set
  Ref<Animator> anim;
  std::string interactiveState = "Interactive";
  std::string defaultState = "Default";
  bool disableOnInteractive = false;            // a run isn't asked for again before it is over
  TYGeneralGameManager::RoomInformations room;  // its own
  OnRoomChangeAction inOtherRoomAction = OnRoomChangeAction::Stop;
  bool loop = true;            // taps switch it on and off; while it is on, it runs whenever its room is entered
  RSceneObject rActivator;     // in place of activator
  Ref<SceneObject> activator;  // has a button, a socket or both
  ActivatorChangeAction activatorEffect = ActivatorChangeAction::Stop;
  std::vector<Ref<ParticleSystem>> particleSystems;  // or else those of each TYEInstantiateParticleSystem below it
  SoundHandling soundHandling = SoundHandling::play_stop;
  std::vector<Ref<TYCMallSoundManager>> sounds;
  std::vector<Ref<SpriteRenderer>> spriteRenderers;
  std::vector<RSceneObject> rSceneObjects;
  OnPlay onPlay;
  OnStop onStop;
  OnPause onPause;
  OnUnPause onUnPause;
  [[not_saved]] bool _isActive = true;
  bool isJumpTriggered = false;
  IsPlayingRoomState isPlayingStartRoom;
  [[not_saved]] bool synchronize = false;  // all on its object are active together
  float _currentAnimatorSpeed = 0;         // with which it goes on after a pause
  bool resetBeforeSave = false;
  float _defaultAnimatorSpeed = noSpeed;  // its animator's at its first start

  Delegate OnPlayAnimation;  // any state but the default one was asked for

  void Play(const std::string& state);
  void PlayInteractiveState() { Play(interactiveState); }
  void PlayDefaultState() { Play(defaultState); }
  void Stop() { PlayDefaultState(); }
  void ResetAnimation() { PlayDefaultState(); }
  void SetInteractiveState(const std::string& stateName) { interactiveState = stateName; }
  void Enable();                         // it rests, ready to be switched on
  void Disable() { SetIsActive(true); }  // it counts as running

  void PauseAnimator();
  void UnPauseAnimator(const std::string& stateName);  // "none" plays no state, "" the interactive one
  void SetAnimatorSpeed(float value);
  void ResetAnimatorSpeed();
  float GetAnimatorSpeed() const;
  float GetCurrentStateLength() const;

  float defaultAnimatorSpeed() const { return _defaultAnimatorSpeed; }
  float currentAnimatorSpeed() const { return _currentAnimatorSpeed; }
  bool isPaused() const { return _isPaused; }
  bool isActive() const { return _isActive; }
  // For the length of the state, from when it was asked for.
  bool IsInteractiveStatePlaying() const { return Clock::Now() < interactiveStateEnd; }
  bool IsDefaultStatePlaying() const { return Clock::Now() < defaultStateEnd; }

  // ---- For the animator to call: at 0.4 PlaySoundManager 1. Several numbers are one text: "1.5 -2 0".

  void TriggerJump() { isJumpTriggered = true; }
  void CancelJump() { isJumpTriggered = false; }
  void JumpCheck(float normalizedTime);
  void DropAllObject();
  void GoToRoom(const std::string& roomName);
  void SetCameraPosition(const std::string& position);
  void SetStartRoomCameraPosition(const std::string& position);
  void SetIgnoreStartRoom(bool value) { isPlayingStartRoom.ignoreStartRoom = value; }
  void PlayParticleSystem(int index);
  void StopParticleSystem(int index);
  void PlaySoundManager(int index);
  void StopSoundManager(int index);
  void PlayRandomSoundManager();
  void PlayAllSoundManager();
  void StopAllSoundManager();
  // Flips them, and the next call flips them back; so do a save, and the default state when it is played.
  void SetActivatorColliders();
  void SetSceneobjectActiveTrue(int index) { ShowObject(index, true, "SetSceneobjectActiveTrue"); }
  void SetSceneobjectActiveFalse(int index) { ShowObject(index, false, "SetSceneobjectActiveFalse"); }
  void SetSortingGroup(const std::string& indexValue);
  void SetSortingGroups(int value);
  void SetSortingGroupRecursiveRelative(const std::string& indexValue);  // its children keep their distance
  void SetSortingGroupsRecursiveRelative(int value);

  // False when the numbers aren't there.
  static bool StringToPosition(std::string_view text, Vector3& position);
  static bool StringToIndexValue(std::string_view text, int& index, int& value);

 private:
  static constexpr float noSpeed = -2147483648.f;

  void OnStarted();
  void OnAfterLoad();
  void OnBeforeSave();
  void HandleTap();
  void HandleReceived();
  void HandleRemoved();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered);
  void SetIsActive(bool value);
  bool FlipCollidersBack();
  void ShowObject(int index, bool shown, std::string_view caller);
  bool HasIndex(int index, size_t count, std::string_view caller, std::string_view list) const;

  bool _isPaused = false;
  double interactiveStateEnd = 0, defaultStateEnd = 0;
  std::vector<Ref<Collider>> flipped;
  bool wasFlippedBackEarly = false;  // by a save: the call that would have done it is still to come
};

}
