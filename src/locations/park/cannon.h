#pragma once
#include "core/behaviour.h"
#include "engine/physics/body.h"

namespace Tillory::Custom {

// Shoots as it is switched on, and switches its object off again. It begins switched off.
class TYCFrosk1Cannon : public TYBehaviour {
 public:
  Vector2 force;
  ForceMode mode = ForceMode::Force;
  Ref<RigidBody> templateBody;  // a copy of it flies
  Ref<Transform> parent;
  Vector2 position;                               // below the parent
  Vector2 randomPositionRange, randomForceRange;  // to either side
  float cooldown = 0;                             // seconds without a further shot
  [[not_saved]] bool canFire = true;

  void Fire();
  void PutOnCooldown();
  void ResetCooldown() { canFire = true; }

 private:
  void OnEnabled() { Fire(); }
};

}
