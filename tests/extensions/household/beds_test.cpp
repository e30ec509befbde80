#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

TEST_F(Home, ABearSleepsInBedsThatFoldAwayAndIsBackWithThem) {
  for (auto [app, bed, button, mattress] : {std::tuple{"grandparents", "WallBed", "WallBed", "WallBed/Out/Toys"},
                                            {"apartment", "GuestBed", "GuestBed", "GuestBed/Out/Toys"},
                                            {"bakery", "WallBed", "WallBed", "WallBed/Back/Bed/Toys"},
                                            {"hotel", "Caterpillar", "Caterpillar/Body", "Caterpillar/Places/Toys"},
                                            {"home", "SofaBed", "SofaBed/Knob", "SofaBed/Mattress/Toys"}}) {
    SCOPED_TRACE(app);
    Open(app);
    Go(bed);
    Tap(button);
    Wait(1);
    Put("toys/teddy", Position(bed) + Vector2{-1, 5}, "Napper");
    WaitFrames(2);
    Carry("Napper", Position(mattress) + Vector2{0.4f, 0.7f});
    Wait(1);
    EXPECT_TRUE(IsIn("Napper", bed)) << Position("Napper").x << " " << Position("Napper").y;
    Tap(button);
    Wait(1);
    EXPECT_FALSE(Shows("Napper"));
    Restart();
    Tap(button);
    Wait(1);
    EXPECT_TRUE(CanTouch("Napper") && IsIn("Napper", bed));
  }
}

}
