/*
 * Runs a timed change of scale between two given sizes, if there is a target.
 */
#include "locations/mall/scale_on_enable.h"

#include "extensions/behaviours/motion/growing.h"

namespace Tillory::Custom {

void TYCMallScaleOnEnable::Grow(const Vector3& from, const Vector3& to) {
  if (target) Extensions::GrowAnew(*target, from, {.value = to, .time = time});
}

}
