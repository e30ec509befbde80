#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

// Sounds while it is held, and points at the finger. Its mouth is drawn below its pivot.
class TYCFireStationAirHorn : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  Ref<SpriteRenderer> flash;  // shows that it sounds

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { Rest(); }

 private:
  void OnStarted() { Rest(); }
  void Rest();

  OwnSound ac{*this, sound, {.loop = true}};
};

}
