/*
 * Checks a marker that tells when it comes into or leaves the camera's view, and a gate that holds
 * its targets back until the game has started.
 */
#include "extensions/behaviours/pictures/visibility.h"

#include "core/rooms/camera_bounds.h"
#include "core/start/game_manager.h"
#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

class VisibilityTest : public AddedProps {};

TEST_F(VisibilityTest, ComingIsToldAtOnceAndLeavingAfterASecond) {
  // Static, because the listeners are plain function pointers and can't capture a local variable.
  static std::string told;
  auto& marker = Make<TYEVisibility>();
  marker.onVisibility.Add(+[](bool isVisible) { told += isVisible ? "in " : "out "; });
  marker.onDestroyed.Add(+[] { told += "gone"; });
  marker.width = 2;
  Start(marker);
  EXPECT_EQ(told, "in ");
  float edge = TYCameraBounds::Instance()->Rect().XMax();
  // Half of the width of 2 reaches over the edge, so 0.9 outside is still in view and 1.1 is not.
  // Twenty steps are too few for the leaving to be told, yet the return is told.
  for (auto [x, frames, expected] :
       {std::tuple{edge + 0.9f, 40, ""}, {edge + 1.1f, 20, ""}, {0, 40, "in "}, {-edge - 1.1f, 90, "out "}}) {
    told.clear();
    marker.SetWorldPosition({x, 500});
    Wait(frames);
    EXPECT_EQ(told, expected) << x;
  }
  DestroyNow(&marker.object);
  EXPECT_EQ(told, "out gone");
}

TEST_F(VisibilityTest, TargetsWaitForTheGamesStart) {
  TYGameManager::Instance()->SetGameStarted(false);
  auto& gate = Make<TYEDisableUntilGameStarts>();
  // The empty target must be passed over without harm.
  gate.targets = {FindNamed("Lamp"), nullptr};
  Start(gate);
  Wait(10);
  EXPECT_FALSE(gate.targets[0]->IsActive());
  TYGameManager::Instance()->SetGameStarted(true);
  Wait(2);
  EXPECT_TRUE(gate.targets[0]->IsActive());
}

}
