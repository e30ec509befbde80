/*
 * Pages count the fingers on them: the first one calls Begin(), and the last one to leave calls
 * End(). The controller swaps the page that is on for its neighbour when one of two buttons is
 * pressed. Both sides switch these buttons: a page keeps them off during its spell, and the
 * controller during a turn.
 */
#include "locations/cinema/spellbook.h"

#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"

namespace Tillory::Custom::Cinema {

// ---- The pages

void Spellbook::Press() {
  // A press on an inactive page is not counted, and a second finger raises the count without
  // starting the spell again.
  if (!IsActiveAndEnabled() || fingers++ > 0) return;
  SwitchOnOrOff(leftButton, false);
  SwitchOnOrOff(rightButton, false);
  Begin();
}

void Spellbook::Release() {
  if (fingers > 1)
    --fingers;
  else
    Rest();
}

void Spellbook::Rest() {
  End();
  // Without a finger the buttons stay as they are. Turn() switches the old page off, which leads
  // here, and the buttons must stay off until Flash() ends.
  if (std::exchange(fingers, 0) == 0) return;
  SwitchOnOrOff(leftButton, true);
  SwitchOnOrOff(rightButton, true);
}

void TYCCinemaLightningSpellbook::OnStarted() {
  if (!otherClick) return;
  otherClick->OnPointerDown.Add(*this, &TYCCinemaLightningSpellbook::Press);
  otherClick->OnPointerUp.Add(*this, &TYCCinemaLightningSpellbook::Release);
}

void TYCCinemaLightningSpellbook::Begin() {
  SetParticles(true);
  ac.KeepPlaying();
}

void TYCCinemaLightningSpellbook::End() {
  SetParticles(false);
  ac.Stop();
}

void TYCCinemaLightningSpellbook::SetParticles(bool start) {
  if (!lightningSpell.Target()) return;
  for (auto& effect : lightningSpell.Target()->GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>())
    PlayOrStop(effect, start);
}

void TYCCinemaDragonFireSpellbook::OnPointerHold(Sender, Vector2 position) {
  constexpr float nose = 0.3f, moment = 0.1f;
  if (Distance(WorldPosition3(), Vector3{position, 0}) >= nose) {
    // A touch on the nose at second 5 keeps the dragon awake until 5.1, so a finger elsewhere on
    // the page at 5.05 does not send it to sleep.
    if (Clock::Now() >= tickledUntil) Sleep();  // or else another finger is still there
    return;
  }
  tickledUntil = Clock::Now() + moment;
  dragonsHead->sprite = awakeHead;
  partInst->Play();
  ac.KeepPlaying();
}

void TYCCinemaDragonFireSpellbook::Sleep() {
  if (dragonsHead) dragonsHead->sprite = sleepingHead;
  if (partInst) partInst->Stop();
  ac.Stop();
}

void TYCCinemaBubbleSpellbook::Begin() {
  ac.KeepPlaying();
  if (psInst) psInst->Play();
  if (psInst2) psInst2->Play();
}

void TYCCinemaBubbleSpellbook::End() {
  ac.Stop();
  if (psInst) psInst->Stop();
  if (psInst2) psInst2->Stop();
}

// ---- The book

void TYCCinemaSpellController::OnStarted() {
  if (!std::exchange(shareBugFixer, true) && sets[0]) sets[0]->SetActive(false);
  leftButton->OnPointerDown.Add(*this, &TYCCinemaSpellController::HandleLeftButton);
  rightButton->OnPointerDown.Add(*this, &TYCCinemaSpellController::HandleRightButton);
}

int TYCCinemaSpellController::currentEnabled() const {
  auto shown = std::ranges::find_if(sets, [](auto& page) { return page && page->IsActiveSelf(); });
  return shown == sets.end() ? -1 : static_cast<int>(shown - sets.begin());
}

void TYCCinemaSpellController::Turn(int direction) {
  if (TYCameraManager::Instance()->GetNumberOfInputs() > 1) return;
  PlaySound(changePage);
  SetButtons(false);
  int count = static_cast<int>(sets.size()), current = currentEnabled();
  // Adding count keeps the remainder from going negative: with 5 pages, back from 0 gives (0 - 1 +
  // 5) % 5 = 4, and on from 4 gives 0.
  int target = current < 0 ? 0 : (current + direction + count) % count;
  direction > 0 ? StartRoutine(Flash(image1, image2)) : StartRoutine(Flash(image2, image1));
  if (current >= 0) sets[current]->SetActive(false);
  if (sets[target]) sets[target]->SetActive(true);
  for (auto& effect : GetComponentsBelow<ParticleSystem>()) effect->Stop();
  if (dragonFire) dragonFire->Sleep();
}

Routine TYCCinemaSpellController::Flash(Ref<SpriteRenderer> first, Ref<SpriteRenderer> second) {
  constexpr float half = 0.1f, rest = 0.5f;
  first->SetEnabled(true);
  co_await Seconds(half);
  first->SetEnabled(false);
  second->SetEnabled(true);
  co_await Seconds(half);
  second->SetEnabled(false);
  co_await Seconds(rest);
  // The new page may have been pressed during the 0.7 seconds of waiting, so it is looked up and
  // asked only now.
  int current = currentEnabled();
  auto spell = current < 0 ? nullptr : sets[current]->GetComponent<Spellbook>();
  if (!spell || !spell->IsCast()) SetButtons(true);  // or else it does that in the end
}

void TYCCinemaSpellController::OnBeforeSave() {
  // A stopped Flash() no longer hides the leaf or frees the buttons, so that is done here; a save
  // in the middle of a turn would otherwise catch them as they were.
  StopAllRoutines();
  image1->SetEnabled(false);
  image2->SetEnabled(false);
  SetButtons(true);
}

void TYCCinemaSpellController::SetButtons(bool areOn) {
  SwitchOnOrOff(leftButton->GetComponent<BoxCollider>(), areOn);
  SwitchOnOrOff(rightButton->GetComponent<BoxCollider>(), areOn);
}

}
