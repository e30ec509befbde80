/*
 * Runs two kinds of fireworks. The rack's show is one routine that launches the rockets, hides
 * them, bursts them where they ended and at last calls Reset; a save cuts it short by way of the
 * same Reset. The rocket for the hand leaves its flight to an animator and only keeps its collider
 * off meanwhile.
 */
#include "locations/wedding/fireworks.h"

#include "core/motions.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// ---- From the rack

static constexpr float flightSeconds = 0.5f;

void TYCWeddingFireworks::OnPointerDown(Sender, Vector2) {
  if (!show.IsRunning()) show = StartRoutine(Show());
}

Routine TYCWeddingFireworks::Show() {
  // The box stays off until Reset, about 30.5 seconds later: 0.5 for the flight, 0.2 until the
  // burst and 29.8 after it.
  if (auto box = GetComponent<BoxCollider>()) SwitchOff(*box);
  fuse.Play();
  MoveButton(4.25f);
  for (auto& rocket : fireworks) {
    if (rocket) Launch(*rocket);
  }
  co_await Over(flightSeconds, [](float) {});  // as long as each of their flights
  fuse.Stop();
  // Hidden but not moved back, as Burst still reads their places.
  for (auto& rocket : fireworks) {
    if (rocket) rocket->object.SetActive(false);
  }
  co_await Seconds(0.2f);
  Burst();
  co_await Seconds(29.8f);
  Reset();
}

void TYCWeddingFireworks::Launch(Transform& rocket) {
  if (auto trail = rocket.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) trail->Play();
  rocket.SetLocalScale({0.5f, 0.5f, 1});
  float drift = Random::Range(0.f, 0.5f);
  // From x = 1 with a drift of 0.3, a positive rotation leads to 0.7 and any other, upright too,
  // to 1.3.
  float x = rocket.LocalPosition().x + (rocket.LocalRotation().z > 0 ? -drift : drift);
  StartRoutine(MoveLocalTo(rocket, {x, topLimit}, flightSeconds));
}

void TYCWeddingFireworks::Burst() {
  explosion.Play();
  // Rockets and bursts are paired by index, so the shorter list sets the end.
  for (size_t i = 0; i < std::min(explosionParticles.size(), fireworks.size()); ++i) {
    if (!explosionParticles[i] || !fireworks[i]) continue;
    explosionParticles[i]->SetLocalPosition(fireworks[i]->LocalPosition());
    explosionParticles[i]->Play();
  }
}

void TYCWeddingFireworks::Reset() {
  MoveButton(4.34f);
  if (!Needs(initPos.size() >= fireworks.size(), "a place in initPos for each rocket")) return;
  for (size_t i = 0; i < fireworks.size(); ++i) {
    if (!fireworks[i] || !initPos[i]) continue;
    fireworks[i]->SetLocalPosition(initPos[i]->LocalPosition());
    fireworks[i]->SetLocalScale({1, 1, 1});
    fireworks[i]->object.SetActive(true);
  }
  if (auto box = GetComponent<BoxCollider>()) SwitchOn(*box);
}

// Whoever comes back finds it ready.
void TYCWeddingFireworks::OnBeforeSave() {
  if (!show.IsRunning()) return;
  // The flights are routines of their own. Stopping the show alone would let them pull the rockets
  // up again after Reset.
  StopAllRoutines();
  fuse.Stop();
  Reset();
}

void TYCWeddingFireworks::MoveButton(float height) {
  if (button) button->SetLocalPosition({button->LocalPosition().x, height, button->LocalPosition().z});
}

// ---- From the hand

void TYCWeddingDestroyFirework::OnTapped(TYDraggableObject& rocket) {
  auto animator = GetComponent<Animator>();
  if (!Needs(animator, "the animator beside it")) return;
  animator->Play("fly");
  SwitchOff(*rocket.Physics()->DraggableCollider());
}

void TYCWeddingDestroyFirework::KillMe() {
  if (!Draggable()) return;
  // Switched on before the rocket goes, or it would come back untouchable.
  SwitchOn(*Draggable()->Physics()->DraggableCollider());
  Draggable()->DestroyMe();
}

// Its flight ends there.
void TYCWeddingDestroyFirework::OnDisabled() {
  if (Draggable()) SwitchOn(*Draggable()->Physics()->DraggableCollider());
}

}
