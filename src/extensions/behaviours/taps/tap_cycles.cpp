/*
 * Moves props one step on at each tap: animator states with or without tunes, pictures on and off,
 * or groups of objects swapped after a delay. Changes that are only halfway done, such as a
 * switched collider or a pending swap, are kept in flags and settled in OnBeforeSave, so that a
 * save does not catch them in between.
 */
#include "extensions/behaviours/taps/tap_cycles.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/common_socket.h"

namespace Tillory::Custom {

void TYCHomeOnClickAnim::OnStarted() {
  // One entry for each clip, in order, so a state's index is also that of its tune.
  for (auto& clip : audios) sounds.emplace_back(*this, OwnSound::Kind{.loop = true}).SetClip(clip);
  auto shown = std::ranges::find(animStateNames, currentStateName);
  if (shown == animStateNames.end()) return;
  Show(currentStateName);
  if (!currentStateName.empty()) PlaySoundOf(shown - animStateNames.begin());
  disabled.For(disableTime);
}

void TYCHomeOnClickAnim::OnPointerDown(Sender, Vector2) {
  if (disabled.IsOn()) return;
  disabled.For(disableTime);
  if (currentState < 0 || currentState >= std::ssize(animStateNames)) currentState = 0;
  const std::string& name = animStateNames[currentState];
  // PlayDefault stops the tunes before PlaySoundOf runs, so an empty state that has a clip still
  // gets its own.
  name.empty() ? PlayDefault() : Show(name);
  PlaySoundOf(currentState);
  currentState = (currentState + 1) % static_cast<int32_t>(animStateNames.size());
}

void TYCHomeOnClickAnim::PlaySoundOf(std::ptrdiff_t state) {
  // A state beyond the clips starts nothing, and tunes already playing go on.
  if (state < std::ssize(sounds)) std::next(sounds.begin(), state)->Play();
}

void TYCHomeOnClickAnim::PlayDefault() {
  StopSound();
  Show("");
}

void TYCHomeOnClickAnim::StopSound() {
  for (auto& tune : sounds) tune.Stop();
}

void TYCHomeOnClickAnim::Show(const std::string& state) {
  currentStateName = state;
  auto animator = GetComponent<Animator>();
  if (Needs(animator, "the animator beside it")) animator->Play(state.empty() ? "default" : state);
}

void TYCHomeOnClickAnim::SetBoxCollider() {
  isColliderOff = !isColliderOff;
  if (auto box = GetComponent<BoxCollider>()) box->SetEnabled(!isColliderOff);
}

// The animator's second call is still to come, and must not switch it off.
void TYCHomeOnClickAnim::OnBeforeSave() {
  if (auto box = GetComponent<BoxCollider>(); box && isColliderOff) box->SetEnabled(true);
}

void TYCHomeClickAnimator::OnPointerDown(Sender, Vector2) {
  auto animator = GetComponent<Animator>();
  if (!Needs(animator, "the animator beside it")) return;
  if (++index < 0 || index >= std::ssize(state)) index = 0;
  animator->Play(state[index]);
}

void TYCHomeClickAnimator::SetCollider() {
  isFlipped = !isFlipped;
  if (!isFlipped) return FlipBack();
  // The flipped colliders are remembered, so the same ones are flipped back even if the children
  // have changed since.
  flipped = GetComponentsBelow<Collider>();
  for (auto& collider : flipped) collider->SetEnabled(!collider->IsEnabled());
}

void TYCHomeClickAnimator::FlipBack() {
  // The list is emptied as it is read. After a save has flipped them back, the animator's second
  // call finds nothing left to flip.
  for (auto& collider : std::exchange(flipped, {})) {
    if (collider) collider->SetEnabled(!collider->IsEnabled());
  }
}

void TYCHomeOnClickSpriteOn::OnPointerDown(Sender, Vector2) {
  isOn = !isOn;
  Show();
}

void TYCHomeOnClickSpriteOn::Show() {
  for (auto& picture : spriteRenderers) {
    if (Needs(picture, "each of spriteRenderers")) picture->SetEnabled(isOn);
  }
}

void TYCHomeOnClickSockets::OnStarted() {
  if (std::exchange(disableOnStart, false)) SwitchAfter(0);
}

void TYCHomeOnClickSockets::OnPointerDown(Sender, Vector2) {
  if (isSwitching) return;
  // Taps during a switch return above and use up no delay; with two delays, the taps that count
  // take 0, 1, 0.
  float delay = onClickSetDelays[clicksCount++ % onClickSetDelays.size()];
  if (auto box = GetComponentBelow<BoxCollider>()) SwitchOffFor(*box, delay);
  SwitchAfter(delay);
}

void TYCHomeOnClickSockets::SwitchAfter(float seconds) {
  isSwitching = true;
  CallLater("FinishSwitch", seconds);
}

void TYCHomeOnClickSockets::FinishSwitch() {
  // Whichever comes first, the delayed call or a save, does the switch; the flag makes the other
  // do nothing.
  if (!std::exchange(isSwitching, false)) return;
  CancelCalls();
  for (auto& part : sockets) {
    if (!Needs(part, "each of sockets")) continue;
    if (part->IsActive()) {
      for (auto& socket : part->GetComponentsBelow<TYSocket>()) {
        // The list was made before the first discard, so each socket must still exist and still
        // lie below the part.
        if (socket && socket->transform.IsBelow(part->transform) && HoldsSomebody(*socket)) socket->DiscardAll();
      }
    }
    part->SetActive(!part->IsActiveSelf());
  }
}

}
