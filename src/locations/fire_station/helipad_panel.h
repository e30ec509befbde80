#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

class TYCFireStationBottomBlade;
class TYCFireStationHelicopterColor;
class TYCFireStationHelicopterMovement;
class TYCFireStationLightsColor;

// The panel of the helicopter. It takes off when both rotors turn and its door is shut, and can only be painted while
// neither turns. Each start finds it at rest, and shut.
class TYCFireStationHeliPadController : public TYBehaviour {
 public:
  RComponent ClickBottomBlades [[needed]], ClickTopBlades [[needed]], ClickChangeColor [[needed]];
  RComponent ClickDoor [[needed]], ClickFlyingButton [[needed]], ClickLightsController [[needed]];
  RComponent LightsController [[needed]];
  Ref<AudioClip> rotorSound;
  Ref<AudioClip> openSound, closeSound;  // of the door
  [[needed]] Ref<TYCFireStationBottomBlade> bottomBladeAnimation;
  [[needed]] Ref<Extensions::TYEObjectAnimation> doorAnimation;      // from shut to open, and back
  [[needed]] Ref<Extensions::TYEObjectAnimation> topBladeAnimation;  // of the turning rotor
  [[needed]] Ref<SpriteRenderer> topBladeStop;                       // the resting one
  [[needed]] Ref<TYCFireStationHelicopterColor> changeColorAnimation;
  [[needed]] Ref<TYCFireStationHelicopterMovement> clickHeliButton;
  [[needed]] Ref<SceneObject> topBlades;  // the turning rotor
  bool bottomBladesAreOn = false, doorIsOpen = false, topBladesAreOn = false;
  Color defaultColor, pressedColor, upRisingColor;  // of a button: off, on, and after a flight

  Ref<TYClickableObject> clickBottomBlades() const, clickTopBlades() const, clickChangeColor() const;
  Ref<TYClickableObject> clickDoor() const, clickFlyingButton() const, clickLightsController() const;
  Ref<TYCFireStationLightsColor> lightsController() const;

 private:
  Routine OnStarted();
  void ClickBottomBlades_OnPointerDown();
  void ClickTopBlades_OnPointerDown();
  void ClickChangeColor_OnPointerDown() { StartRoutine(HeliColor()); }
  void ClickDoor_OnPointerDown();
  void ClickFlyingButton_OnPointerDown();
  void ClickLightsController_OnPointerDown();
  void ClickHeliButton_OnPointerDown();
  Routine HeliColor();
  void TurnBottomBlades(bool on);
  void TurnTopBlades(bool on);
  void UpdateButtons();

  OwnSound aud{*this, rotorSound, {.loop = true}};
  bool isFlying = false;
};

// A tail rotor, which hums while it turns.
class TYCFireStationBottomBlade : public TYBehaviour {
 public:
  float rotatingwind = 1;  // seconds a turn
  [[needed]] Ref<Transform> rotatingblade;
  Ref<AudioClip> sound;

  void StartRotating();
  void StopRotating();

 private:
  Routine RotatingWind();

  OwnSound ac{*this, sound, {.loop = true}};
};

// Paints pictures, in one colour after the other.
class TYCFireStationHelicopterColor : public TYBehaviour {
 public:
  int32_t index = 0;
  std::vector<Ref<SpriteRenderer>> parts;
  [[needed]] std::vector<Color> colors;

  void ChangeParts(int32_t offset);
  void SetColors();

 private:
  void OnStarted() { ChangeParts(0); }
};

// A tap lets a rotor be heard, and the next one stops it.
class TYCFireStationHeliTopRotorSound : public Extensions::TapSwitch {
 public:
  Ref<TYClickableObject> click;
  Ref<AudioClip> sound;
  bool isOn = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override {}
  OwnSound* SoundWhileOn() override { return &ac; }

 private:
  OwnSound ac{*this, sound, {.loop = true}};
};

}
