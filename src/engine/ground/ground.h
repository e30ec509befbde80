#pragma once
#include "engine/objects/component.h"

// A little of the third dimension, for a map that lies flat: boxes, rays that meet them, and something that glides.
namespace Tillory {

class Camera;

// A box in space, turned and scaled with its object. One without height is ground.
class GroundBox : public Behaviour {
 public:
  Vector3 center;
  Vector3 size{1, 1, 1};

 private:
  void OnEnabled();
  void OnDisabled();
};

// The first box that a ray meets from outside; without one all is 0.
struct GroundHit {
  Ref<GroundBox> box;
  Vector3 point;
  float distance = 0;
};
GroundHit CastGroundRay(const Vector3& origin, const Vector3& direction, float length, LayerMask layers);
// From the camera through a pixel of the screen.
GroundHit CastGroundRay(const Camera& camera, Vector2 pixel, LayerMask layers);

// Moves over x and z, slower and slower, at the same height.
class GlidingBody : public Behaviour {
 public:
  Vector3 velocity;
  float drag = 0;

 private:
  void OnPhysicsStep();
};

}
