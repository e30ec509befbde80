#pragma once
#include "core/pool/references.h"
#include "core/response.h"

namespace Tillory::Custom::Petstore {

// A hamster in its socket runs: the wheel turns, and two baskets go up and down on their ropes. Everybody else is
// thrown out. It is built for one height in the world: at rest the left basket is up and the right one down.
class TYCPetstoreHamsterWheelSwing : public TYResponse {
 public:
  [[needed]] Ref<Transform> wheel;
  RSceneObject leftRope, rightRope;
  [[needed]] Ref<Transform> leftBasket, rightBasket;
  Ref<AudioClip> loop;

  void DoTweens();  // all are at rest: up and down they go

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  void OnStarted();
  std::vector<Ref<Transform>> MovingParts() const;  // those that a save has at rest
  void StopTweens();
  void Settle(const std::string& oncomplete = {});

  OwnSound running{*this, loop, {.loop = true}};
};

}

namespace Tillory::Custom {

// A rope that hangs towards something, a toy bird, say. It has five lengths, for the places that the bird passes.
class TYCPetStoreSwingRopes : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> lookAt;

 private:
  void OnStarted() { TurnTowards(); }
  void OnFrame() { TurnTowards(); }
  void TurnTowards();
};

}
