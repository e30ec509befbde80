/*
 * Plays the mole game, the strength tower, the cannon, the ship's wheel and the piano. Scores are
 * read from the labels on view, and moles by whether the socket of their hole takes a hit. Much of
 * it runs by chance or by the clock, so the tests wait for a state with WaitUntil and allow ranges
 * instead of counting on a fixed moment. Restarts must leave the games at rest.
 */
#include "core/sockets/socket.h"
#include "engine/drawing/world_text.h"
#include "engine/objects/scene.h"
#include "engine/physics/collider.h"
#include "locations/hotel/arcade.h"
#include "locations/hotel/cannon.h"
#include "locations/hotel/piano_and_wheel.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

using namespace Custom::Hotel;

class GameRoom : public Hotel {
 protected:
  // Reads a label in the room. Inside this fixture it hides the Text that other tests of the hotel
  // use to join names.
  static std::string Text(const char* label) { return Get<WorldText>(label).text; }
  // The hole of the mole that is up, if it can be hit.
  static std::string Risen() {
    for (int hole = 1; hole < 5; ++hole) {
      std::string name = "Hole" + std::to_string(hole);
      if (Get<Core::TYSocket>(name).Collider()->IsEnabled()) return name;
    }
    return "";
  }
  bool WaitForMole() {
    return WaitUntil([] { return !Risen().empty(); });
  }
};

TEST_F(GameRoom, AHammerScoresOnTheMoleThatIsUp) {
  Go("GameRoom");
  Tap("MoleGame/Play");
  for (int bonks = 1; bonks < 4; ++bonks) {
    ASSERT_TRUE(WaitForMole());
    Hold("Hammer", Risen(), 0.5f);
    // The label has three digits; with at most 3 hits, two zeros in front are enough.
    EXPECT_EQ(Text("Score"), "00" + std::to_string(bonks));
    Tap("MoleGame/Play");  // doesn't begin anew
    // The hammer must be upright again after its swing, ready for the next mole.
    EXPECT_NEAR(Thing("Hammer/Sprites").transform.LocalAngle(), 0, 0.01f);
  }
  // The score goes back to 000 when the game is over. Then no mole may come up any more.
  ASSERT_TRUE(WaitUntil([] { return Text("Score") == "000"; }, 45));
  Wait(2);
  EXPECT_EQ(Risen(), "");
}

// It comes from afar, so that the swing has just begun.
TEST_F(GameRoom, WhoLetsGoAtOnceHasStruckAllTheSame) {
  Go("GameRoom");
  Carry("Mallet", At(8, 0.6f));
  Carry("Mallet", "Pad");
  EXPECT_EQ(Text("Points"), "100");
  Carry("Hammer", At(1, 0.6f));
  Tap("MoleGame/Play");
  ASSERT_TRUE(WaitForMole());
  Carry("Hammer", Risen());
  EXPECT_EQ(Text("Score"), "001");
  EXPECT_TRUE(Heard("bonk"));
  // Leaves time for the rest of the swing, which must not count the same stroke again.
  Wait(0.5f);
  EXPECT_EQ(Text("Score"), "001");
}

TEST_F(GameRoom, AFingerScoresOnceOnTheMoleThatIsUp) {
  Go("GameRoom");
  // Before the game has begun a tap on a mole counts for nothing.
  Tap("Mole1");
  EXPECT_EQ(Text("Score"), "000");
  Tap("MoleGame/Play");
  for (int bonks = 1; bonks < 4; ++bonks) {
    ASSERT_TRUE(WaitForMole());
    // Turns the hole's name into the mole's: "Hole3" without its first four letters is "3", which
    // gives "Mole3". The second tap on it must not score.
    std::string mole = "Mole" + Risen().substr(4);
    Tap(mole);
    Tap(mole);
    EXPECT_EQ(Text("Score"), "00" + std::to_string(bonks));
  }
}

TEST_F(GameRoom, MolesAreAtHomeAfterARestart) {
  Go("GameRoom");
  Tap("MoleGame/Play");
  ASSERT_TRUE(WaitForMole());
  // The hammer is over the hole when the restart comes, so both the swing and the mole are broken
  // off on their way.
  Keep("Hammer", Risen());
  Wait(0.1f);
  Restart();
  EXPECT_EQ(Risen(), "");
  for (int mole = 1; mole < 5; ++mole) EXPECT_EQ(Thing("Mole" + std::to_string(mole)).transform.LocalPosition().y, 0);
  EXPECT_TRUE(CanTouch("Hammer"));
  Tap("MoleGame/Play");
  EXPECT_TRUE(WaitForMole());

  ASSERT_TRUE(WaitUntil([] { return !Thing("Score").IsActiveSelf(); }, 45));  // it blinks at the end
  // Restarts just while the blinking label is hidden. It must not stay hidden.
  Restart();
  EXPECT_TRUE(Thing("Score").IsActiveSelf());
}

TEST_F(GameRoom, TheTowerLightsAsManyRowsAsTheStrikeWasStrong) {
  Go("GameRoom");
  // Sets the strength, so that the points and the rows can be foretold: 7 gives 700 and lights
  // Row7 but not Row8. The strikes further down are checked merely for giving some points.
  Get<TYCHammerGame>("Tower").testnum = 7;
  Hold("Mallet", "Pad", 1.4f);
  EXPECT_EQ(Text("Points"), "700");
  EXPECT_TRUE(WaitUntil([] { return Thing("Row7").IsActiveSelf(); }, 1));
  EXPECT_FALSE(Thing("Row8").IsActiveSelf());
  EXPECT_TRUE(Heard("fair"));
  Restart();
  EXPECT_EQ(Text("Points"), "000");
  EXPECT_FALSE(Thing("Row1").IsActiveSelf());
  Hold("Hammer", "Pad", 1);  // either will do
  EXPECT_NE(Text("Points"), "000");
  EXPECT_TRUE(WaitUntil([] { return Text("Points") == "000"; }));
  Wait(0.5f);
  for (auto part : {"Base", "Column"}) {
    Tap(part);  // and so will a finger
    Wait(0.2f);
    EXPECT_NE(Text("Points"), "000");
    // Waits until the tower is at rest, so that the next part's points can't be left over from
    // this one.
    EXPECT_TRUE(WaitUntil([] { return Text("Points") == "000"; }));
  }
}

TEST_F(GameRoom, TheCannonFiresThreeToSixBallsAndHitsItsTargets) {
  Go("GameRoom");
  auto balls = [] { return Scene::Current().FindAll<TYCCannonBall>(false).size(); };
  auto angle = [] { return Thing("Barrel").transform.LocalAngle(); };
  Restart();
  float begun = angle();
  // A nudge of 0.1 may turn the barrel by less than 4 degrees, so it doesn't jump to the finger. A
  // pull of 3 must turn it by more than 5.
  Keep("Aim", Position("Aim") + Vector2{-0.1f, 0});
  LetGo();
  EXPECT_NEAR(angle(), begun, 4);
  Keep("Aim", Position("Aim") + Vector2{-3, 0});
  LetGo();
  EXPECT_GT(angle(), begun + 5);
  Thing("Barrel").transform.SetLocalAngle(begun);
  size_t most = 0;
  Tap("Fuse");
  // Looks 24 times, 0.1 s apart, and keeps the largest number of balls seen at once. A single look
  // could come too early or too late.
  for (int i = 0; i < 24; ++i) {
    Wait(0.1f);
    most = std::max(most, balls());
  }
  EXPECT_GE(most, 3u);
  EXPECT_LE(most, 6u);
  EXPECT_TRUE(Heard("burst"));
  Wait(3.5f);
  EXPECT_EQ(balls(), 0u);
}

TEST_F(GameRoom, TheWheelPointsAtTheFingerAndAKeyGlowsUnderIt) {
  // The angle is that of the line from the middle to the finger, whatever its length: from {1, 1},
  // a finger at {1, 3} is straight above and gives 90, one at {-1, 1} is to the left and gives
  // 180.
  for (auto [place, degrees] : {std::pair(Vector2{2, 1}, 0.f), {{1, 3}, 90}, {{1, -4}, -90}, {{-1, 1}, 180}})
    EXPECT_NEAR(TYCShipWheel::Angle({1, 1}, place), degrees, 0.001f);
  Go("GameRoom");
  Keep("ShipWheel", Position("ShipWheel") + Vector2{0, 1});
  EXPECT_NEAR(Thing("ShipWheel").transform.LocalAngle(), 90, 1);
  LetGo();
  Tap("Key3");
  EXPECT_TRUE(Heard("note-3"));
  EXPECT_FALSE(Thing("Key3/Lit").IsActiveSelf());
  // Sliding from the second key to the sixth plays those between as well, but just the key under
  // the finger stays lit.
  Keep("Key2", Position("Key6"));
  for (auto note : {"note-2", "note-3", "note-4", "note-5", "note-6"}) EXPECT_TRUE(Heard(note));
  EXPECT_TRUE(Thing("Key6/Lit").IsActiveSelf());
  EXPECT_FALSE(Thing("Key2/Lit").IsActiveSelf());
  LetGo();
  EXPECT_FALSE(Thing("Key6/Lit").IsActiveSelf());
}

}
