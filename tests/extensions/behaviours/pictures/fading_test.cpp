/*
 * Follows a ball as it waits, grows pale and leaves play, both lying free and sitting on a peg
 * that has fade rules of its own. The fixture adds the fading component to the ball, and the tests
 * set its fields before they start a fade or hand the ball to the peg. Presses, sockets, saves and
 * switching off then cut into the fade, and what is checked is its alpha, whether it is in play
 * and whether it can be taken.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/fade_object.h"
#include "save/sharing.h"
#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

class FadingTest : public AddedProps {
 protected:
  FadingTest() { Wait(1); }
  float Alpha() { return ball.Sprites()->MainSprite()->color.a; }
  bool IsInPlay() { return ball.Sprites()->Active(); }
  bool CanBeTaken() { return ball.Physics()->DraggableCollider()->IsEnabled() && ball.Physics()->Simulated(); }
  // It is half faded on the peg, and out of reach.
  void FadeOnPeg() {
    fading.disableOnFade = true;
    fading.inSocketFade = {{.tag = peg.socketTag, .fadeTime = 1, .disableColliders = true}};
    peg.Receive(ball);
    Wait(16);
    EXPECT_NEAR(Alpha(), 0.5f, 0.05f);
    EXPECT_FALSE(CanBeTaken());
  }

  // Members are set up before the constructor's body, in this order, so the fade component is
  // already on the ball during the first wait.
  TYDraggableObject& ball = Get<TYDraggableObject>("Ball");
  TYSocket& peg = Get<TYSocket>("Peg");
  TYEFadeObject& fading = ball.object.AddComponent<TYEFadeObject>();
};

TEST_F(FadingTest, WaitsGrowsPaleAndLeavesPlay) {
  fading.StartFade();
  Wait(55);
  EXPECT_EQ(Alpha(), 1);
  fading.StartFade();  // changes nothing
  // Now 90 steps after the first call. Had the second call begun anew, only 35 would have passed
  // and the ball would still be opaque.
  Wait(35);
  EXPECT_NEAR(Alpha(), 0.5f, 0.05f);
  Wait(35);
  EXPECT_FALSE(IsInPlay());
  EXPECT_EQ(Alpha(), 1);
}

TEST_F(FadingTest, PressStopsItOnlyWhenItIsSetSo) {
  // The round that stops comes first, because in the other one the ball is gone at the end.
  for (bool stops : {true, false}) {
    fading.stopOnClick = stops;
    fading.StartFade();
    Wait(90);
    Down(0, At(0, 1.5f)), Wait(10), Up(0);
    Wait(60);
    EXPECT_EQ(IsInPlay(), stops);
    EXPECT_EQ(Alpha(), 1);
  }
}

TEST_F(FadingTest, SocketKeepsItUntilItIsTakenOut) {
  fading.fadeOnStart = true;
  fading.inSocketFade = {{.tag = peg.socketTag, .noFade = true}};
  fading.StartFade();
  peg.Receive(ball);
  // Well beyond the 125 steps after which a free ball is gone in the first test.
  Wait(150);
  EXPECT_TRUE(IsInPlay());
  peg.Discard(ball);
  Wait(150);
  EXPECT_FALSE(IsInPlay());
}

TEST_F(FadingTest, HiddenToyWaitsUntouchableInItsFirstSocket) {
  ball.startSocket = peg.IdentifierID();
  FadeOnPeg();
  // The rule is taken away in the middle of the fade, which still runs to its end.
  fading.inSocketFade.clear();
  Wait(20);
  EXPECT_FALSE(IsInPlay());
  EXPECT_FALSE(CanBeTaken());
  EXPECT_EQ(peg.FirstToy(), ball);
}

TEST_F(FadingTest, FadeThatIsCutOffLeavesNothingBehind) {
  // The last name passes both the ends_with and the starts_with test, so that round disables the
  // component first and switches the ball off later.
  for (std::string_view how : {"stopped", "disabled", "switched off", "switched off while disabled"}) {
    SCOPED_TRACE(how);
    if (how.ends_with("while disabled")) fading.SetEnabled(false);
    FadeOnPeg();
    if (how == "stopped") fading.StopFade();
    if (how == "disabled") fading.SetEnabled(false);
    if (how.starts_with("switched off")) ball.SetActive(false), ball.SetActive(true);
    fading.SetEnabled(true);
    EXPECT_TRUE(CanBeTaken());
    EXPECT_FALSE(fading.IsFading());
    // Only StopFade leaves the ball as pale as it was. The other ways make it opaque again.
    EXPECT_EQ(Alpha() == 1, how != "stopped");
    peg.Remove(ball);
  }
}

TEST_F(FadingTest, SaveSeesItWholeAndTheFadeGoesOn) {
  FadeOnPeg();
  TYSharing::Instance().TellBeforeSave();
  EXPECT_TRUE(CanBeTaken());
  EXPECT_EQ(Alpha(), 1);
  Wait(1);
  EXPECT_FALSE(CanBeTaken());
  Wait(20);
  EXPECT_FALSE(IsInPlay());
}

}
