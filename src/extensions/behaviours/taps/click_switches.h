#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/motion/animated_opening.h"

namespace Tillory::Extensions {

// On with one tap and off with the next: a music box, a fan. Its animator has the states "Default" and "click".
class TYEClick : public TYInteractive {
 public:
  bool singleState = true;  // only stored
  Ref<AudioClip> onSound;
  float onSoundVolume = 1;
  bool isLoop = false;  // it sounds, from its place, as long as it is on
  Ref<AudioClip> offSound;
  float offSoundVolume = 1;
  float soundDistance = 0;  // only stored
  bool isOn = false;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnEnabled();
  void OnStarted();
  void Show();
  void PlayOnSound();
  void PlayOffSound();

  Ref<Animator> anim;
  OwnSound loop{*this, onSound, {.loop = true}}, once{*this, onSound, {.is3D = false}};
};

// A press opens it and the next one shuts it, each with a state of its animator and a sound: a jack-in-the-box.
class TYEToggleAnimation : public TYInteractive {
 public:
  bool closed = true;
  Ref<Animator> Anim;                          // or else the one on its object
  std::string AnimationName1, AnimationName2;  // opens, shuts
  bool loopTheSound = false;                   // only stored
  Ref<AudioClip> sound1, sound2;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { opening.Stand(!closed); }
  void OnStarted();

  AnimatedOpening opening;
};

// A clapper board: presses lift its top and put it down again.
class TYEActionBoard : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> topSprite;
  Ref<AudioClip> sound;  // as it opens

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  bool isOpen = false;
};

}
