/*
 * Hits the fires and pets in a box again and again, for as long as the routine runs and its middle
 * exists.
 */
#include "locations/fire_station/water_jet.h"

#include "engine/physics/queries.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/mission_fire.h"

namespace Tillory::Custom {

Routine SprayWater(Ref<Transform> middle, Vector2 size, LayerMask layers, float after,
                   void (*wash)(Extensions::TYEPetController&)) {
  co_await Seconds(after);
  while (middle) {
    for (auto& hit : Physics::BoxCastAll(middle->Position(), size, 0, {}, Physics::unlimited, layers)) {
      if (!hit.collider) continue;
      // Each round takes one speed off: a size of 1 with a speed of 0.1 is set to 0.9.
      if (auto fire = hit.collider->GetComponent<TYCMissionFire>()) fire->SetFireSize(fire->FireSize() - fire->speed);
      if (auto pet = hit.collider->GetComponent<Extensions::TYEPetController>()) wash(*pet);
    }
    co_await Seconds(0.3f);
  }
}

}
