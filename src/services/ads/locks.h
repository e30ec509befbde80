#pragma once
#include "engine/drawing/sprite.h"
#include "engine/sound/audio_clip.h"
#include "save/travel/share_item.h"
#include "services/ads/ads_manager.h"

namespace Tillory::Extensions {
class TYECharacterController;
class TYECharacterMannequin;
}

namespace Tillory::Custom {

// Sits on something and takes its touches, until a video has been watched: somebody or a stage is free for that day,
// all else for good. What is unlocked is remembered by the name of this object.
class [[not_saved]] RewardedVideoButton : public Behaviour {
 public:
  RewardedAdType buttonType = RewardedAdType::None;
  Core::RShareItem characterReference;           // who waits in the drawer
  Core::RSceneObject parentReference;            // or else what it sits on
  Core::RSceneObject specialRoomClassComponent;  // a stage, with the methods ResetPlatform and ShowPlatform
  Ref<Sprite> enabledSprite, disabledSprite;     // with a video and without; or else those of the locker
  bool hasCustomParticleSystem = false;          // the next three count
  Vector3 customOffset;
  float psWidth = 0;  // the radius in which the particles begin
  Vector2 psHeight;   // the least and the most seconds that they live

  bool IsUnlocked() const;
  void SetIsUnlocked(bool isUnlocked);
  bool DayHasPassed() const;  // since it was unlocked; the year doesn't count
  bool IsDueToBeLocked() const;
  void LockItem(bool state, bool showParticleEffect);
  void GetReward();

  void EnableButton();
  void DisableButton(const std::string& reason);
  void SetButtonState();

 private:
  void OnStarted();
  void OnLateFrame();

  void HandleOnPointerUp();
  Routine ShowRewardedVideo();
  void HandleOnRewardedReceived();
  void HandleOnRewardedCanceled();

  void Lock();
  void LockCharacter();
  void SetButtonCollider();
  void SetGrip(bool canBePickedUp);
  void PlayParticleEffect();
  void ShowLook(const Ref<Sprite>& sprite);
  void TellStage(std::string_view method);
  bool IsForADay() const { return buttonType == RewardedAdType::Character || buttonType == RewardedAdType::Special; }

  Ref<Extensions::TYECharacterController> character;
  Ref<Extensions::TYECharacterMannequin> mannequin;
  bool isLocking = false;
  bool hasClickedButton = false;  // in this frame
  bool isButtonDisabled = false;
  bool clickedWhileDisabled = false;
};

// Puts the buttons on what is locked, and takes them off for each save, so that none holds a lock. The others wait
// where it is: out of sight, and outside every SaveHierarchy. Where no video can ever be had, nothing is locked.
class [[not_saved]] CharacterLocker : public Core::TYBehaviour {
 public:
  static Ref<CharacterLocker> Instance() { return instance; }

  Ref<AudioClip> unlockSound;
  Ref<Sprite> enabledSprite, disabledSprite;
  std::vector<Ref<RewardedVideoButton>> rewardedVideoButtons;

  void HandleOnAfterLoad();
  void OnBeforeSave();

 private:
  void OnStarted();
  void OnAppFocus(bool focused);
  void TakeButtonsOff();
  Routine LockSoon();

  bool enableSharing = true;  // as the game manager says at the start
  static inline Ref<CharacterLocker> instance;
};

}
