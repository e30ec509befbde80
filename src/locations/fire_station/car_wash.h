#pragma once
#include "core/behaviour.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEPolygon;
}

// How a vehicle is washed. A tool for that is known by the number in its TYEDataHolder.
namespace Tillory::Custom {

// The region of a vehicle that a sponge finds: it is there only while somebody holds such a tool.
class TYCCarWash : public TYBehaviour {
 public:
  [[needed]] Ref<BoxCollider> carCol;
  std::vector<int32_t> washID;
  int32_t washerNum = 0;  // of them are held

 private:
  void OnStarted();
  void CountHeld();

  std::vector<Ref<TYDraggableObject>> washers;
};

// The mud is gone when a washing tool has been over the vehicle for three seconds. Meanwhile the tool shows its foam.
class TYCFireStationHover : public TYBehaviour {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate;  // only stored
  Ref<AudioClip> sound;
  int32_t id = 0;  // of the tool

 private:
  void OnStarted();
  void Hover_OnDraggableEnterRegion(Sender, TYDraggableObject& tool, Vector2);
  void Hover_OnDraggableLeaveRegion(Sender, TYDraggableObject& tool, Vector2);
  void CheckAll();
  void CheckIsInside();
  bool IsTool(const TYDraggableObject& toy) const;

  Ref<Extensions::TYEPolygon> pol;  // what it washes
  bool isInHover = false;
  bool isCalled = false;  // it looks again soon
  OwnSound ac{*this, sound, {.loop = true}};
};

}
