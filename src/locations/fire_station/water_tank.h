#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

class TYCFireStationTruckHose;
class TYCFireStationWaterCannonLever;

// The water of the fire truck, which hose and cannon share. The height of its first child's picture is what is left of
// it: 1 is full.
class TYCFireStationTruckWaterLevel : public TYBehaviour {
 public:
  bool isThereWater = true;  // not while it is filled, nor once it ran dry
  bool waterCannonOn = false, waterPipeOn = false;
  bool water1 = false, water2 = false;  // the cannon's outlet, and the hose's
  Ref<TYCFireStationWaterCannonLever> waterCannon;
  Ref<TYCFireStationTruckHose> waterPipe;
  Ref<SpriteRenderer> waterSprite;
  Ref<Extensions::TYEClickObjectAnimation> anim;  // the switch that fills it
  Ref<AudioClip> sound;                           // of filling
  RComponent rg;  // a body that can be touched only while there is room and nothing runs

  void SetWater1(bool on);
  void SetWater2(bool on);
  void DrainingWater();
  void StopDraining();  // unless one of them still runs
  void FillTank();
};

}
