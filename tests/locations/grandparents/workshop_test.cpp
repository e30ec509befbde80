/*
 * Plays the grandparents' garage, loft, linen cupboard and safe, where one thing locks or frees
 * another: a ladder lets one person up at a time, doors guard what is behind them, and a cover
 * hides the safe. The fixture keeps the names of shared things and the steps that open the
 * portrait and the safe, while the tests go to their rooms themselves. Many tests interrupt a
 * movement and then check that it still reaches its end and that things can be touched again.
 */
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/body.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class GrandparentsWorkshop : public PlayedApp {
 protected:
  GrandparentsWorkshop() : PlayedApp("grandparents") {}

  static constexpr auto uncle = "CH_GrandparentsUncle";
  static constexpr auto foot = "Loft/Ladder/Foot", stool = "LoftStool/Seat";
  static constexpr auto safe = "GrandfathersSafe/Safe", cover = "GrandfathersSafe/Cover";
  static constexpr auto portrait = "GrandfathersSafe/Portrait";

  // Looks the sprite up at each call, so no reference to it is kept across a Restart.
  static SpriteRenderer& Dent() { return Get<SpriteRenderer>("PunchingBag/Bag/Skin/Dent"); }
  void OpenPortrait() {
    Go("GrandfathersSafe");
    Tap(portrait);
    Wait(0.5f);
  }
  // Needs an open portrait and a shut safe with its cover on. The first tap leaves the cover in
  // place and the second takes it off; only then can the safe be pressed.
  void OpenSafe() {
    Tap(cover);
    EXPECT_TRUE(CanTouch(cover));
    Tap(cover);
    EXPECT_FALSE(Thing(cover).IsActive());
    Press(safe, 1);  // for longer than the door takes
  }
};

// ---- The garage

TEST_F(GrandparentsWorkshop, ThePunchingBagSwingsAwayFromTheFinger) {
  Go("PunchingBag");
  for (float side : {-0.3f, 0.3f}) {
    SCOPED_TRACE(side);
    auto& body = Get<RigidBody>("PunchingBag/Bag");
    // The bag may still swing from the round before, and that would hide which way this punch
    // sends it.
    body.SetVelocity({});
    auto& bag = Get<TYClickableObject>("PunchingBag/Bag");
    bag.SimulatePointerDown(bag.WorldPosition() + Vector2{side, 0});
    WaitFrames(2);
    // The product is negative when the bag moves away from the finger: touched at -0.3, its
    // velocity has to be positive.
    EXPECT_LT(body.Velocity().x * side, 0);
    Wait(8);
  }
}

TEST_F(GrandparentsWorkshop, ADentFadesWithTheLastPunchAndIsGoneAfterARestart) {
  Go("PunchingBag");
  Tap("PunchingBag/Bag");
  Wait(1.5f);
  EXPECT_LT(Dent().color.a, 0.5f);
  Tap("PunchingBag/Bag");
  Wait(0.8f);
  // The first punch was 2.3 seconds ago, when a dent is gone, but the last one only 0.8. Full
  // colour shows that the fade starts over with each punch.
  EXPECT_EQ(Dent().color.a, 1);
  Restart();
  EXPECT_FALSE(Dent().IsEnabled());
  Tap("PunchingBag/Bag");
  EXPECT_TRUE(Dent().IsEnabled());
  Wait(2.2f);
  EXPECT_FALSE(Dent().IsEnabled());
}

TEST_F(GrandparentsWorkshop, ABallFallsThroughTheNetAlsoWhenTheGameIsLeftMeanwhile) {
  for (bool isLeft : {false, true}) {
    SCOPED_TRACE(isLeft);
    Go("Hoop");
    float gravity = Get<TYDraggableObject>("Ball2").Physics()->Rigidbody2D()->GravityScale();
    Carry("Ball2", "Hoop/Ring");
    WaitFrames(4);
    EXPECT_TRUE(IsIn("Ball2", "Hoop/Exit"));
    // The ball belongs to the exit already but is still above it, so the restart comes while it
    // falls.
    EXPECT_GT(Position("Ball2").y, Position("Hoop/Exit").y);
    if (isLeft) Restart();
    Wait(3);
    EXPECT_LT(Position("Ball2").y, 2);
    EXPECT_TRUE(CanTouch("Ball2"));
    EXPECT_NEAR(Get<TYDraggableObject>("Ball2").Physics()->Rigidbody2D()->GravityScale(), gravity, 2.6f);
  }
}

// ---- The ladder

TEST_F(GrandparentsWorkshop, WhoIsPutAtTheLaddersFootClimbsUpWhateverTheChildDoesMeanwhile) {
  // The lambdas differ in type, so std::function gives the array one type for them. They run 0.3
  // seconds into the climb, when the uncle can no longer be touched.
  const std::function<void()> deeds[] = {[] {}, [&] { Pause(); }, [&] { Restart(); }, [&] { LookAway(), Go("Loft"); }};
  Go("Garage");
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(8, 0.6f), "Other");
  for (int deed = 0; deed < 4; ++deed) {
    SCOPED_TRACE(deed);
    Carry(uncle, foot);
    Wait(0.3f);
    EXPECT_TRUE(IsIn(uncle, foot));
    EXPECT_FALSE(CanTouch(uncle));
    deeds[deed]();
    Wait(2);
    EXPECT_TRUE(IsIn(uncle, stool));

    Carry("Other", foot);  // nobody else can, until he is down
    Wait(2);
    EXPECT_FALSE(IsIn("Other", foot) || IsIn("Other", stool));
    Carry("Other", At(8, 0.6f));
    // Frees the loft for the next round, and after the last one for the other person, who could
    // not climb until then.
    Carry(uncle, At(6, 0.6f));
    Wait(1);
  }
  Carry("Other", foot);
  Wait(2);
  EXPECT_TRUE(IsIn("Other", stool));
}

TEST_F(GrandparentsWorkshop, WhoFindsTheLoftTakenStepsOffTheLadder) {
  Go("Garage");
  auto& other = PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(8, 0.6f), "Other");
  Wait(1);
  Carry(uncle, foot);
  // Puts the other person on the stool directly, since nobody gets there by the ladder while the
  // uncle climbs.
  Get<TYSocket>(stool).Receive(other.GetComponent<TYDraggableObject>());
  Wait(3);
  // He may neither share the stool nor hang on at the foot, where he would block the ladder.
  EXPECT_FALSE(IsIn(uncle, foot) || IsIn(uncle, stool));
  EXPECT_TRUE(CanTouch(uncle));
}

// ---- The linen cupboard

TEST_F(GrandparentsWorkshop, TheLinenCupboardGivesAndTakesOnlyWhileItIsOpen) {
  // Where the left leaf stands tells the state: -0.7 is shut, -2.11 is open.
  auto leaf = [] { return Thing("LinenCupboard/Doors/Left").transform.LocalPosition().x; };
  Go("LinenCupboard");
  EXPECT_FALSE(CanTouch("OldTeddy"));
  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(round);
    Tap("LinenCupboard/Doors");
    Wait(0.4f);
    // Restarts while the doors are still moving; they have to end up open all the same.
    if (round == 1) Restart();
    Wait(1);
    EXPECT_NEAR(leaf(), -2.11f, 0.001f);
    Carry("OldTeddy", At(-1, 0.6f));
    Wait(1);
    Carry("OldTeddy", "LinenCupboard/Boards/Lower");
    Wait(1);
    EXPECT_TRUE(IsIn("OldTeddy", "LinenCupboard"));

    Tap(round == 0 ? "LinenCupboard/Doors/Left" : "LinenCupboard/Doors/Right");
    Wait(0.2f);
    // What is inside is locked as soon as the doors begin to shut, not when they have met.
    EXPECT_FALSE(CanTouch("OldTeddy"));
    EXPECT_FALSE(CanTouch("LinenCupboard/Doors"));
    Wait(1);
    EXPECT_NEAR(leaf(), -0.7f, 0.001f);
    EXPECT_FALSE(CanTouch("OldTeddy"));
  }
}

// ---- The safe

TEST_F(GrandparentsWorkshop, TheSafeOpensAfterItsCoverAndHoldsThePortraitOpen) {
  OpenPortrait();
  EXPECT_FALSE(CanTouch("Ruby"));
  for (bool isLeft : {false, true}) {
    SCOPED_TRACE(isLeft);
    OpenSafe();
    if (isLeft) Restart();
    EXPECT_EQ(Picture(std::string(safe) + "/Open"), "door-open");
    // The portrait would swing through the open door, so it is locked for as long as the safe is
    // open.
    EXPECT_FALSE(CanTouch(portrait));
    Carry("Ruby", At(14, 0.6f));
    Wait(1);
    Carry("Ruby", std::string(safe) + "/Inside");
    Wait(1);
    EXPECT_TRUE(IsIn("Ruby", safe));

    // Empties the record of sounds, so that the check for a beep concerns only the shutting.
    Sounds();
    Press(safe, 1);
    EXPECT_FALSE(Heard("beep"));
    EXPECT_TRUE(CanTouch(cover));
    EXPECT_FALSE(CanTouch("Ruby"));
  }
  Tap(cover);
  Tap(cover);
  Tap(safe);
  // Checked without a wait: the lock has to come with the start of the door's movement.
  EXPECT_FALSE(CanTouch(portrait)) << "the safe's door is on its way before it";
  Wait(1);
  Press(safe, 1);

  Tap(cover);
  Tap(portrait);
  Wait(0.5f);
  Tap(portrait);
  Wait(0.5f);
  Tap(cover);
  // The cover was tapped once before the portrait was shut and once after. Without a new count
  // these would be the two taps that take it off.
  EXPECT_TRUE(CanTouch(cover)) << "its taps are counted anew";
}

}
