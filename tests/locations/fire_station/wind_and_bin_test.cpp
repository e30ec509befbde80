#include "core/touch/reach.h"
#include "locations/fire_station/wind_props.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

TEST_F(FireStation, TheBinSendsThingsHomeWhileItsLidIsOpenAlsoAfterARestart) {
  Go("Garage");
  Vector2 home = Position("WashBrush");
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Go("Garage");
    ASSERT_TRUE(WaitUntil([] { return CanTouch("WashBrush"); }, 30));
    Carry("WashBrush", "FireTruck/Shelf/Board");
    Tap("StartButton");
    Wait(7);
    ASSERT_TRUE(IsIn("WashBrush", "FireTruck")) << "the shelf takes it along";
    Carry("WashBrush", Position("MissionBin") + Vector2{0, 1});
    Wait(1);
    EXPECT_GT(Distance(Position("WashBrush"), home), 1) << "the lid is shut";
    Tap("MissionBin");
    Wait(0.5f);
    if (restarts) {
      Restart();
      Wait(1);
    }
    Carry("WashBrush", "MissionBin/Inside");
    Wait(2);
    EXPECT_LT(Distance(Position("WashBrush"), home), 0.1f);
    Tap("MissionBin");
    Wait(0.5f);
    EXPECT_FALSE(IsWithinReach(Thing("MissionBin/Inside")));
    Tap("HomeSign");
    Wait(4);
  }
}

TEST_F(FireStation, AFanThatWasLeftOnStillTurnsAndATapStopsIt) {
  Go("BrushCorner/Fan");
  auto turns = [&] {
    float before = Thing("Fan/Blades").transform.Angle();
    Wait(0.2f);
    return std::abs(Thing("Fan/Blades").transform.Angle() - before) > 1;
  };
  EXPECT_FALSE(turns());
  Tap("BrushCorner/Fan");
  EXPECT_TRUE(turns());
  Restart();
  EXPECT_TRUE(turns());
  Tap("BrushCorner/Fan");
  EXPECT_FALSE(turns());
}

TEST_F(FireStation, TheWindSockFluttersUntilTheNextTapAndHangsAfterARestart) {
  Go("WindSock");
  Tap("WindSock");
  Wait(0.3f);
  std::string first = Picture("WindSock/Sock");
  Wait(0.25f);
  EXPECT_NE(Picture("WindSock/Sock"), first);
  Pause();
  Wait(0.3f);
  EXPECT_NE(Picture("WindSock/Sock"), "sock-rest");
  Restart();
  EXPECT_EQ(Picture("WindSock/Sock"), "sock-rest");
  for (auto picture : {"sock-1", "sock-rest"}) {
    Tap("WindSock");
    Wait(0.3f);
    EXPECT_EQ(Picture("WindSock/Sock"), picture);
  }
}

}
