#include "locations/fashion_show/dj_desk.h"

#include "core/motions.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

void TYCFashionShowLightColorChanger::ChangeColor() {
  if (lights.found) {
    for (auto& light : lights.found->GetComponentsBelow<SpriteRenderer>(true)) light->color = colorToChange;
  }
  for (auto& reflector : reflectorLights) {
    auto light = reflector.found ? reflector.found->GetComponent<SpriteRenderer>() : nullptr;
    if (light) light->color = colorToChange;
  }
  if (buttons.found) {
    for (auto& button : buttons.found->GetComponentsBelow<SpriteRenderer>()) button->SetEnabled(true);
  }
  if (auto own = ownButton.found ? ownButton.found->GetComponent<SpriteRenderer>() : nullptr) own->SetEnabled(false);
  PlaySound(clickSound, {.is3D = true, .target = transform});
}

void TYCFashionShowCdSocketChangeLights::StartShow(TYDraggableObject& disc) {
  struct Speed {
    std::string_view name;
    float seconds;
    const Ref<TYCFashionShowLightColorChanger>& button;
  };
  for (auto& [name, seconds, button] : {Speed{"red", 0.3f, red}, {"green", 0.2f, green}, {"blue", 0.15f, blue}}) {
    if (disc.object.name.find(name) == std::string::npos) continue;
    waitTime = seconds;
    if (button) button->ChangeColor();
    break;
  }
  SwitchEffects(particles, true);
  for (auto& speaker : speakers) {
    auto dance = speaker.found ? speaker.found->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
    if (dance && !dance->isPlaying) dance->PlayAnimation();
  }
  StopRoutine(sliding);
  sliding = StartRoutine(ButtonsMove());
}

void TYCFashionShowCdSocketChangeLights::EndShow() {
  StopRoutine(sliding);
  SwitchEffects(particles, false);
  for (auto& speaker : speakers) {
    auto dance = speaker.found ? speaker.found->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
    if (!dance) continue;
    dance->StopAnimation();
    dance->ResetAnimation();
  }
}

Routine TYCFashionShowCdSocketChangeLights::ButtonsMove() {
  for (;; sideToGo = !sideToGo) {
    for (auto& slider : buttonList) {
      if (!slider.rButton.found) continue;
      Vector2 from = slider.rButton.found->transform.LocalPosition();
      float x = Random::Range(sideToGo ? slider.limits.x : from.x, sideToGo ? from.x : slider.limits.y);
      StartRoutine(MoveLocalTo(slider.rButton.found, {x, from.y}, waitTime));
    }
    co_await Seconds(waitTime);
  }
}

}
