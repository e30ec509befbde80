#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

// Shows one of several objects. Two buttons slide it out and its neighbour in: the pages of a picture book.
class TYEScroller : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> rightButton, leftButton;
  float slideDistance = 0;
  float slideTime = 0;  // seconds; 0 is 0.1
  [[needed]] std::vector<Ref<SceneObject>> objects;
  Ref<AudioClip> dressChangeSound;  // only stored
  bool loop = false;
  int32_t activeSet = 0;  // the one that is shown
  Ref<AudioClip> scrollSound;
  float scrollVolume = 1;

 private:
  Routine OnStarted();
  void OnDisabled() { FinishSlide(); }
  void HandleRightClick() { Turn(1); }
  void HandleLeftClick() { Turn(-1); }
  void Turn(int step);
  Routine Scroll();
  void Place(float share);
  void FinishSlide();
  void OnBeforeSave() { FinishSlide(); }
  int LoopCheck(int nr) const;

  Ref<SceneObject> current, next;
  bool disableInput = false;  // it slides
  int direction = 1;
  Vector3 middle;  // where the one that is shown rests
  RoutineHandle sliding;
};

// Marks a leaflet. It does nothing by itself.
class TYEBrochure : public TYInteractive {};

}
