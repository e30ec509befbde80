#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// A covered dish: under its lid it takes no food, nor gives it away. Food that is served gives off a puff in its own
// colour.
class TYEDish : public TYBehaviour {
 public:
  Ref<TYSocket> cap, food;
  Ref<TYEInstantiateParticleSystem> particle;

 private:
  void OnStarted();
  void FollowLid();
  void HandleFood(Sender sender, TYDraggableObject& served);
};

}
