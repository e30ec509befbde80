/*
 * Lets a wire break on a timer, which puts the lights out and makes their switches dead until it
 * is tapped. The wire reaches the lights through the main switch, whose OnPowerCut darkens them,
 * and then locks each one with externalFactor. For the lights, mending only takes off the lock;
 * they stay dark until someone switches them on. It also sends a ghost floating in a routine of
 * the wire, and that ends in SettingMotion, just as a touch of the ghost does.
 */
#include "locations/grandparents/power.h"

#include <cmath>

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Grandparents {

// ---- Lights

void TYCGrandparentsLightSwitch::OnPointerUp(Sender sender, Vector2 position) {
  if (!externalFactor) TapSwitch::OnPointerUp(sender, position);
}

void TYCGrandparentsLightSwitch::SwitchLitght(bool state) {
  // Doesn't ask for externalFactor, so that the main switch can put lights out during a cut as
  // well.
  isOn = state;
  Show();
}

void TYCGrandparentsLightSwitch::Show() {
  if (!Needs(lightObject, "lightObject")) return;
  for (auto& each : std::exchange(fading, {})) StopRoutine(each);
  // The first time the state appears at once; later changes take 0.6 seconds.
  float seconds = std::exchange(hasShown, true) ? 0.6f : 0;
  fading.push_back(StartRoutine(Fade(seconds)));
  for (auto& wall : walls) fading.push_back(StartRoutine(TintTo(wall, isOn ? Color() : dusk, seconds)));
}

Routine TYCGrandparentsLightSwitch::Fade(float seconds) {
  // A light caught while it fades out is still active, and skips the jump to 0.
  if (isOn && !lightObject->IsActiveSelf()) {
    lightObject->SetActive(true);
    co_await FadeTo(lightObject, 0, 0);
  }
  co_await FadeTo(lightObject, isOn ? 1.f : 0.f, seconds);
  ShowThing(lightObject, isOn);
}

void TYCGrandparentsLightSwitchManager::OnStarted() {
  OnPowerCut.Add(*this, &TYCGrandparentsLightSwitchManager::HandleOnPowerCut);
  TapSwitch::OnStarted();
}

void TYCGrandparentsLightSwitchManager::Show() {
  if (states.size() < 2 || !states[0] || !states[1]) return ComplainOnce("it needs two states");
  states[0]->SetActive(isOn);
  states[1]->SetActive(!isOn);
}

void TYCGrandparentsLightSwitchManager::SetExternalFactor(bool isPowerCut) {
  externalFactor = isPowerCut;
  if (isPowerCut) OnPowerCut();
}

bool TYCGrandparentsLightSwitchManager::GetState() const {
  return std::ranges::any_of(lights, [](auto& light) { return light && light->isOn; });
}

void TYCGrandparentsLightSwitchManager::SwitchAllLights(bool state) {
  for (auto& light : lights) {
    // Lights already in that state are left alone, so they don't start a new fade.
    if (Needs(light, "one of its lights") && light->isOn != state) light->SwitchLitght(state);
  }
}

// ---- The wire

void TYCGrandparentsBreakingWire::OnStarted() {
  if (auto clickable = wire ? wire->GetComponent<TYClickableObject>() : nullptr; Needs(clickable, "wire"))
    clickable->OnPointerUp.Add(*this, &TYCGrandparentsBreakingWire::HandleOnPointerUp);
  SetWires(isBroken);
  if (ghost) whoHaunts = ghost->GetComponent<TYCGrandparentsGhostClicked>();
  if (Needs(whoHaunts, "ghost")) {
    // Hide puts the ghost at rest, so its resting place must be noted first.
    RestsHere(*ghost);
    whoHaunts->Hide();
  }
  CallLater("BreakTheWire", minTimeBreak);
}

void TYCGrandparentsBreakingWire::SetWires(bool areBroken) {
  ShowThing(powerOn, !areBroken);
  ShowThing(powerOff, areBroken);
}

void TYCGrandparentsBreakingWire::SetExternalFactor(bool isPowerCut) {
  if (!Needs(lightsManager, "lightsManager")) return;
  auto manager = lightsManager.found->GetComponent<TYCGrandparentsLightSwitchManager>();
  if (!Needs(manager, "the main switch in lightsManager")) return;
  manager->SetExternalFactor(isPowerCut);
  for (auto& light : manager->lights) {
    if (light) light->externalFactor = isPowerCut;
  }
}

void TYCGrandparentsBreakingWire::BreakTheWire() {
  isBroken = true;
  SetExternalFactor(true);
  SetWires(true);
  CallLater("ElectroZapParticleSound", 0.02f);
}

void TYCGrandparentsBreakingWire::ElectroZapParticleSound() {
  if (sparksParticle) sparksParticle->Play();
  PlaySound(electroZapSound, {.is3D = true, .target = transform, .distance = 0.7f});
  // Repeats every 3 seconds until HandleOnPointerUp cancels the calls.
  CallLater("ElectroZapParticleSound", 3);
}

void TYCGrandparentsBreakingWire::HandleOnPointerUp() {
  if (!isBroken) return;
  isBroken = false;
  SetExternalFactor(false);
  SetWires(false);
  PlaySound(powerBlockConnections, {.is3D = true, .target = transform});
  // Ends the sparks. It has to come before the next CallLater, or it would cancel the new break as
  // well.
  CancelCalls();
  CallLater("BreakTheWire", Random::Range(minTimeBreak, maxTimeBreak));
  if (!whoHaunts) return;
  StopAllRoutines();
  // SpookingAround takes the current position as home, so a ghost still floating from last time
  // has to go back first.
  PutAtRest(*ghost);
  ghost->object.SetActive(true);
  StartRoutine(SpookingAround());
}

// ---- Its ghost

Routine TYCGrandparentsBreakingWire::SpookingAround() {
  constexpr float seconds = 10;
  PlaySound(ghostHowl, {.is3D = true, .target = transform});
  Vector3 home = ghost->Position();
  auto bob = [this, home](float share) {
    // Starts at sin(0.5) - 0.5, about -0.02, so close to home that no jump shows. It then swings
    // between 0.5 above and 1.5 below.
    ghost->SetPosition(home + Vector3{0, std::sin(0.5f + 2 * seconds * share) - 0.5f, 0});
  };
  if (co_await Over(ghost, seconds, bob)) whoHaunts->SettingMotion();
}

void TYCGrandparentsGhostClicked::SettingMotion() {
  // Also cancels a pending DisableGhost, which would cut the new flight short.
  Hide();
  // The floating is a routine of the wire, so it has to be stopped there.
  if (wire) wire->StopAllRoutines();
  PlaySound(ghostLaugh);
  if (!Needs(ghostAnim, "ghostAnim")) return;
  ghostAnim->object.SetActive(true);
  if (auto animator = ghostAnim->GetComponent<Animator>(); Needs(animator, "an animator on ghostAnim"))
    animator->Play(animName);
  CallLater("DisableGhost", timeAfterDisabled);
}

void TYCGrandparentsGhostClicked::Hide() {
  CancelCalls();
  SetActive(false);
  PutAtRest(transform);
  DisableGhost();
}

void TYCGrandparentsGhostClicked::DisableGhost() {
  if (ghostAnim) ghostAnim->object.SetActive(false);
}

}
