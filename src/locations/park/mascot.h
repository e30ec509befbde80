#pragma once
#include "core/interactive.h"
#include "core/motions.h"
#include "engine/animation/animator.h"
#include "engine/physics/joint.h"

namespace Tillory::Custom {

// A figure of loose limbs. It idles while it stands, and waves to whoever is carried past one of its arms: the angle
// limits of that arm's joints are raised until it is up, then forearm and glove swing.
//
// At joint angle 0 an arm is level. That at the smaller x hangs at -90, the other one at 90.
class TYCFrosk1Mascot : public TYInteractive {
 public:
  struct Arm {
    Ref<HingeJoint> upper, lower, glove;
  };
  struct Leg {
    Ref<HingeJoint> upper, lower, shoes;
  };
  struct Components {
    Arm arm_left, arm_right;
    Leg leg_left, leg_right;
  };
  struct Wave {
    Ref<TYSocket> socket;          // without one the arm never waves
    float armUpSpeed = 0;          // degrees a frame
    float waveDuration = 0;        // seconds; the last swing is finished
    float handRotateDuration = 0;  // seconds of half a swing
    Vector2 gloveLimits;           // degrees, to and fro
    Vector2 lowerArmRotations;     // degrees, likewise, from how the forearm is
  };
  struct Interactions {
    Wave wave_left, wave_right;
  };
  struct Animations {
    [[not_saved]] Ref<Animator> animator;  // or else the one below the figure
    [[not_saved]] std::string stopStateName = "Stop", idleStateName = "Idle";
  };

  Components components;
  Interactions interactions;
  Animations animations;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;
  void OnGroundPlaced(TYDraggableObject& sender, Collider& collider) override;

 private:
  struct Side {
    Arm arm;
    Wave wave;
    float up;                              // 1, or -1 for the arm whose joints turn the other way
    JointAngleLimits upper, lower, glove;  // as they were
    RoutineHandle waving;
  };
  void OnStarted();
  void OnBeforeSave();
  void Wave_Left_Socket_OnDraggableEnterOverMe() { StartWave(left); }
  void Wave_Right_Socket_OnDraggableEnterOverMe() { StartWave(right); }
  void StartWave(Side& side);
  void EndWave(Side& side);
  Routine PlayWave(bool isLeft);
  Motion Swing(const Side& side, float forearm, float glove);
  void Play(const std::string& state);
  void SetIdle();

  Side left{.up = 1}, right{.up = -1};
};

// Says what it touches.
class TYCFrosk1MaskotWave : public TYBehaviour {
 private:
  void OnContactBegan(const Contact& contact);
  void OnTriggerBegan(Collider& other);
};

}
