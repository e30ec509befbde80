#include "core/touch/clickable.h"
#include "tests/fixtures/added_props.h"
#include "tests/props/switch_props.h"

namespace Tillory::Test {

class TapSwitches : public AddedProps {
 protected:
  DeskFan& Fan(bool isOn, bool actsOnRelease) {
    auto& lamp = Get<TYClickableObject>("Lamp").object;
    lamp.SetActive(false);
    auto& fan = lamp.AddComponent<DeskFan>();
    fan.loop = Resources::Load<AudioClip>("home/water");
    fan.isOn = isOn, fan.actsOnRelease = actsOnRelease;
    Start(fan);
    return fan;
  }
};

TEST_F(TapSwitches, ShowAndSoundWhatTheirFlagSays) {
  for (bool actsOnRelease : {false, true}) {
    SCOPED_TRACE(actsOnRelease);
    auto& fan = Fan(true, actsOnRelease);
    EXPECT_EQ(fan.story, "turns ");
    EXPECT_TRUE(fan.Hums());
    Down(0, At(7, 2));
    EXPECT_EQ(fan.isOn, actsOnRelease);
    Up(0);
    EXPECT_EQ(fan.story, "turns rests click ");
    EXPECT_FALSE(fan.Hums());
    Tap(At(7, 2));
    fan.SetActive(false);  // into a cupboard
    EXPECT_FALSE(fan.Hums());
    fan.SetActive(true);
    EXPECT_TRUE(fan.Hums());
    EXPECT_EQ(fan.story, "turns rests click turns click turns ");
    Destroy(&fan);
    Wait(1);
  }
}

TEST_F(TapSwitches, ObeyButtonsElsewhere) {
  auto& fan = Fan(false, true);
  auto& button = Get<TYClickableObject>("Wall");
  button.OnPointerDown.Add(fan, &DeskFan::HandleButton);
  Tap(At(-6, 7.5f));
  EXPECT_TRUE(fan.isOn);
  EXPECT_EQ(fan.story, "rests turns click ");
}

}
