/*
 * Turns a tap into a run of pictures for four wall props. A tap handler sets its flag and starts a
 * coroutine, and further taps do nothing until that coroutine clears the flag at its end. The
 * alarm clock runs two routines at once: one changes its own pictures and clears the flag, the
 * other works on the character in the bed and is stopped separately when something is taken out of
 * the bed's socket.
 */
#include "locations/preschool/clocks.h"

#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/sound/audio_controller.h"
#include "extensions/characters/beds.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

// The game may have been left in the middle of a run.
static void ShowFirst(const Component& prop, const std::vector<Ref<Sprite>>& frames) {
  auto picture = prop.GetComponent<SpriteRenderer>();
  if (picture && !frames.empty()) picture->sprite = frames.front();
}

// ---- The parrot

void TYCPreschoolParrot::OnStarted() {
  ShowFirst(*this, frames);
  eye.StartOfFirstChild();
}

void TYCPreschoolParrot::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isPlaying, true)) StartRoutine(FlapWings());
}

Routine TYCPreschoolParrot::FlapWings() {
  PlaySound(Pick(sounds), 1);
  co_await ShowToAndFro(GetComponent<SpriteRenderer>(), frames, animationSpeed);
  isPlaying = false;
}

// ---- The clock with bees

void TYCPreschoolBeeClock::OnStarted() { ShowFirst(*this, frames); }

void TYCPreschoolBeeClock::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isPlaying, true)) StartRoutine(Clock());
}

Routine TYCPreschoolBeeClock::Clock() {
  for (int i = 0; i < timesToPlay; ++i) {
    co_await ShowRow(GetComponent<SpriteRenderer>(), frames, 0, static_cast<int>(frames.size()) - 1, animationSpeed);
  }
  ShowFirst(*this, frames);
  isPlaying = false;
}

// ---- The cuckoo clock

void TYCPreschoolClock::OnStarted() {
  isPlaying = false;
  ShowFirst(*this, frames);
}

void TYCPreschoolClock::OnPointerDown(Sender, Vector2) {
  if (std::exchange(isPlaying, true)) return;
  // The sound belongs to the tap and not to the loop: with timesToLoop at 3 it still plays once.
  PlaySound(cuckooSound, 1);
  StartRoutine(PlayAnimation());
}

Routine TYCPreschoolClock::PlayAnimation() {
  for (int i = 0; i < timesToLoop; ++i) {
    co_await ShowToAndFro(GetComponent<SpriteRenderer>(), frames, animationSpeed);
  }
  isPlaying = false;
}

// ---- The alarm clock

void TYCPreschoolBedroomClock::OnStarted() {
  ShowFirst(*this, frames);
  if (bedSocket) bedSocket->OnRemovedObject.Add(*this, &TYCPreschoolBedroomClock::HandleRemoveFromSocket);
}

void TYCPreschoolBedroomClock::OnPointerDown(Sender, Vector2) {
  // The flag covers the ringing alone. The sleeper's routine takes about 7.3 seconds (0.3 + 5 *
  // 0.2 + 1 + 5 * 1), so it can still be running when the next tap gets through.
  if (std::exchange(isOn, true)) return;
  StartRoutine(StartAlarm());
  StopRoutine(sleepRoutine);  // they may not have fallen asleep again yet
  sleepRoutine = StartRoutine(BlinkWakeUp());
}

Routine TYCPreschoolBedroomClock::StartAlarm() {
  for (int i = 0; i < 3; ++i) {
    co_await ShowRow(GetComponent<SpriteRenderer>(), frames, 0, static_cast<int>(frames.size()) - 1, animationSpeed);
  }
  ShowFirst(*this, frames);
  isOn = false;
}

static Routine Look(Ref<TYECharacterController> sleeper, bool areEyesOpen, float seconds) {
  if (!sleeper) co_return;
  Extensions::ShowEyes(*sleeper, areEyesOpen, true);
  co_await Seconds(seconds);
}

Routine TYCPreschoolBedroomClock::BlinkWakeUp() {
  auto sleeper = bedSocket ? bedSocket->GetComponentBelow<TYECharacterController>() : nullptr;
  if (!sleeper) co_return;
  if (auto snoring = sleeper->SleepAudioController()) snoring->Stop();
  co_await Seconds(0.3f);
  // Five looks of 0.2 seconds that end with open eyes, which is where FallAsleep begins.
  for (bool areEyesOpen : {true, false, true, false, true}) co_await Look(sleeper, areEyesOpen, 0.2f);
  co_await FallAsleep(sleeper);
}

// Their eyes close for longer each time.
Routine TYCPreschoolBedroomClock::FallAsleep(Ref<TYECharacterController> sleeper) {
  co_await Seconds(1);
  // A round lasts one second: at 0.25 the eyes are shut for 0.25 seconds and open for 0.75.
  for (float closed : {0.f, 0.25f, 0.5f, 0.75f, 1.f}) {
    co_await Look(sleeper, false, closed);
    co_await Look(sleeper, true, 1 - closed);
  }
  // The loop's last call opened the eyes, if only for 0 seconds, so they have to be shut once
  // more.
  co_await Look(sleeper, false, 0);
  if (!sleeper || sleeper->visualData.AreEyesOpen()) co_return;  // a radio keeps them awake
  // The fade is a routine of the sleeper, so this one ends without waiting for it.
  if (auto snoring = sleeper->SleepAudioController()) sleeper->StartRoutine(snoring->FadeOutWithDelay(3, 1));
}

}
