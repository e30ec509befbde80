#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

// What the road does to cars.
namespace Tillory::Custom {

// Each tap fills it a little, until it is gone. It comes back as small as it was.
class TYCGaragePotHole : public TYInteractive {
 public:
  float downscaleing = 0;  // of its size, at each tap

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Nails on the road. A tap sweeps them into a bag, which flies into the skip.
class TYCGarageNailCleanUp : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> bag;
  RComponent srClosed, srOpen;  // its two pictures

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnDisabled() { PutBack(); }
  void OnBeforeSave();
  Routine Sweep();
  void ShowBag(bool isOpen);
  void PutBack();

  RoutineHandle sweeping;
};

// The mud on a car. Whoever soils or washes it says how much is to remain.
class TYCGarageCarMud : public TYBehaviour {
 public:
  std::vector<Ref<SpriteRenderer>> mudSprites;
  float mudy = 0;  // 0 is clean, 1 is muddy all over

  void UpdateMud();      // at once
  void SlowUpdateMud();  // it fades; several calls together are faster
  Routine Slow();

 private:
  void OnStarted() { SlowUpdateMud(); }  // a save may have met it half-washed
  void Show(float alpha);
};

}
