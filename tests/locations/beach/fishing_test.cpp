/*
 * Tests fishing from the pier and in the lagoon, and how the lagoon carries what falls in. An
 * angler with a seat and a rod casts, something from the seat's pool is hung on the hook's socket,
 * and taking it off makes the line go out again. Lure narrows the choice to one catch, Begin seats
 * the angler and hands over the rod, and Bites waits for the catch. The other tests break this
 * cycle at different points and check that catch, rod and line end up in a usable state.
 */
#include "locations/beach/fishing.h"

#include "core/pool/click_spawner.h"
#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class Fishing : public BeachApp {
 protected:
  static constexpr auto hook = "fishing_rod_pier/Sprites/Line/Hook";

  void Begin() {
    Go("Perch");
    Carry("CH_BeachFrogBoy", "Perch/Seat");
    Carry("fishing_rod_pier", "CH_BeachFrogBoy");
  }
  static bool IsLineOut(const char* rod) { return Thing(Text(rod, "/Sprites/Line")).IsActive(); }
  // From now on nothing else bites.
  static void Lure(const char* seat, const char* caught) {
    // Replaces the spawner's whole list with the one ID of the named toy, which is looked up in
    // the seat's pool, for instance "Perch/Pool/Boot". The toy must therefore be in the pool at
    // the time of the call.
    auto& spawner = Get<TYClickSpawner>(seat);
    spawner.prefabsToSpawn = {Get<TYIdentifier>(Text(seat, "/Pool/", caught)).ID};
  }
  bool Bites(const char* caught) {
    return WaitUntil([=] { return IsIn(caught, hook); }, 8);
  }
};

TEST_F(Fishing, WhatBitesIsTakenOffAndTheLineGoesOutAgain) {
  Go("Perch");
  // Comes before Begin, so that the first bite is already chosen from the narrowed list.
  Lure("Perch", "Boot");
  Begin();
  ASSERT_TRUE(Bites("Boot"));
  Wait(2);
  EXPECT_GT(Position("Boot").y, 1);
  Sounds();
  Carry("Boot", At(2.8f, 0.6f));
  EXPECT_TRUE(Heard("cast"));
  Wait(1.5f);
  EXPECT_LT(Position(hook).y, 0.5f);
  EXPECT_TRUE(CanTouch("Boot"));
}

TEST_F(Fishing, AFishLeapsBackIntoTheSea) {
  Go("Perch");
  Lure("Perch", "Sardine");
  Begin();
  ASSERT_TRUE(Bites("Sardine"));
  Wait(2);
  float from = Position("Sardine").x;
  Keep("Sardine", At(-4.5f, 4));
  // Waits until the fish has followed the finger by more than 1, so that it is let go well off the
  // hook's place.
  ASSERT_TRUE(WaitUntil([&] { return Position("Sardine").x < from - 1; }, 2));
  LetGo();
  EXPECT_TRUE(WaitUntil([] { return IsIn("Sardine", "Perch/Pool"); }, 4));
  // The list holds nothing but the sardine, so a second bite shows that it really went back to the
  // pool.
  EXPECT_TRUE(Bites("Sardine"));
}

TEST_F(Fishing, AFishThatLeapsOntoLandCanBeTakenThere) {
  Go("Perch");
  Lure("Perch", "Clownfish");
  // Moves the whole perch over land, so that the fish comes down on the ground and not in the sea.
  Thing("Perch").transform.SetPosition({At(11, 1.5f), 0});
  Wait(0.2f);
  Carry("CH_BeachFrogBoy", "Perch/Seat");
  Carry("fishing_rod_pier", "CH_BeachFrogBoy");
  ASSERT_TRUE(Bites("Clownfish"));
  Wait(2);
  Tap("Clownfish");
  Wait(3);
  EXPECT_FALSE(IsIn("Clownfish", hook));
  Carry("Clownfish", At(12, 0.6f));
  EXPECT_NEAR(Position("Clownfish").x, At(12, 0).x, 0.3f);
}

TEST_F(Fishing, HoweverItEndsTheRodIsAtRestAndNothingIsLost) {
  Go("Perch");
  Lure("Perch", "Teapot");
  for (auto [way, end] : std::initializer_list<std::pair<const char*, std::function<void()>>>{
           {"rod", [&] { Carry("fishing_rod_pier", At(2.8f, 0.6f)); }},
           {"angler", [&] { Carry("CH_BeachFrogBoy", At(1, 0.6f)); }},
           {"pause", [&] { Pause(); }},
           {"restart", [&] { Restart(); }}}) {
    // The last time lies beyond the 8 s within which a bite is expected, the first shortly after
    // the cast, so the end meets different stages of the fishing.
    for (float seconds : {0.7f, 5.2f, 9.f}) {
      SCOPED_TRACE(Text(way, " after ", seconds));
      Begin();
      ASSERT_TRUE(IsLineOut("fishing_rod_pier"));
      Wait(seconds);
      end();
      // After a restart the angler still sits there with the rod and may have cast again, so the
      // line is left unchecked in that case.
      if (std::string_view(way) != "restart") EXPECT_FALSE(IsLineOut("fishing_rod_pier"));
      Wait(4);
      Carry("fishing_rod_pier", At(2.8f, 0.6f));
      Wait(2);
      // Either resting place will do, but a teapot stuck on the hook or out of reach would be lost
      // to the player.
      EXPECT_TRUE(IsIn("Teapot", "Perch/Pool") || CanTouch("Teapot"));
      // Clears the catch away between rounds. The next round looks up the same name again, so the
      // teapot must still exist after this call.
      Thing("Teapot").GetComponent<TYDraggableObject>()->DestroyMe();
      Wait(0.2f);
    }
  }
}

TEST_F(Fishing, WhoIsOutOfSightBeginsAnewLater) {
  Go("Perch");
  Lure("Perch", "Sardine");
  Begin();
  ASSERT_TRUE(Bites("Sardine"));
  LookAway();
  EXPECT_TRUE(IsIn("Sardine", "Perch/Pool"));
  Go("Perch");
  // Nobody is carried again after the return: the angler has to cast by himself.
  EXPECT_TRUE(WaitUntil([] { return IsLineOut("fishing_rod_pier"); }, 2));
  EXPECT_TRUE(Bites("Sardine"));
}

TEST_F(Fishing, TheFishermanFishesInTheLagoonWhenSomebodyComes) {
  Wait(2);
  EXPECT_FALSE(Heard("cast"));
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Go("AnglersStool");
    if (restarts) Restart();
    auto socket = [] { return Get<TYSocket>("fishing_rod_lagoon/Sprites/Line/Hook").FirstToy(); };
    ASSERT_TRUE(WaitUntil([&] { return static_cast<bool>(socket()); }, 8));
    // No lure is set here, so the catch is not known beforehand and its name is read from the
    // hook.
    std::string caught = socket()->object.name;
    Wait(1.5f);
    // The path through the hook picks this very catch, even if another object has the same name.
    Carry(Text("fishing_rod_lagoon/Sprites/Line/Hook/", caught), At(6, 0.6f));
    Wait(2);
    EXPECT_TRUE(IsLineOut("fishing_rod_lagoon"));
  }
}

TEST_F(Fishing, WhoLandsOnSomebodyInTheLagoonSwimsBesideThem) {
  Go("Lagoon");
  for (auto* swimmer : {"Ann", "Cleo"}) {
    Put("people/girl", At(7, 0.6f), swimmer), Wait(0.5f);
    Carry(swimmer, At(2, 0.4f)), Wait(3);
  }
  // Both were dropped at the same spot; the second must end at the same height and not on top of
  // the first.
  EXPECT_NEAR(Position("Ann").y, Position("Cleo").y, 0.3f);
  for (auto* swimmer : {"Ann", "Cleo"}) EXPECT_TRUE(CanTouch(swimmer)) << swimmer;
}

TEST_F(Fishing, TheLagoonCarriesWhoeverFallsIn) {
  Go("Lagoon");
  Put("toys/duck", At(7, 0.6f), "Drake");
  Wait(0.5f);
  std::vector<float> heights;
  for (float seconds : {4.f, 0.7f, 0.9f, 1.2f}) {
    // The first fall starts low and gets 4 s to settle, which gives the height to compare with.
    // The later ones start at 3 and are cut off by the restart after 0.7 to 1.2 s.
    Carry("Drake", At(2, heights.empty() ? 0.4f : 3));
    Wait(seconds);
    Restart();
    Tap("Drake");  // it bobs back
    Wait(3);
    heights.push_back(Position("Drake").y);
    EXPECT_NEAR(heights.back(), heights.front(), 0.05f) << "after " << seconds;
  }
  Carry("Drake", At(7, 0.6f));
  for (float height : {0.4f, 3.f}) {
    Carry("CH_BeachSurfer", At(2, height));
    Wait(4);
    EXPECT_TRUE(IsIn("CH_BeachSurfer", "Lagoon"));
    EXPECT_TRUE(CanTouch("CH_BeachSurfer"));
    Carry("CH_BeachSurfer", At(7, 0.6f));
    Wait(0.5f);
  }
}

}
