/*
 * Answers taps on posters, a picture, a box and a confetti machine. What runs for a while is ended
 * by a delayed call, and taps in between are held off by a block, by the moving lid or by a
 * switched-off collider. The box counts its taps in clickSum, which carries over from one start to
 * the next.
 */
#include "locations/cinema/tap_props.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaEntrancePosters::OnStarted() {
  // This comes before the base class starts, so that it finds the first poster and not the one
  // shown last.
  currentSprite = 0;
  SpriteCycle::OnStarted();
}

// ---- The picture

void TYCCinemaPictureOnTheWall::OnPointerDown(Sender, Vector2) {
  constexpr float seconds = 2.1f;
  auto anim = GetComponent<Animator>();
  if (playing.IsOn() || !Needs(anim, "an Animator")) return;
  // Block and return to "Default" last equally long, so the next tap finds the picture at rest.
  playing.For(seconds);
  anim->Play("Play");
  PlaySound(sound, {.is3D = true, .target = transform});
  CallLater("StopAnim", seconds);
}

void TYCCinemaPictureOnTheWall::StopAnim() {
  if (auto anim = GetComponent<Animator>()) anim->Play("Default");
}

// ---- The box

void TYCCinemaPlayAnim::OnStarted() {
  // Only the very first start sets the count; later ones keep the taps made so far.
  if (!std::exchange(firstStart, true)) clickSum = -1;
  lid.Use(animator ? animator : GetComponent<Animator>());
  if (spawner && spawner->spawnTarget) lid.AddContents(spawner->spawnTarget->object);
  lid.Stand(isOpen);
}

void TYCCinemaPlayAnim::OnPointerDown(Sender, Vector2) {
  if (lid.IsMoving()) return;
  ++clickSum;
  if (isOpen) {
    // With nrOfClicks = 2 the count goes from -1 to 0, 1 and 2, so the third tap opens the box.
    Shut();
  } else if (clickSum >= nrOfClicks) {
    Open();
  }
}

void TYCCinemaPlayAnim::Open() {
  // The shutting tap raises this to -1, and the count begins again as for an untouched box.
  clickSum = -2;  // the tap that shuts it counts, too
  lid.Move(isOpen = true, 0.5f);
  PlaySound(openSound);
  auto notes = spawner && spawner->spawnTarget ? spawner->spawnTarget->GetComponent<TYSocket>() : nullptr;
  // Nothing is handed out while the last thing still lies in the socket, or if there is no socket.
  // Past this line the spawner is known to exist.
  if (!notes || notes->FirstToy()) return;
  if (!spawner->GenerateNewItem() || !spawnCustomAngle) return;
  if (auto pictures = spawner->SpawnedDraggable()->Sprites()) pictures->SetLocalRotation(customAngle);
}

void TYCCinemaPlayAnim::Shut() {
  lid.Move(isOpen = false, 0.5f);
  PlaySound(closeSound);
  PlaySound(billSpawn);
}

// ---- The confetti machine

void TYCCinemaConfettiMachine::OnStarted() {
  SceneObject& effect = Copy(*particleTemplate, &*hereToInstantiateThePS);
  // Each start makes a new copy, so saved ones would pile up.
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
  // Taps can't reach it for these two seconds, but StartConfetti() can still be called from
  // elsewhere.
  if (auto touched = GetComponent<Collider>()) SwitchOffFor(*touched, seconds);
  // A second call moves the end: started at 0 and again at 1.5 seconds, the confetti stops at 3.5
  // and not at 2.
  CancelCalls("StopParticle");
  CallLater("StopParticle", seconds);
}

void TYCCinemaConfettiMachine::StopParticle() {
  if (particleSys) particleSys->Stop();
}

}
