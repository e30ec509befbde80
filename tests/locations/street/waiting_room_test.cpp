#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class StreetWaitingRoom : public PlayedApp {
 protected:
  StreetWaitingRoom() : PlayedApp("street") {}
  static float Cars() { return Position("Lane/Car").x + Position("Lane/Truck").x + Position("Lane/Bus").x; }
};

TEST_F(StreetWaitingRoom, CarsPassWhileSomebodyLooks) {
  float parked = Cars();
  Go("WaitingRoom");
  EXPECT_TRUE(WaitUntil([&] { return Cars() < parked - 1; }, 4));
  Pause();
  Wait(5);
  float halted = Cars();
  Go("Street");
  Go("WaitingRoom");
  EXPECT_TRUE(WaitUntil([&] { return std::abs(Cars() - halted) > 1; }, 4));
}

TEST_F(StreetWaitingRoom, WhoSitsFurtherUpIsSmaller) {
  auto size = [] { return Thing("CH_StreetBoy").transform.LocalScale().y; };
  Go("WaitingRoom");
  Carry("CH_StreetBoy", "HighSeat");
  Wait(1);
  EXPECT_NEAR(size(), 0.88f, 0.001f);
  Restart();
  Go("WaitingRoom");
  Wait(0.2f);
  EXPECT_NEAR(size(), 0.88f, 0.001f);
  Carry("CH_StreetBoy", At(0, 0.6f));
  Wait(1);
  EXPECT_NEAR(size(), 1, 0.001f);
}

}
