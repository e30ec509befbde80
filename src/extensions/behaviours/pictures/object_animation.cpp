#include "extensions/behaviours/pictures/object_animation.h"

#include "extensions/behaviours/pictures/frame_steps.h"

namespace Tillory::Extensions {

void TYEObjectAnimation::OnStarted() { playFromStart && !isPlaying ? PlayAnimation() : FrameSteps::GoOn(*this); }

void TYEObjectAnimation::PlayTheAnimation() {
  PlaySound(clickSound);
  if (isPlaying && loop && stopIfLooping) return StopAnimation();
  PlayAnimation();
}

void TYEObjectAnimation::PlayAnimation(bool doTwins) { FrameSteps::Play(*this, doTwins); }

bool TYEObjectAnimation::IsOpen() const { return FrameSteps::IsOpen(*this); }
void TYEObjectAnimation::LoadedStaticData() { FrameSteps::GoOn(*this); }
void TYEObjectAnimation::GoNext() { FrameSteps::GoNext(*this, 0); }
void TYEObjectAnimation::ActivateAt(int frame) { FrameSteps::Show(objects, frame, true); }
void TYEObjectAnimation::StopAnimation(bool doTwins) { FrameSteps::Stop(*this, doTwins); }
void TYEObjectAnimation::ResetAnimation(bool doTwins) { FrameSteps::Reset(*this, doTwins); }
Ref<TYEObjectAnimation> TYEObjectAnimation::GetTwin(int place) const { return FrameSteps::Twin(*this, place); }

void Rewind(const Ref<TYEObjectAnimation>& frames) {
  if (!frames) return;
  frames->StopAnimation();
  frames->ResetAnimation();
}

void PlayOrRewind(const Ref<TYEObjectAnimation>& frames, bool plays) {
  if (!plays) return Rewind(frames);
  if (frames) frames->PlayTheAnimation();
}

void TYESpriteAnimation::OnStarted() {
  if (playFromStart) PlayAnimation();
}

void TYESpriteAnimation::PlayAnimation() {
  isPlaying = true;
  CallLater("GoNext", frameSpeed);
}

void TYESpriteAnimation::GoNext() {
  if (!isPlaying) return;
  Show(index);
  bool hasPassed = FrameSteps::Advance(*this, sprites.size(), [this](bool isAtEnd) {
    if (isAtEnd) onEndAnim(*this);
  });
  if (loop || !hasPassed) return CallLater("GoNext", frameSpeed);
  Show(index);
  isPlaying = false;
}

void TYESpriteAnimation::Show(int frame) {
  if (spriteRenderer && frame >= 0 && frame < std::ssize(sprites)) spriteRenderer->sprite = sprites[frame];
}

void TYESpriteAnimation::StopAnimation() {
  isPlaying = false;
  CancelCalls("GoNext");
}

void TYESpriteAnimation::ResetAnimation() { Show(0); }

void TYESpriteAnimation::StopLooping() {
  if (index == std::ssize(sprites) - 1)
    StartRoutine(StopLoop());
  else
    loop = false;
}

Routine TYESpriteAnimation::StopLoop() {
  co_await Seconds(2 * frameSpeed);
  loop = false;
}

}
