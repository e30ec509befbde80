#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// A rail of stage lamps: a tap swings each of them to somewhere else.
class TYCDanceSchoolRotateLights : public TYInteractive {
 public:
  std::vector<Ref<SceneObject>> lights;  // each turns about its place; its first child is its beam

  void StopAnimation();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
