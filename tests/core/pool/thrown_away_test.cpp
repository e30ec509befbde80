#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

// What people wear, and a child throws into a bin.
class ThrownAway : public Hotel {
 protected:
  void Fetch(const char* group, const char* who, Vector2 place) {
    Tap("CharactersButton"), Wait(1), Tap(group), Wait(2);
    Carry(who, place), Wait(1);
    Tap("CharactersButton"), Wait(1);
  }
};

TEST_F(ThrownAway, ClothesOfWhoBeganInACarLieWhereItStops) {
  struct Case {
    const char *group, *who, *clothes;
  };
  constexpr Case all[] = {{"Men", "CH_HotelGlobetrotter", "camera-vest"},
                          {"BigBoys", "CH_HotelBellboy", "bellboy-uniform"}};
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Go("Pool");
    for (auto& [group, who, clothes] : all) {
      Fetch(group, who, At(-10, 0.6f));
      auto& suit = Put("clothes/disco-suit", At(-7, 0.6f));
      Wait(1), Carry(suit, who), Wait(1);
      Carry(clothes, "Bin"), Wait(1);
    }
    restarts ? Restart() : Wait(35);
    Go("Forecourt");
    for (auto& [group, who, clothes] : all) EXPECT_TRUE(IsIn(clothes, "Forecourt") && CanTouch(clothes)) << clothes;
    Reinstall();
  }
}

TEST_F(ThrownAway, ACapFetchesNobodyOutOfAnotherApp) {
  constexpr auto who = "CH_HotelLifeguard", cap = "bathing-cap";
  Go("Pool");
  Carry(cap, At(-10, 0.6f)), Wait(1);
  Open("police");
  Go("Office");
  Fetch("Women", who, At(0, 0.6f));
  Open("hotel");
  Go("Pool");
  Carry(cap, "Bin"), Wait(35);
  EXPECT_TRUE(CanTouch(cap));
  Open("police");
  Go("Office");
  EXPECT_TRUE(CanTouch(who));
}

TEST_F(ThrownAway, ClothesLieBesideWhoWearsOthersByNow) {
  struct Case {
    const char *app, *room, *who, *suit, *shoes;
  };
  constexpr Case all[] = {{"hotel", "Lobby", "CH_HotelGranny", "pearl-dress", "slippers"},
                          {"farm", "Field", "CH_FarmBeekeeper", "beekeeper-suit", "boots"}};  // on a narrow stool
  for (auto& [app, room, who, suit, shoes] : all) {
    SCOPED_TRACE(who);
    Open(app);
    Go(room);
    for (auto [old, other] : {std::pair{suit, "clothes/disco-suit"}, {shoes, "clothes/clown-shoes"}}) {
      auto& bought = Put(other, Position(who) + Vector2{3, 0});
      Wait(1), Carry(bought, who), Wait(1);
      Carry(old, "Bin");
    }
    Wait(35);
    for (auto old : {suit, shoes}) {
      EXPECT_TRUE(CanTouch(old)) << old;
      auto& body = Get<TYPhysics>(old);
      EXPECT_LT(body.Bottom() - body.PlacementHit()->RayHitPoint.y, 0.1f) << old << " hangs in the air";
    }
  }
}

}
