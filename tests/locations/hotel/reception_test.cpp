/*
 * Plays the hotel's lobby, forecourt, corridor and workshop as a child would, by tapping, carrying
 * and waiting, and then reads the state of the things in the scene. The fixture opens the lobby,
 * and a test that needs another room goes there first. Waits stand between a touch and its check
 * where the scene needs time to answer. Restart() comes in the middle of tests, so that the checks
 * after it show what outlives it and what starts afresh.
 */
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "locations/hotel/decorations.h"
#include "locations/hotel/reception_desk.h"
#include "locations/hotel/supplies.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class Reception : public Hotel {
 protected:
  Reception() { Go("Lobby"); }

  // Waits 0.4 s after both taps, so that the second meets the thing when it has answered the
  // first, and the caller's checks come after the second answer.
  void TapTwice(const char* thing) {
    for (int i = 0; i < 2; ++i) {
      Tap(thing);
      Wait(0.4f);
    }
  }
  // The gleam is a child of the pane too, so two prints make three children. It lies at index 0,
  // which makes Child(1) the first print.
  static int Prints() { return Thing("Pane").transform.ChildCount() - 1; }  // besides its gleam
};

TEST_F(Reception, TheTillPrintsABillAndWaitsUntilItIsTaken) {
  auto& till = Get<Custom::Hotel::TYCHotelRegister>("Till");
  auto& slot = Get<TYSocket>("Till/Printer/Slot");
  // A round takes five taps. Two open the till, the third shuts the drawer and leaves a bill in
  // the slot, and the last two have to close the till although that bill still lies there. The
  // fourth round needs a bill that was carried off earlier to come out again.
  for (int round = 0; round < 4; ++round) {  // one more than it has bills
    TapTwice("Till");
    EXPECT_TRUE(till.isOpen);
    EXPECT_TRUE(Thing("Till/Rail/Drawer").IsActive());
    EXPECT_EQ(slot.Count(), 0);
    Tap("Till");
    Wait(0.4f);
    EXPECT_FALSE(Thing("Till/Rail/Drawer").IsActive());
    ASSERT_EQ(slot.Count(), 1);
    TapTwice("Till");
    EXPECT_FALSE(till.isOpen);
    // The bills go to x = -12, -13, -14 and -15, so that none lies on another, and the slot is
    // empty for the next round.
    Carry(slot.FirstToy(), At(-12.f - static_cast<float>(round), 0.6f));
  }
  TapTwice("Till");
  Restart();
  EXPECT_TRUE(Thing("Till/Rail/Drawer").IsActive());
}

TEST_F(Reception, EachTapOnTheKeyboardChangesTheScreen) {
  // Four pictures take turns, and the fifth tap has to lead back to the first of them.
  for (auto picture : {"fish", "cake", "night", "doors", "fish"}) {
    Tap("Keyboard");
    EXPECT_EQ(Picture("Computer/Screen"), picture);
  }
  Restart();
  EXPECT_EQ(Picture("Computer/Screen"), "fish");
}

TEST_F(Reception, TheBowlShowsWhetherSweetsAreLeft) {
  // The heap is checked before each carry, so it has to show down to the sixth and last sweet.
  // They are laid out one unit apart, from x = -17 to -12.
  for (int i = 0; i < 6; ++i) {
    EXPECT_TRUE(Thing("Sweets/Heap").IsActive());
    Carry("Sweets", At(-17 + static_cast<float>(i), 0.6f));
  }
  EXPECT_FALSE(Thing("Sweets/Heap").IsActive());
  EXPECT_TRUE(Thing("Sweets/Papers").IsActive());
  Restart();
  EXPECT_TRUE(Thing("Sweets/Papers").IsActive());
  // One sweet in the bin is enough to bring the heap back; the other five still lie outside.
  Carry("Sweet1", "Rest/Bin");
  EXPECT_TRUE(WaitUntil([] { return Thing("Sweets/Heap").IsActive(); }));
}

TEST_F(Reception, APresentStaysUnwrappedUntilTheTableHandsItOutAnew) {
  auto isWrapped = [] { return Thing("Present1/Sprites/Wrapping").IsActiveSelf(); };
  Wait(1);
  EXPECT_TRUE(isWrapped());
  Tap("Present1");
  Wait(0.2f);
  EXPECT_FALSE(isWrapped());
  // The present is already unwrapped here, so the second tap must not wrap it again.
  Restart();
  Wait(1);
  Tap("Present1");
  Wait(1);
  EXPECT_FALSE(isWrapped());
  for (auto present : {"Present1", "Present2", "Present3"}) Carry(present, "Rest/Bin");
  // The wrapping is read once Present1 lies on the table and can be touched, which may take up to
  // 60 s.
  EXPECT_TRUE(WaitUntil([] { return IsIn("Present1", "GiftTable") && CanTouch("Present1"); }, 60));
  EXPECT_TRUE(isWrapped());
}

TEST_F(Reception, TheHatRackAndTheGiftTableTakeNoBags) {
  struct Case {
    const char *prefab, *place;
    bool fits;
  };
  Wait(1);
  Get<TYConstantSpawner>("Presents").StopAllRoutines();  // no new present comes in the way
  // Both places have to be free, or a toy could be refused for want of room and not for its kind.
  Carry("TravelHat", At(12, 0.5f));
  Carry("Present2", At(13, 0.5f));
  // Each place is offered a bag first and then something that belongs there, which shows that the
  // place itself works.
  for (auto [prefab, place, fits] : {Case{"packing/gift-box", "Place2", false},
                                     {"toys/duck", "Place2", true},
                                     {"clothes/satchel", "Peg2", false},
                                     {"clothes/top-hat", "Peg2", true}}) {
    SCOPED_TRACE(prefab);
    auto& toy = Put(prefab, At(10.5f, 0.6f), "Brought");
    Wait(0.2f);
    Carry(toy, Position(place));
    Wait(0.6f);
    EXPECT_EQ(IsIn(toy, place), fits);
    // The next toy is also called "Brought", so this one gives up the name to keep lookups by name
    // clear.
    toy.name = "Left";
  }
}

TEST_F(Reception, TheFramesShowOnePictureEach) {
  for (auto picture : {"noon", "evening", "night", "morning"}) {
    Tap("DayFrame");
    int shown = 0;
    // Adds one for every child that is switched on, so a sum of 1 means a single picture.
    for (Transform* child : Thing("DayFrame").transform.Children()) shown += child->object.IsActive();
    EXPECT_EQ(shown, 1);
    // The state of the component doubles as the index of the child that is shown.
    EXPECT_EQ(Picture(Thing("DayFrame").transform.Child(Get<Custom::Hotel::TYCMovePictures>("DayFrame").state).object),
              picture);
  }
  std::set<int> seen;
  // Which picture comes up is left open: among eight starts, two different ones are enough. The
  // images are fetched again in each round, so nothing relies on a reference from before
  // Restart().
  for (int start = 0; start < 8; ++start) {
    auto& images = Get<Custom::Hotel::TYCHotelImage>("TravelFrame").images;
    EXPECT_EQ(std::ranges::count_if(images, [](auto& image) { return image->IsEnabled(); }), 1);
    seen.insert(static_cast<int>(std::ranges::find_if(images, [](auto& image) { return image->IsEnabled(); }) -
                                 images.begin()));
    Restart();
  }
  EXPECT_GT(seen.size(), 1u);
}

TEST_F(Reception, FingerPrintsLieWithinTheWindowAndFade) {
  Go("Forecourt");
  Go("Pane");
  auto pane = Get<TYClickableObject>("Pane").EventCollider()->Bounds();
  // Lets go at the very corner of the pane, where a print centred on the finger would stick out by
  // half its size.
  Get<TYClickableObject>("Pane").SimulatePointerUp(pane.Max());
  Wait(0.5f);
  Tap("Pane");
  ASSERT_EQ(Prints(), 2);
  auto print = Thing("Pane").transform.Child(1).object.GetComponent<SpriteRenderer>();
  // Centre plus half the size gives the print's upper right corner. For a print 1 wide, the centre
  // has to lie 0.5 inside the edge.
  Vector2 corner = Vector2(print->transform.Position()) + print->sprite->Size() / 2;
  EXPECT_NEAR(corner.x, pane.Max().x, 0.01f);
  EXPECT_NEAR(corner.y, pane.Max().y, 0.01f);
  // The first print is now at least 4.4 s old and gone, while the second, at about 3.9 s, is still
  // there.
  Wait(3.9f);
  EXPECT_EQ(Prints(), 1);
  Restart();
  EXPECT_EQ(Prints(), 0);
}

TEST_F(Reception, TheShelfPuffsAsLongAsTheDusterIsThere) {
  Go("Corridor");
  auto dust = [] { return Get<ParticleSystem>("Dust3").ParticleCount(); };
  Keep("Duster", "Dust3");
  Wait(3);
  EXPECT_GT(dust(), 0);
  LetGo();
  // Dust in the air may take its time to settle, so the count is awaited and not read at once.
  EXPECT_TRUE(WaitUntil([&] { return dust() == 0; }));
  EXPECT_TRUE(CanTouch("Duster"));
}

TEST_F(Reception, TheRollHangsOnAfterARestart) {
  Go("Corridor");
  Restart();
  Tap("Roll/Pieces");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Roll", "PaperHolder"));
}

TEST_F(Showroom, ATrayHasALampForEachThingOnItAndHoldsEachByASmallGrip) {
  Go("Workshop");
  auto& tray = Put("lit-tray", At(0, 3), "Tray");
  auto lamps = [&] {
    int lit = 0;
    for (Transform* lamp : Thing("Tray/Lamps").transform.Children()) lit += lamp->object.IsActive();
    return lit;
  };
  // The width of the collider by which the duck is dragged: about 0.37 on the tray and over 0.5
  // once it is off.
  auto grip = [] { return Get<TYDraggableObject>("TrayDuck1").Physics()->DraggableCollider()->Bounds().size.x; };
  Wait(1);
  ASSERT_EQ(Get<TYSocket>(tray).Count(), 3);
  EXPECT_EQ(lamps(), 3);
  EXPECT_NEAR(grip(), 0.37f, 0.01f);
  // Nothing is waited for after this, so the lamps and the grip have to follow the socket at once.
  Get<TYSocket>(tray).Discard(Get<TYDraggableObject>("TrayDuck1"));
  EXPECT_EQ(lamps(), 2);
  EXPECT_GT(grip(), 0.5f);
}

}
