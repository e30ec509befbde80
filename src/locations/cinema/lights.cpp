/*
 * Taps change lights here, and one sign changes colour by itself. The two switches built on
 * TapSwitch lend it their isOn through IsOn() and draw that flag in Show(). The flickering lamps
 * keep a flag of their own, while the single lamp reads its state straight from its picture.
 */
#include "locations/cinema/lights.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Cinema {

// ---- Flickering lamps

void TYCCinemaFlickerLights::OnStarted() {
  auto anim = GetComponent<Animator>();
  if (!Needs(anim, "an Animator")) return;
  lamps.Use(anim, "Start", "Default");
}

// The flag is what the next tap will do, so Move gets the old value: the first tap passes true and
// leaves false.
void TYCCinemaFlickerLights::OnPointerDown(Sender, Vector2) { lamps.Move(std::exchange(isOn, !isOn)); }

// ---- At the entrance

void TYCCinemaGateLights::Show() {
  for (int i = 0; i < std::min(NumOfChilds(), 2); ++i) transform.Child(i).object.SetActive(isOn);
  if (auto anim = GetComponent<Animator>(); Needs(anim, "an Animator")) anim->Play(isOn ? "Gate" : "Default");
}

// ---- Inside

void TYCCinemaLightSwitch::Show() {
  if (auto light = GetComponentBelow<SpriteRenderer>(); Needs(light, "a light")) light->SetEnabled(isOn);
}

void TYCCinemaLightSwitch::Switched() {
  constexpr float restSeconds = 0.9f;
  if (auto touched = GetComponent<BoxCollider>()) SwitchOffFor(*touched, restSeconds);
}

void TYCCinemaLightTap::OnPointerDown(Sender, Vector2) {
  if (auto light = GetComponent<SpriteRenderer>()) light->SetEnabled(!light->IsEnabled());
}

// ---- The sign

void TYCCinemaSign::OnStarted() {
  auto picture = GetComponent<SpriteRenderer>();
  if (!Needs(picture, "a picture")) return;
  picture->color = color1;
  // Each change books the next one, so the blinking begins only with a time above zero.
  if (time > 0) return ChangeColor();
  ComplainOnce("it needs a time between its colours");
}

void TYCCinemaSign::ChangeColor() {
  firstColorActive = !firstColorActive;
  if (auto picture = GetComponent<SpriteRenderer>()) picture->color = firstColorActive ? color1 : color2;
  CallLater("ChangeColor", time);
}

}
