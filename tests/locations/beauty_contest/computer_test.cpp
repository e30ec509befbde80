/*
 * Builds a computer screen on a borrowed lamp and taps through its scenes, checking that both
 * displays change together and start over after the last.
 */
#include "core/touch/clickable.h"
#include "locations/beauty_contest/computer_screen.h"
#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

TEST_F(AddedProps, TheContestsComputerShowsTheSameSceneOnBothDisplays) {
  auto& display = Make<SpriteRenderer>();
  auto& backdrop = Make<SpriteRenderer>();
  std::vector<Ref<Sprite>> small, large;
  for (auto name : {"toys/ball", "toys/duck", "toys/teddy"}) small.push_back(Resources::Load<Sprite>(name));
  // The reversed list differs at scenes 0 and 2, so a display that reads the wrong one is noticed.
  large.assign(small.rbegin(), small.rend());
  auto& lamp = Get<TYClickableObject>("Lamp").object;
  lamp.SetActive(false);
  auto& computer = lamp.AddComponent<Custom::BeautyContest::TYCBeautyContestComputerScreen>();
  computer.computerBGs = small, computer.photoScreenBGs = large;
  computer.computerScreen = display, computer.photoScreen = backdrop;
  // Start must put the start index 1 in place of 2; the taps then lead to 2, 0 and 1.
  computer.startBackgroundIndex = 1, computer.currentBackgroundIndex = 2;
  Start(computer);
  for (size_t scene : {1, 2, 0, 1}) {
    EXPECT_EQ(computer.currentBackgroundIndex, static_cast<int32_t>(scene));
    EXPECT_EQ(display.sprite, small[scene]);
    EXPECT_EQ(backdrop.sprite, large[scene]);
    Tap(At(7, 2));
  }
}

}
