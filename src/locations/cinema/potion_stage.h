#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"
#include "engine/animation/animator.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Cinema {

// A lever that ends the spells of three potions, and opens a curtain for a moment. Its own animator and the curtain's
// have the states "Open" and "Close".
class TYCCinemaPullTheLever : public TYInteractive {
 public:
  [[needed]] Ref<Animator> curtains;
  RComponent potion1, potion2, potion3;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void CloseAnim() { curtains->Play("Close"); }

  TapBlock rest;
  bool isDown = false;
};

// A press ends the spells of three potions, and each spawner hands out the next one.
class TYCCinemaLightningSpell : public TYInteractive {
 public:
  RComponent potion1, potion2, potion3;
  RComponent spawner1, spawner2, spawner3;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Beside a spawner of potions: one stands there from the start, and another one with each pull of a lever.
class TYCCinemaPotionFix : public TYBehaviour {
 public:
  RComponent leverClickable;

 private:
  Routine OnStarted();
  void HandleLever();

  Ref<TYClickSpawner> spawner;
};

}
