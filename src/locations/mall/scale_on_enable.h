#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// A star that pops up: its target grows when this is switched on, and shrinks when it is switched off.
class TYCMallScaleOnEnable : public TYBehaviour {
 public:
  Ref<SceneObject> target;
  Vector3 scaleFrom, scaleTo;
  float time = 0;

 private:
  void OnEnabled() { Grow(scaleFrom, scaleTo); }
  void OnDisabled() { Grow(scaleTo, scaleFrom); }
  void Grow(const Vector3& from, const Vector3& to);
};

}
