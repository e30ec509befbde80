#pragma once
#include "extensions/food/sliced_cake.h"

namespace Tillory::Custom {

// Beside a click spawner: there is always a whole cake in the socket that it fills.
class TYCCakeRespawnFull : public Extensions::CakeDispenser {
 public:
  float waitTime = 0;  // seconds until the next one comes

 protected:
  float SecondsToNextCake() const override { return waitTime; }
};

}

namespace Tillory::Custom::Bakery {

// Beside a spawner of cakes: one that comes back shows no pale decorations any more.
class TYCBakeryResetCakeBackInSpwner : public TYBehaviour {
 private:
  void OnStarted();
  void Clear(Sender sender, TYBehaviour& cake);
};

}
