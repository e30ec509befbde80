#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCFireStationTruckHose;
class TYCFireStationWaterCannonLever;
class TYCShowerPSPlayer;

// The water of the fire truck, which hose and cannon share. The height of its first child's picture is what is left of
// it: 1 is full, and a little more fits in. Full, it lasts for half a minute of spraying.
class TYCFireStationTruckWaterLevel : public TYBehaviour {
 public:
  bool isThereWater = true;  // not while the switch fills it, nor once it ran dry
  bool waterCannonOn = false, waterPipeOn = false;
  bool water1 = false, water2 = false;  // the cannon's outlet, and the hose's
  Ref<TYCFireStationWaterCannonLever> waterCannon;
  Ref<TYCFireStationTruckHose> waterPipe;
  Ref<SpriteRenderer> waterSprite;
  Ref<Extensions::TYEClickObjectAnimation> anim;  // the switch that fills it
  Ref<AudioClip> sound;                           // of filling
  RComponent rg;  // a body that can be touched only while there is room and nothing runs

  float Level() const;

  void SetWater1(bool on);
  void SetWater2(bool on);
  void DrainingWater();
  void StopDraining();  // unless one of them still runs
  void FillTank();      // until it is full, or water is drawn

 private:
  void OnStarted();
  void HandleFill();
  void HandleStopFill();
  void ApplyOutlets();
  void RunDry();
  void StopFilling();
  Routine StartDraining();
  Routine FillUpWaterTank();

  RoutineHandle draining, filling;
  OwnSound ac{*this, sound};
};

// The base of what a tap fills the tank with, when no more is left in it than that.
class RefillControl : public TYInteractive {
 public:
  [[needed]] Ref<TYCFireStationTruckWaterLevel> waterLever;  // the tank
  Ref<TYCFireStationWaterCannonLever> waterCannon;           // only stored, like the next
  Ref<TYCShowerPSPlayer> waterPipe;

 protected:
  explicit RefillControl(float most) : most(most) {}
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  float most;
};

// Fills an empty one.
class TYCFireStationWaterLevel : public RefillControl {
 public:
  TYCFireStationWaterLevel() : RefillControl(0.02f) {}
};

// Tops it up.
class TYCFireStationWaterLever : public RefillControl {
 public:
  TYCFireStationWaterLever() : RefillControl(0.9f) {}
};

}
