#pragma once
#include <list>

#include "core/interactive.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"

// Props that a tap on the button of their object takes one step further.
namespace Tillory::Custom {

// A music box: each tap plays the next state of its animator, with a tune of its own.
class TYCHomeOnClickAnim : public TYInteractive {
 public:
  [[needed]] std::vector<std::string> animStateNames;  // an empty one is "default", which alone ends the tunes
  std::vector<Ref<AudioClip>> audios;                  // loops, by state; there may be fewer
  int32_t currentState = 0;                            // of the next tap
  float disableTime = 0;                               // seconds without taps after each
  std::string currentStateName;

  void Enable() { disabled.Lift(); }
  void PlayDefault();
  void StopSound();
  void SetBoxCollider();  // for the animator: off, on, off; on again for a save

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show(const std::string& state);
  void PlaySoundOf(std::ptrdiff_t state);
  void OnBeforeSave();

  std::list<OwnSound> sounds;
  TapBlock disabled;
  bool isColliderOff = false;
};

// A portrait that pulls faces: each tap plays the next state, beginning with the second.
class TYCHomeClickAnimator : public TYInteractive {
 public:
  [[needed]] std::vector<std::string> state;
  int32_t index = 0;  // of the last one played

  void SetCollider();  // for the animator: flips all colliders on and below it; a save flips them back

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void FlipBack();
  void OnBeforeSave() { FlipBack(); }

  std::vector<Ref<Collider>> flipped;
  bool isFlipped = false;
};

// Fairy lights: a tap shows or hides its pictures.
class TYCHomeOnClickSpriteOn : public TYInteractive {
 public:
  bool isOn = false;
  std::vector<Ref<SpriteRenderer>> spriteRenderers;
  float setBackDelay = 0;  // only stored

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Show(); }
  void Show();
};

// A sofa bed: a while after a tap, those of its objects that show are hidden and the others shown. People and pets get
// off what is hidden.
class TYCHomeOnClickSockets : public TYInteractive {
 public:
  std::vector<Ref<SceneObject>> sockets;
  [[needed]] std::vector<float> onClickSetDelays;  // seconds, for one tap after the other
  bool disableOnStart = false;                     // it switches once by itself, in a fresh room

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void SwitchAfter(float seconds);
  void FinishSwitch();
  void OnBeforeSave() { FinishSwitch(); }

  size_t clicksCount = 0;
  bool isSwitching = false;
};

}
