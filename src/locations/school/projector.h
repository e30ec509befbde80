#pragma once
#include "core/interactive.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// A slide projector: a tap rolls down its screen and brings out the remote, with which one leafs through the slides and
// hears them. Every save finds it off.
class TYCSchoolProjector : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> animals;
  [[needed]] std::vector<Ref<AudioClip>> animalSounds;  // one for each
  [[needed]] Ref<Transform> whiteCanvas;                // the screen, which is stretched
  [[needed]] Ref<SceneObject> onState, offState;
  [[needed]] Ref<SpriteRenderer> slide;
  [[needed]] Ref<SceneObject> projectorController;  // the remote, laid out mirrored
  [[needed]] Ref<TYClickableObject> leftArrow, rightArrow, soundClick;
  Ref<AudioClip> projectorRunning;

 protected:
  void OnPointerDown(Sender, Vector2) override { StartRoutine(Switch()); }

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine Switch();
  void ShowState();
  void ShowSlide(int number);
  void RightArrow_OnPointerDown() { ShowSlide(i + 1); }
  void LeftArrow_OnPointerDown() { ShowSlide(i - 1); }
  void SoundClick_OnPointerDown();

  bool isOn = false;
  int i = 0;
  OwnSound audContr{*this};
  OwnSound runningContr{*this, projectorRunning, {.loop = true}};
};

}
