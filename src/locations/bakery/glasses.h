#pragma once
#include "core/interactive.h"

namespace Tillory {
class ParticleSystem;
}

namespace Tillory::Custom {

// A pane of glass: the first tap cracks it, the second one shatters it, and after a while it is whole again.
class TYCBakeryGlasses : public TYInteractive {
 public:
  Ref<AudioClip> glassTap, glassBreak;
  bool isBroken = false;
  int32_t state = 1;             // the child whose picture shows: 1 is whole, 0 is cracked
  Ref<TYHovering> windowSocket;  // where it is cleaned, as long as it is there
  Ref<ParticleSystem> ps;        // its shards, or else the effect below it
  float respawnTime = 10;        // seconds

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Respawn();
  void Show();
};

}
