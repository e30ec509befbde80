/*
 * Works the video player on the same object. The remote control keeps no state but reads the
 * player's.
 */
#include "tests/props/video_props.h"

#include "engine/video/video_player.h"

namespace Tillory::Test {

void RemoteControl::OnPointerPressed() {
  VideoPlayer& player = *GetComponent<VideoPlayer>();
  if (!player.IsPlaying()) {
    // The last round left the output at the camera, and the next press would stop the film.
    player.output = VideoOutput::Renderer;
    player.Play();
  } else if (player.output == VideoOutput::Renderer) {
    player.output = VideoOutput::Camera;
  } else {
    player.Stop();
  }
}

void FilmTexture::OnStarted() {
  // Comes first, as picture is handed to the player below.
  Show(Texture::Create(width, height));
  VideoPlayer& player = *GetComponent<VideoPlayer>();
  player.targetTexture = picture;
  player.Play();
}

void FilmEar::Listen(VideoPlayer& player) {
  player.OnEndReached.Add(*this, &FilmEar::HearEnd);
  player.OnError.Add(*this, &FilmEar::HearError);
}

}
