#include "locations/hotel/piano_and_wheel.h"

#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Hotel {

void TYCPianoKey::OnStarted() {
  if (ps) particle = ps->ParticleSystem();
  Light(false);
}

void TYCPianoKey::OnPointerDown(Sender, Vector2) {
  PlaySound(sound, {.is3D = true, .target = transform});
  Light(true);
}

void TYCPianoKey::Light(bool isPressed) {
  highlight->object.SetActive(isPressed);
  if (!particle) return;
  particle->emission.enabled = isPressed;
  if (isPressed && !particle->IsPlaying()) particle->Play();
}

float TYCShipWheel::Angle(Vector2 from, Vector2 to) {
  return std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>;
}

void TYCShipWheel::OnPointerHold(Sender, Vector2 finger) {
  float angle = Angle(WorldPosition(), finger);
  if (angle == lastAnlge) return aud.Stop();
  SetLocalRotation(angle);
  aud.KeepPlaying();
  lastAnlge = angle;
}

void TYCShipWheel::OnPointerUp(Sender, Vector2 finger) {
  lastAnlge = Angle(WorldPosition(), finger);
  aud.Stop();
}

}
