/*
 * The player adds to ClipPlayer a choice of film, a pause that keeps the place, and confetti at
 * the end. TYCCinemaStopVideo reaches the player through ClipPlayer::Instance and does nothing
 * without one.
 */
#include "locations/cinema/screen.h"

#include "engine/video/video_player.h"
#include "locations/cinema/tap_props.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaClipPlayer::OnStarted() {
  ClipPlayer::OnStarted();
  if (videoPlayer) videoPlayer->OnEndReached.Add(*this, &TYCCinemaClipPlayer::OnVideoEnd);
}

void TYCCinemaClipPlayer::Choose(const std::string& film, const Ref<Sprite>& still) {
  // What was playing is stopped while videoName still names it.
  StopMedia();
  videoName = film;
  thumbnail->sprite = still;
}

void TYCCinemaClipPlayer::Pause() {
  if (!videoPlayer || videoPlayer->Time() <= 0) return StopMedia();  // it was only about to begin
  videoPlayer->Pause();
  ShowFilm(false);
  ShowPlayButton(true);
}

void TYCCinemaClipPlayer::OnVideoEnd() {
  StopMedia();
  for (auto& machine : {cf1, cf2}) {
    if (auto confetti = machine.GetTarget<TYCCinemaConfettiMachine>()) confetti->StartConfetti();
  }
}

void TYCCinemaStopVideo::OnPointerDown(Sender, Vector2) {
  if (auto player = Extensions::ClipPlayer::Instance) player->Pause();
}

}
