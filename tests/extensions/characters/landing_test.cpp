/*
 * Lets toys and people go over somebody, over a large toy, beside others or at a wall, and then
 * checks that they can still be found by touch or have stayed where they were put. Each test fills
 * a bare room with PutPerson and Add, moves things with Carry and gives them time with Wait before
 * it measures. LiesInSight is the shared check: it asks the camera manager what a touch at the
 * toy's middle would hit.
 */
#include "core/rooms/camera_manager.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/bare_room.h"
#include "tests/fixtures/sight.h"

namespace Tillory::Test {

// What is let go over somebody.
class LandingNearPeople : public BareRoom {
 protected:
  // Its middle shows, and a finger finds it there.
  testing::AssertionResult LiesInSight(const Which& toy) {
    // A toy that fails IsLoose is reported with that failure, and the camera is asked just for
    // toys that passed.
    auto result = IsLoose(toy);
    if (!result) return result;
    Vector2 middle = Toy(toy).Physics()->DraggableCollider()->Bounds().center;
    auto front = TYCameraManager::Instance()->GetObjectAtPosition(middle).As<Component>();
    if (front && front == Ref<Component>(Toy(toy))) return testing::AssertionSuccess();
    return testing::AssertionFailure() << front->object.name << " covers it";
  }
};

TEST_F(LandingNearPeople, WhatIsLetGoOverSomebodyLandsInSight) {
  // Three depths times four heights make twelve landings, some on her clothes and some beside or
  // below them.
  for (float depth : {0.4f, 0.8f, 1.2f}) {
    PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(12, depth), "Ann");
    Add("clothes/glasses", 15, "Spectacles");
    Add("clothes/hat", 16, "Bonnet");
    Add("toys/block-star", 18, "Visitor");
    Carry("Spectacles", Person("Ann").socketData.glasses);
    Carry("Bonnet", Person("Ann").socketData.hat);
    for (float height : {5.5f, 3.4f, 2.6f, 1.5f}) {
      SCOPED_TRACE(Text(depth, " ", height));
      Carry("Visitor", At(12, height));
      Wait(2);
      EXPECT_TRUE(LiesInSight("Visitor"));
    }
    // The next depth adds an Ann and a Visitor again, and a lookup by name must not meet the old
    // ones.
    for (auto* name : {"Ann", "Visitor"}) DestroyNow(&Thing(name));
  }
}

// A basket, and clothes on a rail over it: whoever fell behind the basket would be gone.
TEST_F(LandingNearPeople, WhatFallsBehindALargeToyLandsBeforeIt) {
  Add("playthings/big-teddy", 12, "Giant").transform.SetPosition(At(12, 0.6f));
  Thing("Giant").transform.SetLocalScale({2, 2, 1});
  Add("toys/block-star", 18, "Visitor");
  for (float height : {6.5f, 1.5f}) {
    SCOPED_TRACE(height);
    Carry("Visitor", At(12, height));
    Wait(2);
    EXPECT_TRUE(LiesInSight("Visitor"));
  }
}

// Their pictures touch, and the lower one doesn't hide the other.
TEST_F(LandingNearPeople, WhatIsPutDownBesideOthersStaysThere) {
  Add("toys/block-star", 12, "Low").transform.SetPosition(At(12, 0.6f));
  Add("toys/block-star", 16, "High");
  // High is let go 0.8 beside and 0.6 above Low. With 0.1 of tolerance it may neither fall to the
  // floor nor be pushed aside.
  Carry("High", At(12.8f, 1.2f));
  Wait(2);
  EXPECT_LT(Distance(Position("High"), At(12.8f, 1.2f)), 0.1f);
}

// It is as large as she is.
TEST_F(LandingNearPeople, ARucksackThatABabyRefusesLeavesHerInSight) {
  PutPerson(CharacterBodyType::Baby, CharacterGender::Female, At(12, 0.8f), "Tiny");
  Add("clothes/rucksack", 17, "Rucksack");
  Carry("Rucksack", At(12, 1.4f));
  Wait(2);
  EXPECT_TRUE(LiesInSight("Rucksack"));
  EXPECT_TRUE(CanTouch("Tiny"));
  EXPECT_GT(Sight::Of(Thing("Tiny")).share, 0.3f);
}

TEST_F(LandingNearPeople, ClothesThatComeOffLieSideBySide) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(14, 0.8f), "Ann");
  std::vector<float> places;
  for (auto* name : {"One", "Two", "Three", "Four"}) {
    Add("clothes/hat", 18, name);
    Carry(name, Person("Ann").socketData.hat);
    Wait(1);
  }
  // Each hat goes into the same slot and puts off the one before. Four is the last, so nothing
  // puts it off and it isn't checked.
  for (auto* name : {"One", "Two", "Three"}) {
    EXPECT_TRUE(LiesInSight(name));
    for (float other : places) EXPECT_GT(std::abs(Position(name).x - other), 0.5f);
    places.push_back(Position(name).x);
  }
}

// It reaches into the wall, and would push her aside at the next start.
TEST_F(LandingNearPeople, WhoStandsAtAWallStaysThereWithATeapotInHand) {
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(20, 0.8f), "Ann");
  Add("cooking/teapot", 18, "Teapot");
  Carry("Ann", At(25.6f, 3));
  Wait(2);
  Vector2 place = Position("Ann");
  // If she had been kept away from the wall, the rest would prove nothing.
  ASSERT_GT(place.x, At(25, 0).x);
  Carry("Teapot", Person("Ann").socketData.leftHand);
  ASSERT_TRUE(IsIn("Teapot", "Ann"));
  Restart();
  Wait(1);
  EXPECT_LT(Distance(Position("Ann"), place), 0.05f);
}

}
