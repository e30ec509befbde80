/*
 * Plays with the gadgets of two rooms as a hand would: the tests carry, keep, tap and let go of
 * things by name, wait, and look where they ended up. Gadgets starts in Props and Fair in Pods,
 * both on top of Showroom. A Restart within a test checks what survives it and what must not.
 * Several waits lie just on either side of the delay they check, such as 1.9 and 2.1 for a delay
 * of 2, so a changed delay needs changed waits.
 */
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/content/resources.h"
#include "engine/effects/line_renderer.h"
#include "extensions/behaviours/motion/droppers.h"
#include "extensions/behaviours/motion/following.h"
#include "extensions/behaviours/motion/removal.h"
#include "extensions/behaviours/motion/teleporter.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/pictures/particle_triggers.h"
#include "extensions/behaviours/sockets/object_detector.h"
#include "extensions/food/food_item.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Gadgets : public Showroom {
 protected:
  Gadgets() {
    for (auto apple : apples) Get<TYEDestroyEffect>(apple).countdown = 0;  // the clock has run in earlier tests
    Go("Props");
  }
  static constexpr const char* apples[] = {"Windfall1", "Windfall2", "Windfall3"};
  // Those that lie loose in the scene.
  static std::vector<Ref<ParticleSystem>> Effects() {
    auto all = Scene::Current().FindAll<ParticleSystem>();
    std::erase_if(all, [](auto& each) { return static_cast<bool>(each->transform.Parent()); });
    return all;
  }
};

TEST_F(Gadgets, ArmReachesForTheStar) {
  auto& arm = Get<TYEInverseKinematic>("Arm");
  auto tip = [] { return Vector2(Thing("Elbow").transform.ToWorld(Vector3{1.9f, 0, 0})); };
  for (bool invert : {true, false}) {
    arm.invert = invert;
    Keep("ArmsStar", At(-21, 5)), Wait(0.2f);
    EXPECT_LT((tip() - Position("ArmsStar")).Length(), 0.01f);
    // Both bends reach the same star; only the height of the elbow tells them apart.
    EXPECT_EQ(Position("Elbow").y > 4.5f, invert);
    EXPECT_FALSE(arm.outOfRange);
    LetGo(), Wait(1);
  }
  Restart();
  Keep("ArmsStar", At(-17, 4)), Wait(0.2f);
  // The arm starts at -23 and is 3.7 long, the last 1.9 of it beyond the elbow. The star is 6
  // away, so the arm lies stretched towards it with its tip at -19.3.
  EXPECT_LT((tip() - At(-23 + 3.7f, 4)).Length(), 0.05f);
  EXPECT_TRUE(Get<TYEInverseKinematic>("Arm").outOfRange);
}

TEST_F(Gadgets, StringAndButterflyStayWithTheDuck) {
  auto slack = [] { return (Vector2(Get<LineRenderer>("Tether").positions[1]) - Position("Collar")).Length(); };
  Restart();
  Carry("TiedDuck", At(-20, 0.6f)), Wait(0.5f);
  EXPECT_LT(slack(), 0.01f);
  EXPECT_LT((Position("Butterfly") - At(-20, 0.6f)).Length(), 0.1f);
  Get<TYELineFollow>("Tether").FollowLine(3);
  Carry("TiedDuck", At(-15, 0.6f)), Wait(2);
  EXPECT_LT(slack(), 0.01f);
  // By now the time given to FollowLine has passed, so the end of the line stays near -15 while
  // the duck goes on to -19.
  Carry("TiedDuck", At(-19, 0.6f));
  EXPECT_GT(slack(), 3);
}

TEST_F(Gadgets, TiedDuckCannotBeCarriedAway) {
  Hold("TiedDuck", "Onward", 2);
  EXPECT_EQ(Room(), "Props");
  Keep("TiedDuck", At(-15, 3));
  TYCameraManager::Instance()->GoToRoom("People", 0), Wait(1);
  EXPECT_FALSE(Get<TYDraggableObject>("TiedDuck").IsMoving());
  EXPECT_TRUE(IsIn("TiedDuck", "Props"));
}

TEST_F(Gadgets, FingersLetGoOnlyOnTheWayFromOneRoomIntoAnother) {
  Keep("ThrownBall", At(-9, 3));
  // Pods comes twice with opposite results: what counts is where the way began, so the order of
  // these steps matters.
  for (auto [room, isHeld] : {std::pair{"Pods", true}, {"Suitcase", true}, {"Pods", false}}) {
    TYCameraManager::Instance()->GoToRoom(room, 0), Wait(0.2f);
    EXPECT_EQ(Get<TYDraggableObject>("ThrownBall").IsMoving(), isHeld) << room;
  }
}

TEST_F(Gadgets, ToysSlideOffTheHumpToTheNearerSide) {
  for (float side : {-1.f, 1.f}) {
    // Dropped 0.3 beside the middle, the ball has to come to rest about 1.4 away on that same
    // side.
    Carry("ThrownBall", At(-11.5f + side * 0.3f, 0.9f)), Wait(2);
    EXPECT_NEAR(Position("ThrownBall").x, Position("Hump").x + side * 1.4f, 0.2f);
  }
  Get<TYERepelObject>("Hump").excludeDraggables = {Get<TYDraggableObject>("ThrownBall")};
  Carry("ThrownBall", At(-11.5f, 0.9f)), Wait(2);
  EXPECT_NEAR(Position("ThrownBall").x, Position("Hump").x, 0.1f);
}

TEST_F(Gadgets, CurtainStopsWhatFliesButLetsItFall) {
  auto& ball = Get<TYDraggableObject>("ThrownBall");
  ball.SetWorldPosition(At(-9.5f, 7));
  ball.BeginDrop();
  ball.Physics()->SetVelocity({12, 0});
  Wait(1.5f);
  EXPECT_NEAR(ball.WorldPositionX(), Position("Curtain").x - 0.8f, 0.6f);
  EXPECT_LT(ball.WorldPositionY(), 1.5f);
}

TEST_F(Gadgets, ShakerSprinklesOnlyOverThePie) {
  auto& effect = Get<ParticleSystem>("Shaker");
  Keep("Shaker", At(-1, 6));
  EXPECT_FALSE(effect.IsEmitting());
  LetGo(), Wait(1);
  Keep("Shaker", "Pie/Above");
  EXPECT_TRUE(effect.IsEmitting());
  LetGo();
  EXPECT_FALSE(effect.IsEmitting());
}

TEST_F(Gadgets, EffectPlaysWhileItsToyIsInAListedSocket) {
  SceneObject& toy = Put("surprises/popper", At(15, 1), "Sparkler");
  // The toy is put together while inactive, so that the template and the sockets are set before it
  // becomes active.
  toy.SetActive(false);
  toy.AddComponent<TYEInstantiateParticleSystem>().particleTemplate = Resources::Load<SceneObject>("gadgets/sprinkles");
  Put("gadgets/tray", At(13.5f, 0.4f), "Holder");
  toy.AddComponent<TYEOnReceiveParticleSystem>().mySockets = {Get<TYSocket>("Holder").socketTag};
  toy.SetActive(true), Wait(0.1f);
  Carry("Sparkler", "Holder"), Wait(0.5f);
  ASSERT_TRUE(IsIn("Sparkler", "Holder"));
  EXPECT_TRUE(Get<ParticleSystem>("Sparkler").IsEmitting());
  // Nobody carries the toy after the restart: lying in the socket must be enough for the effect to
  // play again.
  Restart();
  EXPECT_TRUE(Get<ParticleSystem>("Sparkler").IsEmitting());
  Carry("Sparkler", At(16, 1));
  EXPECT_FALSE(Get<ParticleSystem>("Sparkler").IsEmitting());
}

TEST_F(Gadgets, TapOnTheTrayReachesWhatStandsOnIt) {
  for (bool isOnIt : {true, false}) {
    Sounds();
    Tap("Tray");
    EXPECT_EQ(Heard("pop"), isOnIt);
    Carry("TraysPopper", At(2.5f, 0.6f));
  }
}

TEST_F(Gadgets, ApplesDropAndGoBackToTheirTreeUnlessHeld) {
  Wait(15);
  for (auto apple : apples) EXPECT_LT(Position(apple).y, 1.5f) << apple;
  EXPECT_FALSE(Thing("Blossom1").IsActive());
  Keep("Windfall3", At(8, 4));
  // The wait of 3 outlasts this countdown, but a held apple stays. Once let go it has the full 2
  // again: still there after 1.9, gone after 2.1.
  Get<TYEDestroyEffect>("Windfall3").countdown = 2;
  Wait(3);
  LetGo(), Wait(1.9f);
  ASSERT_TRUE(Thing("Windfall3").IsActive());
  Vector2 place = Position("Windfall3");
  Wait(0.2f);
  EXPECT_FALSE(Thing("Windfall3").IsActive());
  // The third apple brings back the first blossom, so blossoms are not tied to the number of an
  // apple.
  EXPECT_TRUE(Thing("Blossom1").IsActive() && !Thing("Blossom2").IsActive());
  ASSERT_EQ(Effects().size(), 1);
  EXPECT_LT((Position(Effects()[0]) - place).Length(), 0.1f);
  EXPECT_EQ(Effects()[0]->main.startColor.colorMax, Get<TYEFoodItem>("Windfall3").eatParticleColor);
}

TEST_F(Gadgets, SnowballMeltsForGoodWithASplashWhereItLay) {
  Ref<SceneObject> snowball = Thing("Snowball");
  Carry("Snowball", At(14, 0.6f));
  // The Ref turns false once the object is destroyed, so this waits for the end of the snowball
  // and not just for its hiding.
  ASSERT_TRUE(WaitUntil([&] { return !snowball; }));
  ASSERT_EQ(Effects().size(), 1);
  EXPECT_NEAR(Position(Effects()[0]).x, At(14, 0).x, 0.1f);
  Wait(1.6f);
  EXPECT_TRUE(Effects().empty());
}

TEST_F(Gadgets, LoadLeavesNoEffectsBehind) {
  Restart();
  EXPECT_TRUE(Effects().empty());
}

TEST_F(Gadgets, TravellingThingGoesHomeWhenItHasLainLongEnough) {
  SceneObject& apple = Put("food/apple", At(15, 1), "Forgotten");
  apple.AddComponent<TYEDraggableAutoDestroy>().destroyDelay = 4;
  Wait(0.1f);
  Carry(apple, At(16.5f, 0.6f)), Wait(2);
  // Carrying the apple again starts the delay of 4 anew: 2 + 3.5 is more than 4 since the first
  // drop, but only 3.5 since the second. After one more it is back at 15, where Put had placed it.
  Carry(apple, At(17, 0.6f)), Wait(3.5f);
  EXPECT_NEAR(Position(apple).x, At(17, 0).x, 0.1f);
  Wait(1);
  EXPECT_NEAR(Position(apple).x, At(15, 0).x, 0.1f);
}

TEST_F(Gadgets, EffectOnSomebodyEndsWithItsRoundOrTheirSleep) {
  Put("furniture/bed", At(15, 1.6f), "Bed");
  SceneObject& ann = Put("people/woman", At(9, 0.5f), "Ann");
  Go(ann);
  // While she is awake the effect outlasts 2 seconds and ends by itself within 4.5; in bed it is
  // already gone at the first check.
  for (bool sleeps : {false, true}) {
    auto effect = CopyEffect(Resources::Load<SceneObject>("effects/once/bubbles"), {}, {.parent = ann.transform});
    effect->AddComponent<DestroyParticle>();
    sleeps ? Carry(ann, "Bed") : Wait(1);
    Wait(1);
    EXPECT_EQ(!effect, sleeps);
    Wait(2.5f);
    EXPECT_FALSE(effect);
  }
}

TEST_F(Gadgets, BrushFillsOnlyOverWhatItIsFor) {
  Put("people/woman", At(15, 0.5f), "Ann");
  // Without detectCharacters, 1.5 over a person fills nothing; with it, 1.3 is enough for one
  // step.
  Hold("Brush", At(15, 2), 1.5f), Wait(1);
  EXPECT_EQ(Picture("Brush"), "brush-1");
  Get<TYESceneObjectDetector>("Brush").detectCharacters = true;
  Hold("Brush", At(15, 2), 1.3f), Wait(1);
  EXPECT_EQ(Picture("Brush"), "brush-2");
  Keep("Brush", Position("BrushedDog") + Vector2{-0.2f, 0.5f}), Wait(1.3f);
  EXPECT_EQ(Thing("Brush").transform.LocalScale().x, -1);
  LetGo(), Wait(2);
  EXPECT_EQ(Thing("Brush").transform.LocalScale().x, 1);
  // Two steps, one from the woman and one from the dog, survive the restart. Once destroyed, the
  // brush comes back empty.
  Restart();
  EXPECT_EQ(Picture("Brush"), "brush-3");
  Get<TYDraggableObject>("Brush").DestroyMe(), Wait(32);
  EXPECT_EQ(Picture("Brush"), "brush-1");
}

TEST_F(Gadgets, BrushFillsOverEveryKindOfPet) {
  for (auto kind : {"dog", "cat", "hamster", "bird", "lizard", "sloth", "bunny"}) {
    SceneObject& pet = Put(Text("pets/", kind), At(15, 0.9f));
    Wait(0.5f);
    auto& brush = Get<TYESceneObjectDetector>("Brush");
    brush.state = 0;
    // The brush detects at its offset, not at its own position, so the offset is taken off to
    // bring that point onto the centre of the pet.
    Hold("Brush", Vector2(Get<TYPhysics>(pet).DraggableCollider()->Bounds().center) - brush.offset, 2.4f);
    EXPECT_EQ(Picture("Brush"), "brush-3") << kind;
    Carry("Brush", At(10, 0.8f));
    Destroy(&pet);
  }
}

class Fair : public Showroom {
 protected:
  Fair() { Go("Pods"); }
};

TEST_F(Fair, SceneryIsLoadedOnceAndTheWelcomeTakesItselfAway) {
  // The second round follows a restart: one child again, not two, shows that the scenery is not
  // added to what was there before.
  for (int start = 0; start < 2; ++start) {
    EXPECT_EQ(Thing("Fair/Bunting").transform.ChildCount(), 1);
    EXPECT_TRUE(IsIn("Rainbow", "Fair/Bunting"));
    EXPECT_TRUE(Get<ParticleSystem>("Pods/Welcome").object.IsActive());
    Wait(4);
    EXPECT_EQ(Thing("Pods/Welcome").transform.ChildCount(), 0);
    Restart();
  }
}

TEST_F(Fair, OnlyPeopleAndPetsAreTakenInByWhatTheyBumpInto) {
  auto& top = Thing("Podium/Top");
  DestroyNow(top.GetComponent<TYPlacementCollider>());  // which takes in all that lands on it
  for (auto [prefab, isTakenIn] : {std::pair{"people/girl", true}, {"pets/cat", true}, {"toys/duck", false}}) {
    SceneObject& falling = Put(prefab, At(-7.5f, 5));
    Wait(0.1f), Get<TYDraggableObject>(falling).BeginDrop(), Wait(1.5f);
    EXPECT_EQ(IsIn(falling, top), isTakenIn) << prefab;
  }
}

TEST_F(Fair, EggsHearThatTheyAreOpened) {
  Go("FairEggs"), Sounds();
  Carry("FairEggs", At(8, 0.6f));
  EXPECT_TRUE(Heard("pop"));
}

TEST_F(Fair, LampIsSwitchedAlsoAfterARestart) {
  // The restart comes first, so the taps meet a lamp that has been through loading, and each has
  // to turn it the other way.
  Restart();
  for (bool isOn : {true, false}) {
    Tap("FairLamp"), Wait(0.2f);
    EXPECT_EQ(Thing("FairLamp/Shine").IsActive(), isOn);
  }
}

}
