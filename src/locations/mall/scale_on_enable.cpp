#include "locations/mall/scale_on_enable.h"

#include "engine/time/tween.h"

namespace Tillory::Custom {

void TYCMallScaleOnEnable::Grow(const Vector3& from, const Vector3& to) {
  if (!target) return;
  // One that stood still while its object was off would go on from where it was.
  Tween::Stop(*target, {.kind = TweenKind::Scale});
  target->transform.SetLocalScale(from);
  Tween::ScaleTo(*target, {.value = to, .time = time});
}

}
