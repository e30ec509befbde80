#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::BeautyContest {

// The computer of the studio: each press shows the next scene on its display, and the same one on the photo backdrop.
class TYCBeautyContestComputerScreen : public TYInteractive {
 public:
  int32_t startBackgroundIndex = 0;
  [[needed]] std::vector<Ref<Sprite>> computerBGs, photoScreenBGs;  // in the same order
  [[needed]] Ref<SpriteRenderer> computerScreen, photoScreen;
  int32_t currentBackgroundIndex = 0;  // a camera asks for it
  Ref<AudioClip> tapSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { Show(startBackgroundIndex); }
  void Show(int32_t index);
};

}
