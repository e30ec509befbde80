/*
 * Stops the older scale tween first, as it could go on overwriting the new start.
 */
#include "extensions/behaviours/motion/growing.h"

#include "engine/engine.h"

namespace Tillory::Extensions {

void GrowAnew(SceneObject& object, const Vector3& from, const TweenSettings& to) {
  Tween::Stop(object, {.kind = TweenKind::Scale});
  object.transform.SetLocalScale(from);
  Tween::ScaleTo(object, to);
}

}
