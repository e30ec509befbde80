#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/characters/carried.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"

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

TEST_F(LiftRide, GoesOnWithoutTheCameraWhenThatHasGoneHome) {
  Tap("Lift/Knob");
  Wait(0.5f);
  TYCameraManager::Instance->GoToRoom("MainMenu", 0.5f);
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

}
