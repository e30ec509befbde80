/*
 * Colours the stage lights and runs the show of the DJ's disc player. A disc's name selects the
 * pace of the sliders and one of the colour buttons, whose ChangeColor does the same as a tap on
 * it. The sliders then move to and fro in ButtonsMove until EndShow stops it.
 */
#include "locations/fashion_show/dj_desk.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"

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
  // This must follow the loop above, which would otherwise switch the chosen button's picture on
  // again.
  if (auto own = ownButton.found ? ownButton.found->GetComponent<SpriteRenderer>() : nullptr) own->SetEnabled(false);
  PlaySound(clickSound, {.is3D = true, .target = transform});
}

void TYCFashionShowCdSocketChangeLights::StartShow(TYDraggableObject& disc) {
  struct Speed {
    std::string_view name;
    float seconds;
    const Ref<TYCFashionShowLightColorChanger>& button;
  };
  // The first word found wins, in this order. A disc with none of them presses no button and keeps
  // the pace of the disc before, or 0.3 seconds at first.
  for (auto& [name, seconds, button] : {Speed{"red", 0.3f, red}, {"green", 0.2f, green}, {"blue", 0.15f, blue}}) {
    if (disc.object.name.find(name) == std::string::npos) continue;
    waitTime = seconds;
    // After a restart the lights have the colour that was chosen last.
    if (button && Socket()->IsPlayingSoundThisReceive()) button->ChangeColor();
    break;
  }
  SwitchEffects(particles, true);
  SwitchSpeakers(speakers, true);
  StopRoutine(sliding);
  sliding = StartRoutine(ButtonsMove());
}

void TYCFashionShowCdSocketChangeLights::EndShow() {
  StopRoutine(sliding);
  SwitchEffects(particles, false);
  SwitchSpeakers(speakers, false);
}

Routine TYCFashionShowCdSocketChangeLights::ButtonsMove() {
  // With a "green" disc the sliders change sides every 0.2 seconds. The side is a member, so the
  // next show goes on from where this one stopped.
  for (;; sideToGo = !sideToGo) {
    SlideButtons(buttonList, sideToGo, waitTime);
    co_await Seconds(waitTime);
  }
}

}
