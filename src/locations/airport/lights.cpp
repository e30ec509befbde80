/*
 * Drives the airport's lamps by showing, hiding, moving or fading them, mostly in routines that go
 * on until they are stopped. TYCAirportLightStart stands above a TYCAirportPhotoSign: it keeps the
 * on-off state and starts or stops the sign along with its own lamps, and the sign then changes
 * between chases and blinks by itself. The siren and the sign stop their old routines before they
 * start one, so that two do not drive the same lamps.
 */
#include "locations/airport/lights.h"

#include "core/reports/logging.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportSpriteBlink

Routine TYCAirportSpriteBlink::OnStarted() {
  // Without a wait the loop below would have no pause between its steps.
  if (waitAmount <= 0) {
    TYCDebugLogDisplayer::OwnPrinterError("The light ", object.Path(), " has no waitAmount");
    co_return;
  }
  while (true) {
    StartBlinking();
    co_await Seconds(waitAmount);
  }
}

void TYCAirportSpriteBlink::StartBlinking() {
  // The step is turned by the light's own rotation, but the limit is compared along the parent's
  // axes. Going up unrotated by 1 with a limit of 5, a light at 3 moves to 4, and from there
  // returns to startPosition, since 5 counts as reached.
  Vector3 place = transform.LocalPosition() + transform.LocalRotation() * goByAmount;
  bool isAtLimit = direction == Direction::up     ? place.y >= maxPosition
                   : direction == Direction::down ? place.y <= maxPosition
                   : direction == Direction::left ? place.x <= minPosition
                                                  : place.x >= maxPosition;
  transform.SetLocalPosition(isAtLimit ? startPosition : place);
}

// ---- TYCAirportSirenLight

void TYCAirportSirenLight::OnStarted() {
  if (clickable && !Clickable()) clickable->OnPointerDown.Add(*this, &TYCAirportSirenLight::Switch);
  isOn = playFromStart;
  TapSwitch::OnStarted();
}

void TYCAirportSirenLight::StartLight() {
  isOn = true;
  Show();
}

void TYCAirportSirenLight::StopLight() {
  isOn = false;
  Show();
}

void TYCAirportSirenLight::Show() {
  StopAllRoutines();
  if (isOn) StartRoutine(Fade());
}

Routine TYCAirportSirenLight::Fade() {
  auto lamp = sirenLight->GetComponent<SpriteRenderer>();
  if (!Needs(lamp, "a picture on sirenLight")) co_return;
  // At 2 a second, dark to full takes half a second. The sum may overshoot, so only its clamped
  // value reaches the lamp. The step is set by the side that was crossed, not flipped, so a second
  // frame beyond the limit still heads back.
  for (float alpha = lamp->color.a, step = 2;;) {
    alpha += step * Clock::FrameSeconds();
    if (alpha >= 1 || alpha <= 0) step = alpha >= 1 ? -2 : 2;
    lamp->color.a = Clamp01(alpha);
    co_await NextFrame();
  }
}

// ---- TYCAirportEntranceLights

Routine TYCAirportEntranceLights::OnStarted() {
  if (lights.empty()) co_return;
  while (true) {
    // On from the left, off from the right, on from the right, off from the left. With three lamps
    // a pass from the right takes 2, 1, 0.
    for (auto [isOn, fromLeft] : {std::pair{true, true}, {false, false}, {true, false}, {false, true}}) {
      co_await Seconds(1);
      for (size_t i = 0; i < lights.size(); ++i) {
        lights[fromLeft ? i : lights.size() - 1 - i]->SetActive(isOn);
        co_await Seconds(0.1f);
      }
    }
  }
}

// ---- TYCAirportPhotoSign

void TYCAirportPhotoSign::OnStarted() {
  ShowAll(false);
  if (startOnCreation) StartLights();
}

void TYCAirportPhotoSign::ShowAll(bool areOn) {
  for (auto& light : lights) light->SetEnabled(areOn);
}

void TYCAirportPhotoSign::StartLights() {
  StopAllRoutines();
  // A chase counts back three from the end, which would wrap below zero with fewer.
  if (lights.size() < 3) {
    TYCDebugLogDisplayer::OwnPrinterError("The sign ", object.Path(), " needs three lights or more");
    return;
  }
  StartRoutine(EnumeratorManager());
}

void TYCAirportPhotoSign::StopLights() {
  StopAllRoutines();
  ShowAll(false);
}

Routine TYCAirportPhotoSign::EnumeratorManager() {
  while (true) {
    bool chases = index < 2;
    // 0 and 1 chase, 2 and 3 blink. It moves on before the pattern runs and outlives a stop, so
    // the next start takes the following one.
    index = (index + 1) % 4;
    co_await (chases ? ShineBrightLikeADiamond() : BlinkTheLights());
  }
}

Routine TYCAirportPhotoSign::ShineBrightLikeADiamond() {
  size_t count = lights.size();
  for (size_t i = 0; i < 3; ++i) {
    // The chase before ended with the last three lit: of ten lamps, 7 goes off as 0 comes on. Off
    // goes first because with just three lamps both are the same one, which must end lit.
    lights[count - 3 + i]->SetEnabled(false);
    lights[i]->SetEnabled(true);
    co_await Seconds(0.1f);
  }
  co_await Seconds(delay);
  for (size_t i = 3; i < count; ++i) {
    lights[i]->SetEnabled(true);
    co_await Seconds(0.1f);
    lights[i - 3]->SetEnabled(false);
    co_await Seconds(delay);
  }
}

Routine TYCAirportPhotoSign::BlinkTheLights() {
  for (bool areOn : {true, false}) {
    ShowAll(areOn);
    co_await Seconds(0.5f);
  }
}

// ---- TYCAirportLightStart

void TYCAirportLightStart::OnStarted() {
  lightsState = !lights.empty() && lights[0]->IsActiveSelf();
  for (auto& light : lights) light->SetActive(lightsState);  // some may have been left on their way
  if (mannequinLights && lightsState) mannequinLights->StartLights();
}

void TYCAirportLightStart::OnPointerDown(Sender, Vector2) {
  // Taps do nothing until the sound of switching on has played out.
  if (ac.IsPlaying()) return;
  lightsState = !lightsState;
  if (mannequinLights) lightsState ? mannequinLights->StartLights() : mannequinLights->StopLights();
  if (lightsState) {
    ac.Play();
    StartRoutine(FlickerLight());
  } else {
    for (auto& light : lights) light->SetActive(false);
  }
}

Routine TYCAirportLightStart::FlickerLight() {
  auto switchBox = GetComponent<BoxCollider>();
  // A tap that hid the lamps halfway would be undone by this routine, which goes on lighting them.
  // So the switch takes none until the last lamp is on.
  if (switchBox) SwitchOff(*switchBox);
  // Shuffles the lamps: each place swaps with a random one from itself to the end.
  for (size_t i = 0; i < lights.size(); ++i)
    std::swap(lights[i],
              lights[static_cast<size_t>(Random::Range(static_cast<int>(i), static_cast<int>(lights.size())))]);
  constexpr float flicker = 0.17f;  // three flashes a second at most
  for (auto& light : lights) {
    for (int flickers = Random::Range(1, 3); flickers > 0; --flickers) {
      light->SetActive(true);
      co_await Seconds(flicker);
      light->SetActive(false);
      co_await Seconds(flicker);
      light->SetActive(true);
    }
  }
  if (switchBox) SwitchOn(*switchBox);
}

}
