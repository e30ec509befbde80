#include "tests/props/physics_props.h"

#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"

namespace Tillory::Test {

void Pulled::OnStarted() { GetComponent<RigidBody>()->AddForce(push, ForceMode::Impulse); }

void Pulled::OnPointerPressed(Vector2 place) {
  band = object.AddComponent<TargetJoint>();
  band->anchor = transform.ToLocal({place, transform.Position().z});
  band->target = place;
  band->maxForce = 100;
}

void Pulled::OnFrame() {
  if (band) band->target = Camera::Main()->ScreenToWorld(Touches::Pointer());
}

void Pulled::OnPointerReleased() { Destroy(band); }

}
