#pragma once
#include "core/behaviour.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Custom::Airport {

// What the pilots steer with: it turns as a finger drags it sideways, and swings back when it is let go. Past 35
// degrees it stays where it is until then.
class [[not_saved]] Yoke : public TYBehaviour {
 protected:
  Yoke() = default;
  void Begin(std::vector<Ref<SceneObject>> parts, std::vector<Ref<BoxCollider>> boxes);
  virtual float TurnSpeed() const = 0;
  virtual float ReturnSpeed() const = 0;

 private:
  void Pressed(Sender, Vector2 position) { previousX = position.x; }
  void Dragging(Sender, Vector2 position);
  Routine PointerUp();

  std::vector<Ref<SceneObject>> handles;
  std::vector<Ref<BoxCollider>> colliders;
  float previousX = 0;
};

class TYCAirportPilotHandle : public Yoke {
 public:
  float turnSpeed = 90, returnSpeed = 90;  // degrees a second

 private:
  void OnStarted();
  float TurnSpeed() const override { return turnSpeed; }
  float ReturnSpeed() const override { return returnSpeed; }
};

// Two that turn together.
class TYCAirportPilotHandles : public Yoke {
 public:
  [[needed]] Ref<SceneObject> handle1, handle2;
  float turnSpeed = 90, returnSpeed = 90;
  [[needed]] Ref<BoxCollider> handleCollider1, handleCollider2;

 private:
  void OnStarted() { Begin({handle1, handle2}, {handleCollider1, handleCollider2}); }
  float TurnSpeed() const override { return turnSpeed; }
  float ReturnSpeed() const override { return returnSpeed; }
};

}
