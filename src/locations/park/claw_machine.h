#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "engine/time/tween.h"

namespace Tillory {
class HingeJoint;
}
namespace Tillory::Core {
class TYClickSpawner;
class TYClickableObject;
class TYPlacementCollider;
}

// The claw that the child steers itself.
namespace Tillory::Custom {

class TYCFrosk1ClawMachineItem;
class TYCFrosk1Detector;

// A joystick takes the claw along its rail, a button sends it down. What its hooks really hold goes into the chute, and
// a toy that looks like it waits in another room. The box shows as many prizes as there are toys left, if it has room
// for them.
class TYCFrosk1ClawMachine : public TYBehaviour {
 public:
  struct Joystick {
    Ref<Transform> spriteRendererPivot;  // leans
    Ref<TYClickableObject> clickable;
    float sensitivity = 30;  // degrees for each unit that the finger has moved since it pressed
    float angleLimit = 60;   // a quaternion's: 60 ends after half a unit
  };
  struct TakeButton {
    Ref<TYClickableObject> clickable;
  };
  struct Claw {
    Ref<Transform> claw;                                // what runs along the rail
    Ref<Transform> leftLimit, rightLimit;               // it rests at the left one
    float sensitivity = 0.5f;                           // units a frame for each unit of the finger
    float speedLimit = 0.05f;                           // units a frame
    std::vector<Ref<TYCFrosk1Detector>> takeDetectors;  // at the hooks
    Ref<Transform> scaleTarget;                         // the rod
    Vector3 scaleFrom{1, 1, 1}, scaleTo{1, 1, 1};       // up and down
    Ease pushPullEaseType = Ease::easeInQuad;
    float speed = 1.5f;
    float pullDelay = 1;                 // seconds for the hooks to close
    std::vector<Ref<HingeJoint>> hooks;  // their limits say how far they open and shut
    float hooksMotorSpeed = 5, hooksMaxMotorForce = 5;
    Ref<Transform> prizeDropPosition;
    Ease moveToDropEaseType = Ease::easeInQuad;
    float moveToPrizeDropPositionSpeed = 1.5f;
  };
  struct Sounds {
    Ref<AudioClip> grabToy, clawInMotionLoop, clawOpenClose;
  };
  struct Output {
    Ref<TYPlacementCollider> place;  // the floor of the chute
    RComponent rSpawner;             // hands out the toys that are won
    float startLocation = 1;         // where the camera goes in their room
    float delay = 0.2f;
  };

  [[not_saved]] Joystick joystick;
  [[not_saved]] TakeButton takeButton;
  [[not_saved]] Claw claw;
  [[not_saved]] Sounds sounds;
  [[not_saved]] Output output;
  [[not_saved, needed]] std::vector<Ref<Sprite>> itemSprites;  // how prizes may look

  void ResetMachine();

 private:
  void OnStarted();
  void HandleAfterLoad();

  void HoldJoystick(Sender, Vector2 position) { pointerDownPositionX = position.x; }
  void PushJoystick(Sender, Vector2 position);
  void LetGoOfJoystick();
  void MoveBy(float value);

  Routine Take();
  Routine TellOfCatch();
  void FeelContact() { canBite = false; }
  void OpenHooks(bool areOpen);
  Ref<TYCFrosk1ClawMachineItem> CaughtItem() const;
  Routine MoveToLimitLeft(float delay);
  float SecondsTo(const Transform& place) const;

  void HandOut(Sender, const Contact& contact);
  void ShowPrizes();

  std::vector<Ref<TYCFrosk1ClawMachineItem>> clawMachineItems;
  float pointerDownPositionX = 0;
  bool isPushed = false;  // it is after a prize
  bool canBite = false;   // until it bumps into something
  bool hasPrize = false;  // and carries it
  RoutineHandle wayHome;
  OwnSound motion{*this, sounds.clawInMotionLoop, {.is3D = false}};
};

// A prize in the box.
class TYCFrosk1ClawMachineItem : public TYBehaviour {
 public:
  [[not_saved]] Vector2 defaultPosition{509, 5.5f};  // in the world
  [[not_saved]] bool startPositionAsDefault = true;  // or else where it lies in the content

  void Appear(const Ref<Sprite>& look);
  void Disable();
  void HangOn(Transform& claw);
  void DropOut();
  Ref<Sprite> GetSprite() const;
  bool IsActive() const;

 private:
  void OnCreated();
  void Switch(bool isOn);

  Ref<Transform> box;
};

}
