/*
 * Turns taps and calls into steps of a film of objects: FrameSteps does the stepping, and the
 * class adds sounds, events and a flag that changes with each play. The second class here starts a
 * loop with a tap and relies on the animation's events to end it.
 */
#include "extensions/behaviours/taps/click_object_animation.h"

#include "core/reports/logging.h"
#include "extensions/behaviours/pictures/frame_steps.h"

namespace Tillory::Extensions {

void TYEClickObjectAnimation::OnCreated() {
  TYInteractive::OnCreated();
  _isInOriginalState = !IsOpen();
}

void TYEClickObjectAnimation::OnStarted() {
  beginSoundController.SetVolume(volume);
  endSoundController.SetVolume(volume);
  if (objects.empty()) return LogError("Please assign the object's array", *this);
  // One that was playing goes on from its frame, even with playFromStart, and does not set out a
  // second time.
  playFromStart && !isPlaying ? PlayAnimation() : FrameSteps::GoOn(*this);
}

void TYEClickObjectAnimation::LoadedStaticData() {
  // The index has been set from outside, so the flag no longer fits and is worked out again.
  _isInOriginalState = !IsOpen();
  FrameSteps::GoOn(*this);
}

void TYEClickObjectAnimation::OnPointerDown(Sender, Vector2) {
  PlaySound(clickSound);
  if (!isPlaying) {
    PlayAnimation();
  } else if (stopIfLooping) {
    StopAnimation();
    // Without loop the index goes back to 0; a stopped loop keeps its place.
    if (!loop) index = 0;
  }
}

void TYEClickObjectAnimation::PlayAnimation(bool doTwins) {
  _isInOriginalState = !_isInOriginalState;
  FrameSteps::Play(*this, doTwins);
  // Comes last, so that listeners who ask IsOpen() hear of the play that has just set out.
  onPlayed(*this);
}

bool TYEClickObjectAnimation::IsOpen() const { return FrameSteps::IsOpen(*this); }
void TYEClickObjectAnimation::GoNext() { FrameSteps::GoNext(*this, endLoopDelay); }
void TYEClickObjectAnimation::ActivateAt(int frame) { FrameSteps::Show(objects, frame, false); }
void TYEClickObjectAnimation::StopAnimation(bool doTwins) { FrameSteps::Stop(*this, doTwins); }
void TYEClickObjectAnimation::ResetAnimation(bool doTwins) { FrameSteps::Reset(*this, doTwins); }

Ref<TYEClickObjectAnimation> TYEClickObjectAnimation::GetTwin(int place) const {
  return FrameSteps::Twin(*this, place);
}

void Rewind(const Ref<TYEClickObjectAnimation>& frames) {
  if (!frames) return;
  // The stop comes first, since a reset alone lets one that plays run on from the first frame.
  frames->StopAnimation();
  frames->ResetAnimation();
}

void TYEPlaySoundWithClickObjectAnimation::OnStarted() {
  isPlaying = false;  // a restart has silenced it
  if (!dancingSound) return TYCDebugLogDisplayer::OwnPrinter("contact me.");
  if (auto animation = GetComponent<TYEClickObjectAnimation>()) {
    animation->onEndAnimReached.Add(*this, &TYEPlaySoundWithClickObjectAnimation::HandleEndAnim);
    // A reset can cut the film short before its end, and the loop would otherwise sound on.
    animation->onResetAnim.Add(*this, &TYEPlaySoundWithClickObjectAnimation::HandleEndAnim);
  }
}

void TYEPlaySoundWithClickObjectAnimation::OnPointerDown(Sender, Vector2) {
  // Further taps are passed over while the flag is set, so they don't begin the loop anew.
  if (isPlaying || !dancingSound) return;
  ac.Play();
  isPlaying = true;
}

void TYEPlaySoundWithClickObjectAnimation::HandleEndAnim() {
  isPlaying = false;
  ac.Stop();
}

}
