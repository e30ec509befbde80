/*
 * Plays the flat's larger fittings: the two televisions with their discs, the console, the
 * balcony, the folding bed and the baby walker. The fixture only loads the apartment, so a test
 * first goes to the room it needs. The tests look for states that contradict each other, such as a
 * film and a game on one screen or a locked disc in a player that is off. Many restart right after
 * a tap, when a slide or an ejection has only just begun, and check where the prop comes to rest.
 */
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "locations/apartment/folding_bed.h"
#include "locations/apartment/television.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Flat : public PlayedApp {
 protected:
  Flat() : PlayedApp("apartment") {}

  static bool FilmPlays() { return Thing("Screen/Film").IsActive(); }
  static bool GameShows() { return Get<SpriteRenderer>("Screen/Space").IsEnabled(); }
  // The height is relative to whatever holds the disc: in these tests -0.9 means drawn in and 0
  // means ejected.
  static float HeightInSlot(const char* disc) { return Thing(disc).transform.LocalPosition().y; }
  // What the nursery's television shows at full size.
  static std::string Programme() {
    std::string shown;
    // The names of all pictures at full size are joined, so two at once give a text such as
    // "NightDay" and fail the comparison. A picture that is still growing or shrinking is left
    // out.
    for (std::string picture : {"TestPicture", "Night", "Day"}) {
      SceneObject& thing = Thing("Tube/" + picture);
      if (thing.IsActive() && thing.transform.LocalScale().x > 0.99f) shown += picture;
    }
    return shown;
  }
};

TEST_F(Flat, TheConsoleAndTheDiscPlayerTakeTurnsOnTheScreen) {
  Go("LivingRoom");
  Tap("Console");
  EXPECT_TRUE(GameShows());
  EXPECT_FALSE(Get<SpriteRenderer>("Missile").IsEnabled()) << "the first shot is only heard";
  EXPECT_NE(Sounds().find("pew"), std::string::npos);
  // The ship moves up and down between about 3.2 and 3.65. It is caught low after 0.9 seconds and
  // high one second later.
  Wait(0.9f);
  EXPECT_NEAR(Position("Ship").y, 3.2f, 0.05f);
  Wait(1);
  EXPECT_NEAR(Position("Ship").y, 3.65f, 0.05f);
  EXPECT_TRUE(WaitUntil([] { return Get<SpriteRenderer>("Missile").IsEnabled(); }, 1));

  // This is a duck that merely bears the name "Cd"; the player must refuse it and leave the game
  // running.
  Put("toys/duck", At(-9, 0.8f), "Cd");
  Wait(0.1f);
  Carry("Cd", "DiscPlayer");
  Wait(1);
  EXPECT_FALSE(IsIn("Cd", "DiscPlayer"));
  EXPECT_TRUE(GameShows());

  Carry("StarCD", "DiscPlayer");
  Wait(2);
  EXPECT_TRUE(FilmPlays());
  EXPECT_FALSE(GameShows());
  EXPECT_FALSE(CanTouch("StarCD"));
  EXPECT_NEAR(HeightInSlot("StarCD"), -0.9f, 0.01f);

  Tap("Console");
  EXPECT_TRUE(GameShows()) << "one tap is enough after a disc has stopped it";
  EXPECT_FALSE(FilmPlays());
  Restart();
  Wait(1);
  EXPECT_TRUE(GameShows());
  EXPECT_FALSE(FilmPlays()) << "the ejected disc isn't drawn in again";
  EXPECT_TRUE(CanTouch("StarCD"));
  // Both ends of the ship's path are awaited, since a ship that came back from the restart
  // standing still could pass one of the two checks by chance.
  EXPECT_TRUE(WaitUntil([] { return Position("Ship").y > 3.6f; }, 2));
  EXPECT_TRUE(WaitUntil([] { return Position("Ship").y < 3.25f; }, 2));
}

TEST_F(Flat, ADiscPlaysOnAfterARestartAndCanBeSnatchedOnItsWayOut) {
  Go("LivingRoom");
  Tap("Console");
  Carry("DropCD", "DiscPlayer");
  // The restart follows the carry without a pause, so the disc may not have been drawn in fully;
  // afterwards it must lie at its final depth.
  Restart();
  Wait(1);
  EXPECT_TRUE(FilmPlays());
  EXPECT_FALSE(GameShows());
  EXPECT_FALSE(Get<Custom::Apartment::TYCApartmentGamesConsole>("Console").isOn);
  EXPECT_NEAR(HeightInSlot("DropCD"), -0.9f, 0.01f);

  Tap("DiscPlayer");
  EXPECT_FALSE(FilmPlays());
  // The disc is taken 0.2 seconds into its way out. The two seconds after that show that the
  // ejection doesn't pull it back to the player.
  Wait(0.2f);
  Carry("DropCD", At(-5, 0.8f));
  Wait(2);
  EXPECT_NEAR(Position("DropCD").x, At(-5, 0).x, 0.2f);
}

TEST_F(Flat, TheSmallTelevisionChangesItsPicturesAsLongAsItHasADisc) {
  Go("Nursery");
  // Without a disc a tap only switches between the test picture and nothing.
  for (const char* expected : {"TestPicture", ""}) {
    Tap("Tube");
    EXPECT_EQ(Programme(), expected);
  }
  Carry("Ball", "PicturePlayer");
  EXPECT_FALSE(IsIn("Ball", "PicturePlayer"));
  Carry("MoonCD", "PicturePlayer");
  // The wait comes before the check because the last picture has to shrink and the next to grow
  // first. The tap at the end of the third round starts another change, which the restart below
  // interrupts.
  for (const char* expected : {"Day", "Night", "Day"}) {
    Wait(0.6f);
    EXPECT_EQ(Programme(), expected);
    Tap("Tube");
  }
  EXPECT_FALSE(CanTouch("Tube")) << "while a picture shrinks";
  Restart();
  Wait(1);
  EXPECT_EQ(Programme(), "Day");
  EXPECT_FALSE(CanTouch("MoonCD"));

  Tap("Tube");
  // The player is pressed while the tube is still changing its picture. That change must neither
  // bring a picture back after the ejection nor leave the tube locked.
  Get<TYClickableObject>("PicturePlayer").SimulatePointerDown({});
  Wait(1);
  EXPECT_EQ(Programme(), "");
  EXPECT_TRUE(CanTouch("Tube"));
  EXPECT_FALSE(CanTouch("MoonCD")) << "until it is out";
  Wait(0.7f);
  Carry("MoonCD", At(-10, 0.8f));

  Carry("HeartCD", "PicturePlayer");
  Wait(2);
  Tap("PicturePlayer");
  // The restart cuts the ejection short; the disc must then be fully out and free to touch, not
  // stuck between the two heights.
  Restart();
  Wait(1);
  EXPECT_EQ(Programme(), "");
  EXPECT_NEAR(HeightInSlot("HeartCD"), 0, 0.01f);
  EXPECT_TRUE(CanTouch("HeartCD"));
}

TEST_F(Flat, TheBalconyTakesTwoWhileItsDoorsAreOpen) {
  auto doorX = [](const char* door) { return Thing(door).transform.LocalPosition().x; };
  Go("LivingRoom");
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(3, 0.6f), "CH_Guest");
  Wait(0.1f);
  Carry("CH_Guest", At(1.9f, 2.6f));
  EXPECT_FALSE(IsIn("CH_Guest", "Outside"));
  Tap("BalconyDoors");
  Wait(1);
  Restart();
  Wait(0.2f);
  // The doors were saved open and must come back at the far ends of their slide.
  EXPECT_NEAR(doorX("LeftDoor"), -1.68f, 0.001f);
  EXPECT_NEAR(doorX("RightDoor"), 3.79f, 0.001f);
  for (const char* who : {"CH_Guest", "CH_Theo"}) {
    Carry(who, "Outside");
    EXPECT_TRUE(IsIn(who, "Outside")) << who;
  }
  Wait(1);
  // The two must not share one spot: they have to stand more than 1.5 apart.
  EXPECT_GT(std::abs(Position("CH_Guest").x - Position("CH_Theo").x), 1.5f);
  Tap("BalconyDoors");
  Wait(2.2f);
  EXPECT_NEAR(doorX("LeftDoor"), 0.103f, 0.001f);
  // With the doors shut the place is switched off, so nobody else can be put there.
  EXPECT_FALSE(Get<Collider>("Outside").IsEnabled());
}

TEST_F(Flat, TheFoldingBedStaysOutForASleeperWhomASaveThrowsOut) {
  // Compares the bed's own flag with what is shown at each call, so the two can't drift apart
  // unnoticed.
  auto isOut = [] {
    bool shown = Thing("GuestBed/Out").IsActive();
    EXPECT_EQ(Get<Custom::Apartment::TYCApartmentFoldingBed>("GuestBed").isOut, shown);
    return shown;
  };
  Go("LivingRoom");
  Tap("GuestBed");
  Tap("GuestBed");  // while it moves
  Wait(1);
  EXPECT_TRUE(isOut());
  Carry("CH_Theo", "GuestBed/Out/Place");
  // A tap while somebody lies in the bed must not fold it up.
  Tap("GuestBed");
  Wait(1);
  EXPECT_TRUE(isOut());
  EXPECT_TRUE(IsIn("CH_Theo", "GuestBed"));
  Restart();
  Go("GuestBed");
  Wait(2);
  EXPECT_FALSE(IsIn("CH_Theo", "GuestBed"));
  // Below 1.6 he has come down from the bed instead of hanging in the air where it held him.
  EXPECT_LT(Position("CH_Theo").y, 1.6f);
  Tap("GuestBed");
  Wait(1);
  EXPECT_FALSE(isOut());
}

TEST_F(Flat, OnlyBabiesRideInTheWalkerWhichStaysOnItsRail) {
  Go("Hall");
  auto& walker = Get<TYClickableObject>("BabyWalker");
  Vector2 start = Position("BabyWalker");
  EXPECT_TRUE(CanTouch("BabyWalker"));
  // The finger lands 1 to the right of the walker's middle, and this distance is kept during the
  // drag. A finger at 6 therefore gives 5, while 20 and -20 are held at the ends of the rail, 12
  // and -2. The finger's height of 4 has no effect.
  walker.PointerDown(start + Vector2{1, 0.5f});
  for (auto [fingerX, x] : {std::pair{6.f, 5.f}, {20.f, 12.f}, {-20.f, -2.f}}) {
    walker.PointerDrag(At(fingerX, 4), {1, 0});
    EXPECT_NEAR(Position("BabyWalker").x, At(x, 0).x, 0.001f);
    EXPECT_NEAR(Position("BabyWalker").y, start.y, 0.001f);
  }
  walker.PointerUp(start);
  Wait(0.2f);
  Carry("CH_Pip", At(4, 0.8f));
  for (auto [who, rides] : {std::pair{"CH_Nadia", false}, {"Biscuit", false}, {"CH_Pip", true}}) {
    // The last drag left the walker at -2, so this is where everybody is set down.
    Carry(who, At(-2, 1.1f));
    EXPECT_EQ(IsIn(who, "BabyWalker"), rides) << who;
    if (!rides) Carry(who, At(-6, 0.8f));
  }
}

TEST_F(Flat, TheFilmIsHeardOnlyNearTheTelevisionAndEndsWhenThePoolTakesItsDisc) {
  auto tune = []() -> AudioSource& { return Get<AudioSource>("Screen"); };
  Go("LivingRoom");
  Carry("LeafCD", "DiscPlayer");
  Restart();
  Wait(2);
  EXPECT_TRUE(tune().IsPlaying());
  EXPECT_EQ(tune().spatialBlend, 1);
  // The sound must fade out before it reaches the sprinkler on the roof, which serves here as a
  // point outside the room.
  EXPECT_LT(tune().maxDistance, Position("Screen").x - Position("LawnSprinkler").x);
  Carry("StarCD", Position("DiscPlayer"));
  Wait(2);
  EXPECT_FALSE(IsIn("StarCD", "DiscPlayer")) << "it has one";
  // The disc is destroyed while it plays, so the player gets no tap that could stop the film for
  // it.
  Get<TYDraggableObject>("LeafCD").DestroyMe();
  ASSERT_TRUE(WaitUntil([] { return !FilmPlays(); }));
  EXPECT_FALSE(tune().IsPlaying());
  LookAway();
  ASSERT_TRUE(WaitUntil([] { return Picture("LeafCD") == "disc-leaf"; }, 120));
  Go("LeafCD");
  Wait(2);
  // The disc was locked while it played; the one that comes back must not have kept that lock.
  EXPECT_TRUE(CanTouch("LeafCD"));
}

TEST_F(Flat, ThoseOnTheBalconyAreNotLostAndATapAfterAPauseSlidesAllTheWay) {
  Go("LivingRoom");
  Tap("BalconyDoors");
  Carry("CH_Theo", "Outside");
  Pause();
  Tap("BalconyDoors");
  Wait(1.2f);
  // An open left door stands at -1.68 and a shut one at 0.103. If the time of the pause counted
  // towards the slide, the door would already have arrived.
  EXPECT_LT(Thing("LeftDoor").transform.LocalPosition().x, 0) << "still on its way";
  LookAway();
  Restart();
  Go("BalconyDoors");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_Theo", "Outside"));
  Tap("BalconyDoors");
  Carry("CH_Theo", At(-3, 0.6f));
  EXPECT_FALSE(IsIn("CH_Theo", "Outside"));
}

TEST_F(Flat, TheFoldingBedGoesOnAfterARestartAndThrowsOutAParkedSleeperToo) {
  Go("GuestBed");
  Tap("GuestBed");
  // The bed has only begun to move when the game restarts, and it must still end up folded out.
  Restart();
  Wait(1);
  ASSERT_TRUE(Thing("GuestBed/Out").IsActive());
  Carry("CH_Theo", "GuestBed/Out/Place");
  // Looking away first means that the sleeper is out of view when the restart saves him; he must
  // be thrown out all the same.
  LookAway();
  Restart();
  Go("GuestBed");
  Wait(2);
  EXPECT_FALSE(IsIn("CH_Theo", "GuestBed"));
  EXPECT_LT(Position("CH_Theo").y, 1.6f);
  EXPECT_TRUE(CanTouch("CH_Theo"));
}

TEST_F(Flat, TheWalkerSoundsOnlyWhileItRolls) {
  Go("Hall");
  auto& walker = Get<TYClickableObject>("BabyWalker");
  walker.PointerDown(At(3, 1));
  // The first hold is where the finger went down and the third repeats the second, so both must be
  // silent. Only a change of x makes a sound.
  for (auto [x, moves] : {std::pair{3.f, false}, {4.f, true}, {4.f, false}, {5.f, true}}) {
    walker.PointerHold(At(x, 1), 0);
    EXPECT_EQ(IsSounding(walker), moves) << x;
  }
  walker.PointerUp(At(5, 1));
  // The last hold did move the walker, so lifting the finger has to stop the sound by itself.
  EXPECT_FALSE(IsSounding(walker));
}

}
