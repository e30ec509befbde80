/*
 * Pulls a body towards the finger through a joint that exists only while the object is pressed.
 */
#include "tests/props/physics_props.h"

#include "engine/drawing/camera.h"
#include "engine/input/pointer_notices.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"

namespace Tillory::Test {

void Pulled::OnStarted() { GetComponent<RigidBody>()->AddForce(push, ForceMode::Impulse); }

void Pulled::OnPointerPressed(Vector2 place) {
  // Removes the band of an earlier press, so that two never pull at once.
  Destroy(band);
  band = object.AddComponent<TargetJoint>();
  // The anchor is local, so the band holds the spot that was gripped.
  band->anchor = transform.ToLocal({place, transform.Position().z});
  band->target = place;
  band->maxForce = 100;
}

void Pulled::OnFrame() {
  if (auto* finger = FindPressing(object)) band->target = Camera::Main()->ScreenToWorld(finger->position);
}

void Pulled::OnPointerReleased() {
  // Another finger may still be pressing; the band then stays.
  if (!FindPressing(object)) Destroy(band);
}

}
