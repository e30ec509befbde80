#include "extensions/characters/carried.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"
#include "tests/props/pole.h"

namespace Tillory::Test {

// The lift between the showroom's rooms Screen and Workshop, with somebody and a ball in it.
class LiftRide : public Showroom {
 protected:
  LiftRide() {
    Go("Lift");
    PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(14, 0.9f), "CH_Guest");
    Put("toys/ball", At(13, 0.9f), "Luggage");
    Wait(0.5f);
    Carry("CH_Guest", Position("Lift") + Vector2{-0.7f, 0.4f});
    Carry("Luggage", Position("Lift") + Vector2{0.7f, 0.4f});
    Wait(1);
    ExpectAboard("Screen");
  }

  // Both stand on its floor, and can be taken from there.
  void ExpectAboard(const char* room) {
    for (auto who : {"CH_Guest", "Luggage"}) {
      EXPECT_TRUE(IsIn(who, "Lift")) << who;
      EXPECT_TRUE(IsIn(who, room)) << who;
      EXPECT_NEAR(Get<TYPhysics>(who).Bottom(), Position("Lift").y + 0.24f, 0.05f) << who;
      EXPECT_FALSE(Get<TYPhysics>(who).Kinematic()) << who;
    }
    EXPECT_TRUE(Get<Collider>("Lift/Floor").IsEnabled());
    EXPECT_TRUE(Person("CH_Guest").addToMenu);
    EXPECT_NEAR(Position("Lift").y, 2.2f, 0.01f);
  }
};

TEST_F(LiftRide, TakesAllThatStandsInItAndTheCameraThereAndBack) {
  for (auto room : {"Workshop", "Screen"}) {
    Tap("Lift/Knob");
    Wait(4);
    EXPECT_EQ(Room(), room);
    ExpectAboard(room);
  }
  Carry("Luggage", At(10, 0.9f));
  EXPECT_FALSE(IsIn("Luggage", "Lift"));
}

TEST_F(LiftRide, WhoStillFallsAsItLeavesStandsOnItsFloor) {
  Carry("CH_Guest", Position("Lift") + Vector2{-0.7f, 2.5f});
  Tap("Lift/Knob");
  Wait(0.7f);
  ASSERT_TRUE(IsIn("CH_Guest", "Lift"));
  EXPECT_NEAR(Get<TYPhysics>("CH_Guest").Bottom(), Position("Lift").y + 0.24f, 0.05f);
  Wait(3.5f);
  ExpectAboard("Workshop");
}

TEST_F(LiftRide, GoesOnWithoutTheCameraWhenThatHasGoneHome) {
  Tap("Lift/Knob");
  Wait(0.5f);
  TYCameraManager::Instance()->GoToRoom("MainMenu", 0.5f);
  Wait(2);
  EXPECT_FALSE(Person("CH_Guest").IsInMenu()) << "on the way";
  Wait(3);
  EXPECT_EQ(Room(), "MainMenu");
  EXPECT_TRUE(Person("CH_Guest").IsInMenu()) << "like everybody else";
  Go("Workshop");
  Go("Lift");
  Wait(1);
  ExpectAboard("Workshop");
}

TEST_F(LiftRide, ASaveOnTheWayFindsItInOneOfTheRooms) {
  for (auto [seconds, room] : {std::pair{0.7f, "Screen"}, {2.2f, "Workshop"}}) {
    SCOPED_TRACE(room);
    Tap("Lift/Knob");
    Wait(seconds);
    Pause();
    Go("Lift");
    Wait(1);
    ExpectAboard(room);
    Tap("Lift/Knob");
    Wait(room == std::string_view("Screen") ? 0.7f : 2.2f);
    Restart();
    Go("Lift");
    Wait(1);
    ExpectAboard("Screen");
  }
}

TEST_F(LiftRide, WhoSitsInWhatFliesRidesOnAfterASaveThatKnowsNothingOfIt) {
  auto& guest = Person("CH_Guest");
  auto& toy = Get<TYDraggableObject>("CH_Guest");
  std::optional<Extensions::Carried> seat(toy), second(toy);
  seat.reset();
  TYSharing::Instance().Save();
  EXPECT_FALSE(guest.addToMenu);
  second.reset();
  EXPECT_TRUE(guest.addToMenu);
  seat.emplace(toy);
  TYSharing::Instance().Save();
  Crash();
  EXPECT_TRUE(Person("CH_Guest").addToMenu);
}

// Doors that shut by themselves do so while the child is elsewhere, too.
TEST_F(LiftRide, WhoWaitsInAClosedLiftCanBeParkedAndDoesNotFallThroughIt) {
  for (auto [closesUnseen, opensUnseen] : {std::pair{false, false}, {true, false}, {false, true}, {true, true}}) {
    SCOPED_TRACE(Text(closesUnseen, opensUnseen));
    Extensions::CarryingFloor floor;
    if (!closesUnseen) floor.Close(Thing("Lift"));
    LookAway();
    EXPECT_TRUE(Person("CH_Guest").IsInMenu());
    if (closesUnseen) floor.Close(Thing("Lift"));
    if (opensUnseen) floor.Open();
    Go("Screen");
    Go("Lift");
    Wait(2);
    for (auto who : {"CH_Guest", "Luggage"}) EXPECT_TRUE(IsIn(who, "Lift")) << who;
    EXPECT_EQ(Get<Collider>("Lift/Floor").IsEnabled(), opensUnseen);
    floor.Open();
    Wait(1);
    ExpectAboard("Screen");
  }
}

TEST_F(LiftRide, WhoIsTakenOffOnTheWayIsLeftAlone) {
  Tap("Lift/Knob");
  Wait(0.2f);
  Carry("CH_Guest", At(10, 0.9f));
  Wait(5);
  EXPECT_TRUE(IsIn("Luggage", "Workshop"));
  Go("Screen");
  Go("CH_Guest");
  EXPECT_TRUE(IsIn("CH_Guest", "Screen"));
  EXPECT_TRUE(Person("CH_Guest").addToMenu);
}

class PoleSlide : public Showroom {
 protected:
  PoleSlide() {
    Go("Workshop");
    workshop = At(0, 0);
  }
  void PutPole() {
    if (auto old = SceneObject::Find("Pole")) DestroyNow(old);
    auto& pole = Put("stand", At(2, 4), "Pole").AddComponent<Pole>();
    pole.from = "Screen", pole.to = "Workshop";
    pole.foot = At(2, 1), pole.top = workshop + Vector2{2, 8}, pole.ground = workshop + Vector2{2, 1};
    WaitFrames(2);
  }

  Vector2 workshop;
};

TEST_F(PoleSlide, WhoSlidesDownStandsInOneOfTheRoomsWhateverHappens) {
  struct Case {
    const char* name;
    float seconds;
    std::function<void()> happens;
    const char *camera, *room;
  } cases[] = {
      {"nothing", 1, [] {}, "Workshop", "Workshop"},
      {"a pause on the first half", 0.5f, [&] { Pause(); }, "Screen", "Screen"},
      {"a pause on the second half", 1.5f, [&] { Pause(); }, "Workshop", "Workshop"},
      {"a restart on the first half", 0.5f, [&] { Restart(); }, "Screen", "Screen"},
      {"a restart on the second half", 1.5f, [&] { Restart(); }, "Workshop", "Workshop"},
      {"the home button", 0.5f, [&] { PressBack(); }, "MainMenu", "Workshop"},
      {"a hand", 0.3f, [&] { Carry("CH_Guest", At(-2, 0.9f)); }, "Screen", "Screen"},
  };
  for (auto& [name, seconds, happens, camera, room] : cases) {
    SCOPED_TRACE(name);
    Go("Screen");
    PutPole();
    PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-3, 0.9f), "CH_Guest");
    Carry("CH_Guest", "Pole");
    Wait(seconds);
    happens();
    Wait(3);
    EXPECT_EQ(Room(), camera);
    Go(room);
    Go("CH_Guest");
    Wait(1);
    EXPECT_TRUE(IsIn("CH_Guest", room));
    EXPECT_LT(Position("CH_Guest").y, 1.6f);
    EXPECT_TRUE(Person("CH_Guest").addToMenu);
    EXPECT_FALSE(Get<TYDraggableObject>("CH_Guest").HoldingSocket());
    DestroyNow(&Thing("CH_Guest"));
  }
}

}
