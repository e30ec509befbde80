/*
 * Tests the animals of the sea floor, and the crab and snail on the shore, by tapping them and
 * restarting in the middle of what they do. Movement is judged by comparing positions over a short
 * wait, animation by whether it plays and which picture is shown. Since the animals move by
 * themselves, some tests first wait for a suitable moment, such as a fish in reach or a shark in
 * view.
 */
#include "locations/beach/sea_animals.h"

#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class SeaFloor : public BeachApp {
 protected:
  SeaFloor() { Go("Underwater"); }

  static bool IsMoving(const char* animal) { return Get<Extensions::TYEObjectAnimation>(animal).isPlaying; }
};

TEST_F(SeaFloor, AFishDartsAheadAtATapAndSwimsOnAfterARestart) {
  // The condition lets time pass itself: it holds once the fish swims to the right by more than
  // 0.05 in 0.1 s and can be touched, which gives the pace below a clear direction.
  ASSERT_TRUE(WaitUntil([this] {
    float x = Position("Fish1").x;
    Wait(0.1f);
    return Position("Fish1").x > x + 0.05f && CanTouch("Fish1");
  }));
  float x = Position("Fish1").x;
  Wait(0.4f);
  float pace = Position("Fish1").x - x;
  Tap("Fish1");
  x = Position("Fish1").x;
  Wait(0.4f);
  // Both distances are taken over 0.4 s, so they compare directly: a pace of 0.4 would ask for
  // more than 0.6 after the tap.
  EXPECT_GT(Position("Fish1").x - x, 1.5f * pace);
  Restart();
  Wait(4);
  x = Position("Fish1").x;
  Wait(0.5f);
  EXPECT_NE(Position("Fish1").x, x);
}

TEST_F(SeaFloor, AFishThatRestsAtItsEndMovesItsFinsWhenATapWakesIt) {
  ASSERT_TRUE(WaitUntil([] { return !IsMoving("Fish4"); }, 40));
  Tap("Fish4");
  EXPECT_TRUE(IsMoving("Fish4"));
}

TEST_F(SeaFloor, AMermaidLeftInTheMiddleOfHerSongIsStillAfterARestart) {
  Tap("Mermaid");
  Wait(1);
  ASSERT_TRUE(IsMoving("Mermaid"));
  Restart();
  EXPECT_FALSE(IsMoving("Mermaid"));
}

TEST_F(SeaFloor, TheSharkCanBeTappedInViewAloneAndKeepsItsHome) {
  // The second round starts from the restarted scene and would show a home that had moved with the
  // tapped shark.
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(CanTouch("Shark"));
    ASSERT_TRUE(WaitUntil([] { return CanTouch("Shark"); }, 21));
    Wait(1.5f);
    Tap("Shark");
    EXPECT_FALSE(CanTouch("Shark"));
    Restart();
    EXPECT_NEAR(Position("Shark").x, At(-2, 0).x, 0.5f);
    // At home the shark is fully clear as well as out of reach.
    EXPECT_EQ(Get<SpriteRenderer>("Shark").color.a, 0);
  }
}

TEST_F(SeaFloor, AnAnemoneThatWasLeftClosedOpensAgain) {
  Tap("Anemone");
  Wait(1);
  // "anemone-4" is the closed picture and "anemone-1" the open one. The restart comes while it is
  // closed, and it must open without another tap.
  EXPECT_EQ(Picture("Anemone"), "anemone-4");
  Restart();
  EXPECT_TRUE(WaitUntil([] { return Picture("Anemone") == "anemone-1"; }, 5));
  Tap("Anemone");
  Wait(1);
  EXPECT_EQ(Picture("Anemone"), "anemone-4");
  Wait(4);
  EXPECT_EQ(Picture("Anemone"), "anemone-1");
}

TEST_F(BeachApp, CrabAndSnailGoAsideAndAreAtHomeAfterEachRestart) {
  Go("Shore");
  for (std::string animal : {"Crab", "Snail"}) {
    SCOPED_TRACE(animal);
    float home = Position(animal).x;
    for (int i = 0; i < 2; ++i) {
      Tap(animal);
      Wait(6);
      // Either direction will do; what counts is that the animal has left its home by more than 1.
      EXPECT_GT(std::abs(Position(animal).x - home), 1);
      Restart();
      EXPECT_NEAR(Position(animal).x, home, 0.01f);
    }
    Tap(animal);
    Wait(6);
    // Without a restart in between, the second tap has to send the animal back home.
    Tap(animal);
    Wait(6);
    EXPECT_NEAR(Position(animal).x, home, 0.01f);
  }
}

}
