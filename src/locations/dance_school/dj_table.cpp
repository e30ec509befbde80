/*
 * Starts and ends everything that goes with a disc on the turntable. StartShow() first runs
 * EndShow(), so each show begins from dark lamps and still speakers, whatever ran before.
 */
#include "locations/dance_school/dj_table.h"

#include "core/optional_parts.h"
#include "core/toys/draggable.h"
#include "locations/dance_school/dancing_things.h"

namespace Tillory::Custom {

static void Show(const std::vector<RSceneObject>& things, bool areShown) {
  for (auto& thing : things) {
    ShowThing(thing, areShown);
  }
}

void TYCDanceSchoolDjTableMusic::StartShow(TYDraggableObject& disc) {
  EndShow();  // a restart in the middle has left some of it on
  std::string_view name = disc.object.name;
  // The first number found wins, so a name with both "214" and "216" gets green. A name with none
  // of them leaves the three lights off, while the rest of the show still runs.
  for (auto& [number, light] : {std::pair("214", &green), {"215", &pink}, {"216", &yellow}}) {
    if (name.find(number) == std::string_view::npos) continue;
    Show({*light}, true);
    break;
  }
  SwitchEffects(particles, true);
  Thump(speakers, 1.1f);
  if (discoBall.found) discoBall.found->object.SetActive(true);
  Dance(discoBall, true);
  blinking = StartRoutine(Blink());
}

void TYCDanceSchoolDjTableMusic::EndShow() {
  // The blinking has to end before the lamps are put out, or its next turn could light them again.
  StopRoutine(blinking);
  Dance(discoBall, false);
  if (discoBall.found) discoBall.found->object.SetActive(false);
  Show({green, yellow, pink}, false);
  Show(glowingLights, false);
  SwitchEffects(particles, false);
  StopThumping(speakers);
}

Routine TYCDanceSchoolDjTableMusic::Blink() {
  // It has no end of its own: half a second lit, half a second dark, until EndShow() stops it.
  for (bool areLit = true;; areLit = !areLit) {
    Show(glowingLights, areLit);
    co_await Seconds(0.5f);
  }
}

}
