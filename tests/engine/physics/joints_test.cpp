/*
 * Steps small scenes of bodies through time and checks where hinge, distance and target joints
 * hold them. The fixture swaps in a scene of its own for the length of a test. Make puts a body
 * into it, Hang ties that body to another one or, with a null partner, to the world, and Step
 * advances the clock and runs the simulation. Settings made after Hang are thus in place before
 * the first step sees the joint. Results are read back as world points through At and compared by
 * IsAt.
 */
#include <gtest/gtest.h>

#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/step.h"
#include "tests/props/physics_props.h"

namespace Tillory::Test {

class Joints : public testing::Test {
 protected:
  Joints() { Scene::SetCurrent(&scene); }
  ~Joints() override { Scene::SetCurrent(before); }

  // `at` is a place in the world, even under a parent: an arm made at {0.5, 9} below a figure at
  // {0, 10} gets the local place {0.5, -1}.
  RigidBody& Make(const char* name, Vector2 at, SceneObject* parent = nullptr) {
    SceneObject& made = SceneObject::Create(name, parent ? &parent->transform : nullptr);
    made.transform.SetPosition({at, 5});
    return made.AddComponent<RigidBody>();
  }
  // Sets just the partner and the anchor on the body's own side. A test that wants to choose the
  // other anchor or the length itself has to switch off the automatic ones before it steps.
  template <class T>
  T& Hang(RigidBody& body, RigidBody* from, Vector2 anchor = {}) {
    auto& joint = body.object.AddComponent<T>();
    joint.connectedBody = from;
    joint.anchor = anchor;
    return joint;
  }
  static void Step(int steps = 1) {
    for (int i = 0; i < steps; ++i) {
      Clock::Advance(0.020000001);  // one step each, however many went before
      StepPhysics();
    }
  }
  static Vector2 At(const RigidBody& body, Vector2 point = {}) { return body.transform.ToWorld(point); }

 private:
  // The order of these two matters: the scene that was current is noted before the constructor
  // makes the new one current. The destructor puts it back while `scene` still exists, so the
  // current scene isn't left pointing at a destroyed one.
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

// A distance that is NaN compares as false and so counts as a failure, which catches a simulation
// that has blown up.
static testing::AssertionResult IsAt(Vector2 place, Vector2 expected, float within = 0.01f) {
  if (Distance(place, expected) < within) return testing::AssertionSuccess();
  return testing::AssertionFailure() << "it is at " << place.x << " " << place.y;
}

TEST_F(Joints, LimbsHangFromAFigureInTheHand) {
  RigidBody& figure = Make("Figure", {0, 10});
  RigidBody& arm = Make("Arm", {0.5f, 9}, &figure.object);
  RigidBody& glove = Make("Glove", {0.5f, 8}, &arm.object);
  arm.SetAngularDrag(3);
  Hang<HingeJoint>(arm, &figure, {0, 0.5f});
  Hang<HingeJoint>(glove, &arm, {0, 0.5f});
  glove.AddForce({3, 0}, ForceMode::Impulse);
  figure.SetType(BodyType::Kinematic);
  // Both hinges are checked from either side. The arm's anchor starts at {0.5, 9.5} in the world,
  // which is {0.5, -0.5} seen from the figure; the glove's starts at {0.5, 8.5}, which is {0,
  // -0.5} seen from the arm.
  auto areJoined = [&] {
    return IsAt(At(arm, {0, 0.5f}), At(figure, {0.5f, -0.5f})) && IsAt(At(glove, {0, 0.5f}), At(arm, {0, -0.5f}));
  };
  // Going into the hand and out of it again are both covered. Each round moves the figure 5 to the
  // right, and 5 up and down again, so it ends at height 10 and the fall below is measured from
  // there.
  for (bool isHeld : {false, true, false}) {
    figure.SetSimulated(!isHeld);
    for (int i = 0; i < 50; ++i) {
      figure.transform.SetPosition(figure.transform.Position() + Vector3{0.1f, i < 25 ? 0.2f : -0.2f});
      Step();
      ASSERT_TRUE(areJoined()) << isHeld << " " << i;
    }
  }
  figure.SetType(BodyType::Dynamic);
  Step(20);
  EXPECT_LT(figure.transform.Position().y, 9.5f);
  EXPECT_TRUE(areJoined()) << "all fall together";
}

// A negative speed turns its own body counter-clockwise; so does the lower limit.
TEST_F(Joints, HingesAreDrivenAndLimited) {
  // Bit 0 of i mirrors the parent, and from 2 on the hinge has a kinematic partner instead of the
  // world. Angles are read locally, so the same numbers hold for a mirrored arm.
  for (int i = 0; i < 4; ++i) {
    bool isMirrored = i & 1;
    SCOPED_TRACE(i);
    RigidBody* other = i < 2 ? nullptr : &Make("Other", {i * 9.f, 0});
    if (other) other->SetType(BodyType::Kinematic);
    SceneObject& side = SceneObject::Create("Side");
    side.transform.SetLocalScale({isMirrored ? -1.f : 1.f, 1, 1});
    RigidBody& arm = Make("Arm", {i * 9.f, 0}, &side);
    arm.SetGravityScale(0);
    auto& hinge = Hang<HingeJoint>(arm, other, {0.2f, 0.3f});
    hinge.useMotor = true;
    hinge.motor.motorSpeed = -90;
    // 50 steps of 0.02 s are one second, so a speed of -90 gives an angle of +90. The next 100
    // steps would lead to 270, but the lower limit of -170 stops the arm at +170.
    Step(50);
    EXPECT_NEAR(arm.transform.LocalAngle(), 90, 0.5f);
    hinge.useLimits = true;
    hinge.limits = {-170, 40};
    Step(100);
    EXPECT_NEAR(arm.transform.LocalAngle(), 170, 1.5f);
    // A wave moves a limit in each frame; here past the place where angles are counted anew.
    for (int step = 0; step < 60; ++step) {
      // The limit moves 1 degree a step and the motor can do 1.8, so the arm keeps up and ends at
      // 230.
      hinge.limits.min -= 1;
      Step();
    }
    EXPECT_NEAR(arm.transform.LocalAngle(), 230, 1.5f);
    arm.transform.SetLocalAngle(175);
    hinge.limits.min = -180;
    Step(50);
    EXPECT_NEAR(arm.transform.LocalAngle(), 180, 2.5f) << "what is put somewhere doesn't turn right round";
    // Now it turns the other way until the upper limit of 40 stops it at -40, which reads as 320.
    hinge.motor.motorSpeed = 360;
    Step(100);
    EXPECT_NEAR(arm.transform.LocalAngle(), 320, 1.5f);
    EXPECT_TRUE(IsAt(At(arm, {0.2f, 0.3f}), {i * 9.f + (isMirrored ? -0.2f : 0.2f), 0.3f}, 0.02f));
  }
}

TEST_F(Joints, RodsAndStringsKeepTheirLength) {
  struct {
    float distance;
    bool isString;
    float from, to;  // below the nail
  } cases[] = {{2, false, 1, 2}, {2, true, 1, 2}, {0, true, 1, 0}, {0, false, 0.5f, 0}};
  for (auto& each : cases) {
    RigidBody& lamp = Make("Lamp", {0, -each.from});
    lamp.SetDrag(2);
    auto& joint = Hang<DistanceJoint>(lamp, nullptr);
    joint.autoConfigureConnectedAnchor = joint.autoConfigureDistance = false;
    joint.distance = each.distance;
    joint.maxDistanceOnly = each.isString;
    Step();
    // Just the string of length 2 may still be where it began: the rod has pushed its lamp from 1
    // to 2 within one step, and those of length 0 have drawn theirs in.
    EXPECT_EQ(each.isString && each.distance > 0, IsAt(At(lamp), {0, -each.from})) << "a string is slack";
    Step(300);
    EXPECT_TRUE(IsAt(At(lamp), {0, -each.to}, 0.02f));
    EXPECT_FALSE(lamp.IsAwake());
    lamp.AddForce({0, 9}, ForceMode::Impulse);
    Step(10);
    // The push goes straight up towards the nail. A rod withstands it, and so does a string
    // without length, but a string of length 2 goes slack and lets the lamp rise.
    EXPECT_EQ(At(lamp).y > -each.to + 0.1f, each.isString && each.distance > 0);
  }
  RigidBody& found = Make("Found", {3, 4});
  auto& joint = Hang<DistanceJoint>(found, &Make("Nail", {0, 0}));
  joint.connectedBody->SetType(BodyType::Static);
  joint.autoConfigureConnectedAnchor = false;
  // The distance is left automatic here and is worked out in the first step: from {3, 4} to the
  // nail's origin it is 5.
  Step();
  EXPECT_FLOAT_EQ(joint.distance, 5);
}

// A garden hose: links without colliders that begin in one place.
TEST_F(Joints, ChainsHangAndSettleAndWakeWithTheirEnds) {
  RigidBody& tap = Make("Tap", {});
  tap.SetType(BodyType::Kinematic);
  std::vector<RigidBody*> links{&tap};
  for (int i = 0; i < 12; ++i) {
    RigidBody& link = Make("Link", {});
    link.SetDrag(1);
    auto& joint = Hang<DistanceJoint>(link, links.back());
    joint.autoConfigureConnectedAnchor = joint.autoConfigureDistance = false;
    // The first link is pinned to the tap by a string without length. The others have a rod of 0.3
    // to a point 0.3 above the link before, so all rods have their right length although all links
    // start in one place.
    joint.distance = i == 0 ? 0 : 0.3f;
    joint.maxDistanceOnly = i == 0;
    joint.connectedAnchor = {0, i == 0 ? 0 : 0.3f};
    links.push_back(&link);
  }
  RigidBody& end = *links.back();
  auto isWhole = [&] {
    // Starts at 2, as links[0] is the tap and links[1] hangs from it in another way. The length of
    // a rod is passed as an x so that IsAt can compare it.
    for (size_t i = 2; i < links.size(); ++i) {
      auto result = IsAt({Distance(At(*links[i]), At(*links[i - 1], {0, 0.3f})), 0}, {0.3f, 0}, 0.05f);
      if (!result) return result << " for link " << i;
    }
    return IsAt(At(*links[1]), At(tap), 0.02f);
  };
  end.AddForce({1, 0}, ForceMode::Impulse);
  Step(1500);
  EXPECT_TRUE(isWhole());
  EXPECT_FALSE(end.IsAwake());
  float hangs = At(end).y;

  auto& pull = Hang<TargetJoint>(end, nullptr);
  for (int i = 0; i < 50; ++i) {
    pull.target = {i * 0.02f, hangs + i * 0.02f};
    Step();
  }
  EXPECT_TRUE(isWhole());
  EXPECT_TRUE(IsAt(At(end), pull.target, 0.3f));
  DestroyNow(&pull);
  Step(1000);
  EXPECT_FALSE(end.IsAwake());
  // The chain is asleep, and only its kinematic end is moved. It has to wake through the joints,
  // link by link, for the far end to arrive 3 higher.
  tap.transform.SetPosition({0, 3, 5});
  Step(1000);
  EXPECT_NEAR(At(end).y, hangs + 3, 0.1f);
  EXPECT_TRUE(isWhole());
}

TEST_F(Joints, WhatSwingsGoesOn) {
  // The pivot is at the origin for every length, and each swing is let go at x = 1. After 20 s
  // without angular drag it must still come back beyond 0.7, so a solver that eats up energy
  // fails.
  for (float length = 0.5f; length < 9; length += 0.5f) {
    RigidBody& swing = Make("Swing", {1, -length});
    swing.SetAngularDrag(0);
    Hang<HingeJoint>(swing, nullptr, {-1, length});
    Step(1000);
    float most = -1;
    for (int i = 0; i < 300; ++i) {
      Step();
      most = std::max(most, At(swing).x);
    }
    EXPECT_GT(most, 0.7f) << length;
  }
}

TEST_F(Joints, TargetsPullByTheirStrength) {
  RigidBody& boat = Make("Boat", {5, 1});
  boat.transform.SetAngle(90);
  boat.SetAngularDrag(3);
  auto& pull = Hang<TargetJoint>(boat, nullptr, {0.5f, 0});
  // No target is set yet, so the joint holds its anchor where it found it: turned by 90 degrees,
  // {0.5, 0} on a boat at {5, 1} is {5, 1.5}.
  Step(100);
  EXPECT_TRUE(IsAt(At(boat, {0.5f, 0}), {5, 1.5f}, 0.05f)) << "where it was";
  pull.target = {3, 2};
  Step(800);
  EXPECT_TRUE(IsAt(At(boat, {0.5f, 0}), {3, 2}, 0.05f));
  EXPECT_FALSE(boat.IsAwake());
  // The boat sleeps at this point, so the weaker pull must also wake it, or it would stay up.
  pull.maxForce = 5;
  Step(50);
  EXPECT_LT(At(boat).y, 0) << "half its weight";
}

TEST_F(Joints, BreakWhenTheyHoldTooMuch) {
  struct {
    float mass, force, torque;
    bool holds;
  } cases[] = {{1, INFINITY, INFINITY, true}, {1, 15, INFINITY, true}, {2, 15, INFINITY, false}, {1, 15, 5, false}};
  for (auto& each : cases) {
    RigidBody& swing = Make("Swing", {1, 0});
    auto& ear = swing.object.AddComponent<JointEar>();
    swing.SetMass(each.mass);
    auto& joint = Hang<HingeJoint>(swing, nullptr, {-1, 0});
    joint.useLimits = true;  // it can't turn
    joint.breakForce = each.force;
    joint.breakTorque = each.torque;
    Step(100);
    EXPECT_EQ(swing.GetComponent<Joint>() != nullptr, each.holds);
    EXPECT_EQ(ear.broken, each.holds ? 0 : 1);
    EXPECT_EQ(At(swing).y > -0.1f, each.holds);
  }
}

TEST_F(Joints, TheJoinedPushEachOtherOnlyIfAsked) {
  RigidBody& post = Make("Post", {0, 0});
  post.SetType(BodyType::Static);
  post.object.AddComponent<BoxCollider>().SetSize({1, 4});
  // The flag reaches from 0.3 to 1.3 and the post to 0.5, so they overlap by 0.2 and would be
  // pushed apart if they met. The hinge sits straight above the flag's centre, so its weight
  // doesn't turn it.
  RigidBody& flag = Make("Flag", {0.8f, 0});
  flag.object.AddComponent<BoxCollider>().SetSize({1, 1});
  flag.SetAngularDrag(5);
  auto& joint = Hang<HingeJoint>(flag, &post, {0, 0.3f});
  Step(50);
  EXPECT_FALSE(flag.IsTouching());
  EXPECT_TRUE(IsAt(At(flag), {0.8f, 0}));
  joint.enableCollision = true;
  joint.enableCollision = true;
  Step(5);
  EXPECT_TRUE(flag.IsTouching());
}

// Whatever is odd about a joint, its body goes on as if there was none.
TEST_F(Joints, LetGoOfWhatIsNotThere) {
  struct {
    const char* what;
    void (*take)(HingeJoint& joint);
  } cases[] = {{"off", [](HingeJoint& joint) { joint.SetEnabled(false); }},
               {"destroyed", [](HingeJoint& joint) { DestroyNow(&joint); }},
               {"its partner is gone", [](HingeJoint& joint) { DestroyNow(&joint.connectedBody->object); }},
               {"to itself", [](HingeJoint& joint) { joint.connectedBody = joint.GetComponent<RigidBody>(); }},
               {"no number", [](HingeJoint& joint) { joint.connectedAnchor.x = NAN; }}};
  for (auto& each : cases) {
    // The joint is spoilt once before any step has seen it and once after 200 steps, when the
    // simulation already holds it and the resting lamp has to start falling again.
    for (bool isKnown : {false, true}) {
      SCOPED_TRACE(each.what);
      RigidBody& lamp = Make("Lamp", {0, 0});
      RigidBody& hook = Make("Hook", {0, 0});
      hook.SetType(BodyType::Static);
      auto& joint = Hang<HingeJoint>(lamp, &hook);
      joint.autoConfigureConnectedAnchor = false;
      if (isKnown) Step(200);
      EXPECT_EQ(At(lamp).y, 0);
      each.take(joint);
      Step(50);
      EXPECT_LT(At(lamp).y, -4);
    }
  }
  // A joint on an object without a body has nothing to hold; the steps that follow must simply get
  // past it.
  SceneObject::Create("Nobody").AddComponent<HingeJoint>();
  RigidBody& small = Make("Small", {0, 0});
  Hang<HingeJoint>(small, nullptr);
  Step();
  // A scale of zero leaves the body without any extent for one step. Once the scale is back, the
  // hinge must hold it at the same place as before.
  small.transform.SetLocalScale({});
  Step();
  small.transform.SetLocalScale({1, 1, 1});
  Step(50);
  EXPECT_TRUE(IsAt(At(small), {}));
}

}
