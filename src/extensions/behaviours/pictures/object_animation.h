#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

// Shows one of several objects at a time when code says so: a barrier, a printer's head, a dancing radio. Its settings
// mean what those of TYEClickObjectAnimation do.
class TYEObjectAnimation : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> objects;
  float frameSpeed = 0.1f;
  bool loop = false, circularPlay = false, playFromStart = false;
  bool stopIfLooping = false;  // PlayTheAnimation stops a loop that runs
  Ref<AudioClip> clickSound, beginSound, endSound;
  bool playAudioAtAnimationStart = false, persistentAudio = false;
  std::vector<RComponent> twins;

  int32_t index = 0;
  bool isPlaying = false, inverse = false;

  Delegate onEndAnimReached, onStartAnimReached, onResetAnim;

  void PlayTheAnimation();  // from the frame that comes next, also when it runs already
  void StopAnimation(bool doTwins = true);
  void ResetAnimation(bool doTwins = true);
  Ref<TYEObjectAnimation> GetTwin(int index) const;
  void LoadedStaticData();
  bool IsOpen() const;
  OwnSound& BeginSoundController() { return beginSoundController; }
  OwnSound& EndSoundController() { return endSoundController; }

 private:
  friend struct FrameSteps;
  void OnStarted();
  void PlayAnimation(bool doTwins = true);
  void GoNext();
  void ActivateAt(int frame);

  OwnSound beginSoundController{*this, beginSound}, endSoundController{*this, endSound};
  bool isTellingOfEnd = false;
};

// There may be none.
void Rewind(const Ref<TYEObjectAnimation>& frames);  // they stop, and show the first one
void PlayOrRewind(const Ref<TYEObjectAnimation>& frames, bool plays);

// Shows one picture after the other in a single renderer: a wheel, a fish. After a restart it begins anew.
class TYESpriteAnimation : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteRenderer> spriteRenderer;
  [[needed]] std::vector<Ref<Sprite>> sprites;
  float frameSpeed = 0.1f;    // seconds from one picture to the next
  bool loop = false;          // at an end it goes on
  bool circularPlay = false;  // at an end it begins anew, and does not turn round
  bool playFromStart = false;

  Delegate onEndAnim;  // it has passed its last picture

  void PlayAnimation();  // the first picture comes a step later; twice makes it twice as fast
  void StopAnimation();
  void ResetAnimation();  // only shows the first picture
  void StopLooping();     // it stops at the next end, or at the one after if that is just coming
  Routine StopLoop();
  bool IsPlaying() const { return isPlaying; }

 private:
  friend struct FrameSteps;
  void OnStarted();
  void GoNext();
  void Show(int frame);

  int index = 0;
  bool isPlaying = false, inverse = false;
};

}
