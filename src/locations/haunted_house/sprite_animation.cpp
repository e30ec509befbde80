/*
 * Keeps a sound in step with a sprite animation. A tap starts both; a looping animation stops at
 * the next tap, while a single run ignores taps until it is over.
 */
#include "locations/haunted_house/sprite_animation.h"

#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCHomeSpriteAnimation::OnStarted() {
  Fill(spriteAnimation);
  voice.emplace(*this, sound, OwnSound::Kind{.loop = loop, .is3D = is3D});
  voice->SetVolume(volume);
  if (!spriteAnimation) return;
  // One that starts by itself may do so after this one.
  if (spriteAnimation->IsPlaying() || spriteAnimation->playFromStart)
    PlaySound();
  else
    spriteAnimation->ResetAnimation();  // it may have been saved in mid-flap
}

void TYCHomeSpriteAnimation::OnPointerDown(Sender, Vector2) {
  if (!spriteAnimation) return;
  if (!spriteAnimation->IsPlaying()) {
    spriteAnimation->PlayAnimation();
    PlaySound();
  } else if (spriteAnimation->loop) {
    spriteAnimation->StopAnimation();
    StopSound();
  }
}

void TYCHomeSpriteAnimation::PlaySound() {
  voice->Play(delay);
  if (spriteAnimation->loop) return;
  // A stop left from an earlier run would cut this sound short.
  CancelCalls("StopSound");
  // One run lasts its frames times frameSpeed: 12 sprites at 0.1 give 1.2 seconds.
  CallLater("StopSound", spriteAnimation->frameSpeed * static_cast<float>(spriteAnimation->sprites.size()));
}

void TYCHomeSpriteAnimation::StopSound() { voice->Stop(); }

}
