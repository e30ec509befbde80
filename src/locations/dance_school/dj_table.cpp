#include "locations/dance_school/dj_table.h"

#include "core/rest.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

static void Show(const std::vector<RSceneObject>& things, bool areShown) {
  for (auto& thing : things) {
    if (thing.found) thing.found->SetActive(areShown);
  }
}

void TYCDanceSchoolDjTableMusic::OnStarted() {
  for (auto& speaker : speakers) {
    if (speaker.found) RestsHere(speaker.found->transform);
  }
}

void TYCDanceSchoolDjTableMusic::StartShow(TYDraggableObject& disc) {
  EndShow();  // a restart in the middle has left some of it on
  std::string_view name = disc.object.name;
  for (auto& [number, light] : {std::pair("214", &green), {"215", &pink}, {"216", &yellow}}) {
    if (name.find(number) == std::string_view::npos) continue;
    Show({*light}, true);
    break;
  }
  SwitchEffects(particles, true);
  Thump(true);
  if (auto ball = discoBall.GetTarget<Extensions::TYEObjectAnimation>()) {
    ball->SetActive(true);
    ball->PlayTheAnimation();
  }
  blinking = StartRoutine(Blink());
}

void TYCDanceSchoolDjTableMusic::EndShow() {
  StopRoutine(blinking);
  if (auto ball = discoBall.GetTarget<Extensions::TYEObjectAnimation>()) {
    ball->StopAnimation();
    ball->ResetAnimation();
    ball->SetActive(false);
  }
  Show({green, yellow, pink}, false);
  Show(glowingLights, false);
  SwitchEffects(particles, false);
  Thump(false);
}

void TYCDanceSchoolDjTableMusic::Thump(bool isOn) {
  for (auto& speaker : speakers) {
    if (!speaker.found) continue;
    Tween::Stop(*speaker.found, {.kind = TweenKind::Scale});
    PutAtRest(speaker.found->transform);
    if (isOn)
      Tween::ScaleTo(*speaker.found,
                     {.x = 1.1f, .y = 1.1f, .time = 0.2f, .easetype = Ease::linear, .looptype = Loop::pingPong});
  }
}

Routine TYCDanceSchoolDjTableMusic::Blink() {
  for (bool areLit = true;; areLit = !areLit) {
    Show(glowingLights, areLit);
    co_await Seconds(0.5f);
  }
}

}
