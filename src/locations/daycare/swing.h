#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {
class Motion;
}

namespace Tillory::Custom {

// One tap sets its seat swinging, with whoever sits there, and the next one lets it come to rest.
class TYCDaycareSwing : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  Ref<AudioClip> sound;                // creaks while it swings
  float xmovement = 0, ymovement = 0;  // how far the seat goes to either side, and how high there
  float rotation = 0;                  // of the ropes there, in degrees
  [[needed]] Ref<SceneObject> leftRope, rightRope;
  [[needed]] Ref<SceneObject> parentObj;  // the seat, which rests at 0 0

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &creak; }

 private:
  Routine MoveSwing();
  Motion GoTo(float side, float lift, float seconds);

  OwnSound creak{*this, sound, {.loop = true}};
};

}
