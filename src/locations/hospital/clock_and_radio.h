#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Hospital {

// An alarm clock: a tap makes it ring for a while, and the next one stops it.
class TYCHospitalClock : public TYInteractive {
 public:
  Ref<SceneObject> p1;  // comes and goes while it rings
  Ref<AudioClip> sound;
  bool isOn = false;  // also when it has rung: the next tap only resets it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Show(false); }
  Routine YRunClock();
  void Show(bool isShown);

  OwnSound aud{*this, sound, {.loop = true}};
  RoutineHandle ringing;
};

// A radio: it plays while the frames beside it are at their end.
class TYCHospitalRadio : public TYBehaviour {
 public:
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void HandleStart() { aud.Stop(); }
  void HandleEnd() { aud.KeepPlaying(); }

  OwnSound aud{*this, sound, {.loop = true}};
};

}
