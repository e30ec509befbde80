#pragma once
#include "extensions/food/bottle.h"

namespace Tillory::Extensions {

// Is only drunk from. Let go empty, it fills up again while the child watches.
// Unlike other bottles it doesn't know the mouths by itself: say mouthSocket and petMouthSocket.
class TYEPetWaterBowl : public TYEBottle {
 public:
  Ref<ParticleSystem> drinkPS;  // unless the next one gives it
  Ref<TYEInstantiateParticleSystem> drinkPSInstantiator;

  void Drink() override;

 protected:
  void OnStarted() override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Routine refill();
  void Tyo_OnOverHoverExit();

  RoutineHandle filling;
};

}
