/*
 * Plays the shop of the pet-store app as a child would, with taps, carried things and waits, and
 * then looks at positions, pictures and sounds. The fixture enters the shop in its constructor, so
 * a test starts there. Waits are part of what is tested: they are chosen to fall before, during or
 * after a movement. Restart() and Pause() are often called in the middle of one, to check that
 * what was under way ends in a proper state.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/sockets/content_display.h"
#include "extensions/toys/ball_with_toy.h"
#include "extensions/toys/balloon_pump.h"
#include "locations/pet_store/surprise_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Petstore;

class PetShop : public PlayedApp {
 protected:
  PetShop() : PlayedApp("pet-store") { Go("Shop"); }

  static std::string Surprise(int number) { return "Surprise" + std::to_string(number); }
  static std::string ToyIn(int ball) { return Get<SpriteRenderer>(Surprise(ball) + "/Sprites/Surprise").sprite->name; }
  // The tests also use this count as a number: balls vanish from the highest one down, so with 5
  // active the next to go is Ball5.
  static int BallsBehindGlass() {
    int count = 0;
    for (int ball = 1; ball <= 8; ++ball) count += Thing("Balls/Ball" + std::to_string(ball)).IsActive();
    return count;
  }
  static Color Skin(std::string_view balloon) { return Get<SpriteRenderer>(Text(balloon, "/Sprites/Skin")).color; }
};

// ---- The toy machine

TEST_F(PetShop, TheBallThatDisappearsIsTheOneThatRollsOutAndThereIsAlwaysAnotherOne) {
  std::set<std::string> toys;
  for (int tap = 1; tap <= 20; ++tap) {
    SCOPED_TRACE(tap);
    // Eight surprises take turns: tap 8 gives Surprise8, tap 9 Surprise1 again, and tap 20 ends
    // with Surprise4.
    int ball = (tap - 1) % 8 + 1;
    // Toys need to differ only within one round of eight, so the set starts anew with each round.
    if (ball == 1) toys.clear();
    Color next = Get<SpriteRenderer>("Balls/Ball" + std::to_string(BallsBehindGlass())).color;
    // From tap 9 on a surprise is used again. It must already wear the colour of the last ball
    // behind the glass before the tap.
    if (tap > 8) EXPECT_EQ(Get<SpriteRenderer>(Surprise(ball) + "/Sprites/Capsule").color, next) << "it has come back";
    Tap("ToyMachine/Glass");
    // If this tap counted too, the number of balls below would drop by two.
    Tap("ToyMachine/Glass");  // it still rolls
    Wait(1.2f);
    // Tap 7 leaves one ball, and so do tap 8 and all later ones, because the last ball is
    // replaced.
    EXPECT_EQ(BallsBehindGlass(), std::max(8 - tap, 1));
    EXPECT_EQ(Get<SpriteRenderer>(Surprise(ball) + "/Sprites/Capsule").color, next);
    EXPECT_TRUE(IsIn(Surprise(ball), "Chute"));
    EXPECT_TRUE(CanTouch(Surprise(ball)));
    EXPECT_TRUE(toys.insert(ToyIn(ball)).second);
  }
  for (int ball : {1, 2, 3, 6, 7, 8}) EXPECT_LT(Position(Surprise(ball)).y, 1.6f) << ball;

  Restart();
  Go("Shop");
  // Surprise4 is the one from tap 20. The tap on it opens it, which isToy shows below.
  Carry("Surprise4", At(2, 0.5f));
  Tap("Surprise4");
  Wait(120);
  EXPECT_TRUE(Get<Extensions::TYEBallWithToy>("Surprise4").isToy) << "there is time to play with it";
  Wait(800);  // then its toy goes home, and is one of those that can be drawn again
  EXPECT_FALSE(Thing("Surprise4").IsActive());
  EXPECT_EQ(BallsBehindGlass(), 2);
  EXPECT_EQ(Get<TYCPetstoreSurpriseMachine>("ToyMachine").availableToySprites.size(), 6u);
  for (int tap = 1; tap <= 2; ++tap) {
    Tap("ToyMachine/Crank");
    Wait(1);
  }
  EXPECT_FALSE(Get<Extensions::TYEBallWithToy>("Surprise4").isToy);
}

TEST_F(PetShop, ANewBallLeavesAloneTheOneInAHand) {
  Tap("ToyMachine/Crank");
  Wait(1);
  // Keep() leaves the finger down until LetGo(), so the second ball rolls out while the first is
  // still held.
  Keep("Surprise1", At(-8, 5));
  Vector2 place = Position("Surprise1");
  Tap("ToyMachine/Crank");
  Wait(1);
  EXPECT_NEAR(Position("Surprise1").y, place.y, 0.1f);
  EXPECT_TRUE(Get<Core::TYDraggableObject>("Surprise1").IsMoving());
  LetGo();
}

TEST_F(PetShop, ABallThatStillRollsIsAtRestAfterwards) {
  // The first round pauses while Surprise1 rolls, the second restarts while Surprise2 does. Both
  // balls must end at the same height.
  for (bool leaves : {false, true}) {
    SCOPED_TRACE(leaves);
    std::string ball = Surprise(leaves ? 2 : 1);
    Tap("ToyMachine/Crank");
    Wait(0.2f);
    leaves ? Restart() : Pause();
    Wait(1);
    EXPECT_NEAR(Position(ball).y, 2.1f, 0.02f);
    EXPECT_TRUE(CanTouch(ball));
  }
}

// ---- The printer

TEST_F(PetShop, ACardShowsWhenItIsPrinted) {
  // Only a card that has come out hangs below the slot. It is not there after 1.5 seconds but is
  // after 2.5.
  auto cardsOut = [] { return Thing("Printer/Slot").GetComponentsBelow<Core::TYDraggableObject>().size(); };
  Tap("Printer/Knob");
  Wait(1.5f);
  EXPECT_EQ(cardsOut(), 0u);
  Wait(1);
  EXPECT_EQ(cardsOut(), 1u);
  auto print = [&] {
    Tap("Printer/Knob");
    return Heard("printing");
  };
  // Forgets the sound of the first print, which would otherwise make print() true although the
  // knob did nothing.
  Sounds();
  EXPECT_FALSE(print());  // it has to cool down
  Wait(2);
  EXPECT_TRUE(print());
  Wait(0.5f);
  Restart();  // what was still inside is there
  Wait(1);
  EXPECT_EQ(cardsOut(), 1u);
  for (int more = 0; more < 12; ++more) {  // the oldest come back
    Sounds();
    EXPECT_TRUE(print()) << more;
    // Longer than both the printing and the cooling down, so that the next turn of the knob is
    // accepted.
    Wait(4.2f);
    EXPECT_EQ(cardsOut(), 1u) << more;
  }
}

TEST_F(PetShop, AllSixCardsHangOnTheBoardAlsoAfterARestart) {
  int place = 0;
  std::set<std::string> hanging;
  // Which picture comes is not known beforehand, so it prints until six different ones hang. A
  // failure ends the loop, which might otherwise run forever.
  while (hanging.size() < 6 && !HasFailure()) {
    Tap("Printer/Knob");
    Wait(2.5f);
    auto card = Get<Core::TYDraggableObject>("Printer/Slot").Handle<Core::TYDraggableObject>();
    // Only a new picture moves on to the next place. A repeated one stays in the slot, and place
    // keeps its number.
    if (hanging.insert(Picture(card)).second) Carry(card, Text("CardBoard/Place", ++place));
    Wait(2);
  }
  Restart();
  Go("Shop");
  // Each picture found is struck off. One that is missing or hangs twice leaves the set with
  // something in it.
  for (place = 1; place <= 6; ++place)
    hanging.erase(Picture(Get<Core::TYDraggableObject>(Text("CardBoard/Place", place))));
  EXPECT_TRUE(hanging.empty());
}

// ---- The pump

TEST_F(PetShop, AFlatBalloonComesOffTheNozzleFull) {
  Carry("BalloonBox", "Nozzle");
  Wait(0.5f);
  // Name and colour are noted now, since the flat balloon is hidden once the full one has taken
  // its place.
  std::string flat = Get<Core::TYSocket>("Nozzle").FirstToy()->object.name;
  Color color = Skin(flat);
  Restart();  // goes on
  Wait(1.5f);
  EXPECT_FALSE(Thing(flat).IsActive());
  EXPECT_EQ(Thing(flat).transform.LocalScale().x, 1);
  EXPECT_TRUE(Thing("Balloon1").IsActive());
  EXPECT_EQ(Skin("Balloon1"), color);
  Wait(1);
  float height = Position("Balloon1").y;
  Wait(1);
  EXPECT_LT(Position("Balloon1").y, height - 0.05f);  // sinks slowly
  EXPECT_GT(Position("Balloon1").y, height - 1);
}

TEST_F(PetShop, CardsAndBalloonsFallAsideAndDoNotHideEachOther) {
  Tap("Printer/Knob");
  Wait(4.2f);
  auto card = Get<Core::TYDraggableObject>("Printer/Slot").Handle<Core::TYDraggableObject>();
  // The second card pushes the first one aside, so the first no longer has the slot's x.
  Tap("Printer/Knob");
  Carry("BalloonBox", "Nozzle");
  Wait(3);
  EXPECT_NE(Position(card).x, Position("Printer/Slot").x);
  EXPECT_LT(Position("Balloon1").x, Position("Nozzle").x - 0.1f);
}

TEST_F(PetShop, SoManyFlatBalloonsMayBeAway) {
  auto& pump = Get<Custom::TYCPetstoreBalloonSpawnerController>("Nozzle");
  pump.limitSpawns = true;
  // With one balloon allowed away, the first leaves the nozzle and the second has to wait there
  // flat. The delay of 60 seconds is far longer than the test, so none returns by itself.
  pump.limit = 1;
  pump.respawnDelay = 60;
  auto& nozzle = Get<Core::TYSocket>("Nozzle");
  for (int balloon = 1; balloon <= 2; ++balloon) {
    Carry("BalloonBox", "Nozzle");
    Wait(1.5f);
    EXPECT_EQ(nozzle.Toys().size(), balloon == 1 ? 0u : 1u);
  }
  EXPECT_FALSE(Thing("Balloon2").IsActive());
  EXPECT_TRUE(CanTouch(nozzle.FirstToy()));
  auto& box = Thing("BalloonBox/Pool").transform;
  EXPECT_EQ(box.ChildCount(), 3);
  Pause();  // a save sends home who is away
  EXPECT_EQ(box.ChildCount(), 4);
}

// ---- Lamps and sack

TEST_F(PetShop, TheLampsChaseAndBlinkInTurn) {
  auto lit = [] {
    int count = 0;
    for (int lamp = 1; lamp <= 12; ++lamp) count += Get<SpriteRenderer>("Lit/Lamp" + std::to_string(lamp)).IsEnabled();
    return count;
  };
  EXPECT_EQ(lit(), 0);
  for (bool chases : {true, false, true}) {
    SCOPED_TRACE(chases);
    Tap("Lamps/Switch");
    // Looks at 0.37 and 0.87 seconds, between two steps of the lamps. A chase has lit 3 and then 8
    // of them, while blinking shows all 12 and then none.
    Wait(0.37f);
    EXPECT_EQ(lit(), chases ? 3 : 12);
    Wait(0.5f);
    EXPECT_EQ(lit(), chases ? 8 : 0);
    // Switching off works at once, and the second look makes sure that no late step lights a lamp
    // again. The next round then gets the other pattern.
    Tap("Lamps/Switch");
    EXPECT_EQ(lit(), 0);
    Wait(1);
    EXPECT_EQ(lit(), 0);
  }
}

TEST_F(PetShop, BiscuitsRattleDownWhereOneIsTaken) {
  Carry("Sack", At(4.5f, 1));
  Wait(1);
  EXPECT_TRUE(Heard("drop-wood"));
  EXPECT_TRUE(CanTouch("Biscuit1"));
}

}
