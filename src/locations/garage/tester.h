#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCGarageGasFillUp;

// Rubbed over a car, it beeps where something is wrong, shows what on its screen, and marks the place.
class TYCGarageTester : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> screen;
  Ref<Sprite> screenGas, screenOil, screenCharge, screenScrach;
  Ref<Sprite> oilSprite, BlackChargerSprite, RedChargerSprite, gasSprite;  // the marks
  Ref<AudioClip> Sound;

 protected:
  void OnPointerDown(Sender, Vector2) override { screen->sprite = nullptr; }
  void OnPointerDrag(Sender sender, Vector2 finger) override;

 private:
  void Report(const Ref<Sprite>& finding);

  OwnSound SoundCtrl{*this, Sound};
};

// Where the tester finds out about a car's fuel, below its flap.
class TYCGarageTestOpenGasHole : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> anim;  // shut in its first frame
  [[needed]] Ref<TYCGarageGasFillUp> lvl;

  void Open();
};

}
