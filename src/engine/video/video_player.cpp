/*
 * Plays a film from a clip or an address and puts its current picture on a renderer, a texture or
 * a plane before a camera. Prepare gets the film, at once for a clip or through a request that
 * OnFrame watches, and Take receives it or reports the failure. While playing, OnFrame moves the
 * time on and Show derives the picture from it; End loops or halts. Stop drops the film and undoes
 * what was shown, so it comes before each change of source.
 */
#include "engine/video/video_player.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"

namespace Tillory {

VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::OnEnabled() {
  if (playOnAwake) Play();
}

void VideoPlayer::OnDestroyed() {
  Stop();
  Texture::Release(screen);
}

void VideoPlayer::SetClip(const Ref<VideoClip>& value) {
  // The same clip again leaves a running film alone. Clip and address exclude each other, so
  // setting one empties the other.
  if (value == clip && address.empty()) return;
  Stop();
  clip = value;
  address.clear();
}

void VideoPlayer::SetAddress(const std::string& value) {
  if (value == address) return;
  Stop();
  address = value;
  clip = nullptr;
}

void VideoPlayer::Prepare() {
  if (film || request) return;
  if (!address.empty()) {
    request.emplace(address);
  } else if (clip) {
    Take(Film::Of(*clip));
  }
}

void VideoPlayer::Take(std::unique_ptr<Film> taken) {
  film = std::move(taken);
  if (film) {
    if (isPlaying) Begin();
    return;
  }
  // The state is settled and the request gone before OnError is called, so a handler can call Play
  // to try again.
  isPlaying = false;
  std::string what = clip ? clip->name : address;
  std::string error = request && request->IsDone() && !request->HasSucceeded() ? request->Error() : "It is damaged";
  LogWarning(object, ": the film ", what, " can't be shown: ", error);
  request.reset();
  OnError(*this, error);
}

void VideoPlayer::Play() {
  if (isPlaying || !IsActiveAndEnabled() || (!clip && address.empty())) return;
  // Set before Prepare, because Take begins the film only if this is true. With an address it
  // stays set while the request is under way.
  isPlaying = true;
  if (film) {
    Begin();
  } else {
    Prepare();
  }
}

void VideoPlayer::Begin() {
  // Playing again after the end starts over.
  if (time >= Length()) time = 0;
  if (audioSource && film->sound) {
    audioSource->SetClip(film->sound);
    audioSource->Play();
    audioSource->SetTime(time);
  }
  Show();
}

void VideoPlayer::Pause() {
  if (!std::exchange(isPlaying, false) || !film) return;
  // If the source has been given another clip meanwhile, that one plays on.
  if (audioSource && film->sound && audioSource->Clip() == film->sound) audioSource->Stop();
}

void VideoPlayer::Stop() {
  // Pause needs the film to recognise its sound, so the film is dropped only afterwards.
  Pause();
  Clear();
  time = 0;
  // Makes the next Show copy its picture even if the index is the same as before.
  shown = -1;
  film = nullptr;
  request.reset();
}

void VideoPlayer::SetTime(float seconds) {
  if (!std::isfinite(seconds)) return;
  time = std::max(seconds, 0.f);
  if (isPlaying && film) Begin();
}

void VideoPlayer::OnFrame() {
  if (request && request->IsDone() && !film) {
    Take(request->HasSucceeded() ? Film::Read(request->Bytes()) : nullptr);
    return;
  }
  if (!film) return;
  if (isPlaying) {
    time += Clock::RealFrameSeconds();
    if (time >= Length()) return End();
  }
  // Also while paused, so that a changed output or target takes effect. A film that was only
  // prepared stays unseen until it begins.
  if (shown >= 0) Show();
}

void VideoPlayer::End() {
  // The time is past the end here, and Show limits it to the last picture, which is thus seen even
  // after a long frame.
  Show();
  if (loop) {
    // A sound longer than the film runs on over several passes, until less than about half a pass
    // of it is left. With a film of 2 seconds and a sound of 9, it goes on at 2, 4 and 6 seconds
    // and starts again at 8.
    const bool tuneGoesOn = audioSource && film->sound && audioSource->IsPlaying() &&
                            audioSource->Clip() == film->sound &&
                            audioSource->Time() + Length() / 2 < film->sound->Length();
    // Keeps the surplus: 2.03 seconds of a 2-second film become 0.03.
    time = std::fmod(time, Length());
    if (!tuneGoesOn) Begin();
  } else {
    time = Length();
    Pause();
  }
  OnEndReached(*this);
}

void VideoPlayer::Show() {
  // At 8 pictures a second, 1.3 seconds give 10.4 and so picture 10.
  int index = Clamp(static_cast<int>(time * film->picturesPerSecond), 0, film->Count() - 1);
  if (!screen) screen = Texture::Create(1, 1, "film");
  // Copied only when the index changes, since asking for a picture may decode it.
  if (std::exchange(shown, index) != index) screen->Mirror(film->Picture(index));

  if (output == VideoOutput::Renderer) {
    Ref<Renderer> target = targetRenderer ? targetRenderer : GetComponentBelow<Renderer>(true);
    // The former renderer gets its own picture back before another one takes over.
    if (target != shownOn) Clear();
    if (target) target->Values().Set("_MainTex", screen);
    shownOn = target;
  } else if (shownOn) {
    Clear();
  }
  if (output == VideoOutput::Texture && targetTexture) targetTexture->Mirror(screen);
  if (output == VideoOutput::Camera) {
    CoverCamera();
  } else if (cover) {
    cover->SetActive(false);
  }
}

// Whatever it was shown on is as it was.
void VideoPlayer::Clear() {
  if (shownOn) shownOn->Values().Clear("_MainTex");
  shownOn = nullptr;
  if (cover) DestroyNow(cover);
  Sprite::Release(coverSprite);
}

void VideoPlayer::CoverCamera() {
  Ref<Camera> camera = targetCamera ? targetCamera : Camera::Main();
  if (!camera) return;
  if (!cover) {
    cover = SceneObject::Create("Film", &camera->transform);
    cover->SetDoNotSave(neverSaved);
    auto& renderer = cover->AddComponent<SpriteRenderer>();
    renderer.SetSortingLayerName("L_DRAGGABLE");
    renderer.sortingOrder = 32766;
    coverSprite = Sprite::Create(screen, {0, 0, 1, 1}, {0.5f, 0.5f}, 1);
    renderer.sprite = coverSprite;
  }
  cover->SetActive(true);
  Ref<Texture> picture = film->Picture(shown);
  float width = camera->size * camera->Aspect() * 2;
  // The picture fills the width of the view and keeps its proportions. With size 5 and aspect 1.6
  // the width is 16, and a 640 by 480 picture becomes 12 high, so 1 is cut off above and below.
  float height = width * static_cast<float>(picture->Height()) / static_cast<float>(picture->Width());
  // Slightly beyond the near distance, or the camera would cut it away.
  cover->transform.SetLocalPosition({0, 0, camera->nearDistance + 0.1f});
  cover->transform.SetLocalScale({width, height, 1});
}

}
