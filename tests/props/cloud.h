#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Drifts to and fro beside the place where it started.
class Cloud : public Behaviour {
 public:
  Vector2 distance{2, 0};
  float seconds = 4;  // there and back
  Ref<SceneObject> rain;
  Event<Cloud&> OnTurned;
  Event<Cloud&> OnPoked;

  void MoveBy(float x);
  Routine Burst();

 private:
  void OnStarted();
  void OnFrame();
  void OnPointerPressed(Vector2) { OnPoked(*this); }
  Vector3 start;
  double startTime = 0;
  bool isOnWayBack = false;
};

}
