#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/motion/sliding_parts.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class BoxCollider;
}

namespace Tillory::Custom {

// The door of the showers: a tap parts its leaves, and the next one shuts them. Open, it is another picture, and a
// finger finds it at its sides; what lies behind it is free.
class TYCFireStationBathroomSlideDoor : public TYInteractive {
 public:
  // Of the leaves the third ones stand still. Their places are the same wherever the door is: fit them by its scale.
  RSceneObject leftDoor, leftDoor2, leftDoor3;
  RSceneObject rightDoor, rightDoor2, rightDoor3;
  RSceneObject doorStateLeft, doorStateRight;    // for a moment between the leaves and the open door
  RSceneObject doorStateLeft2, doorStateRight2;  // open
  [[needed]] Ref<BoxCollider> theBigOne;         // touched while it is shut
  [[needed]] Ref<BoxCollider> leftCollider;      // and while it is open
  [[needed]] Ref<BoxCollider> rightCollider;
  Ref<AudioClip> sound, sound2;  // it opens; it shuts
  bool doorisopened = false;     // or on the way there
  float delay = 1;               // seconds
  float delay2 = 2;              // only stored
  float distance = 1;            // that the inner leaves slide
  float distance2 = 2;           // and the outer ones

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  enum class Look { Leaves, Between, Open };
  void OnStarted();
  void QuickSet();
  Routine SlidingEffect();
  void Show(Look look);

  Extensions::SlidingParts leaves;
  RoutineHandle tempCor;
  OwnSound ac{*this, sound}, ac2{*this, sound2};
};

// Bubbles in a tub.
class TYCFireStationBathRoomJets : public Extensions::TapSwitch {
 public:
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particleInstantiate;
  RSceneObject tapOff, tapOn;  // its looks; the one that is there says whether they run
  Ref<AudioClip> sound;

 private:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }

  bool isOn = false;
  OwnSound ac{*this, sound, {.loop = true}};
};

// The tap of a shower: its handle turns over.
class TYCFireStationShower : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;  // the water
  RSceneObject rotateThis;                                 // the handle
  Ref<TYCFireStationShower> otherTap;                      // only stored
  Ref<TYCFireStationBathRoomJets> massageTap;              // only stored
  Ref<AudioClip> sound;                                    // of the water

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  OwnSound* SoundWhileOn() override { return &ac; }
  bool SwitchesOnRelease() const override { return true; }

  RoutineHandle turning;
  OwnSound ac{*this, sound, {.loop = true}};
};

}
