/*
 * Tunes a radio with two counters that move at each press. soundToPlay goes round the tracks
 * without end, while current walks the row of stations and falls off either end, which turns the
 * radio off. The lit station is found by its pictures, so the first picture below each must be the
 * dark one.
 */
#include "locations/grandparents/radio.h"

#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsRadioController::OnStarted() {
  soundToPlay = 0;
  // Each round darkens the station it found, so the search ends at -1.
  for (int lit = ActivatedSprite(false); lit >= 0; lit = ActivatedSprite(false)) ChangeSprites(lit);
  ac.SetVolume(0.7f);
  left->OnPointerDown.Add(*this, &TYCGrandparentsRadioController::HandlePointerLeft);
  right->OnPointerDown.Add(*this, &TYCGrandparentsRadioController::HandlePointerRight);
}

void TYCGrandparentsRadioController::Tune(int step, const Ref<AudioClip>& sound) {
  int tracks = static_cast<int>(radioSounds.size()), last = static_cast<int>(buttons.size()) - 1;
  // Adding tracks keeps it from going negative: with 5 of them, back from 0 gives (0 - 1 + 5) % 5
  // = 4.
  soundToPlay = (soundToPlay + step + tracks) % tracks;
  PlaySound(button, {.is3D = true, .target = transform});
  PlaySound(sound, {.is3D = true, .target = transform});

  previous = ActivatedSprite(step < 0);
  if (previous >= 0) ChangeSprites(previous);
  // With three stations, forwards from 2 gives 3, and the radio goes off. The next press forwards
  // begins at 0, one back at 2.
  current = hasBeenClicked ? current + step : step > 0 ? 0 : last;
  hasBeenClicked = current >= 0 && current <= last;
  if (!hasBeenClicked) {
    current = std::clamp(current, 0, last);
    ac.Stop();
    if (part) part->Stop();
    return;
  }
  ChangeSprites(current);
  ac.Play(radioSounds[soundToPlay]);
  if (part) part->Play();
}

void TYCGrandparentsRadioController::ChangeSprites(int index) {
  for (auto& picture : buttons[index]->GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(!picture->IsEnabled());
}

int TYCGrandparentsRadioController::ActivatedSprite(bool swap) const {
  int found = -1;
  for (int i = 0; i < std::ssize(buttons); ++i) {
    auto dark = buttons[i] ? buttons[i]->GetComponentBelow<SpriteRenderer>() : nullptr;
    if (dark && !dark->IsEnabled() && (found < 0 || swap)) found = i;
  }
  return found;
}

}
