#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Beside a floor or a surface: a pet that comes down on it sits.
class TYCMallPetCollider : public TYBehaviour {
 public:
  bool sitDown = false;

 private:
  void OnStarted();
  void Collision(Sender sender, const Contact& collision);
};

}
