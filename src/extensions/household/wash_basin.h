#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"
#include "extensions/food/water_filler.h"

namespace Tillory {
class Sprite;
}

namespace Tillory::Custom {

// Water runs, or is shut. Each press says which.
class TYCPreschoolTap : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> onSprite, offSprite;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show(bool isOn);
};

}

namespace Tillory::Custom::Preschool {

// Beside the tap of a sink: it is heard while its filler runs. Without one, each press at an empty basin begins or ends
// the sound.
class TYCPreschoolSinkSound : public TYBehaviour {
 public:
  Ref<AudioClip> sound;
  Ref<TYSocket> socket;  // the basin
  Ref<Extensions::TYEWaterFiller> waterFiller;

 private:
  Routine OnStarted();
  void HandlePointerDown();
  void PlaySound() { audioController.KeepPlaying(); }
  void StopSound() { audioController.Stop(); }

  OwnSound audioController{*this, sound, {.loop = true}};
};

}
