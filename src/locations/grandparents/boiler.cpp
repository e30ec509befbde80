/*
 * Keeps a boiler's heat as a step from 0 to places and shows it with arrow, needle, frost, steam,
 * sounds and indicator. A lever changes the step, then the mood that follows from it, and then
 * sets the hands on their way. At a start the step is read back from the arrow's height, so the
 * arrow has to stand on its step when it is saved.
 */
#include "locations/grandparents/boiler.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsBoiler::OnStarted() {
  float way = max->LocalPosition().y - min->LocalPosition().y;
  if (!Needs(places > 0 && way > 0, "places from min up to max")) return;
  if (auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true)) steam = effect->ParticleSystem();
  redLever->OnPointerDown.Add(*this, &TYCGrandparentsBoiler::HandleRed);
  blueLever->OnPointerDown.Add(*this, &TYCGrandparentsBoiler::HandleBlue);
  float share = (arrow->LocalPosition().y - min->LocalPosition().y) / way;
  // The nearest step counts: with 4 places between 0 and 2, an arrow at 1.1 has a share of 0.55,
  // and 2.2 becomes step 2.
  curr = static_cast<int>(std::lround(std::clamp(share, 0.f, 1.f) * static_cast<float>(places)));
  MoveHands(0);
  Effects(true);
}

void TYCGrandparentsBoiler::Step(int by) {
  if (curr + by < 0 || curr + by > places) return;
  curr += by;
  Effects(false);
  MoveHands(0.2f);
}

void TYCGrandparentsBoiler::MoveHands(float seconds) {
  if (places <= 0) return;
  // A hand still on its way from the last pull would fight the new move.
  StopAllRoutines();
  float share = static_cast<float>(curr) / static_cast<float>(places);
  float height = std::lerp(min->LocalPosition().y, max->LocalPosition().y, share);
  StartRoutine(MoveLocalTo(arrow, {arrow->LocalPosition().x, height}, seconds));
  StartRoutine(TurnTo(sensorArrowRotateThis, maximumAngle * share, seconds));
}

void TYCGrandparentsBoiler::Effects(bool isStart) {
  // With 5 places the middle is 2: steps 0 and 1 freeze, 3 to 5 steam. As a lever moves one step,
  // frost can't turn to steam without passing Normal, so the ice is silenced and thawed only
  // there.
  int middle = places / 2;
  Mood next = curr < middle ? Mood::Frozen : curr > middle ? Mood::Steaming : Mood::Normal;
  if (std::exchange(mood, next) == next && !isStart) return;
  bool isFrozen = mood == Mood::Frozen, isSteaming = mood == Mood::Steaming;
  if (isFrozen && !isStart) iceAc.Play();
  if (mood == Mood::Normal) iceAc.Stop();
  isSteaming ? steamAc.KeepPlaying() : steamAc.Stop();
  PlayOrStop(steam, isSteaming);
  if (isFrozen)
    frost->Play("Freeze", isStart ? 1 : 0);
  else if (mood == Mood::Normal && !isStart)
    frost->Play("Defreeze");
  indicator->color = isFrozen ? blue : isSteaming ? red : green;
  arrow->SetLocalScale({isSteaming ? -1.f : 1.f, 1, 1});
  tooHot->SetActive(isSteaming);
}

}
