#pragma once
#include "core/pool/references.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory {
class LineRenderer;
class ParticleSystem;
class StateMachine;
}

namespace Tillory::Custom {

// A drip stand by a bed. While somebody lies there, the bag on it runs dry step by step, through a tube in its colour.
//
// A bag has a TYEDataHolder with that colour and a machine with "max" steps, the "current" one and a picture for each,
// "states". One that has begun can't be taken off: another one pushes it out, and it is full again.
class TYCHospitalSetIV : public Extensions::TYESocketVeto {
 public:
  Ref<TYSocket> bedSocket [[needed]], ivSocket [[needed]];
  RSceneObject partObj;            // has an effect
  RSceneObject ivline [[needed]];  // has the line of the tube, which is what lies above it
  float waitTime = 4;              // seconds of a step

  Ref<LineRenderer> Line() const;
  Ref<ParticleSystem> Particle() const;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
  void HandleBedRecieve();
  void HandleRecieve(Sender, TYDraggableObject& bag);
  void HandleRemove();
  void HandleDiscard(Sender, TYDraggableObject& bag);
  void SetLine(TYDraggableObject& bag);
  void UnsetLine();
  Routine YFlow(Ref<TYDraggableObject> bag);
};

}
