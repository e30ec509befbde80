/*
 * Shows one of several objects at a time, as the frames of an animation. PlayAnimation starts a
 * chain of delayed GoNext calls; each shows the frame at index and works out the next one, until
 * an end is reached without loop or StopAnimation cancels the chain. Twins are played, stopped and
 * reset along with it. A second behaviour plays a sound from a tap until the animation reaches its
 * far end or is reset.
 */
#include "extensions/behaviours/frames/click_object_animation.h"

#include "core/reports/logging.h"

namespace Tillory::Extensions {

void TYEClickObjectAnimation::OnStarted() {
  beginSoundController.SetVolume(volume);
  endSoundController.SetVolume(volume);
  if (objects.empty()) return LogError("Please assign the object's array", *this);
  ActivateAt(index);
  if (playFromStart || isPlaying) PlayAnimation();
}

void TYEClickObjectAnimation::OnPointerDown(Sender, Vector2) {
  PlaySound(clickSound);
  if (!isPlaying) {
    PlayAnimation();
  } else if (stopIfLooping) {
    StopAnimation();
    // Without loop the next run begins at the first frame; with it, the next tap goes on at the
    // frame that was due.
    if (!loop) index = 0;
  }
}

void TYEClickObjectAnimation::PlayAnimation(bool doTwins) {
  // Cancels a GoNext still waiting, or two chains would step the same index. The twins below get
  // false, which keeps twins of each other from calling back without end.
  StopAnimation(false);
  isPlaying = true;
  _isInOriginalState = !_isInOriginalState;
  if (playAudioAtAnimationStart) (index == 0 ? beginSoundController : endSoundController).Play();
  GoNext();
  if (doTwins) ForTwins([](TYEClickObjectAnimation& twin) { twin.PlayAnimation(false); });
}

void TYEClickObjectAnimation::GoNext() {
  if (!isPlaying) return;
  ActivateAt(index);
  index += inverse ? -1 : 1;
  int count = static_cast<int>(objects.size());
  if (index >= 0 && index < count) return CallLater("GoNext", frameSpeed);

  bool isAtEnd = index >= count;
  if (!playAudioAtAnimationStart) (isAtEnd ? endSoundController : beginSoundController).Play();
  (isAtEnd ? onEndAnimReached : onStartAnimReached).Raise(*this);
  if (!circularPlay) inverse = !inverse;
  // With 3 objects a circular run forward ends at index 3 and starts over at 0. A run there and
  // back ends at 3 too, but turns round and goes on from 2; coming back, it ends at -1 and goes on
  // from 0.
  index = isAtEnd == circularPlay ? 0 : count - 1;
  if (loop)
    CallLater("GoNext", frameSpeed + endLoopDelay);
  else
    isPlaying = false;
}

void TYEClickObjectAnimation::ActivateAt(int frame) {
  for (int i = 0; i < static_cast<int>(objects.size()); ++i) {
    if (i != frame && objects[i]) objects[i]->SetActive(false);
  }
  if (frame >= 0 && frame < static_cast<int>(objects.size())) objects[frame]->SetActive(true);
}

void TYEClickObjectAnimation::StopAnimation(bool doTwins) {
  isPlaying = false;
  CancelCalls("GoNext");
  beginSoundController.Stop();
  endSoundController.Stop();
  if (doTwins) ForTwins([](TYEClickObjectAnimation& twin) { twin.StopAnimation(false); });
}

void TYEClickObjectAnimation::ResetAnimation(bool doTwins) {
  ActivateAt(0);
  index = 0;
  if (doTwins) ForTwins([](TYEClickObjectAnimation& twin) { twin.ResetAnimation(false); });
  onResetAnim.Raise(*this);
}

Ref<TYEClickObjectAnimation> TYEClickObjectAnimation::GetTwin(int place) const {
  if (place < 0 || place >= static_cast<int>(twins.size())) return {};
  return twins[place].GetTarget<TYEClickObjectAnimation>();
}

template <class Action>
void TYEClickObjectAnimation::ForTwins(Action act) {
  for (int i = 0; i < static_cast<int>(twins.size()); ++i) {
    if (auto twin = GetTwin(i)) act(*twin);
  }
}

void TYEPlaySoundWithClickObjectAnimation::OnStarted() {
  if (!dancingSound) return TYCDebugLogDisplayer::OwnPrinter("contact me.");
  if (auto animation = GetComponent<TYEClickObjectAnimation>()) {
    // A run back to the first frame raises onStartAnimReached instead, so the sound plays on.
    animation->onEndAnimReached.Add(*this, &TYEPlaySoundWithClickObjectAnimation::HandleEndAnim);
    animation->onResetAnim.Add(*this, &TYEPlaySoundWithClickObjectAnimation::HandleEndAnim);
  }
}

void TYEPlaySoundWithClickObjectAnimation::OnPointerDown(Sender, Vector2) {
  if (isPlaying || !dancingSound) return;
  ac.Play();
  isPlaying = true;
}

void TYEPlaySoundWithClickObjectAnimation::HandleEndAnim() {
  isPlaying = false;
  ac.Stop();
}

}
