#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory::Extensions {
class Carried;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Flies out to the right, small across the sky, and comes back from the left, with whoever sits in it. When it has
// crossed the sky, the smoke is gone that called it. Every save has it on its pad.
class TYCFireStationHelicopterMovement : public TYBehaviour {
 public:
  float delayTimeForMovingOut = 2.4f;              // seconds, also for the way in
  float delayTimeForMovingFromLeftToRight = 2.8f;  // and across the sky
  Ref<TYSocket> sitSocket;                         // below it
  [[needed]] Ref<Transform> outOfCameraRight, outOfCameraLeft, normalPosition;
  Ref<Tillory::SortingGroup> sorting;
  RComponent particleCR, particleInstantiate;  // two columns of smoke

  Delegate OnFinished;  // it has landed
  Event<> OnHelicopterTakeOff;

  void StartFlying();
  void ResetSmoke();  // it rises again

 private:
  void OnStarted();
  Routine Fly();
  void SetDown();
  void StraightenPassengers();
  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> Smoke() const;

  RoutineHandle flight;
};

// A cloud that drifts to the left, and begins anew from the right.
class TYCFireStationCloudMovement : public TYBehaviour {
 public:
  float startingX = 29.1f;  // all places are local ones
  [[not_saved]] float speed = 0;

 private:
  void OnStarted();
  void OnFrame();
};

}
