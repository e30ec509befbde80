#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Cinema {

// The office computer: a tap lights its screen, every third one after that shows the next picture. Left alone it goes
// dark.
class TYCCinemaComputer : public TYInteractive {
 public:
  int32_t counter = 0;  // taps since the last picture
  std::vector<Ref<Sprite>> screen;
  Ref<SpriteRenderer> sr;  // the first one on its object or below
  bool computerIsOn = false;
  int32_t nr = 0;  // the picture that it shows

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();
  void turnOffComputer();
};

}
