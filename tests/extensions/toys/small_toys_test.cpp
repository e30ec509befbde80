#include "engine/drawing/camera.h"
#include "engine/effects/line_renderer.h"
#include "engine/input/touches.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/ball_with_toy.h"
#include "extensions/toys/fill_and_spawn.h"
#include "extensions/toys/small_props.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

using namespace Extensions;

class SmallToys : public BareRoom {
 protected:
  static CharacterSocketData& Slots(const Which& who) { return Person(who).socketData; }
  static float Tilt(const Which& thing) { return std::remainder(Thing(thing).transform.Angle(), 360.f); }
  static int CountNamed(std::string_view name) {
    return static_cast<int>(std::ranges::count_if(Scene::Current().FindAll<Transform>(),
                                                  [&](auto& each) { return each->object.name == name; }));
  }
};

TEST_F(SmallToys, OneTapFillsTheBucketAndTheNextTipsOutACake) {
  Add("sand/bucket", 15, "Pail");
  Tap("Pail");
  EXPECT_EQ(Get<TYEFillAndSpawn>("Pail").state, 2);
  Tap("Pail");
  Get<TYEFillAndSpawn>("Pail").Spawn();
  Wait(0.7f);
  Get<TYEFillAndSpawn>("Pail").AdvanceState();
  Wait(2);
  EXPECT_EQ(Get<TYEFillAndSpawn>("Pail").state, 0);
  EXPECT_EQ(CountNamed("SAND SHAPE"), 1);
  EXPECT_NEAR(Position("SAND SHAPE").x, At(15.95f, 0).x, 0.05f);
  EXPECT_TRUE(IsLoose("Pail"));
  Restart();
  EXPECT_EQ(CountNamed("SAND SHAPE"), 0);
}

TEST_F(SmallToys, ASaveDuringTheTipOutLeavesTheBucketFullAndTouchable) {
  Add("sand/bucket", 15, "Pail");
  Tap("Pail"), Tap("Pail");
  Wait(0.3f);
  Pause();
  EXPECT_LT(Distance(Position("Pail"), At(15, 1.3f)), 0.01f);
  EXPECT_TRUE(Thing("Pail/Sprites/Upright/Full").IsActive());
  EXPECT_TRUE(CanTouch("Pail"));
}

TEST_F(SmallToys, ACarDrivesToTheEndOfTheFloorOnlyWhenItIsSetDown) {
  Add("outing/racer", 15, "Racer");
  Carry("Racer", At(18, 4));
  Wait(2);
  EXPECT_NEAR(Position("Racer").x, At(18, 0).x, 0.2f);
  Carry("Racer", At(19, 0.8f));
  Wait(1);
  EXPECT_NEAR(Position("Racer").x, At(21, 0).x, 0.2f);
  Wait(4);
  EXPECT_NEAR(Position("Racer").x, At(25.2f, 0).x, 0.2f);
  Carry("Racer", At(19, 0.8f));
  Wait(0.5f);
  Restart();
  Wait(0.5f);
  EXPECT_FALSE(Thing("Racer/Sprites/Rolling1").IsActive() || Thing("Racer/Sprites/Rolling2").IsActive());
}

TEST_F(SmallToys, TheAirplaneLoopsAgainHoweverItsLoopEnded) {
  Add("outing/airplane", 23, "Plane");
  std::function<void()> endings[] = {[&] { Wait(5); }, [&] { Wait(1.5f), Restart(); },
                                     [&] {
                                       // A finger that was on it before.
                                       Toy("Plane").PointerDown(Position("Plane"));
                                       Toy("Plane").PointerDown(Position("Plane"));
                                       Toy("Plane").PointerUp(Position("Plane"));
                                     }};
  for (auto& end : endings) {
    Tap("Plane");
    Wait(3);
    EXPECT_GT(Position("Plane").y, 3.5f);
    end();
    Wait(2);
    EXPECT_EQ(Tilt("Plane"), 0);
    ASSERT_TRUE(IsLoose("Plane"));
  }
}

TEST_F(SmallToys, TheWandShinesOnlyWhileItIsHeldAndFacesOutOfEitherHand) {
  Add("people/woman", 12, "Ann"), Add("party/star-wand", 15, "StarWand");
  auto shines = [&] { return Get<LineRenderer>("StarWand").IsEnabled(); };
  Keep("StarWand", At(16, 3));
  EXPECT_TRUE(WaitUntil(shines, 2));
  LetGo();
  EXPECT_FALSE(WaitUntil(shines, 3));
  Carry("StarWand", Slots("Ann").rightHand);
  EXPECT_EQ(Thing("StarWand").transform.LocalScale(), Vector3(-1, 1, 1));
  Carry("StarWand", Slots("Ann").leftHand);
  EXPECT_EQ(Thing("StarWand").transform.LocalScale(), Vector3(1, 1, 1));
}

TEST_F(SmallToys, TheMisterTurnsToAPlantNearby) {
  Add("plants/misted", 15, "Plant", 4), Add("outing/mister", 12, "Mister");
  struct Case {
    Vector2 place;
    float tilt, side;
    bool sprays;
  };
  for (auto [place, tilt, side, sprays] :
       {Case{{14, 3}, 30, 1, true}, Case{{16.2f, 4}, 0, -1, true}, Case{{19, 4}, 0, 1, false}}) {
    Keep("Mister", At(place.x, place.y));
    Wait(1.5f);
    EXPECT_NEAR(Tilt("Mister/Sprites"), tilt, 2);
    EXPECT_EQ(Thing("Mister/Sprites").transform.LocalScale().x, side);
    EXPECT_EQ(Get<TYEInstantiateParticleSystem>("Mister").ParticleSystem()->IsEmitting(), sprays);
    LetGo();
    Wait(1.5f);
    EXPECT_NEAR(Tilt("Mister/Sprites"), 0, 0.01f);
    EXPECT_TRUE(IsLoose("Mister"));
  }
}

TEST_F(SmallToys, ASurpriseBallOpensOnceAndItsToyGoesAfterAWhile) {
  Add("games/surprise-ball", 15, "Egg");
  Get<TYEBallWithToy>("Egg").duration = 5;
  Tap("Egg");
  EXPECT_EQ(Picture("Egg"), "ball");
  EXPECT_TRUE(Toy("Egg").Physics()->SupportCollider()->Material());
  Wait(3);
  Restart();
  Wait(3);
  EXPECT_EQ(Picture("Egg"), "ball");
  Wait(3);
  EXPECT_EQ(Picture("Egg"), "");
  WaitForPool();
  EXPECT_EQ(Picture("Egg"), "ball");
  Get<TYEBallWithToy>("Egg").SetToBall();
  EXPECT_EQ(Picture("Egg"), "capsule-rose");
  Tap("Egg");
  EXPECT_EQ(Picture("Egg"), "ball");
}

TEST_F(SmallToys, ABalloonStaysInAHandAndElseFliesHome) {
  Add("people/woman", 12, "Ann"), Add("party/balloon-holder", 16, "Holder");
  Carry("Balloon1", Slots("Ann").leftHand);
  EXPECT_TRUE(IsIn("Balloon1", "Ann"));
  Restart();
  Carry("Balloon1", At(20, 4));
  Wait(1);
  EXPECT_LT(Distance(Position("Balloon1"), Position("Holder/Cup")), 0.01f);
}

TEST_F(SmallToys, AFloatingBalloonRisesPastAShelfAlsoAfterARestartAndComesBack) {
  Add("people/woman", 12, "Ann");
  Put("party/floating-balloon", At(16, 2), "Floating");
  Put("furniture/plank", At(20, 5), "Shelf");
  Wait(0.2f);
  Carry("Floating", Slots("Ann").leftHand);
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("Floating", "Ann"));

  Carry("Floating", At(20, 0.7f));  // even put down on the floor
  Wait(1);
  float height = Position("Floating").y;
  EXPECT_GT(height, 1);
  for (bool isRestart : {false, true}) {
    isRestart ? Restart() : Pause();
    Wait(1.5f);
    EXPECT_GT(Position("Floating").y, height + 1);
    height = Position("Floating").y;
  }
  EXPECT_TRUE(WaitUntil([] { return Position("Floating").y < 3; }));
  WaitForPool();
  EXPECT_TRUE(CanTouch("Floating"));
  EXPECT_NEAR(Distance(Position("Floating"), At(16, 2)), 0, 0.01f);
}

TEST_F(SmallToys, APuzzlePieceFitsOnlyNearItsPlace) {
  Add("games/jigsaw", 13, "Jigsaw");
  Wait(0.2f);
  Vector2 inBox = Position("Jigsaw/PieceBox/Inside/Piece1");
  Carry("Piece1", Position("Board/Place3"));
  Wait(1);
  EXPECT_LT(Distance(Position("Piece1"), inBox), 0.01f);
  Carry("Piece1", Position("Board/Place1") + Vector2{0.4f, -0.3f});
  Wait(1);
  EXPECT_LT(Distance(Position("Piece1"), Position("Board/Place1")), 0.01f);
}

TEST_F(SmallToys, ADartSticksToTheBoardAndNotToOtherWater) {
  Add("games/dartboard", 15, "Target", 5), Add("games/dart", 12, "Dart");
  Carry("Dart", At(15, 7));
  Wait(1);
  EXPECT_FALSE(Toy("Dart").IsFalling());
  Restart();
  Wait(1);
  EXPECT_LT(Distance(Position("Dart"), At(15, 5)), 1.2f);
  Thing("Target/Darts").name = "Pond";
  Carry("Dart", At(15, 7));
  Wait(1);
  EXPECT_LT(Position("Dart").y, 2);
}

TEST_F(SmallToys, DartsStickWhereTheyHitAlsoBesideOthers) {
  Add("games/dartboard", 15, "Target", 5);
  for (auto [name, x] : {std::pair{"Dart1", 15.f}, {"Dart2", 15.1f}, {"Dart3", 14.8f}}) {
    Add("games/dart", 12, name);
    Carry(name, At(x, 5)), Wait(1);
    EXPECT_LT(Distance(Position(name), At(x, 5)), 0.05f) << name;
  }
}

TEST_F(SmallToys, ADartMindsSocketsOnlyWhileItIsMovedSlowly) {
  Add("games/dart", 12, "Dart");
  auto& hand = *PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(17, 0.5f), "Ann").socketData.leftHand;
  Go("Dart");
  Vector2 finger = Position("Dart") + Vector2{0.4f, 0};
  Touches::Down(7, Camera::Main()->WorldToScreen(finger));
  Wait(0.5f);
  for (float step : {0.6f, 0.1f}) {
    for (int frame = 0; frame < 6; ++frame) {
      finger.y += step;
      Touches::Move(7, Camera::Main()->WorldToScreen(finger));
      WaitFrames(1);
    }
    EXPECT_EQ(Toy("Dart").socketIgnoreInterogations.Ask(hand), step > 0.35f) << step;
  }
  Touches::Up(7);
}

TEST_F(SmallToys, TheSafeKeepsAToyBehindItsDoorOverARestart) {
  Go("Safe");
  Put("toys/duck", At(-3.5f, 0.6f), "Treasure");
  WaitFrames(2);
  Tap("Safe");
  Carry("Treasure", "Safe/Inside");
  Wait(1);
  Tap("Safe");
  Restart();
  Wait(0.5f);
  EXPECT_FALSE(Get<TYSocket>("Safe").object.IsActive());
  Tap("Safe");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Treasure", "Safe"));
  Carry("Treasure", At(-3, 0.6f));
  EXPECT_FALSE(IsIn("Treasure", "Safe"));
}

TEST_F(SmallToys, TheBallSwishesThroughTheNet) {
  Add("outing/hoop", 15, "Hoop", 1.8f), Add("outing/hoop-ball", 12, "Orange");
  Carry("Orange", At(15, 6.5f));
  Wait(4);
  EXPECT_TRUE(Heard("swish"));
  EXPECT_TRUE(Heard("bounce"));
  EXPECT_LT(Position("Orange").y, 1.5f);
  EXPECT_FALSE(IsIn("Orange", "Hoop"));
}

TEST_F(SmallToys, APresentUnwrapsOnlyInAHandAndStaysSo) {
  Add("people/woman", 12, "Ann"), Add("party/present", 15, "Parcel"), Add("furniture/toybox", 18, "Chest");
  Carry("Parcel", "Chest");
  Wait(1);
  EXPECT_EQ(Picture("Parcel"), "present-denim");
  Carry("Parcel", Slots("Ann").rightHand);
  Wait(1);
  EXPECT_EQ(Picture("Parcel"), "robot");
  Carry("Parcel", At(15, 1));
  Restart();
  EXPECT_EQ(Picture("Parcel"), "robot");
}

TEST_F(SmallToys, APillowStaysDentedUntilABedPlumpsItUp) {
  Add("furniture/pillow", 15, "Cushion");
  Carry("Cushion", At(17, 1));
  EXPECT_EQ(Picture("Cushion"), "pillow-used");
  Get<TYEPillow>("Cushion").SetState(0, true);
  EXPECT_EQ(Picture("Cushion"), "pillow");
}

TEST_F(SmallToys, BinocularsShowBlinkingEyesOnlyAtTheEyes) {
  Add("people/woman", 12, "Ann"), Add("outing/binoculars", 15, "Spyglass");
  Carry("Spyglass", Slots("Ann").glasses);
  EXPECT_TRUE(WaitUntil([] { return Picture("Spyglass/Sprites/BigEyes") == "eyes-shut"; }, 5));
  Carry("Spyglass", Slots("Ann").leftHand);
  EXPECT_EQ(Picture("Spyglass"), "binoculars-side");
  EXPECT_FALSE(Thing("BigEyes").IsActive());
}

TEST_F(SmallToys, TheBirdFluttersForThreeSecondsAfterTheLastPress) {
  Add("outing/bird", 15, "Tit", 4);
  Tap("Tit"), Wait(2), Tap("Tit"), Wait(2.5f);
  EXPECT_NE(Picture("Tit"), "bird");
  Wait(1);
  EXPECT_EQ(Picture("Tit"), "bird");
}

TEST_F(SmallToys, TheThermometerRisesInAMouthAndStopsNoTweenButItsOwn) {
  Add("people/woman", 12, "Ann"), Add("care/thermometer", 15, "Fever");
  auto level = [] { return Thing("Fever/Sprites/Liquid").transform.LocalScale().x; };
  Hold("Fever", "Ann", 0.1f);
  Wait(0.4f);
  EXPECT_NEAR(level(), 0.45f, 0.15f);
  Restart();
  Wait(0.2f);
  EXPECT_EQ(level(), 1);
  EXPECT_NEAR(Tilt("Fever"), 20, 0.1f);

  SceneObject& lift = SceneObject::Create("Lift");
  Tween::MoveTo(lift, {.y = 3, .time = 2});
  Carry("Fever", Slots("Ann").leftHand);
  EXPECT_FLOAT_EQ(level(), 0.07f);
  Wait(2);
  EXPECT_EQ(lift.transform.Position().y, 3);
  EXPECT_FLOAT_EQ(level(), 0.07f);
}

class Sewing : public SmallToys {
 protected:
  Sewing() { Go("SewingMachine"); }
  void Load(std::initializer_list<const char*> things) {
    for (auto* thing : things) Carry(thing, "SewingMachine");
  }
  static Ref<TYDraggableObject> OnPlate() { return Get<TYSocket>("SewingMachine/Plate").FirstToy(); }
};

TEST_F(Sewing, TheLastOfTheThreeStartsTheJob) {
  auto sew = [&](std::initializer_list<const char*> things, const char* doll) {
    Load(things);
    EXPECT_FALSE(CanTouch("Thread"));
    Wait(1);
    ASSERT_TRUE(OnPlate());
    EXPECT_EQ(Picture(OnPlate()), doll);
    Carry(OnPlate(), At(-16, 0.6f));
    WaitForPool();
    EXPECT_TRUE(IsLoose("Thread"));
    EXPECT_TRUE(IsLoose("Stuffing"));
  };
  sew({"Fabric1", "Thread", "Stuffing"}, "doll-rose");
  sew({"Stuffing", "Fabric2", "Thread"}, "doll-honey");
  sew({"Thread", "Stuffing", "Fabric3"}, "doll-leaf");
  EXPECT_EQ(CountNamed("Fabric1"), 0);
}

TEST_F(Sewing, AJobThatWasSavedIsDoneSilentlyAtTheStart) {
  Load({"Fabric1", "Thread", "Stuffing"});
  Sounds();
  Restart();
  Wait(1);
  ASSERT_TRUE(OnPlate());
  EXPECT_EQ(Picture(OnPlate()), "doll-rose");
  EXPECT_FALSE(Heard("stitching"));
}

TEST_F(Sewing, AFabricThatIsTakenOutMeanwhileStaysWhole) {
  Load({"Fabric1", "Thread", "Stuffing"});
  Get<TYSocket>("SewingMachine/Plate").Discard(Toy("Fabric1"));
  Wait(2);
  EXPECT_TRUE(IsLoose("Fabric1"));
  EXPECT_TRUE(CanTouch("Thread"));
  EXPECT_EQ(CountNamed("Doll"), 0);
}

TEST_F(Sewing, ADollThatFindsThePlateFullFallsOff) {
  Load({"Fabric1", "Fabric2", "Thread", "Stuffing"});
  Wait(3);
  EXPECT_TRUE(IsLoose("Doll"));
}

}
