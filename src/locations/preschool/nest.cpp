/*
 * Runs a round of hatching: a tapped egg plays its pictures and reports to the mother, who counts.
 * At the fourth she sets the count back, opens the flowers and tells the eggs to start anew after
 * the same time. Eggs and flowers each keep one routine handle, which is stopped before a new
 * round takes over. After a restart all of them work out from their pictures where they were.
 */
#include "locations/preschool/nest.h"

namespace Tillory::Custom {

static constexpr int eggsForACelebration = 4;

// ---- An egg

void TYCPreschoolEgg::OnStarted() {
  if (!Needs(Fill(spr), "its picture")) return;
  int shown = ShownOf(spr, frames);
  // A hidden picture means that the egg was waiting to be replaced. One caught between its first
  // and last picture hatches again from the first, and then reports as usual.
  if (!spr->IsEnabled()) {
    change = StartRoutine(Spawn());
  } else if (IsHatched()) {
    eye.StartOfFirstChild();
  } else if (shown > 0) {
    change = StartRoutine(Hatch());
  } else {
    clickable = true;
  }
}

bool TYCPreschoolEgg::IsHatched() const {
  auto picture = GetComponent<SpriteRenderer>();
  // A single picture would be both first and last, so a fresh egg would count as hatched. A hidden
  // one may still hold the last picture while it waits in Spawn.
  return picture && picture->IsEnabled() && frames.size() > 1 && picture->sprite == frames.back();
}

void TYCPreschoolEgg::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  if (!std::exchange(clickable, false)) return;
  PlaySound(sound);
  change = StartRoutine(Hatch());
}

Routine TYCPreschoolEgg::Hatch() {
  co_await ShowRow(spr, frames, 0, static_cast<int>(frames.size()) - 1, animationSpeed);
  eye.StartOfFirstChild();
  if (auto mother = TYCPreschoolMotherBird::Instance()) mother->EggHatched();
}

void TYCPreschoolEgg::Despawn(float timer) {
  // The fourth egg gets here from within its own Hatch, where reporting is the last step.
  StopRoutine(change);
  change = StartRoutine(ResetEgg(timer));
}

Routine TYCPreschoolEgg::ResetEgg(float timer) {
  co_await Seconds(timer);
  clickable = false;
  eye.Stop();
  spr->SetEnabled(false);
  co_await Spawn();
}

// With the default times a new egg shows 8 + 1 = 9 seconds after the celebration begins.
Routine TYCPreschoolEgg::Spawn() {
  co_await Seconds(activateIn);
  spr->sprite = frames.front();
  spr->SetEnabled(true);
  clickable = true;
}

// ---- The mother

// Those who are out of their eggs already count; and when all are, a celebration was broken off.
Routine TYCPreschoolMotherBird::OnStarted() {
  if (Instance() != this) co_return Destroy(&object);
  if (auto picture = GetComponent<SpriteRenderer>(); picture && !frames.empty()) picture->sprite = frames.front();
  eye.StartOfFirstChild();
  co_await EndOfStart();
  for (auto& egg : eggs->GetComponentsBelow<TYCPreschoolEgg>()) eggsHatched += egg->IsHatched();
  // A celebration that is taken up again gets its full time, but no sound and no dance of the
  // mother.
  if (eggsHatched >= eggsForACelebration) Blossom();
}

void TYCPreschoolMotherBird::EggHatched() {
  if (++eggsHatched < eggsForACelebration) return;
  PlaySound(soundOnAllEggsHatch);
  StartRoutine(PlayAnim());
  Blossom();
}

void TYCPreschoolMotherBird::Blossom() {
  eggsHatched = 0;
  for (auto& flower : decorations->GetComponentsBelow<TYCPreschoolFlower>()) flower->TriggerBlossom(despawnTime);
  for (auto& egg : eggs->GetComponentsBelow<TYCPreschoolEgg>()) egg->Despawn(despawnTime);
}

Routine TYCPreschoolMotherBird::PlayAnim() {
  eye.Stop();
  co_await ShowToAndFro(GetComponent<SpriteRenderer>(), frames, animationSpeed);
  eye.StartOfFirstChild();
}

// ---- A flower

void TYCPreschoolFlower::OnStarted() {
  if (ShownOf(GetComponent<SpriteRenderer>(), frames) > 0) motion = StartRoutine(UnBlossom());
}

void TYCPreschoolFlower::TriggerBlossom(float timer) {
  StopRoutine(motion);
  motion = StartRoutine(Blossom(timer));
}

Routine TYCPreschoolFlower::Blossom(float timer) {
  // The time includes the opening: of 8 seconds, an opening that takes 3 leaves 5 to stay open.
  // One that takes longer leaves none, and the flower closes at once.
  double end = Clock::Now() + timer;
  co_await Turn(static_cast<int>(frames.size()) - 1);
  co_await Seconds(static_cast<float>(std::max(end - Clock::Now(), 0.)));
  co_await UnBlossom();
}

Routine TYCPreschoolFlower::UnBlossom() { co_await Turn(0); }

// From the picture that it shows, each after a pause of its own: no two flowers go in step.
Routine TYCPreschoolFlower::Turn(int to) {
  auto picture = GetComponent<SpriteRenderer>();
  for (int shown = ShownOf(picture, frames); shown != to;) {
    co_await Seconds(Random::Range(0.f, 0.5f));
    // One picture at a time in either direction: from 1 to 4 it shows 2, 3 and 4, and back to 0 it
    // shows 3, 2, 1 and 0.
    shown += shown < to ? 1 : -1;
    co_await ShowRow(picture, frames, shown, shown, animationSpeed);
  }
}

}
