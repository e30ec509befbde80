#pragma once
#include "core/interactive.h"

namespace Tillory {
class BoxCollider;
}
namespace Tillory::Custom::Airport {

// What the pilots steer with: it turns as a finger drags it sideways, and swings back when it is let go. Past 35
// degrees it stays where it is until then.
class [[not_saved]] Yoke : public TYInteractive {
 protected:
  Yoke() = default;
  void Begin(std::vector<Ref<SceneObject>> parts, std::vector<Ref<BoxCollider>> boxes);
  virtual float TurnSpeed() const = 0;
  virtual float ReturnSpeed() const = 0;
  void OnPointerDown(Sender, Vector2 position) override { previousX = position.x; }
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { StartRoutine(PointerUp()); }

 private:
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
