#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/tube.h"

namespace Tillory {
class Material;
}

namespace Tillory::Custom {

class TYCFireStationTruckWaterLevel;

// The nozzle of the fire truck's hose, which unrolls behind it. It sprays while it is held, as long as there is water.
// Let go, it is back in its holder.
class TYCFireStationTruckHose : public Extensions::TubeHolder {
 public:
  RComponent HoseSocket [[needed]];  // its holder, on the truck
  [[needed]] Ref<TYCFireStationTruckWaterLevel> waterLevel;
  [[needed]] Ref<Transform> startLine;  // where the hose begins; it ends at the first object below the nozzle
  Ref<Material> material;               // of the hose; or else its own
  bool isWaterPipe = true;
  [[needed]] Ref<Transform> limitMin, limitMax;  // corners of what nozzle and hose can't leave
  [[needed]] Ref<Transform> waterBox;            // the middle of what it hits
  Vector2 waterSize;
  LayerMask fireLayer;
  Ref<AudioClip> sound;
  float width = 0.08f;                       // of the hose
  Ref<TYCFireStationTruckWaterLevel> lever;  // only stored

  Ref<TYSocket> hoseSocket() const;
  void GoBack();     // into its holder, also out of a hand
  void StopWater();  // it stays where it is

 private:
  void OnStarted();
  void HandleOnPointerDown();
  void HandleDrag(Sender, Vector2 position);
  void HandleOnPointerUp();

  Ref<TYDraggableObject> nozzle;
  Vector2 pickedUpAt;  // where its holder was then
  RoutineHandle spraying;
  OwnSound water{*this, sound, {.loop = true}};
};

}
