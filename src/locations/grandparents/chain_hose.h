#pragma once
#include "core/behaviour.h"

namespace Tillory {
class LineRenderer;
class RigidBody;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Grandparents {

// A hose of links that hang from its nozzle, swing after it and lie still a while after that is back in its place. As
// long as the water runs, the plants under it grow every three seconds, and the pets there are rinsed.
class TYCGrandparentNewHose : public Behaviour {
 public:
  [[needed]] Ref<TYClickableObject> hoseSwitch;  // the tap; at rest all links are between it and hoseDefaultPos
  [[needed]] Ref<TYClickableObject> hoseDrag;    // the nozzle
  [[needed]] Ref<Transform> lineParent;          // of the links
  Ref<Transform> minPosition, maxPosition;       // corners of what the nozzle can't leave
  Ref<AudioClip> waterLoop, grabHoseSound;
  float loopVolume = 1;
  [[needed]] int32_t segments = 0;
  int32_t plantGrowSpeed = 15;  // only stored
  int32_t hoseDefaultSorting = 0, hoseDragSorting = 0;
  float distanceBetweenJoints = 0;
  [[needed]] Ref<Transform> hoseDefaultPos;
  LayerMask castMask;  // what the water finds, in a circle:
  Ref<Transform> castTarget;
  float castRadius = 0.6f;
  Ref<Extensions::TYEInstantiateParticleSystem> waterParticle;
  float minYOffset = 0;  // it is drawn no lower than this: the ground
  bool isOn = false;
  float ropeWidth = 0.5f;
  Color ropeColor;
  float Mass = 1, LinearDrag = 1, AngDrag = 0.02f, GravityScale = 1;  // of a link
  [[needed]] Ref<RigidBody> lineEndBody;                              // at the nozzle
  [[needed]] Ref<RigidBody> lineStartBody;                            // where the hose comes out of the ground

  void SwitchWater();

 private:
  void OnStarted();
  void CreateSegments();
  void HoseDrag_OnPointerDown();
  void HoseDrag_OnPointerDrag(Sender sender, Vector2 position);
  void HoseDrag_OnPointerUp();
  void CheckPlants();
  void StopMove();
  void GoBackToPosition();
  void StartAllMovement();
  void StopAllMovement();
  void Sort(int order);
  void OnLateFrame();
  void UpdateLineRenderersSegmentsPositions();
  Vector3 DrawnPlace(const RigidBody& link) const;

  bool canMove = false;
  std::vector<Ref<RigidBody>> links;  // from the nozzle on
  std::vector<Ref<LineRenderer>> lines;
  OwnSound grab{*this, grabHoseSound}, water{*this, waterLoop, {.loop = true}};
};

}
