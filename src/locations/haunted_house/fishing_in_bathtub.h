#pragma once
#include "core/pool/click_spawner.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// Beside the seat of a tub. Who sits there with this app's "fishing_rod_0" in the right hand catches something at a tap
// on the rod. The rod's first child has the line as its second child, and the hook as its third. A hook that is a
// socket keeps its catch wherever the rod goes.
class TYCHauntedHouseFishingInBathtub : public TYBehaviour {
 public:
  Ref<TYClickSpawner> fishSpawner;
  Ref<SpriteRenderer> water;                          // fish bite when its alpha is above 0.5
  Ref<Extensions::TYECharacterController> charInTub;  // who sat down last
  Ref<TYDraggableObject> fishingRod;

 private:
  void OnStarted();
  void OnDisabled() { EndCatch(); }
  void SitDown(Sender, TYDraggableObject& toy);
  void GetUp();
  void TakeRod(Sender, TYDraggableObject& toy);
  void HandleHandRemoval(Sender, TYDraggableObject& toy);
  void ForgetRod();

  void Cast();
  Routine Fishing();
  void HandleFishSpawned(Sender, TYDraggableObject& caught);
  void EndCatch();  // at once, however far it has come
  void OnBeforeSave() { EndCatch(); }
  void ReenableColliders();

  RoutineHandle fishing;
  Ref<Transform> line, hook;
  Ref<TYDraggableObject> fish;  // on its way up
  Vector3 placeOnHook;
  std::vector<Ref<Collider>> locked;
};

}
