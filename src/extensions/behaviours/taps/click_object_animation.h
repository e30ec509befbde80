#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

// Shows one of several objects at a time, as a film does. A tap on its own object plays them to the last one, the next
// tap plays them back: a lamp, a lid, a mouse that looks out of its hole.
class TYEClickObjectAnimation : public TYInteractive {
 public:
  std::vector<Ref<SceneObject>> objects;  // the frames; one may come several times
  float frameSpeed = 0.1f;                // seconds from one frame to the next
  bool loop = false;                      // at an end it goes on
  bool circularPlay = false;              // at an end it begins anew, and does not turn round
  bool playFromStart = false;
  bool stopIfLooping = false;              // a tap while it plays stops it
  Ref<AudioClip> clickSound;               // with every tap
  Ref<AudioClip> beginSound;               // when it is back at the first frame
  Ref<AudioClip> endSound;                 // when it has come to the last one
  float volume = 1;                        // of those two
  bool playAudioAtAnimationStart = false;  // they sound as it sets out, the first one from the first frame
  bool persistentAudio = false;            // only stored
  std::vector<RComponent> twins;           // others that do what this one does

  // The frame that comes next. While listeners hear that an end was reached, it lies beyond that end.
  int32_t index = 0;
  bool isPlaying = false;
  bool inverse = false;
  [[not_saved]] float endLoopDelay = 0;  // more time at each end of a loop

  Delegate onEndAnimReached, onStartAnimReached, onResetAnim;
  Delegate onPlayed;  // it has set out, by a tap or by code: IsOpen() says where to

  void PlayAnimation(bool doTwins = true);
  void StopAnimation(bool doTwins = true);
  void ResetAnimation(bool doTwins = true);  // to the first frame; one that plays goes on from there
  Ref<TYEClickObjectAnimation> GetTwin(int index) const;
  void LoadedStaticData();  // for those who have set the index

  OwnSound& BeginSoundController() { return beginSoundController; }
  OwnSound& EndSoundController() { return endSoundController; }
  // Of frames that run to and fro: they are at their end, or on the way there.
  bool IsOpen() const;
  bool isInOriginalState() const { return _isInOriginalState; }  // begins as the contrary, and changes with each play

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  friend struct FrameSteps;
  void OnStarted();
  void ActivateAt(int frame);
  void GoNext();

  OwnSound beginSoundController{*this, beginSound}, endSoundController{*this, endSound};
  bool isTellingOfEnd = false;
  bool _isInOriginalState = true;
};

void Rewind(const Ref<TYEClickObjectAnimation>& frames);  // they stop, and show the first one; there may be none

// Sounds from the tap on until the animation on the same object has come to its end.
class TYEPlaySoundWithClickObjectAnimation : public TYInteractive {
 public:
  Ref<AudioClip> dancingSound;
  bool isPlaying = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleEndAnim();

  OwnSound ac{*this, dancingSound, {.loop = true}};
};

}
