#pragma once
#include "core/interactive.h"
#include "core/touch/tap_block.h"

namespace Tillory::Test {

// Hums from one tap to the next. A tap that follows too soon doesn't count.
class Hum : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  float deafSeconds = 0;

 protected:
  void OnPointerDown(Sender, Vector2) override {
    if (block.IsOn()) return;
    block.For(deafSeconds);
    loop.IsPlaying() ? loop.Stop() : loop.Play();
  }

 private:
  TapBlock block;
  OwnSound loop{*this, sound, {.loop = true}};
};

}
