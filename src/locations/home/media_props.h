#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Extensions {

// The light of a bottle filler: after a tap it says for a while whether there is something to fill.
class TYCHomeMachineLight : public TYInteractive {
 public:
  struct Buttons {
    Ref<Sprite> right, wrong;
  };
  struct Sounds {
    Ref<AudioClip> right, wrong;
  };

  [[needed]] Ref<SpriteRenderer> spriteRenderer;  // without a picture while the light is out
  [[needed]] Ref<TYSocket> checkSocket;
  float lightLifetime = 1;  // seconds
  Buttons buttons;
  Sounds sounds;
  bool isBlocked = false;  // the light is on

  void HideLight();
  void OnBeforeSave() { HideLight(); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

}

namespace Tillory::Custom {

// The sound of a television, which its animator starts and stops.
class TYCHomeTv : public TYBehaviour {
 public:
  [[needed]] Ref<AudioSource> audioo;

  void Play();
  void Stop();
};

// Marks a player of discs.
class TYCDvDPlayer : public TYBehaviour {};

}
