#pragma once
#include <optional>

#include "engine/engine.h"

namespace Tillory::Core {

class TYDraggableObject;

// A real finger for scripts and tests, which finds its own way: it presses where a touch finds a thing, and takes it to
// where another one senses it. It moves the camera within the room where it has to.
//
// It is put down as it is made, which throws an error that says why when a child could not touch the thing either.
class DrivenFinger {
 public:
  // A socket or region, what holds one, something to stand on, a door; or else a place in the world for the pivot.
  struct Goal {
    Ref<SceneObject> target;
    Vector2 place;
  };
  static constexpr int tapFrames = 3, carryFrames = 30;  // from the press until it lifts

  static DrivenFinger Tap(SceneObject& thing, int frames = tapFrames);
  // Of all that the target has for the toy, a socket comes first; for a finger that stays, a region does.
  static DrivenFinger Carry(SceneObject& thing, const Goal& goal, int stayFrames = 0);
  // A pixel at which a touch finds the thing, or none. The camera may have moved for it.
  static std::optional<Vector2> Reach(SceneObject& thing);

  // Before each frame but that of the press. False once it has lifted, or a pause has taken it away.
  bool Step();
  void Lift();
  Ref<TYDraggableObject> Toy() const;  // that it has in hand

 private:
  DrivenFinger(SceneObject& thing, int frames);
  void Steer();
  void Aim();

  int64_t number;  // as the device would give it
  int frame = 0, lastFrame;
  std::string room;
  Vector2 pixel;
  std::optional<Goal> goal;
  bool stays = false;
  Vector2 start, aim;  // of the finger in the world; the aim counts from the target, which may move
  float cameraStart = 0, cameraEnd = 0;
};

}
