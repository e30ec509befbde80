#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Street {

class TYCStreetRobotVacuumCollider;

// Fetches what lies on its floor, and drives home. The robot may have a sound for its drives and an effect for what it
// swallows.
class TYCStreetRobotVacuum : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> theRobot;
  float speed = 0;  // units a second

  void GoHere(float xPos);
  void FinishedGoingHere();
  void CameHome();

 private:
  void OnStarted();
  void Drive(float xPos, const char* next);

  float startXPos = 0;
  Ref<TYCStreetRobotVacuumCollider> colliderScript;
};

// The floor of a robot above it. It calls the robot for each new thing that lands here, but for the first one.
class TYCStreetRobotVacuumCollider : public TYBehaviour {
 public:
  float waitTime = 2;  // seconds
  Ref<TYDraggableObject> draggableOnCollider;

  bool CanBeCleared() const;

 private:
  void OnStarted();
  void OnContactBegan(const Contact& contact);
  Routine WaitFor();

  Ref<SceneObject> lastCollision;
  Ref<TYCStreetRobotVacuum> robotVacuum;
  float theXPos = 0;
};

}
