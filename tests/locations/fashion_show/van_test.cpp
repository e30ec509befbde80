#include "core/sockets/socket.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class ModelVan : public PlayedApp {
 protected:
  ModelVan() : PlayedApp("fashion-show") { Go("ModelVan"); }

  static constexpr auto driver = "CH_FashionDriver";

  static float Pane() { return Thing("Window/Pane").transform.LocalPosition().y; }
  void TapWindow(float after = 0.8f) {
    Tap("ModelVan/Door/Window");
    Wait(after);
  }
};

TEST_F(ModelVan, EachTapWindsTheWindowAlsoAfterARestart) {
  TapWindow(0.2f);
  TapWindow();
  EXPECT_FLOAT_EQ(Pane(), -0.8f) << "one at a time";
  TapWindow();
  EXPECT_FLOAT_EQ(Pane(), 0);
  TapWindow(0.5f);
  Restart();
  EXPECT_FLOAT_EQ(Pane(), -0.8f);
  TapWindow();
  EXPECT_FLOAT_EQ(Pane(), 0);
}

TEST_F(ModelVan, TheDriverGetsInByTheOpenDoorAndTheWindowFollowsIt) {
  Carry(driver, Position("ModelVan/DriverSeat"));
  Wait(1);
  EXPECT_FALSE(IsIn(driver, "ModelVan/DriverSeat"));
  for (bool isOpen : {true, false}) {
    Tap("ModelVan/Door");
    Wait(0.5f);
    EXPECT_EQ(Picture("Window/Pane"), isOpen ? "pane-open" : "pane-shut");
    if (isOpen) Carry(driver, "ModelVan/DriverSeat");
    Wait(0.5f);
    EXPECT_TRUE(IsIn(driver, "ModelVan/DriverSeat"));
  }
  Tap("ModelVan/Door");
  Restart();
  Wait(1);
  Carry(driver, At(-8, 0.5f));
  Wait(0.5f);
  EXPECT_FALSE(IsIn(driver, "ModelVan"));
}

TEST_F(ModelVan, WhoeverGetsInDropsWhatTheyHoldAndKeepsWhatTheyAreGivenThere) {
  constexpr auto seat = "ModelVan/BackSeat1";
  Put("toys/teddy", At(-9, 0.5f), "Teddy");
  Wait(0.3f);
  auto give = [this] {
    Carry("Teddy", Text(driver, "/Sprites/RightHand"));
    Wait(0.5f);
    return IsIn("Teddy", driver);
  };
  ASSERT_TRUE(give());
  Carry(driver, seat);
  Wait(0.5f);
  EXPECT_TRUE(IsIn(driver, seat));
  EXPECT_FALSE(IsIn("Teddy", driver));
  EXPECT_TRUE(give());
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("Teddy", driver));
}

}
