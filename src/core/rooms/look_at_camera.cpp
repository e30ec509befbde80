/*
 * In each frame turns the object, or all below it, so that its z points away from the camera.
 * Sideways distance is left out, so things only tilt up or down.
 */
#include "core/rooms/look_at_camera.h"

#include "engine/drawing/camera.h"

namespace Tillory {

// Turns z into the given direction, with y as near to another as can be.
static Quaternion LookAlong(Vector3 forward, const Vector3& up) {
  forward = forward.Normalized();
  Vector3 axis = Cross({0, 0, 1}, forward);
  // The sum needs no angle, but vanishes for opposite directions, where a half turn about x stands
  // in.
  Quaternion turn =
      forward.z < -0.9999f ? Quaternion{1, 0, 0, 0} : Quaternion{axis.x, axis.y, axis.z, 1 + forward.z}.Normalized();
  Vector3 upNow = turn * Vector3{0, 1, 0};
  // The signed angle about forward that is left between the two ups, halved as a quaternion needs
  // it.
  float half = std::atan2(Dot(forward, Cross(upNow, up)), Dot(upNow, up)) / 2;
  Vector3 roll = forward * std::sin(half);
  return Quaternion{roll.x, roll.y, roll.z, std::cos(half)} * turn;
}

void LookAtCamera::OnStarted() { camera = Camera::Main(); }

void LookAtCamera::OnFrame() {
  if (!hasChildren) return SetView(transform);
  for (auto& below : GetComponentsBelow<Transform>()) {
    if (below != transform) SetView(*below);
  }
}

void LookAtCamera::SetView(Transform& turned) const {
  if (!lookAtCamera) return turned.SetLocalRotation({});
  if (!camera) return;
  Vector3 place = turned.Position(), viewer = camera->transform.Position();
  Vector3 direction{0, place.y - viewer.y, place.z - viewer.z};
  if (direction.SquareLength() == 0) return;
  // An influence of 0.5 tilts half of the way.
  turned.SetRotation(Slerp({}, LookAlong(direction, turned.Up()), directionInfluence));
}

}
