/*
 * Opens and shuts a drawer by taps and checks how far its box has slid, and whether a ball can get
 * in, be touched or fall out. Slid measures downwards from the height at which the box stood when
 * it was added, so 0 is shut and 1 is open.
 */
#include "tests/fixtures/bare_room.h"
#include "tests/props/machine_props.h"

namespace Tillory::Test {

class Drawers : public BareRoom {
 protected:
  Drawers() {
    Add("machines/drawer", 12, "DeskDrawer", 4);
    Put("toys/ball", At(16, 1.3f), "Marble");
    shut = Position("DeskDrawer/Box").y;
    WaitFrames(2);
  }
  float Slid() const { return shut - Position("DeskDrawer/Box").y; }

  float shut;
};

TEST_F(Drawers, StandWhereTheirFlagSaysHoweverTheyWereLeft) {
  Tap("DeskDrawer");
  Wait(0.3f);
  EXPECT_GT(Slid(), 0.1f);
  Tap("DeskDrawer");  // in vain
  EXPECT_LT(Slid(), 0.9f);
  // Paused in the middle of its way, the drawer still has to end fully open.
  Pause();
  Wait(1);
  EXPECT_NEAR(Slid(), 1, 0.001f);
  // The drawer is open before the first round, so its tap shuts it. The two later taps bring it
  // back to shut, and so the second round opens it.
  for (bool opens : {false, true}) {
    Go("DeskDrawer");
    Tap("DeskDrawer");
    Wait(0.5f);
    Restart();
    Go("DeskDrawer");
    EXPECT_NEAR(Slid(), opens, 0.001f);
    Tap("DeskDrawer");
    Wait(1.2f);
    EXPECT_NEAR(Slid(), !opens, 0.001f) << "its way is as long as before";
    Tap("DeskDrawer");
    Wait(1.2f);
  }
}

TEST_F(Drawers, GiveAndTakeOnlyWhileTheyAreOpen) {
  Carry("Marble", Position("DeskDrawer/Box"));
  EXPECT_FALSE(IsIn("Marble", "DeskDrawer"));
  Tap("DeskDrawer");
  Wait(1.2f);
  Carry("Marble", "DeskDrawer/Box/Inside");
  EXPECT_TRUE(IsIn("Marble", "DeskDrawer"));
  EXPECT_TRUE(CanTouch("Marble"));
  Tap("DeskDrawer");
  EXPECT_FALSE(CanTouch("Marble"));
  Restart();
  Go("DeskDrawer");
  EXPECT_TRUE(IsIn("Marble", "DeskDrawer"));
  EXPECT_FALSE(CanTouch("Marble"));
  Get<TYSocket>("DeskDrawer/Box/Inside").DiscardAll();
  Wait(1);
  EXPECT_TRUE(IsLoose("Marble"));
}

}
