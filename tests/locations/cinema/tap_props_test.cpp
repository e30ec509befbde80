/*
 * Taps the cinema's small props and checks how each one steps, comes to rest and survives a
 * restart: a poster, a cash box, a painting and a confetti machine. Short waits let a movement end
 * before the next tap, except where a tap in mid-movement is the point of the test.
 */
#include "locations/cinema/tap_props.h"

#include "core/toys/sprites.h"
#include "tests/fixtures/cinema.h"

namespace Tillory::Test {

class CinemaTapProps : public Cinema {};

TEST_F(CinemaTapProps, EachPosterShowsTheNextFilmAndBeginsAnewAtEachStart) {
  Go("Marquee");
  // Six pictures and the first again, which shows that the row wraps. The seventh tap then moves
  // on to race, so the restart has something to reset.
  for (auto poster : {"wool", "race", "birthday", "voyage", "popcorn", "hats", "wool"}) {
    EXPECT_EQ(Picture("Poster3"), poster);
    Tap("Poster3");
    Wait(0.5f);
  }
  Restart();
  EXPECT_EQ(Picture("Poster3"), "wool");
}

TEST_F(CinemaTapProps, TheCashBoxHandsOutANoteAtTheThirdTapAndShutsWithTheNext) {
  Go("Lobby");
  auto isOpen = [] { return Get<Custom::Cinema::TYCCinemaPlayAnim>("CashBox").isOpen; };
  auto tap = [&] {
    Tap("CashBox");
    Wait(0.6f);
    return isOpen();
  };
  // The second tap happens only if the first left the box shut, so this passes after exactly two
  // taps with no opening.
  EXPECT_FALSE(tap() || tap());
  EXPECT_TRUE(tap());
  EXPECT_TRUE(IsIn("Note1", "CashBox/Body/Inside"));
  EXPECT_NEAR(Get<TYSprites>("Note1").WorldRotation(), 27, 0.1f);

  Restart();  // it stands open, and the next tap shuts it
  Wait(1);
  EXPECT_TRUE(isOpen() && CanTouch("Note1"));
  EXPECT_GT(Get<SpriteRenderer>("CashBox/Body/Lid").transform.LocalAngle(), 60);
  EXPECT_FALSE(tap());
  EXPECT_FALSE(CanTouch("Note1"));

  EXPECT_FALSE(tap() || tap());  // with the note still in there, no other comes
  EXPECT_TRUE(tap());
  EXPECT_FALSE(Thing("Note2").IsActive());
  // Each round finds the box open. Once the old note is out, the first tap shuts the box, the next
  // two do nothing and the fourth opens it with a new note.
  for (int next : {2, 3, 4}) {
    Carry(Text("Note", next - 1), At(static_cast<float>(next), 1));
    EXPECT_FALSE(tap() || tap() || tap());
    EXPECT_TRUE(tap());
    EXPECT_TRUE(IsIn(Text("Note", next), "CashBox/Body/Inside"));
  }
}

TEST_F(CinemaTapProps, APictureComesAliveOncePerTap) {
  Go("Lobby");
  for (bool again : {false, true}) {
    Sounds();
    Tap("Painting");
    Wait(0.8f);
    EXPECT_GT(Thing("Painting/Whale").transform.LocalPosition().y, -0.2f);
    EXPECT_TRUE(Heard("whale"));
    Sounds();
    // Tapped while the whale is still out: no second sound may come, and the whale must still go
    // back to its rest at -0.62.
    Tap("Painting");
    Wait(0.5f);
    EXPECT_FALSE(Heard("whale"));
    again ? Pause() : Restart();
    Wait(2.2f);
    EXPECT_NEAR(Thing("Painting/Whale").transform.LocalPosition().y, -0.62f, 0.01f);
  }
}

TEST_F(CinemaTapProps, AConfettiMachineRestsForTwoSecondsUnlessTheGameIsLeft) {
  Go("Auditorium");
  for (bool isLeft : {false, true}) {
    Tap("RightConfetti");
    EXPECT_FALSE(CanTouch("RightConfetti"));
    // The rest takes two seconds by waiting, but a restart ends it at once.
    isLeft ? Restart() : Wait(2.1f);
    EXPECT_TRUE(CanTouch("RightConfetti"));
  }
}

}
