#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

class TYEDoor;

// Beside a food item: on a hob or in an oven it changes its look once a second, until it is cooked.
class TYECookingFoodItem : public TYBehaviour {
 public:
  Ref<AudioClip> fryingSound;
  int32_t currState = 0;                   // the next look; it counts down
  std::vector<Ref<Sprite>> cookingStates;  // from cooked to nearly raw
  // How it comes back; taken from it at the first start.
  Ref<Sprite> freshSprite;
  int32_t freshState = 0;

  void StartCooking();   // goes on from the look that it has reached, unless it is at it
  void CancelCooking();  // also ends the sound

 private:
  void OnCreated();
  void OnStarted();
  void ChangeSprite();
  void ShowState(int state);
  void HandleReceived(Sender sender, TYSocket& socket);
  void HandleLeavingPlay();

  bool isCooking = false;
  OwnSound fryingSoundAc{*this, fryingSound, {.loop = true}};
};

// The knob of a hob, which lies below it: while it is on, what stands there cooks, also in a pan.
class TYEStove : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> stoveCont;
  Ref<Transform> stoveAnimation;            // has the animator of the flames
  std::string animButtonOff, animButtonOn;  // states of its own animator
  std::string animOnName, animOffName;      // of the flames'
  bool isOn = false;

  static bool IsOnBelow(const TYSocket& socket);  // it is a hob that is on, or stands on one

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Animate();
  void HandleStoveReceive(Sender sender, TYDraggableObject& toy);
  void HandleStoveRemoved(Sender sender, TYDraggableObject& toy);
};

// On the socket behind an oven's door: what lies in it cooks while the door is shut.
class TYEOven : public TYBehaviour {
 public:
  RComponent doorSceneObject;
  [[not_saved]] Ref<TYEDoor> door;
  Ref<AudioClip> ovenWorkingSound;

 private:
  void OnStarted();
  void HandleOnClosing();
  void HandleOnOpening();

  OwnSound ovenWorkingSoundAc{*this, ovenWorkingSound, {.loop = true}};
};

}
