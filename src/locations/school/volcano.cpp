#include "locations/school/volcano.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCSchoolVolcano::OnStarted() {
  auto rising = objectAnim.GetTarget<TYEObjectAnimation>();
  if (!Needs(Socket(), "its socket") || !Needs(rising, "what rises in it")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCSchoolVolcano::IgnoreInterogation);
  rising->onEndAnimReached.Add(*this, &TYCSchoolVolcano::AnimEndReached);
}

bool TYCSchoolVolcano::IgnoreInterogation(TYDraggableObject& toy, Vector2) {
  return toy.object.name.find(allowDraggableWithName) == std::string::npos;
}

// ---- Pouring

// One jug at a time: a second one is held there as if there were no volcano.
void TYCSchoolVolcano::OnDraggableEnterOverMe(TYSocket& crater, TYDraggableObject& jug, Vector2) {
  constexpr float tippedDegrees = 80;
  auto rising = objectAnim.GetTarget<TYEObjectAnimation>();
  bool isErupting = lavaBurst && lavaBurst->ParticleSystem() && lavaBurst->ParticleSystem()->IsPlaying();
  if (drag || isErupting || !rising) return;
  PlaySound(pouring, {.is3D = true, .target = transform});
  rising->PlayTheAnimation();
  jug.lockPosition = true;
  jug.transform.SetPosition({crater.WorldPosition(), 0});
  jug.SetLocalRotation(tippedDegrees);
  if (auto stream = jug.GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Play();
  drag = jug;
  jug.OnPointerUp.Add(*this, &TYCSchoolVolcano::EndPouring);
}

void TYCSchoolVolcano::OnDraggableHoldOverMe(TYSocket&, TYDraggableObject& jug, Vector2 finger) {
  constexpr float holdingDistance = 1.2f;
  Vector2 pulled = jug.WorldPosition() - finger;
  if (drag == jug && std::max(std::abs(pulled.x), std::abs(pulled.y)) > holdingDistance) EndPouring();
}

void TYCSchoolVolcano::OnDraggableExitOverMe(TYSocket&, TYDraggableObject& jug, Vector2) {
  if (drag == jug) EndPouring();
}

void TYCSchoolVolcano::EndPouring() {
  auto jug = std::exchange(drag, nullptr);
  if (!jug) return;
  jug->OnPointerUp.Remove(*this, &TYCSchoolVolcano::EndPouring);
  jug->SetLocalRotation(0);
  jug->lockPosition = false;
  if (auto stream = jug->GetComponentBelow<TYEInstantiateParticleSystem>()) stream->Stop();
}

// ---- The eruption

void TYCSchoolVolcano::AnimEndReached() {
  if (!lavaBurst || !lavaBurst->ParticleSystem() || lavaBurst->ParticleSystem()->IsPlaying()) return;
  lavaBurst->Play();
  errupt.Play();
  StartRoutine(PlayBubbles());
}

Routine TYCSchoolVolcano::PlayBubbles() {
  co_await Seconds(9);
  if (lavaBubbles) lavaBubbles->Play();
  co_await Seconds(1);
  Rest();
}

void TYCSchoolVolcano::Rest() {
  errupt.Stop();
  if (auto rising = objectAnim.GetTarget<TYEObjectAnimation>()) rising->ResetAnimation();
}

void TYCSchoolVolcano::OnBeforeSave() {
  StopAllRoutines();
  for (auto& effect : {lavaBurst, lavaBubbles}) {
    if (effect) effect->Stop();
  }
  if (auto rising = objectAnim.GetTarget<TYEObjectAnimation>()) rising->StopAnimation();
  Rest();
}

}
