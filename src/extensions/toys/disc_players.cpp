/*
 * Shows the film of whichever disc lies in a socket, on a television with a VideoPlayer or on a
 * lantern with an Animator. Both look the film up by the disc's clipIndex, and start it by a
 * delayed call to Play when the disc arrives with a sound. The television remembers its disc in
 * SetDisc, which has to come before Play; the lantern looks below its socket each time.
 */
#include "extensions/toys/disc_players.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

template <class T>
static T EntryForDisc(const std::vector<T>& list, const Ref<Extensions::TYEDisc>& disc) {
  // With three entries, 0 to 2 find one, while -1, 3 or a missing disc give an empty value: a null
  // clip or an empty title.
  return disc && disc->clipIndex >= 0 && disc->clipIndex < std::ssize(list) ? list[disc->clipIndex] : T();
}

void TYCHomeVideoPlayer::OnStarted() {
  if (!discSocket) {
    SetEnabled(false);
    return SetActive(false);
  }
  if (!videoPlayer) {
    videoPlayer = object.AddComponent<VideoPlayer>();
    videoPlayer->loop = true;
  }
  if (screen) videoPlayer->targetRenderer = screen;
  // Needs the video player made above, as SetDisc does nothing without one. A disc that is already
  // there is loaded but not started.
  SetDisc(discSocket->FirstToy());
  SetScreen(false);
  HearComingAndGoing(*discSocket, *this, &TYCHomeVideoPlayer::HandleReceivedObject, &TYCHomeVideoPlayer::RemoveDisc);
  if (screenClickable) screenClickable->OnPointerDown.Add(*this, &TYCHomeVideoPlayer::HandlePointerDown);
}

void TYCHomeVideoPlayer::HandleReceivedObject(TYSocket& socket, TYDraggableObject& draggable) {
  SetDisc(draggable);
  // A silent arrival only loads the disc, and the film then waits for a tap.
  if (socket.IsPlayingSoundThisReceive()) PlayDisc(-1);
}

void TYCHomeVideoPlayer::HandlePointerDown() { IsPlaying() ? PauseDisc() : PlayDisc(0); }

void TYCHomeVideoPlayer::SetDisc(const Ref<TYDraggableObject>& draggable) {
  if (!videoPlayer) return;
  disc = draggable ? draggable->GetComponent<Extensions::TYEDisc>() : nullptr;
  videoPlayer->SetClip(EntryForDisc(videoClip, disc));
  videoPlayer->audioSource = audioSource;
}

void TYCHomeVideoPlayer::PlayDisc(float wait) {
  // Drops a start that still waits, so a tap during the delay starts the film sooner and not
  // twice.
  CancelCalls();
  CallLater("Play", wait < 0 ? delay : wait);
}

void TYCHomeVideoPlayer::Play() {
  // The disc may have been taken out during the delay; RemoveDisc clears it but leaves the call
  // waiting.
  if (!disc) return;
  SetScreen(true);
  // RemoveDisc switched the player off, so it must be on again before it plays.
  videoPlayer->SetEnabled(true);
  videoPlayer->Play();
}

void TYCHomeVideoPlayer::PauseDisc() {
  if (disc) videoPlayer->Pause();
}

void TYCHomeVideoPlayer::StopDisc() {
  CancelCalls();
  if (!disc) return;
  SetScreen(false);
  videoPlayer->Stop();
}

void TYCHomeVideoPlayer::RemoveDisc() {
  if (!disc) return;
  SetDisc(nullptr);
  videoPlayer->SetEnabled(false);
  SetScreen(false);
}

void TYCHomeVideoPlayer::SetScreen(bool value) {
  if (background) background->SetEnabled(!value);
  if (screen) screen->SetEnabled(value);
}

void TYCHomeVideoPlayer1::OnStarted() {
  if (!videoPlayer || !socket.GetTarget(discSocket)) return;
  Stop();  // it may have been saved in the middle of a film
  HearComingAndGoing(*discSocket, *this, &TYCHomeVideoPlayer1::HandleReceivedObject, &TYCHomeVideoPlayer1::Stop);
  if (screenClickable) screenClickable->OnPointerDown.Add(*this, &TYCHomeVideoPlayer1::HandlePointerDown);
}

void TYCHomeVideoPlayer1::HandleReceivedObject(TYSocket& slot, TYDraggableObject&) {
  if (slot.IsPlayingSoundThisReceive()) CallLater("Play", delay);
}

void TYCHomeVideoPlayer1::HandlePointerDown() { isPlaying ? Stop() : Play(); }

void TYCHomeVideoPlayer1::Play() {
  CancelCalls();
  auto disc = discSocket ? discSocket->GetComponentBelow<Extensions::TYEDisc>() : nullptr;
  std::string film = EntryForDisc(title, disc);
  // An empty socket ends here quietly; only a disc without a title is reported.
  if (!disc || !Needs(!film.empty(), "a title for each disc")) return;
  Show(film, true);
  if (!audioSource) return;
  audioSource->SetClip(EntryForDisc(sound, disc));
  audioSource->Play();
}

void TYCHomeVideoPlayer1::Stop() {
  CancelCalls();
  Show("default", false);
  if (audioSource) audioSource->Stop();
}

void TYCHomeVideoPlayer1::Show(std::string_view state, bool isFilm) {
  // Nothing else changes this flag, so a film that has run out still counts as playing until a tap
  // or the disc's removal stops it.
  isPlaying = isFilm;
  if (!videoPlayer) return;
  if (auto picture = videoPlayer->GetComponent<SpriteRenderer>()) picture->SetEnabled(isFilm);
  videoPlayer->Play(state, 0);
}

}
