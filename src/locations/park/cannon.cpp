/*
 * Fires a copy of a body with a random spread each time it is switched on, unless it is cooling
 * down.
 */
#include "locations/park/cannon.h"

namespace Tillory::Custom {

static Vector2 RandomVector(Vector2 range) {
  // A range of 2 gives a value from -2 to 2, and 0 gives no spread.
  float x = Random::Range(-range.x, range.x);
  return {x, Random::Range(-range.y, range.y)};
}

void TYCFrosk1Cannon::Fire() {
  if (canFire && Needs(templateBody, "templateBody")) {
    PutOnCooldown();
    auto& shot = Copy(*templateBody, parent.Get());
    shot.object.SetDoNotSave(neverSaved);
    shot.transform.SetLocalPosition(Vector3(position + RandomVector(randomPositionRange)));
    shot.object.SetActive(true);
    shot.AddForce(force + RandomVector(randomForceRange), mode);
  }
  // This also happens without a shot, so that the next switching on reaches Fire again.
  SetActive(false);
}

void TYCFrosk1Cannon::PutOnCooldown() {
  canFire = false;
  CallLater("ResetCooldown", cooldown);
}

}
