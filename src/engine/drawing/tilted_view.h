#pragma once
#include <optional>

#include "engine/math.h"

namespace Tillory {

class Camera;
class Renderer;
class Transform;

// The world as a camera sees it that doesn't look along z: in parallel, so that what is far is no smaller. Such a
// camera shows sprites and meshes, and heeds no masks; an interface needs an upright camera of its own.
class TiltedView {
 public:
  // None for an upright camera.
  static std::optional<TiltedView> Of(const Camera& camera);

  // In units from the middle of the picture; z is the depth before the camera.
  Vector3 Project(const Vector3& world) const;
  // Where the plane of an object's x and y lies in the picture.
  Matrix2D Flat(const Transform& transform) const;
  // Turns the picture's units into -1 to 1.
  Matrix2D ToView() const { return {{1 / half.x, 0}, {0, 1 / half.y}, {}}; }

  bool Sees(const Renderer& renderer) const;
  // For the order of drawing. A mesh counts as far as its farthest corner, so ground lies behind what stands on it.
  float Depth(const Renderer& renderer) const;

 private:
  std::optional<Bounds> Box(const Renderer& renderer) const;

  Vector3 origin;
  Quaternion back;
  Vector2 half;
  float nearest = 0, farthest = 0;
};

}
