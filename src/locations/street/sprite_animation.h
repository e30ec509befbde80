#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory::Custom::Street {

// Shows frames one after the other: a globe that turns, a fish that swims. A tap plays them; one that plays without end
// stops at the next tap.
class TYCStreetSpriteAnimation : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> sprRenderer;
  [[needed]] std::vector<Ref<Sprite>> frames;
  float frameTime = 0.1f;
  bool loop = false;      // several times
  int32_t loopCount = 0;  // how often; -1 is without end
  bool pingPong = false;  // each time there and back

  void Play();
  void Stop();  // the frame stays
  bool IsPlaying() const { return playing.IsRunning(); }

  Routine PlayAnim();
  Routine PlayAnimInf();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  // A pass has as many steps as it shows frames.
  size_t Steps() const { return frames.size() * (pingPong ? 2 : 1); }
  void Show(size_t step);

  RoutineHandle playing;
};

// Each tap shows the next picture, with a sound.
class TYCStreetSpriteSequencer : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> spriteRenderer;
  [[needed]] std::vector<Ref<Sprite>> states;
  std::vector<Ref<AudioClip>> sounds;  // one of them, at random

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  size_t stateIndex = 0;
};

}
