/*
 * Runs four separate things that answer to a tap, a socket or the camera: lamps, bats, a steam
 * pipe and a valve. Each starts pictures, an effect or a sound, and the lamps, the pipe and the
 * valve also leave something to be done after a delay. Until then a block on taps, a collider that
 * is off or a second look at the state keeps a new tap from getting in the way.
 */
#include "locations/police/basement.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Police {

static void Show(const std::vector<Ref<SpriteRenderer>>& pictures, bool areShown) {
  for (auto& picture : pictures) {
    if (picture) picture->SetEnabled(areShown);
  }
}

// ---- TYCPoliceBasementLights

static constexpr float brokenSeconds = 10;

// Lamps that start out burst have no routine waiting to mend them, so they are mended at once.
void TYCPoliceBasementLights::OnStarted() {
  bool wereBroken = std::ranges::any_of(lightBroken, [](auto& picture) { return picture && picture->IsEnabled(); });
  if (wereBroken) BeWholeAgain();
}

void TYCPoliceBasementLights::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  // Taps in this time do not reach DoubleClick either, so they cannot count towards the next pair.
  if (areBroken.IsOn()) return;
  PlaySound(lightOnSound);
  for (auto& lamp : lightOn) {
    if (lamp) lamp->SetEnabled(!lamp->IsEnabled());
  }
  if (!DoubleClick()) return;
  PlaySound(lightBrokenSound);
  for (auto& shards : particles) {
    if (shards) shards->Play();
  }
  Show(lightOn, false);
  Show(lightOff, false);
  Show(lightBroken, true);
  // The block and the routine use the same seconds, so taps count again about when the lamps are
  // whole.
  areBroken.For(brokenSeconds);
  StartRoutine(Wait());
}

// Time counts from the first tap of a series. Taps at 0 and 0.1 seconds are a double; after taps
// at 0 and 0.5 the count stays at two, and a third at 0.6 only clears it. A tap more than a second
// after the first clears it too.
bool TYCPoliceBasementLights::DoubleClick() {
  if (++clicked == 1) clicktime = Clock::Now();
  double passed = Clock::Now() - clicktime;
  bool isDouble = clicked > 1 && passed < 0.2;
  if (isDouble || clicked > 2 || passed > 1) clicked = 0;
  return isDouble;
}

Routine TYCPoliceBasementLights::Wait() {
  co_await Seconds(brokenSeconds);
  BeWholeAgain();
}

void TYCPoliceBasementLights::BeWholeAgain() {
  Show(lightOn, false);
  Show(lightOff, true);
  Show(lightBroken, false);
}

// ---- TYCPoliceBasementBat

void TYCPoliceBasementBat::OnBeforeReceivedObject(TYSocket&, TYDraggableObject&) { particle->Stop(); }

void TYCPoliceBasementBat::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  // Hanging something back stops the effect but not this wait: taken at 20 seconds it plays, and
  // taken again at 25 it stays quiet, until 33 has passed.
  if (Clock::Now() <= endTime) return;
  endTime = Clock::Now() + 13;
  particle->Play();
}

// ---- TYCPoliceSteam

static constexpr float puffSeconds = 0.7f, blowSeconds = 5;

void TYCPoliceSteam::OnStarted() {
  if (!Needs(particle = GetComponent<Extensions::TYEInstantiateParticleSystem>(), "its steam")) return;
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCPoliceSteam::CameraManager_onRoomChanged);
}

// Switches between two lengths: a tap turns 0.7 into 5, and the next arrival of the camera turns 5
// back into 0.7. If the wanted length is already set, it just plays.
void TYCPoliceSteam::Blow(float usual, float seconds) {
  auto steam = particle ? particle->ParticleSystem() : nullptr;
  if (!steam) return;
  if (steam->main.duration == usual) steam->main.duration = seconds;  // one that is neither stays as it is
  steam->Play();
}

void TYCPoliceSteam::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  Blow(puffSeconds, blowSeconds);
  ac.Play();
  // The sound loops, so only the later call ends it. The collider is off for the same time, so no
  // second tap falls into the hissing.
  constexpr float rest = 10;
  if (auto box = GetComponent<BoxCollider>()) SwitchOffFor(*box, rest);
  CallLater("StopHissing", rest);
}

void TYCPoliceSteam::CameraManager_onRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  if (room.RoomName == "BasementRoom") StartRoutine(StartOnRoomChange());
}

Routine TYCPoliceSteam::StartOnRoomChange() {
  co_await Seconds(0.05f);
  Blow(blowSeconds, puffSeconds);
}

// ---- TYCPoliceValve

bool TYCPoliceValve::IsSteaming() const {
  return particle->ParticleSystem() && particle->ParticleSystem()->IsPlaying();
}

void TYCPoliceValve::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (IsSteaming()) {
    particle->Stop();
    return ac.Stop();
  }
  particle->Play();
  ac.Play();
  StartRoutine(Wait());
}

Routine TYCPoliceValve::Wait() {
  co_await Seconds(4);
  // A valve that has been shut by now leaves the dirt where it is.
  if (!IsSteaming()) co_return;
  for (auto& place : here) {
    Ref<SceneObject> spot = place.Target();
    if (!spot) continue;
    auto box = spot->GetComponentBelow<BoxCollider>(true);
    auto dirt = spot->GetComponentBelow<TYDraggableObject>();
    // A place loses its dirt only if it has a collider and that is off.
    if (dirt && box && !box->IsEnabled()) dirt->DestroyMe();
  }
}

}
