#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Beside the socket of a place to stand: a ruler slides to the top of whoever stands there.
class TYCPreschoolMeasurer : public TYBehaviour {
 public:
  Ref<AudioClip> inSocketSound, outSocketSound;
  RComponent rRuler;  // the transform that slides

 private:
  void OnStarted();
  void HandleOnRecieved(TYSocket& socket, TYDraggableObject& measured);
  void HandleOnRemoved();
  void SlideRuler(float targetHeight, const Ref<AudioClip>& sound);

  Ref<Transform> ruler;
  float rulerOriginalHeight = 0;
  RoutineHandle slide;
  OwnSound ac{*this, {.is3D = false}};
};

// An eye chart: a tap rolls it up, and the next one lets it down again.
class TYCPreschoolEyeBoard : public TYInteractive {
 public:
  Ref<AudioClip> rollUpSound, rollDownSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Roll();
  void Unroll(float share);
  void Show();

  Ref<SceneObject> rollDown, rollUp;  // what shows while it is down, and up: its first two children
  Ref<Transform> surface;             // the chart, its third one
  float lowest = 0;                   // where the rod hangs while it is down
  bool rolledUp = false;
  RoutineHandle rolling;
};

}
