/*
 * Runs a cash machine through three states: locked, unlocked and finish. Key taps count towards
 * the code, screen taps then step through the amounts, and the next key tap starts PayOut, which
 * ends in Lock. Each tap that is accepted before paying restarts the idle countdown.
 */
#include "extensions/household/cash_machine.h"

#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom {

void TYCMallAtm::OnStarted() {
  Lock();
  if (buttons.clickable) buttons.clickable->OnPointerDown.Add(*this, &TYCMallAtm::HandleKeypad);
  if (screen.clickable) screen.clickable->OnPointerDown.Add(*this, &TYCMallAtm::HandleScreen);
}

void TYCMallAtm::HandleKeypad() {
  // PayOut sets the finish state before its first wait, and the next line relies on that to leave
  // here.
  if (state == State::unlocked) Finish();
  if (state == State::finish) return;
  if (!buttons.asterisk.empty()) SetSprite(nullptr);
  if (buttons.Click()) {
    SetSprite(screen.Amount());
    state = State::unlocked;
  } else {
    PlaySound(sounds.pin);
  }
  LockWhenIdle();
}

void TYCMallAtm::HandleScreen() {
  if (state != State::unlocked) return;
  SetSprite(screen.Click());
  LockWhenIdle();
}

void TYCMallAtm::Finish() {
  // A countdown still pending from the last tap would lock the machine in the middle of paying.
  CancelCalls("Lock");
  StartRoutine(PayOut());
}

Routine TYCMallAtm::PayOut() {
  state = State::finish;
  PlaySound(sounds.finish);
  if (spawner) co_await Seconds(animDelay);
  if (spawner) spawner->GenerateNewItem();
  for (size_t i = 0; i < screen.finish.size(); ++i) {
    co_await Seconds(animDelay);
    SetSprite(screen.finish[i]);
  }
  co_await Seconds(animDelay);
  Lock();
}

void TYCMallAtm::LockWhenIdle() {
  // The old call goes first, so the delay counts from the latest tap.
  CancelCalls("Lock");
  if (buttons.resetDelay > 0) CallLater("Lock", buttons.resetDelay);
}

void TYCMallAtm::Lock() {
  state = State::locked;
  buttons.ResetClickCount();
  SetSprite(screen.locked);
}

void TYCMallAtm::SetSprite(const Ref<Sprite>& sprite) { atm->sprite = sprite; }

bool TYCMallAtm::Buttons::Click() {
  if (clickCount < std::ssize(asterisk) && asterisk[clickCount]) asterisk[clickCount]->SetEnabled(true);
  // With clickToUnlock 4, three taps return false and the fourth clears the stars and returns
  // true. Taps beyond the list of stars still count.
  if (++clickCount < clickToUnlock) return false;
  ResetClickCount();
  return true;
}

void TYCMallAtm::Buttons::ResetClickCount() {
  clickCount = 0;
  for (auto& star : asterisk) {
    if (star) star->SetEnabled(false);
  }
}

Ref<Sprite> TYCMallAtm::Screen::Click() {
  // With three amounts the counter goes 0, 1, 2 and back to 0. Lock doesn't reset it, so the last
  // amount is offered again.
  if (!sum.empty()) counter = static_cast<int32_t>((static_cast<size_t>(counter) + 1) % sum.size());
  return Amount();
}

Ref<Sprite> TYCMallAtm::Screen::Amount() const {
  return sum.empty() ? nullptr : sum[static_cast<size_t>(counter) % sum.size()];
}

}
