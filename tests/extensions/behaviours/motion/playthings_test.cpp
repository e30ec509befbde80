/*
 * Plays out toys in a room by simulated fingers and steps of game time, then reads angles,
 * positions, colours and colliders to see how each behaviour answers. The Playthings helpers
 * measure motion by letting frames pass, so a check such as Sway or Rocks moves the game on and
 * the checks after it see a later moment. Many tests restart in the middle to tell what is
 * restored from what has to start afresh. Tests on Home use things that already stand there, while
 * those on Playthings add their own.
 */
#include "core/toys/sprites.h"
#include "extensions/behaviours/motion/car.h"
#include "extensions/behaviours/motion/moving_balls.h"
#include "extensions/behaviours/motion/rocking.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/hover_up_attach.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

using namespace Extensions;

class Playthings : public BareRoom {
 protected:
  // The least and the greatest angle that it has in that time.
  Vector2 Sway(const Which& thing, float seconds) {
    // The range starts inside out, so the first angle replaces both ends. If no frame is watched,
    // it is returned that way.
    Vector2 range{360, -360};
    // Counts 30 frames to a second, so 2 seconds are 60 samples.
    for (int frame = 0; frame < seconds * 30; ++frame) {
      WaitFrames(1);
      // The remainder lies between -180 and 180, so 320 degrees is read as -40. Without it, a toy
      // swaying about zero would seem to jump almost a full turn.
      float angle = std::remainder(Thing(thing).transform.LocalAngle(), 360.f);
      range = {std::min(range.x, angle), std::max(range.y, angle)};
    }
    return range;
  }
  // Rocking is judged by the spread over 45 frames and not by the angle itself, so a toy that lies
  // still at a slant doesn't count.
  bool Rocks(const Which& thing) {
    Vector2 range = Sway(thing, 1.5f);
    return range.y - range.x > 10;
  }
  static CharacterSocketData& Slots(const Which& person) { return Get<TYECharacterController>(person).socketData; }
  static bool Sparkles(const Which& thing) {
    auto effect = Get<TYEInstantiateParticleSystem>(thing).ParticleSystem();
    // Both are needed: an effect that still emits with its emission turned off doesn't count as
    // sparkling.
    return effect->IsEmitting() && effect->emission.enabled;
  }
};

// ---- Rocking

TEST_F(Playthings, WandSwaysInAHandAlsoAfterARestart) {
  Add("people/woman", 12, "Ann"), Add("playthings/wand", 15, "Wand");
  Carry("Wand", Slots("Ann").leftHand);
  for (int round = 0; round < 2; ++round) {
    // The two ends are compared as one point: least -40 and greatest -10, together less than one
    // degree off. In the second round nobody carries the wand again, so the hand and the sway must
    // both come back with the restart.
    EXPECT_LT(Distance(Sway("Wand", 2), {-40, -10}), 1) << round;
    EXPECT_TRUE(Sparkles("Wand"));
    Restart();
  }
  // Set before the wand leaves the hand. Out of the hand the sparkle is gone at once, while the
  // rocking outlasts the 45 frames that Rocks watches.
  Get<TYEOnReceiveRotation>("Wand").myEndDelay = 2;
  Carry("Wand", At(16, 1));
  EXPECT_FALSE(Sparkles("Wand"));
  EXPECT_TRUE(Rocks("Wand"));
  Restart();
  // An empty vector means that the least and the greatest angle are both exactly 0, so the wand
  // stands upright in all 30 frames.
  EXPECT_EQ(Sway("Wand", 1), Vector2());
}

TEST_F(Playthings, WandRestsWhileWhoeverCarriesItIsParked) {
  Add("people/woman", 22, "Ann"), Add("people/baby-girl", 19, "Tot"), Add("playthings/wand", 17, "Wand");
  Carry("Wand", Slots("Tot").leftHand);
  // At first the girl holds the wand herself. Then she sits on the woman's arm, so the wand hangs
  // two carriers deep and must still rest and wake with them.
  for (bool isOnArm : {false, true}) {
    SCOPED_TRACE(isOnArm);
    if (isOnArm) Carry("Tot", Slots("Ann").rightHand);
    Go("BallsOnly"), Wait(3);
    EXPECT_FALSE(Get<TYEOnReceiveRotation>("Wand").isRotating);
    EXPECT_FALSE(Sparkles("Wand"));
    // A ball put down beside the people gives the view a reason to come back to them.
    Go(Put("toys/ball", At(24, 1))), Wait(1);
    EXPECT_TRUE(Rocks("Wand"));
  }
}

TEST_F(Playthings, CombRocksOnlyOverHair) {
  Add("people/woman", 12, "Ann"), Add("hair/comb", 15, "Comb");
  // Turned on by hand, so that the check below shows that holding the comb away from hair turns it
  // off.
  Get<TYEOnDragRotate>("Comb").snap = true;
  Keep("Comb", At(16, 4));
  EXPECT_FALSE(Rocks("Comb"));
  EXPECT_FALSE(Sparkles("Comb"));
  EXPECT_FALSE(Get<TYEOnDragRotate>("Comb").snap);
  LetGo(), Wait(1);
  Keep("Comb", Slots("Ann").wig);
  EXPECT_LT(Distance(Sway("Comb", 1), {-18, 18}), 1);
  EXPECT_TRUE(Sparkles("Comb"));
  LetGo();
  EXPECT_EQ(Sway("Comb", 1), Vector2());
  EXPECT_FALSE(Sparkles("Comb"));
}

TEST_F(Playthings, WhatSparklesFromAPressOnGoesOutInThePaperBag) {
  Add("packing/paper-bag", 12, "My Paper bag"), Add("hair/comb", 15, "Comb");
  // With this set the press alone lights the sparkle, with no hair near. Letting go over the bag
  // must then put it out.
  Get<TYEOnDragRotate>("Comb").playOnPointerDown = true;
  Keep("Comb", "My Paper bag");
  EXPECT_TRUE(Sparkles("Comb"));
  LetGo();
  EXPECT_FALSE(Sparkles("Comb"));
}

TEST_F(Playthings, BallsTakeTurnsUntilTheNextTapAndHangStillAfterARestart) {
  Add("playthings/swinging-balls", 12, "Cradle");
  // Presses half a unit left of the middle, and so the left ball is the first to swing.
  auto press = [] { Get<TYClickableObject>("Cradle").PointerDown(Position("Cradle") - Vector2{0.5f, 0}); };
  press();
  EXPECT_NEAR(Sway("Cradle/Left", 0.5f).x, -45, 0.1f);
  press();  // too soon
  // The early press came half a second after the first one. Had it counted, the right ball would
  // not reach its full 45 degrees in the next 24 frames.
  EXPECT_NEAR(Sway("Cradle/Right", 0.8f).y, 45, 0.1f);
  EXPECT_TRUE(Heard("clack"));
  // By now 1.3 seconds have passed since the first press, so this one counts. The wait lets the
  // last swing die down before stillness is measured.
  press(), Wait(0.7f);
  EXPECT_EQ(Sway("Cradle/Right", 1.5f), Vector2());

  press(), Wait(0.2f);
  Restart();
  EXPECT_EQ(Sway("Cradle/Left", 1), Vector2());
}

// ---- Cars

TEST_F(Home, WindUpCarDrivesFromTheFirstTapAndRunsDown) {
  Go("RedCar");
  auto& car = Get<TYECar>("RedCar");
  // Speed 3 losing 1.5 a second lasts 3 / 1.5 = 2 seconds and covers 3 * 3 / (2 * 1.5) = 3 units,
  // which is the distance expected below. A random direction would spoil the sign.
  car.randomDirection = false, car.speed = 3, car.damp = 1.5f;
  float from = Position("RedCar").x;
  Tap("RedCar"), Wait(0.5f);
  EXPECT_TRUE(Thing("RedCar/Sprites/Fumes").IsActive());
  Wait(2);
  EXPECT_NEAR(Position("RedCar").x - from, 3, 0.1f);
  EXPECT_FALSE(Thing("RedCar/Sprites/Fumes").IsActive());

  // Another tap on its way doesn't double its speed.
  car.Tap(), car.Tap(), WaitFrames(9);
  // Nine frames at the single speed add a little over 0.8 to the 3 units already driven. At double
  // speed it would be well over 1.5 and miss the tolerance.
  EXPECT_NEAR(Position("RedCar").x - from, 4, 0.2f);
  Restart();
  from = Position("RedCar").x, Wait(1);
  EXPECT_EQ(Position("RedCar").x, from);
  EXPECT_FALSE(Thing("RedCar/Sprites/Fumes").IsActive());
}

TEST_F(Playthings, CarStopsAtTheEndOfTheViewAndOfItsSurface) {
  Add("playthings/wind-up-car", 12, "Racer");
  auto& car = Get<TYECar>("Racer");
  car.randomDirection = false, car.damp = 0;
  // Without damping the car doesn't run down, so what ends the wait has to be an obstacle. The
  // result is false if it is still moving when the wait gives up.
  auto drive = [&] { return car.Tap(), WaitUntil([&] { return !car.isMoving; }); };
  Carry("Racer", At(12, 1.2f));
  car.SetScale({-1, 1});
  EXPECT_TRUE(drive());
  EXPECT_NEAR(Position("Racer").x - car.GetCameraLeft(), 0.7f, 0.15f);

  // The ledge reaches two units to either side of 12, so its left end is at 10. The car, still
  // facing left, has to stop just short of that, near 10.2.
  Add("floor", 12, "Ledge", 5).GetComponent<EdgeCollider>()->SetPoints({{-2, 0}, {2, 0}});
  Carry("Racer", At(12, 6)), Wait(1);
  EXPECT_TRUE(drive());
  EXPECT_NEAR(Position("Racer").x, At(10.2f, 0).x, 0.15f);

  Carry("Racer", "Stand/Top"), Wait(1);
  float from = Position("Racer").x;
  drive();
  EXPECT_EQ(Position("Racer").x, from);
}

// ---- Hair

TEST_F(Playthings, DyeColoursHairAndCurlsUntilItIsRemoved) {
  Add("people/woman", 12, "Ann"), Add("hair/roller", 10, "Pink Hair_Roller");
  Add("hair/dye", 15, "Dye"), Add("hair/dye-remover", 17, "Remover");
  auto looks = []() -> CharacterVisualData& { return Get<TYECharacterController>("Ann").visualData; };
  // Both colours are copied before any dye is used, since the renderers change later and the
  // remover has to bring back the first one.
  Color own = looks().hairRenderer->color, red = Get<SpriteRenderer>("Dye").color;
  Carry("Pink Hair_Roller", Slots("Ann").wig), Wait(0.5f);
  // Takes away what was heard so far, so that the next call returns the sounds of the dyeing
  // alone.
  Sounds();
  Carry("Dye", Slots("Ann").wig), Wait(1);
  std::string heard = Sounds();
  EXPECT_NE(heard.find("dye"), std::string::npos);
  // The first and the last place agree only if the word occurs once. Two misses would agree as
  // well, which is why the line above rules them out.
  EXPECT_EQ(heard.find("dye"), heard.rfind("dye"));
  Restart();
  EXPECT_EQ(looks().hairRenderer->color, red);
  EXPECT_EQ(looks().hairRenderer2->color, red);
  EXPECT_EQ(Get<SpriteRenderer>("Pink Hair_Roller/Sprites/Curl").color, red);
  EXPECT_TRUE(looks().isHairColorChanged);

  Carry("Remover", Slots("Ann").wig);
  EXPECT_EQ(looks().hairRenderer->color, own);
  EXPECT_FALSE(looks().isHairColorChanged);
}

TEST_F(Playthings, DyeColoursAHairExtension) {
  Add("people/woman", 12, "Ann"), Add("clothes/hair-extension", 10, "Braid"), Add("hair/dye", 15, "Dye");
  Carry("Braid", Slots("Ann").wig), Wait(0.5f);
  Carry("Dye", Slots("Ann").wig), Wait(1);
  EXPECT_EQ(Get<TYDraggableObject>("Braid").Sprites()->MainSprite()->color, Get<SpriteRenderer>("Dye").color);
}

// ---- Held things

TEST_F(Playthings, DummyShutsAMouthUntilItIsTakenOrLeavesPlay) {
  Add("people/baby-boy", 12, "Tot"), Add("playthings/dummy", 15, "Soother");
  auto isOpen = [] { return Slots("Tot").mouth->GetComponent<Collider>()->IsEnabled(); };
  for (bool leavesPlay : {false, true}) {
    SCOPED_TRACE(leavesPlay);
    Carry("Soother", Slots("Tot").mouth), Wait(1);
    Restart(), Wait(1);
    EXPECT_LT(Distance(Position("Soother"), Position(Slots("Tot").mouth)), 0.1f);
    EXPECT_FALSE(isOpen());
    // Two ways out of the mouth: the dummy leaves play altogether or is carried off. Being carried
    // off comes first, so that it is still there for the second round.
    leavesPlay ? Toy("Soother").DestroyMe() : Carry("Soother", At(16, 3));
    WaitForPool();
    EXPECT_TRUE(isOpen());
    EXPECT_FALSE(IsIn("Soother", "Tot"));
    EXPECT_TRUE(IsLoose("Soother"));
  }
}

TEST_F(Playthings, SecondDummyKnocksTheFirstOneOff) {
  Add("people/woman", 12, "Ann");
  for (auto* name : {"First", "Second"}) {
    Add("playthings/dummy", 15, name);
    Get<TYEOnHoverUpAttach>(name).setParentBoxCollider = false;
    Carry(name, Slots("Ann").mouth), Wait(2);
    EXPECT_TRUE(IsIn(name, "Ann"));
  }
  // The loop has already seen the first dummy in her mouth, so its absence here is the work of the
  // second.
  EXPECT_FALSE(IsIn("First", "Ann"));
  EXPECT_LT(Position("First").y, 1.6f);
}

TEST_F(Playthings, BigTeddyTakesBothHands) {
  Add("people/woman", 12, "Ann"), Add("playthings/big-teddy", 15, "Bear"), Add("playthings/wand", 9, "Wand");
  Slots("Ann").leftHand->ignoreWhenFull = true;
  // The order matters: the wand has to be in the left hand before the bear arrives in the right
  // one, or there would be nothing to push out.
  Carry("Wand", Slots("Ann").leftHand), Carry("Bear", Slots("Ann").rightHand), Wait(1);
  EXPECT_FALSE(IsIn("Wand", "Ann"));
  EXPECT_FALSE(Slots("Ann").leftHand->Collider()->IsEnabled());
  Restart();
  EXPECT_FALSE(Slots("Ann").leftHand->Collider()->IsEnabled());
  Carry("Bear", At(16, 1));
  EXPECT_TRUE(Slots("Ann").leftHand->Collider()->IsEnabled());
}

TEST_F(Home, WhatFallsFromAHandThatReachesIntoTheWallLandsInTheRoom) {
  Go("Playroom");
  auto& hand = *Get<TYECharacterController>(Put("people/woman", At(25.7f, 0.5f), "Ann")).socketData.leftHand;
  auto& toy = Get<TYDraggableObject>(Put("playthings/pinwheel", At(20, 0.5f)));
  Go("Ann"), Wait(0.5f);
  ASSERT_TRUE(hand.Receive(toy, {.tagData = toy.ContainsSocketTag(hand.socketTag)}));
  Wait(0.5f);
  // Proves that the toy really is beyond the wall. Otherwise the landing place checked at the end
  // would show nothing.
  ASSERT_GT(Position(toy).x, At(26, 0).x);
  hand.DiscardAll(), Wait(2);
  EXPECT_LT(Position(toy).x, At(25.6f, 0).x);
}

TEST_F(Playthings, TorchShinesOnlyUnderAFinger) {
  Add("playthings/torch", 12, "Lamp");
  // Keep leaves the finger down, so it is the pause and not a release that puts the beam out.
  Keep("Lamp", At(14, 4));
  EXPECT_TRUE(Thing("Lamp/Beam").IsActive());
  Pause();
  EXPECT_FALSE(Thing("Lamp/Beam").IsActive());
}

TEST_F(Home, PictureSurvivesAWobblyTapAndMovesToAnotherNail) {
  Go("SunPicture");
  auto& picture = Get<TYDraggableObject>("SunPicture");
  picture.PointerDown(Position(picture));
  // The finger slips by a hundredth of a unit between press and release. The picture must take
  // this for a tap and still be ready to be carried.
  picture.PointerDrag(Position(picture), {0.01f, 0});
  picture.PointerUp(Position(picture));
  Carry("SunPicture", "Nail4"), Wait(0.5f);
  EXPECT_TRUE(IsIn("SunPicture", "Nail4"));
}

}
