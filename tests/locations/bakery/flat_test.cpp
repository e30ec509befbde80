/*
 * Tries the furniture of the baker's flat: a bed that folds out of a cabinet, a cupboard flap, a
 * toilet, a fan and a hammock. Much of it changes several things at once, such as pictures, doors,
 * boards and the hands of whoever sits there, and the helpers compare these together. Taps are cut
 * short by pauses and restarts after chosen numbers of frames, and then all parts must still
 * agree.
 */
#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "locations/bakery/foldable_bed.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BakersFlat : public PlayedApp {
 protected:
  BakersFlat() : PlayedApp("bakery") { Go("Flat"); }

  static constexpr const char* host = "CH_BakeryHost";
  static bool IsBed() { return Get<Custom::Bakery::TYCBakeryFoldableBedWithCabinet>("WallBed").isOpen; }
  // As its pictures, its doors, its bed and its boards say, all at once.
  static void ExpectBed(bool isOut) {
    EXPECT_EQ(IsBed(), isOut);
    EXPECT_EQ(Picture("WallBed/Back"), isOut ? "bed-3" : "bed-1");
    EXPECT_EQ(Thing("WallBed/LeftDoor").IsActive(), !isOut);
    EXPECT_EQ(Thing("WallBed/Place").IsActive(), isOut);
    // With the bed out, the boards are moved 100 up, away from where they could be touched; with
    // it folded they are back at 0.
    EXPECT_EQ(Thing("UpperLeft").transform.LocalPosition().y, isOut ? 100 : 0);
    EXPECT_TRUE(CanTouch("WallBed"));
  }
  // A hand counts as able to take things while the collider of its socket is on; the pair below
  // gives left, then right.
  static bool TakesThings(const Ref<TYSocket>& hand) { return hand->Collider()->IsEnabled(); }
  static std::pair<bool, bool> Hands() {
    auto& sockets = Person(host).socketData;
    return {TakesThings(sockets.leftHand), TakesThings(sockets.rightHand)};
  }
};

TEST_F(BakersFlat, TheBedFoldsOutAndUpUnlessSomebodySleepsThere) {
  ExpectBed(false);
  Tap("WallBed/LeftDoor");
  Wait(0.5f);
  EXPECT_TRUE(CanTouch("UpperLeft/Teddy"));
  EXPECT_FALSE(CanTouch("LowerRight/Boat")) << "it lies behind the other door";
  Tap("WallBed");
  Wait(1);
  ExpectBed(true);

  Carry(host, "WallBed/Place");
  EXPECT_TRUE(Thing("WallBed/Place/Blanket").IsActive());
  // With a sleeper in it the bed ignores the tap, so it is still out here and after the restart.
  Tap("WallBed");
  Wait(1);
  ExpectBed(true);
  Restart();
  Wait(0.5f);
  ExpectBed(true);
  EXPECT_TRUE(IsIn(host, "WallBed/Place"));
  Carry(host, At(4, 0.7f));
  EXPECT_FALSE(Thing("WallBed/Place/Blanket").IsActive());
  Tap("WallBed");
  Wait(1);
  ExpectBed(false);
  EXPECT_FALSE(CanTouch("UpperLeft/Teddy")) << "its door was shut for the bed";
}

TEST_F(BakersFlat, ABearLiesBeforeTheSleeper) {
  Put("toys/teddy", At(6, 0.7f), "Bear");
  Tap("WallBed"), Wait(1);
  Carry(host, "WallBed/Place");
  // Left, middle and right of the bed: at each spot the bear must be in reach without covering the
  // sleeper completely.
  for (float x : {-1.f, 0.f, 1.f}) {
    SCOPED_TRACE(x);
    Carry("Bear", Position("WallBed") + Vector2{x, 1.7f}), Wait(0.5f);
    ASSERT_TRUE(IsIn("Bear", "WallBed"));
    EXPECT_TRUE(CanTouch("Bear"));
    EXPECT_TRUE(CanTouch(host));
  }
}

TEST_F(BakersFlat, ABedThatIsLeftWhileItFoldsIsAsItsPicturesShow) {
  for (bool isRestarted : {false, true}) {
    for (int frames : {1, 5, 8, 11}) {
      SCOPED_TRACE(Text("restarted ", isRestarted, " after frames: ", frames));
      bool wasOut = IsBed();
      Tap("WallBed");
      WaitFrames(frames);
      isRestarted ? Restart() : Pause();
      Wait(1);
      // The back picture decides which state is expected, and the other parts are held against it.
      bool isOut = Picture("WallBed/Back") == "bed-3";
      ExpectBed(isOut);
      // After a pause the tap must have had its effect. After a restart either state will do, as
      // long as everything agrees and the next tap turns it round.
      if (!isRestarted) EXPECT_NE(isOut, wasOut);
      Tap("WallBed");
      Wait(1);
      ExpectBed(!isOut);
    }
  }
}

TEST_F(BakersFlat, TappedTwiceTheBedIsInStepWithItsPictures) {
  for (int frames : {2, 6, 8, 10, 14}) {
    SCOPED_TRACE(frames);
    Tap("WallBed");
    WaitFrames(frames);
    // At some of these moments the bed can't be touched, so whether a second tap happens varies,
    // and the final state is read from the picture.
    if (CanTouch("WallBed")) Tap("WallBed");
    Wait(1);
    bool isOut = Picture("WallBed/Back") == "bed-3";
    ExpectBed(isOut);
    Tap("WallBed");
    Wait(1);
    ExpectBed(!isOut);
  }
}

TEST_F(BakersFlat, BoardsBehindAFlapAreReachedOnlyWhileItIsUp) {
  EXPECT_FALSE(CanTouch("Upper/Duck"));
  Tap("Cupboard/Flap");
  Tap("Cupboard/Flap");  // it moves: this one doesn't count
  // The restart closes the second round too, so the flap has stayed up through two restarts when
  // the duck is moved.
  for (int start = 0; start < 2; ++start) {
    Wait(0.5f);
    EXPECT_EQ(Picture("Cupboard/Flap"), "flap-3");
    EXPECT_TRUE(CanTouch("Upper/Duck"));
    Restart();
  }
  Carry("Upper/Duck", "Cupboard/Lower");
  EXPECT_TRUE(IsIn("Duck", "Cupboard/Lower"));
  Tap("Cupboard/Flap");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Lower/Duck"));
  EXPECT_FALSE(Get<TYSocket>("Cupboard/Lower").Collider()->IsEnabled());
}

TEST_F(BakersFlat, WhoSitsOnTheToiletHasEmptyHandsAndIsHeard) {
  using Both = std::pair<bool, bool>;
  Put("toys/duck", At(6, 0.7f), "Held");
  Wait(0.1f);
  Carry("Held", host);
  ASSERT_TRUE(IsIn("Held", host));
  // Noted before the host sits down, to check at the end that the right hand gets its full
  // capacity back.
  int room = Person(host).socketData.rightHand->maxAcceptedItems;

  // The lid starts open: the first tap shuts it and turns the seat off, the second makes the seat
  // usable again.
  Tap("Loo/Lid");
  Wait(0.5f);
  EXPECT_FALSE(Get<TYSocket>("Loo/Seat").Collider()->IsEnabled()) << "the lid is down";
  Tap("Loo/Lid");
  Wait(0.5f);
  Carry(host, "Loo/Seat");
  ASSERT_TRUE(IsIn(host, "Loo"));
  EXPECT_FALSE(IsIn("Held", host));
  EXPECT_TRUE(Get<SpriteRenderer>("Loo/Lamp1").IsEnabled());
  EXPECT_EQ(Hands(), Both(false, false));
  EXPECT_TRUE(WaitUntil([&] { return Heard("trickle"); }, 10));
  EXPECT_TRUE(WaitUntil([&] { return Heard("flush"); }, 3.5f));

  // Saving while the host sits there must not give the hands back. They work while the host is in
  // the drawer and are off again on return.
  ASSERT_TRUE(TYSharing::Instance().Save());
  WaitFrames(2);
  EXPECT_EQ(Hands(), Both(false, false));
  LookAway();
  EXPECT_EQ(Hands(), Both(true, true)) << "in the drawer";
  Go(host);
  EXPECT_EQ(Hands(), Both(false, false));
  Restart();
  Wait(0.5f);
  EXPECT_EQ(Hands(), Both(false, false));
  Carry(host, At(12, 0.7f));
  EXPECT_EQ(Hands(), Both(true, true));
  EXPECT_EQ(Person(host).socketData.rightHand->maxAcceptedItems, room);
  EXPECT_FALSE(Get<SpriteRenderer>("Loo/Lamp1").IsEnabled());
  Sounds();
  // As long as the wait in which a sitter had to be heard above, so silence now means the sound
  // has ended.
  Wait(10);
  EXPECT_FALSE(Heard("trickle"));
}

TEST_F(BakersFlat, TheFanBlowsFromOneTapToTheNextAlsoAfterARestart) {
  auto blows = [] {
    return Get<Extensions::TYEInstantiateParticleSystem>("FloorFan/Breeze").ParticleSystem()->IsPlaying();
  };
  Tap("FloorFan");
  for (int start = 0; start < 2; ++start) {
    Wait(0.5f);
    EXPECT_TRUE(blows());
    EXPECT_TRUE(Thing("FloorFan/Turning").IsActive());
    EXPECT_FALSE(Thing("FloorFan/Still").IsActive());
    Restart();
  }
  Wait(0.5f);
  Tap("FloorFan");
  EXPECT_FALSE(blows());
  EXPECT_FALSE(Thing("FloorFan/Turning").IsActive());
}

TEST_F(BakersFlat, EverybodyLooksOverTheEdgeOfTheHammock) {
  using Both = std::pair<bool, bool>;
  PutPerson(CharacterBodyType::Baby, CharacterGender::Male, At(-4, 0.7f), "CH_Tim");
  Put("cup", At(-2, 0.7f), "Juice");
  Wait(0.2f);
  // The baby is seated 0.35 higher than the grown host, who stays at 0.
  for (auto [who, height] : {std::pair{"CH_Tim", 0.35f}, {host, 0.f}}) {
    Carry(who, "Cloth/Seat");
    Wait(0.5f);
    EXPECT_NEAR(Thing(who).transform.LocalPosition().y, height, 0.01f) << who;
    // Compares pointers, not text, which works because the list holds the very constant host. In
    // the hammock only the left hand is off, so the cup can still go to the right one.
    if (who == host) {
      EXPECT_EQ(Hands(), Both(false, true));
      Carry("Juice", Person(host).socketData.rightHand);
      EXPECT_TRUE(IsIn("Juice", host));
    }
    Carry(who, At(-3, 0.7f));
  }
  EXPECT_EQ(Hands(), Both(true, true));
}

}
