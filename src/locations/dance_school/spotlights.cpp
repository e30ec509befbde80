/*
 * At a tap, turns each lamp of a rail to a random angle between -30 and 30 degrees, and lets a
 * caller stop those turns.
 */
#include "locations/dance_school/spotlights.h"

#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

void TYCDanceSchoolRotateLights::OnPointerDown(Sender, Vector2) {
  constexpr float seconds = 1, widest = 30;
  // No second tap comes through while the lamps still swing.
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, seconds);
  for (auto& light : lights) {
    if (light)
      Tween::RotateTo(
          *light, {.z = Random::Range(-widest, widest), .time = seconds, .easetype = Ease::linear, .islocal = true});
  }
}

void TYCDanceSchoolRotateLights::StopAnimation() {
  for (auto& light : lights) {
    if (light) Tween::Stop(*light, {.childrenToo = true});
  }
}

}
