#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Dresses the bear that is put in: two buttons step through the outfits. Where there is a third one, only the outfit
// that it has confirmed stays on. A bear has a picture of each cloth somewhere below it.
class TYCMallBearMachine : public TYBehaviour {
 public:
  struct Set {
    RSceneObject image;  // on the screen
    Ref<Sprite> cloth;
  };

  RComponent rLeft, rRight, rOk;
  [[needed]] Ref<TYSocket> socket;
  Ref<Extensions::TYEInstantiateParticleSystem> ips;
  Ref<AudioClip> sound;
  int32_t index = 0;
  Ref<Sprite> originalCloth;  // what the bear came with, or was confirmed last
  Ref<Sprite> currentCloth;
  std::vector<Set> set;
  RComponent dummy;  // the picture of a bear, while there is none

  void AddSet(const RSceneObject& image, const Ref<Sprite>& cloth) { set.push_back({image, cloth}); }
  void PlayParticleSystem();
  void PlaySound() { Core::PlaySound(sound); }
  void SetDummyActive(bool value);

 private:
  void OnStarted();
  void HandleReceived(TYSocket& sender, TYDraggableObject& bear);
  void StepLeft() { Step(-1); }
  void StepRight() { Step(1); }
  void Step(int direction);
  void Confirm();
  void HandleRemoved(TYSocket& sender, TYDraggableObject& bear);

  int FindSet(const Ref<Sprite>& cloth) const;  // or -1
  void Dress(TYDraggableObject& bear, const Ref<Sprite>& cloth);
  void ShowImage(int shown);
};

struct Costume {
  Ref<Sprite> costumeSprite;
  bool _isUnlocked = false;

  bool IsUnlocked() const { return _isUnlocked; }
  void Unlock() { _isUnlocked = true; }
};

// Steps the bear that is put in through its costumes, of which the last four must be won first. Costume k is child k of
// the bear's pictures and of the screens; costume 0 is none, and child 0 the bear itself.
class TYCMallBearMachineFixed : public TYBehaviour {
 public:
  std::vector<Costume> costumes;
  RSceneObject rScreensParent;
  RComponent rLeftButton, rRightButton;
  [[needed]] Ref<TYSocket> socket;
  Ref<Extensions::TYEInstantiateParticleSystem> psInst;
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void HandleDraggableReceived(TYSocket& sender, TYDraggableObject& bear);
  void HandleButtonLeft() { SwitchCostume(-1); }
  void HandleButtonRight() { SwitchCostume(1); }
  void SwitchCostume(int direction);
  void HandleDraggableRemoved() { ShowScreen(0); }
  void ShowScreen(int shown);

  int costumeIndex = 0;
};

// Beside a TYGiftItem whose picture is a costume: when it is won it unlocks that, blinks at the machine and is gone.
class TYCMallGiftCostume : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> parent;  // where it blinks
  [[needed]] Ref<TYCMallBearMachineFixed> machine;
  RSceneObject image;  // a copy of it blinks along
  TYGeneralGameManager::RoomInformations room;
  float location = 0;  // of the camera there, from 0 to 1
  bool vibrate = true;
  bool vibrateImage = true;
  Vector2 vibrateImageLocalPosition;

 private:
  void OnStarted();
  void GiftAllocated();
  void UnlockCostume();
  Routine Blink();
  void OnBeforeSave();

  bool isDestroyed = false;  // it is on its way out
};

}
