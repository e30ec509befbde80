/*
 * A tap starts or stops the projector, and Run() brings sound, reels, picture and light in line
 * with isOn. Projector and lever call each other: a start calls StartProjecting(), and so does the
 * lever when it moves during a run. At step 3 that books a fire 3 seconds later, which shuts the
 * projector down. Until OnFireEnd comes, fireIsOn keeps CanRun() false.
 */
#include "locations/cinema/projector.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "engine/animation/animator.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/fire.h"
#include "locations/cinema/film.h"

namespace Tillory::Custom::Cinema {

Routine TYCCinemaProjector::OnStarted() {
  co_await EndOfStart();
  Run(isOn);
}

void TYCCinemaProjector::OnPointerDown(Sender, Vector2) {
  if (isOn) return ShutDownProjector();
  if (CanRun()) return Run(true);
  constexpr float secondsOfTrying = 0.5f;
  // A tap that cannot start it shows onSprite for half a second. isOn stays false, and
  // CaseIsOpen() leaves the picture alone if a start came in between.
  GetComponent<SpriteRenderer>()->sprite = onSprite;
  CallLater("CaseIsOpen", secondsOfTrying);
}

bool TYCCinemaProjector::CanRun() const {
  return !rightFilmCase->isOpen && rightFilmCase->caseContainer->FirstToy() && !setSpeed->fireIsOn;
}

void TYCCinemaProjector::CaseIsOpen() {
  if (!isOn) GetComponent<SpriteRenderer>()->sprite = offSprite;
}

void TYCCinemaProjector::ShutDownProjector() { Run(false); }

void TYCCinemaProjector::Run(bool runs) {
  isOn = runs;
  runs ? loopAc.KeepPlaying() : loopAc.Stop();
  for (auto& reel : {leftRotationTransform, rightRotationTransform}) reel->Send(runs ? "ev0" : "ev1");
  GetComponent<SpriteRenderer>()->sprite = runs ? onSprite : offSprite;
  projectorLight->SetEnabled(runs);
  if (runs) setSpeed->StartProjecting();
}

static std::string_view StateOf(int step) { return step == 3 ? "Middle" : step == 2 ? "Left" : "Right"; }

void TYCCinemaSetSpeed::OnEnabled() {
  if (anim) anim->Play(StateOf(stateNr), 1);
}

void TYCCinemaSetSpeed::OnStarted() {
  fireIsOn = false;  // a start puts every fire out
  fire->OnFireEnd.Add(*this, &TYCCinemaSetSpeed::StopFireBool);
  if (Needs(Fill(anim), "an Animator")) OnEnabled();
}

void TYCCinemaSetSpeed::OnPointerDown(Sender, Vector2) {
  // The steps go 1, 2, 3 and back to 1, as 3 % 3 + 1 is 1.
  stateNr = stateNr % 3 + 1;
  PullTheLever();
}

void TYCCinemaSetSpeed::PullTheLever() {
  if (anim) anim->Play(StateOf(stateNr));
  if (tp->isOn) StartProjecting();
}

void TYCCinemaSetSpeed::StartProjecting() {
  constexpr float secondsToOverheat = 3;
  if (stateNr == 1) CancelCalls("ProjectorExplosion");
  if (stateNr == 3) CallLater("ProjectorExplosion", secondsToOverheat);
}

void TYCCinemaSetSpeed::ProjectorExplosion() {
  // Switching off does not cancel the booked call, so it can arrive at a projector that has
  // stopped.
  if (!tp->isOn) return;
  TYCDebugLogDisplayer::OwnPrinter("fireis on");
  for (auto& smoke : Smokes()) smoke->Play();
  fireIsOn = true;
  fire->FireUp();
  tp->ShutDownProjector();
}

void TYCCinemaSetSpeed::StopFireBool() {
  fireIsOn = false;
  for (auto& smoke : Smokes()) smoke->Stop();
}

std::vector<Ref<ParticleSystem>> TYCCinemaSetSpeed::Smokes() const {
  auto all = smokes;
  for (auto& holder : GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>())
    all.push_back(holder->ParticleSystem());
  // Callers use the entries unchecked, so empty ones go. The list is a copy, and smokes keeps its
  // own.
  std::erase_if(all, [](auto& smoke) { return !smoke; });
  return all;
}

}
