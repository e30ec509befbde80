#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Custom::Airport {

// A tap shows a group of lights, and the next one hides it.
class TYCAiportLightSwitch : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Transform> lightSprites;
  bool isOn = false;

  void Switch() { TapSwitch::Switch(); }

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override { lightSprites->object.SetActive(isOn); }
};

// A light that runs along step by step, and begins anew at its limit.
class TYCAirportSpriteBlink : public TYBehaviour {
 public:
  enum class Direction { up, down, left, right };

  Vector3 startPosition;  // all places are local ones
  float maxPosition = 0;  // its limit up, down and to the right
  float minPosition = 0;  // to the left
  Vector3 goByAmount;
  float waitAmount = 0;  // seconds a step
  Direction direction = Direction::up;

  void StartBlinking();

 private:
  Routine OnStarted();
};

// A lamp that swells and fades while it is on. A tap switches it.
class TYCAirportSirenLight : public Extensions::TapSwitch {
 public:
  bool playFromStart = false;
  [[needed]] Ref<SceneObject> sirenLight;
  float waitTime = 0;                // only stored
  Ref<TYClickableObject> clickable;  // when there is none on its own object
  [[not_saved]] bool isOn = false;

  void StartLight();
  void StopLight();

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  Routine Fade();
};

// A row of lamps that comes on and goes off from both sides, again and again.
class TYCAirportEntranceLights : public TYBehaviour {
 public:
  std::vector<Ref<SceneObject>> lights;

 private:
  Routine OnStarted();
};

// Lights in a chase, twice, and then two blinks.
class TYCAirportPhotoSign : public TYBehaviour {
 public:
  std::vector<Ref<SpriteRenderer>> lights;  // three or more
  float delay = 0;                          // after each step of a chase
  bool startOnCreation = true;              // not with a TYCAirportLightStart, which knows when

  void StartLights();
  void StopLights();

 private:
  void OnStarted();
  Routine EnumeratorManager();
  Routine ShineBrightLikeADiamond();
  Routine BlinkTheLights();
  void ShowAll(bool areOn);

  int index = 0;
};

// A tap lets lights flicker on, and the next one switches them off.
class TYCAirportLightStart : public TYInteractive {
 public:
  std::vector<Ref<SceneObject>> lights;
  Ref<AudioClip> onoffSound;
  Ref<TYCAirportPhotoSign> mannequinLights;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine FlickerLight();

  bool lightsState = false;
  OwnSound ac{*this, onoffSound};
};

}
