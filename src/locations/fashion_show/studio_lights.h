#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/taps/tap_switch.h"

// The lights of the photo studio.
namespace Tillory::Custom {

// A tap opens the umbrella and shuts it, which puts its lamp out.
class TYCFashionShowPhotoUmbrella : public TYInteractive {
 public:
  RSceneObject stringSwitch, lightt;
  RSceneObject umbrellaOn, umbrellaOff;  // open, shut
  bool isOn = false;                     // open
  Ref<AudioClip> open, close;            // the other way round: it opens with the second one

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Its string: a pull switches the lamp of an open umbrella.
class TYCFashionShowUmbrellaString : public TYInteractive {
 public:
  RSceneObject umbrellaStatus, lightOn;
  bool isOn = false;
  Ref<AudioClip> goingOn, goingOff;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Pull();
  void SwitchLamp();

  RoutineHandle pull;
};

// Its head follows the finger, and a tap switches its light. Who aims it has it lit. One that stands mirrored follows the
// finger to the left.
class TYCFashionShowReflectorRotating : public Extensions::TapSwitch {
 public:
  RSceneObject rotatingPart, lightt;
  bool isFlipped = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  bool isOn = false;
  bool goesOut = false;  // as the finger lifts
  Vector2 pressedAt;
};

}
