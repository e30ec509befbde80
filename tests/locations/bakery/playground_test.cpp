#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/touches.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "locations/bakery/roaming_helicopter.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BakeryPlayground : public PlayedApp {
 protected:
  BakeryPlayground() : PlayedApp("bakery") { Go("Playground"); }

  static constexpr const char* toy = "ToyHelicopter";
  static constexpr const char* teen = "CH_PartyTeen";
  static Camera& View() { return TYCameraManager::Instance()->GameCamera(); }
  static bool HasRemote() {
    return static_cast<bool>(View().GetComponentBelow<Custom::Bakery::TYCRoamingHelicopterRemote>());
  }
  static bool IsOnPad() { return Distance(Position(toy), At(-4.7f, 5.8f)) < 0.01f; }
  bool Moves() {
    Vector2 before = Position(toy);
    WaitFrames(3);
    return Distance(Position(toy), before) > 0.01f;
  }
  void Push(const char* button, float seconds) {
    Touches::Down(7, View().WorldToScreen(Position(std::string("Camera/Remote/") + button)));
    Wait(seconds);
    Touches::Up(7);
    WaitFrames(1);
  }
  static bool IsDown(const char* who) {
    Vector2 foot = Thing("SlideAndPit/Top").transform.ToWorld({0.32f, -1.15f, 0});
    return Distance(Position(who), foot) < 0.01f;
  }
};

TEST_F(BakeryPlayground, TheHelicopterFliesToAndFroAsLongAsOneLooks) {
  EXPECT_TRUE(WaitUntil([&] { return Moves(); }, 31));
  EXPECT_TRUE(WaitUntil([&] { return !Moves(); }, 7));
  EXPECT_NEAR(Position(toy).x, At(-15.8f, 0).x, 0.01f);
  EXPECT_TRUE(WaitUntil([&] { return Moves(); }, 31));
  Wait(1);
  Go("Flat");
  Vector2 place = Position(toy);
  Wait(31);
  EXPECT_EQ(Position(toy), place) << "nobody looks";
  Go("Playground");
  EXPECT_TRUE(IsOnPad());

  EXPECT_TRUE(WaitUntil([&] { return Moves(); }, 40));
  Pause();  // the child comes back from the menu
  EXPECT_TRUE(IsOnPad());
}

TEST_F(BakeryPlayground, TheRemoteLeadsTheHelicopterAndTheCamera) {
  Tap(toy);
  ASSERT_TRUE(HasRemote());
  Vector2 start = Position(toy);
  Push("Left", 2);
  EXPECT_NEAR(start.x - Position(toy).x, 6, 0.5f);
  EXPECT_FALSE(Get<SpriteRenderer>(toy).flipX);
  Wait(1);
  EXPECT_FALSE(Moves());
  EXPECT_NEAR(View().transform.Position().x, Position(toy).x, 1);
  Push("Up", 3);
  EXPECT_NEAR(Position(toy).y, 8.6f, 0.2f) << "not out of the room";
  Push("Right", 1);
  EXPECT_TRUE(Get<SpriteRenderer>(toy).flipX);
  Wait(31);
  EXPECT_FALSE(Moves()) << "a flight that waited is off";

  Go("Flat");
  EXPECT_FALSE(HasRemote());
  Vector2 view = View().transform.Position();
  Wait(1);
  EXPECT_EQ(Vector2(View().transform.Position()), view) << "the camera stays with the child";
  Go("Playground");
  Tap(toy);
  EXPECT_TRUE(Moves());
}

TEST_F(BakeryPlayground, ASecondFingerSendsTheHelicopterOffWhileTheFirstOneSteers) {
  Tap(toy);
  Touches::Down(7, View().WorldToScreen(Position("Camera/Remote/Right")));
  Wait(0.5f);
  Tap(toy);
  EXPECT_FALSE(HasRemote());
  Vector2 place = Position(toy);
  Touches::Up(7);
  Wait(0.5f);
  EXPECT_LT(Position(toy).x, place.x - 0.3f) << "it flies to its pad";
  Tap(toy);
  EXPECT_TRUE(HasRemote());
  EXPECT_FALSE(Moves());
}

TEST_F(BakeryPlayground, ARestartLeavesHelicopterAndRemoteReady) {
  Tap(toy);
  Push("Left", 1);
  Pause();
  EXPECT_FALSE(HasRemote());
  Tap(toy);
  Tap(toy);
  EXPECT_TRUE(HasRemote());
  for (int start = 0; start < 2; ++start) {
    Restart();
    Wait(0.5f);
    EXPECT_TRUE(IsOnPad());
    EXPECT_FALSE(HasRemote());
    Tap(toy);
    EXPECT_TRUE(HasRemote());
    Push("Right", 1);
    EXPECT_FALSE(IsOnPad());
  }
}

TEST_F(BakeryPlayground, PeopleSlideIntoTheBallsAndStandUpThere) {
  Put("toys/duck", At(-8, 0.7f), "Held");
  Wait(0.1f);
  Carry("Held", teen);
  ASSERT_TRUE(IsIn("Held", teen));
  Carry(teen, "SlideAndPit/Top");
  EXPECT_FALSE(IsIn("Held", teen));
  Wait(0.7f);
  EXPECT_FALSE(IsDown(teen));
  EXPECT_TRUE(Person(teen).charState() == CharState::Sitting);
  Wait(1);
  EXPECT_TRUE(IsDown(teen));
  EXPECT_TRUE(Person(teen).charState() == CharState::Standing);
  EXPECT_TRUE(Heard("balls"));
  EXPECT_FALSE(Person(teen).socketData.leftHand->Collider()->IsEnabled());
  Tap(teen);
  WaitFrames(3);
  EXPECT_TRUE(IsDown(teen)) << "a tap doesn't lift them to the top";
  Sounds();

  Restart();
  Wait(0.2f);
  EXPECT_TRUE(IsDown(teen)) << "nobody slides again by themselves";
  EXPECT_NEAR(Person(teen).transform.Scale().x, 1, 0.001f);
  EXPECT_TRUE(Person(teen).charState() == CharState::Standing);
  EXPECT_FALSE(Heard("slide"));
  Carry(teen, At(-8, 0.7f));
  EXPECT_TRUE(Person(teen).socketData.leftHand->Collider()->IsEnabled());
}

TEST_F(BakeryPlayground, ASliderCanBeCaughtPushedOutAndSaved) {
  Carry(teen, "SlideAndPit/Top");
  Wait(0.5f);
  Carry(teen, At(-1, 0.7f));
  Sounds();
  Wait(2);
  EXPECT_NEAR(Position(teen).x, At(-1, 0).x, 0.1f);
  EXPECT_FALSE(Heard("balls"));

  Carry(teen, "SlideAndPit/Top");
  Wait(0.3f);
  Restart();
  Wait(0.2f);
  EXPECT_TRUE(IsDown(teen));
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(-1, 0.7f), "CH_Ann");
  Wait(0.2f);
  Carry("CH_Ann", "SlideAndPit/Top");
  Wait(2);
  EXPECT_TRUE(IsDown("CH_Ann"));
  EXPECT_FALSE(IsIn(teen, "SlideAndPit/Top"));
  EXPECT_TRUE(CanTouch(teen));
}

TEST_F(BakeryPlayground, ATapTurnsASandCakeToDust) {
  Tap("TapBucket");
  Wait(0.3f);
  Tap("TapBucket");
  Wait(2);
  Ref<SceneObject> cake = Thing("SAND SHAPE");
  Tap(*cake);
  EXPECT_TRUE(Heard("sand"));
  Wait(0.6f);
  EXPECT_FALSE(cake);
  EXPECT_TRUE(CanTouch("TapBucket"));
}

}
