#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}
namespace Tillory::Extensions {
class TYEFoodItem;
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Hotel {

// Fills the cup below its spout, for as long as its sound lasts. Its button is its own object.
class TYCCoffeemachine : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> cupSocket;
  [[needed]] Ref<TYClickableObject> button;
  Ref<AudioClip> coffeeSound;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  bool startCoffee = false;  // it pours

 private:
  void OnStarted();
  void HandleClick();
  Routine YMakeCoffee(float delay, Ref<Extensions::TYEFoodItem> coffee);
  Ref<Extensions::TYEFoodItem> Cup() const;
  void SetPouring(bool pours);
};

// Beside the spawner of its cups, which come out empty.
class TYCCoffeecupSpawner : public TYBehaviour {
 private:
  void OnStarted();
  void HandleAdd(Sender sender, TYBehaviour& cup);
};

}
