#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::Street {

// A shop's sign: a tap runs through its pictures and back. At rest every other one shows.
class TYCStreetHangerSign : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<SceneObject>> pictureObjects;
  float delay = 0.05f;  // seconds for each

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { StopAnimation(); }
  void OnBeforeSave();
  Routine Animate();
  void Show(size_t picture, bool isShown);
  void StopAnimation();

  RoutineHandle running;
};

}
