#pragma once
#include "core/sound/own_sound.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

// What has wheels rolls on where it is put down, the way that it was last dragged. A private member:
// Rolling rolling{*this, rollSound, false};
class Rolling {
 public:
  struct Ride {
    Ref<TYDraggableObject> moved;
    Ref<Component> rider;  // stays in view
    float rollDistance = 0, speed = 0;
    float stoppingOffset = 0;     // before the end of a line
    float cameraLimitOffset = 0;  // twice that before the edge of the view
    bool stopsAtRightLimit = false;
  };

  Rolling(Component& wheels, const Ref<AudioClip>& rollSound, bool goingLeft)
      : goingLeft(goingLeft), wheels(wheels), sound(wheels, rollSound, {.loop = true}) {}

  // While it is dragged. False when it hasn't come far enough since the last time to tell a direction.
  bool Turn();
  // Until the floor or the view ends, or a finger or a socket takes it. Only lines and polygons are floors for it.
  void Start(Collider& floor, const Ride& ride);
  void Stop();
  bool IsRolling() const { return moving.IsRunning(); }

  bool goingLeft;

 private:
  bool Step(const Ref<Collider>& floor, const Ride& ride, int handovers);  // false when the ride is over
  bool HasRoom(const Ref<Collider>& floor, const Ride& ride) const;

  Component& wheels;
  OwnSound sound;
  Vector2 previousPosition;
  RoutineHandle moving;
};

}
