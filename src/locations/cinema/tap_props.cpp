#include "locations/cinema/tap_props.h"

#include "engine/animation/animator.h"
#include "engine/effects/particle_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaEntrancePosters::OnStarted() {
  currentSprite = 0;
  SpriteCycle::OnStarted();
}

// ---- The picture

void TYCCinemaPictureOnTheWall::OnPointerDown(Sender, Vector2) {
  constexpr float seconds = 2.1f;
  auto anim = GetComponent<Animator>();
  if (playing.IsOn() || !Needs(anim, "an Animator")) return;
  playing.For(seconds);
  anim->Play("Play");
  PlaySound(sound, {.is3D = true, .target = transform});
  CallLater("StopAnim", seconds);
}

void TYCCinemaPictureOnTheWall::StopAnim() {
  if (auto anim = GetComponent<Animator>()) anim->Play("Default");
}

// ---- The confetti machine

void TYCCinemaConfettiMachine::OnStarted() {
  SceneObject& effect = Copy(*particleTemplate, &*hereToInstantiateThePS);
  effect.SetDoNotSave(neverSaved);
  effect.transform.SetLocalPosition({});
  effect.transform.SetLocalEulerAngles(startRotation);
  particleSys = effect.GetComponent<ParticleSystem>();
  if (auto renderer = effect.GetComponent<ParticleRenderer>()) renderer->SetSortingLayerName("S_INTERACTIVE");
}

void TYCCinemaConfettiMachine::StartConfetti() {
  constexpr float seconds = 2;
  if (!Needs(particleSys, "an effect")) return;
  particleSys->Play();
  PlaySound(confettiSound, {.is3D = true, .target = transform});
  if (auto touched = GetComponent<Collider>()) SwitchOffFor(*touched, seconds);
  CancelCalls("StopParticle");
  CallLater("StopParticle", seconds);
}

void TYCCinemaConfettiMachine::StopParticle() {
  if (particleSys) particleSys->Stop();
}

}
