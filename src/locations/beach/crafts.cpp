/*
 * Ties a body to the finger with a springy joint, and lets its speed decide each frame which
 * picture and sound it gets. Pressing makes the joint, dragging moves its target, and lifting or
 * crossing the right limit takes it away; after a release the body glides on with the speed it
 * has.
 */
#include "locations/beach/crafts.h"

#include "core/optional_parts.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"

namespace Tillory::Custom::Beach {

constexpr float movingSpeed = 0.5f, pushBack = 5;

void PulledCraft::OnStarted() {
  rightLimit = rRightLimit.GetTarget<Transform>();
  if (!Needs(rightLimit, "its right limit")) return;
  if (!Needs(Fill(thisRigidBody), "its body")) return;
  thisRigidBody->SetInterpolated(true);
}

// ---- The finger

void PulledCraft::OnPointerDown(Sender, Vector2 position) {
  if (!thisRigidBody) return;
  if (targetJoint) Destroy(targetJoint);  // of another finger
  targetJoint = object.AddComponent<TargetJoint>();
  targetJoint->SetDoNotSave(neverSaved);
  // It is held at the point that was touched, so its middle doesn't jump to the finger.
  targetJoint->anchor = transform.ToLocal({position, WorldPositionZ()});
  targetJoint->target = position;
  targetJoint->dampingRatio = 2;
  targetJoint->frequency = 5;
  isFadingOut = true;  // one that still glides sounds again
}

void PulledCraft::OnPointerDrag(Sender, Vector2 position) {
  if (targetJoint) targetJoint->target = position;
}

void PulledCraft::OnPointerUp(Sender, Vector2) {
  DestroyTargetJoint();
  HandleRelease();
}

// isFadingOut stays as it is, so one that glides on after release doesn't fade in again before it
// has slowed down or is pressed.
void PulledCraft::DestroyTargetJoint() {
  ac.FadeOut(1);
  if (auto joint = std::exchange(targetJoint, nullptr)) Destroy(joint);
}

// ---- On its way

void PulledCraft::OnFrame() {
  if (!thisRigidBody || !rightLimit) return;
  float speed = thisRigidBody->Velocity().x;
  if (std::abs(speed) > movingSpeed) {
    if (std::exchange(isFadingOut, false)) ac.FadeIn(0.5f);
    ChangeAnimation(true);
    dynamicAnimation->transform.SetLocalScale({speed > 0 ? 1.f : -1.f, 1, 1});
  } else if (std::abs(speed) < movingSpeed) {
    if (!std::exchange(isFadingOut, true)) ac.FadeOut(0.5f);
    ChangeAnimation(false);
  }
  if (WorldPositionX() <= rightLimit->Position().x) return;
  DestroyTargetJoint();
  thisRigidBody->SetVelocity({});
  // With the limit at 10 it lands on 9.9, so the next frame doesn't stop it again.
  SetWorldPositionX(rightLimit->Position().x - 0.1f);
  thisRigidBody->AddForce({-pushBack, 0}, ForceMode::Impulse);
}

void PulledCraft::ChangeAnimation(bool isMoving) {
  if (dynamicAnimation->IsActiveSelf() == isMoving) return;
  dynamicAnimation->SetActive(isMoving);
  ShowThing(staticAnimation, !isMoving);
}

}
