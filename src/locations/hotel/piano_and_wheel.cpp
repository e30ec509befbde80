/*
 * Lets a finger play piano keys and turn a wheel. The key that was pressed handles the whole
 * slide: it keeps in reached whichever key is lit now, and puts that one out before the next one
 * sounds. The wheel turns to the finger's angle and is heard only while that angle changes.
 */
#include "locations/hotel/piano_and_wheel.h"

#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Hotel {

void TYCPianoKey::OnStarted() {
  if (ps) particle = ps->ParticleSystem();
  Light(false);
}

void TYCPianoKey::OnPointerDown(Sender, Vector2) {
  if (auto last = std::exchange(reached, *this)) last->Light(false);
  Sound();
}

void TYCPianoKey::OnPointerHold(Sender, Vector2 finger) {
  if (std::ranges::count(TYCameraManager::Instance()->GetCurrentObjects(), Clickable()) > 1) return;  // whose is it?
  for (auto& key : transform.Parent()->GetComponentsBelow<TYCPianoKey>()) {
    auto box = key->GetComponent<Collider>();
    // Without a pressed key there is nothing to slide from. The key already reached is passed
    // over, or it would sound again at every call while the finger rests on it.
    if (!reached || key == reached || !box || !box->Contains(finger)) continue;
    std::exchange(reached, key)->Light(false);
    key->Sound();
  }
}

void TYCPianoKey::OnPointerUp(Sender, Vector2) {
  if (auto last = std::exchange(reached, nullptr)) last->Light(false);
}

void TYCPianoKey::Sound() {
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
  // A finger straight above gives atan2(1, 0), so 90; the results run from -180 to 180.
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
