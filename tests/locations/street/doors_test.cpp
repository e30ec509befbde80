/*
 * Checks what opens, shuts, bolts and rings at the street's doors, by the distance between the
 * door halves, by the state of components and by the bell's angle. A test first goes to its door
 * and notes the resting value, then compares with that after waits or restarts.
 */
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class StreetDoors : public PlayedApp {
 protected:
  StreetDoors() : PlayedApp("street") {}
  static float Gap() { return Position("Doors/Right").x - Position("Doors/Left").x; }
};

TEST_F(StreetDoors, SlideApartForWhoeverIsCarriedToThemAndShutLater) {
  Go("ToRestaurant");
  float shut = Gap();
  Keep("CH_StreetWaitress", Position("ToRestaurant") + Vector2(1.8f, 1));
  // Longer than a tap keeps them open (they are shut 5.7 seconds after one), so it is her presence
  // that holds them.
  Wait(6);
  EXPECT_GT(Gap(), shut + 2) << "as long as she is there";
  LetGo();
  Wait(2);
  EXPECT_GT(Gap(), shut + 2);
  Wait(2);
  EXPECT_NEAR(Gap(), shut, 0.01f);
}

TEST_F(StreetDoors, ATapOpensThemForAWhileAndARestartFindsThemShut) {
  Go("ToRestaurant");
  float shut = Gap();
  Tap("Doors/Left");
  // Short enough for the restart to come while they are still busy with the tap.
  Wait(0.25f);
  Restart();
  Go("ToRestaurant");
  EXPECT_NEAR(Gap(), shut, 0.01f);
  Tap("Doors/Left");
  Wait(4.5f);
  EXPECT_GT(Gap(), shut + 2);
  Wait(1.2f);
  EXPECT_NEAR(Gap(), shut, 0.01f);
}

TEST_F(StreetDoors, ABoltedToiletStaysSoOverARestart) {
  Go("Toilet/Lock");
  Tap("Toilet/Lock");
  // The first round sees the tap itself, the other two what one and two restarts have made of it.
  for (int start = 0; start < 3; ++start) {
    SCOPED_TRACE(start);
    EXPECT_FALSE(Get<TYClickableObject>("Toilet/Door").IsEnabled());
    EXPECT_TRUE(Get<SpriteRenderer>("Toilet/Lamp").IsEnabled());
    EXPECT_FALSE(Thing("Toilet/Free").IsActiveSelf());
    Restart();
    Go("Toilet/Lock");
  }
  Tap("Toilet/Lock");
  EXPECT_TRUE(Get<TYClickableObject>("Toilet/Door").IsEnabled());
  EXPECT_TRUE(Thing("Toilet/Free").IsActiveSelf());
}

TEST_F(StreetDoors, TheMatRingsForWhoLandsOnIt) {
  Go("ToRestaurant");
  float angle = Thing("RestaurantFront/Bell/Bell").transform.LocalAngle();
  Carry("CH_StreetWaitress", Position("Doormat") + Vector2(0, 2));
  EXPECT_TRUE(WaitUntil([&] { return Thing("RestaurantFront/Bell/Bell").transform.LocalAngle() != angle; }, 1));
}

}
