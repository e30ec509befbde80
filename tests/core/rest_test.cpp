#include "core/rest.h"

#include "core/rooms/room.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"
#include "tests/props/holder_props.h"

namespace Tillory::Test {

// What a save finds in the middle of something.
class RestTest : public PlayedApp {
 protected:
  RestTest() : PlayedApp("cottage") { Go("Parlour"); }

  static Collider& Bell() { return Get<Collider>("Bell"); }
};

TEST_F(RestTest, ASaveInMidSwingHasItAtRestAndTheGameGoesOn) {
  Put("tap", At(2, 3), "Swing").AddComponent<Pendulum>();
  Wait(0.5f);
  auto& swing = Get<Pendulum>("Swing");
  Vector2 place = swing.LocalPosition();
  ASSERT_GT(swing.LocalRotation(), 5);
  float angle = swing.LocalRotation();
  TYSharing::Instance().Save();
  EXPECT_EQ(swing.LocalRotation(), angle);
  Wait(0.2f);
  EXPECT_NE(swing.LocalRotation(), angle) << "it swings on";

  swing.SetLocalPosition(place + Vector2{3, 1});
  swing.SetScale({2, 1});
  Restart();
  auto& restored = Get<Pendulum>("Swing");
  EXPECT_EQ(restored.restingAngle, 0);
  EXPECT_EQ(restored.LocalPosition(), place);
  EXPECT_EQ(restored.Scale(), (Vector2{1, 1}));
}

TEST_F(RestTest, WhatWasPutElsewhereIsSavedThere) {
  Put("tap", At(2, 3), "Swing").AddComponent<Pendulum>();
  auto& shelf = Put("tap", At(-3, 3), "Shelf");
  Wait(0.1f);
  auto& swing = Get<Pendulum>("Swing");
  swing.transform.SetParent(&shelf.transform);
  swing.SetLocalPosition({0, 1});
  Restart();
  EXPECT_TRUE(IsIn("Swing", "Shelf"));
  EXPECT_EQ(Get<Pendulum>("Swing").LocalPosition(), (Vector2{0, 1}));
}

TEST_F(RestTest, ALockGoesOnAfterASaveAndIsOpenAfterARestart) {
  Put("tap", At(2, 3), "Bell");
  Wait(0.1f);
  ASSERT_TRUE(CanTouch("Bell"));
  SwitchOff(Bell());
  SwitchOff(Bell());
  Pause();
  EXPECT_FALSE(CanTouch("Bell"));
  SwitchOffFor(Bell(), 0.2f);
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Bell")) << "the shorter lock doesn't open the longer one";
  SwitchOn(Bell());
  EXPECT_TRUE(CanTouch("Bell"));
  Pause();
  EXPECT_TRUE(CanTouch("Bell"));

  SwitchOff(Bell());
  Restart();
  EXPECT_TRUE(CanTouch("Bell"));
}

TEST_F(RestTest, WhatIsLockedDuringASaveIsLockedOnlyAfterIt) {
  Put("tap", At(2, 3), "Bell");
  auto lock = [](Core::TYRoom& room) {
    if (room.object.name == "Parlour") SwitchOff(Bell());
  };
  TYSharing::Instance().beforeRoomSave.Add(+lock);
  Pause();
  EXPECT_FALSE(CanTouch("Bell"));
  Restart();
  TYSharing::Instance().beforeRoomSave.Remove(+lock);
  EXPECT_TRUE(CanTouch("Bell"));
}

}
