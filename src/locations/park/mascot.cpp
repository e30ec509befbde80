/*
 * Lets a figure with jointed limbs wave an arm when something is carried into the socket of that
 * side, and idle otherwise. A socket event leads to StartWave, which notes the joint limits and
 * starts PlayWave; that routine raises the limits frame by frame, swings forearm and glove, lowers
 * the limits and calls EndWave. The handle in each side's waving field marks a wave under way: it
 * blocks a second one on that side and holds back the idle state. The two sides are independent,
 * so both arms may wave at once.
 */
#include "locations/park/mascot.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

void TYCFrosk1Mascot::OnStarted() {
  if (!animations.animator) animations.animator = GetComponentBelow<Animator>(true);
  // Each side works on copies taken here; later changes to components or interactions don't reach
  // it.
  left.arm = components.arm_left, left.wave = interactions.wave_left;
  right.arm = components.arm_right, right.wave = interactions.wave_right;
  if (left.wave.socket)
    left.wave.socket->OnDraggableEnterOverMe.Add(*this, &TYCFrosk1Mascot::Wave_Left_Socket_OnDraggableEnterOverMe);
  if (right.wave.socket)
    right.wave.socket->OnDraggableEnterOverMe.Add(*this, &TYCFrosk1Mascot::Wave_Right_Socket_OnDraggableEnterOverMe);
}

// ---- Idling

void TYCFrosk1Mascot::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  Play(animations.stopStateName);
}
void TYCFrosk1Mascot::OnGroundDroped(TYDraggableObject& sender, const Contact& contact) {
  TYInteractive::OnGroundDroped(sender, contact);
  SetIdle();
}
void TYCFrosk1Mascot::OnGroundPlaced(TYDraggableObject& sender, Collider& collider) {
  TYInteractive::OnGroundPlaced(sender, collider);
  SetIdle();
}

void TYCFrosk1Mascot::SetIdle() {
  if (!left.waving && !right.waving) Play(animations.idleStateName);
}

void TYCFrosk1Mascot::Play(const std::string& state) {
  if (animations.animator) animations.animator->Play(state);
}

// ---- Waving

void TYCFrosk1Mascot::StartWave(Side& side) {
  auto& arm = side.arm;
  // At speed 0 the limits would never move, and the raising loop in PlayWave wouldn't end. A
  // negative speed counts as 0.
  if (side.waving || !Needs(arm.upper, "an arm") || !Needs(arm.lower, "a forearm") || !Needs(arm.glove, "a glove") ||
      !Needs(std::max(side.wave.armUpSpeed, 0.f), "armUpSpeed"))
    return;
  Play(animations.stopStateName);
  // Read before the routine moves any limit, as EndWave puts exactly these back.
  side.upper = arm.upper->limits;
  side.lower = arm.lower->limits;
  side.glove = arm.glove->limits;
  side.waving = StartRoutine(PlayWave(&side == &left));
}

// One step of the limit that lifts an arm: the lower one, or the upper one of the arm that turns the other way.
static bool Step(HingeJoint& joint, float up, float goal, float step) {
  float& limit = up > 0 ? joint.limits.min : joint.limits.max;
  float left = goal - limit;
  // The last step lands on the goal itself, so that the comparison below can end the loop: from -3
  // to 0 in steps of 2 it goes to -1, then to 0.
  limit = std::abs(left) <= step ? goal : limit + std::copysign(step, left);
  return limit != goal;
}

Routine TYCFrosk1Mascot::PlayWave(bool isLeft) {
  Side& side = isLeft ? left : right;
  auto& [arm, wave, up, upper, lower, glove, waving] = side;
  arm.glove->useMotor = false;
  auto lift = [&](float upperGoal, float lowerGoal) {
    // Kept in a variable so that both joints are stepped in every frame. The upper arm goes to
    // level and the forearm 50 degrees beyond, which is -50 on the right.
    bool isUpperOnItsWay = Step(*arm.upper, up, upperGoal, wave.armUpSpeed);
    return Step(*arm.lower, up, lowerGoal, wave.armUpSpeed) || isUpperOnItsWay;
  };
  while (lift(0, 50 * up)) co_await NextFrame();

  arm.glove->limits = {wave.gloveLimits.x, wave.gloveLimits.y};
  // Taken once the arm is up, since the swings are offsets from here: at 50, a rotation of 20
  // leads to 70.
  float forearm = arm.lower->transform.LocalAngle();
  for (double end = Clock::Now() + wave.waveDuration; Clock::Now() < end;) {
    co_await Swing(side, forearm + wave.lowerArmRotations.y, wave.gloveLimits.y);
    co_await Swing(side, forearm + wave.lowerArmRotations.x, wave.gloveLimits.x);
  }
  arm.glove->limits = glove;

  while (lift(up > 0 ? upper.min : upper.max, up > 0 ? lower.min : lower.max)) co_await NextFrame();
  // Has to come before SetIdle, which does nothing while a side is still marked as waving.
  EndWave(side);
  SetIdle();
}

Motion TYCFrosk1Mascot::Swing(const Side& side, float forearm, float glove) {
  Ref lower = side.arm.lower->transform, hand = side.arm.glove->transform;
  float lowerFrom = lower->LocalAngle(), handFrom = hand->LocalAngle();
  return Over(lower, side.wave.handRotateDuration, [=](float share) {
    lower->SetLocalAngle(LerpAngle(lowerFrom, forearm, share));
    if (hand) hand->SetLocalAngle(LerpAngle(handFrom, glove, share));
  });
}

void TYCFrosk1Mascot::EndWave(Side& side) {
  side.arm.upper->limits = side.upper;
  side.arm.lower->limits = side.lower;
  side.arm.glove->limits = side.glove;
  side.arm.glove->useMotor = true;
  side.waving = {};
}

// Or an arm would stay up for good.
void TYCFrosk1Mascot::OnBeforeSave() {
  for (auto* side : {&left, &right}) {
    if (!side->waving) continue;
    // Stopped first, or the routine could move the limits again after they are put back.
    StopRoutine(side->waving);
    EndWave(*side);
  }
  SetIdle();
}

// ---- TYCFrosk1MaskotWave

void TYCFrosk1MaskotWave::OnContactBegan(const Contact& contact) {
  if (contact.otherObject) TYCDebugLogDisplayer::OwnPrinter(contact.otherObject->name);
}
void TYCFrosk1MaskotWave::OnTriggerBegan(Collider& other) { TYCDebugLogDisplayer::OwnPrinter(other.object.name); }

}
