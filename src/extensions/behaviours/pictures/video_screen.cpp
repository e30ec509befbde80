/*
 * Plays films on a screen in the scene or across the whole view, and shows defaultTexture in
 * between. LoadVideos moves entries into loadedVideosList, from which a tap picks one at random.
 * The player's output follows the state: Renderer for the screen, Camera for the full view, None
 * when idle. Both the end of a film and an error lead to EndedVideo.
 */
#include "extensions/behaviours/pictures/video_screen.h"

#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/touch/clickable.h"
#include "engine/drawing/material.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/canvas.h"
#include "engine/interface/control.h"
#include "engine/services/network.h"
#include "engine/sound/audio_source.h"
#include "engine/video/video_player.h"

namespace Tillory::Extensions {

static bool MayStreamFilms() { return Network::Reach() == Reachability::LocalNetwork; }

void TYEVideoPlayer::OnStarted() {
  auto player = VideoPlayer();
  if (!Needs(player, "a VideoPlayer")) return;
  if (canvas) {
    canvas->SetSortingLayerName("L_DRAGGABLE");  // where the film lies
    canvas->sortingOrder = 32767;
  }
  loadingVideos = StartRoutine(LoadVideos());
  player->OnEndReached.Add(*this, &TYEVideoPlayer::EndedVideo);
  player->OnError.Add(*this, &TYEVideoPlayer::EndedVideo);
  EndedVideo();

  if (!player->audioSource) player->audioSource = AudioSource();
  if (clickable) clickable->OnPointerDown.Add(*this, &TYEVideoPlayer::Clickable_OnPointerDown);
  if (exitFullscreenButton) exitFullscreenButton->OnClicked.Add(*this, &TYEVideoPlayer::ExitFullscreen);
}

void TYEVideoPlayer::Clickable_OnPointerDown() {
  if (IsFullScreen()) return NormalScreen();
  // A tap at 10.0 starts a film, one at 10.6 fills the view and the next one leaves it. Only the
  // first of these sets lastPointerDown.
  if (Clock::Now() - lastPointerDown < 1) return FullScreen();
  if (VideoPlayer()->IsPlaying()) {
    SetDefaultTexture();
  } else {
    PlayRandom();
  }
  lastPointerDown = Clock::Now();
}

// ---- Films from addresses

Routine TYEVideoPlayer::LoadVideos() {
  // Goes on after the entries already taken: with two of five loaded it starts at index 2. It
  // stops when the local network is lost.
  for (size_t i = loadedVideosList.size(); i < videoList.size() && MayStreamFilms(); ++i) {
    VideoEntry entry = videoList[i];
    co_await NextFrame();
    loadedVideosList.push_back(entry);
  }
}

bool TYEVideoPlayer::PlayRandom() {
  if (!loadedVideosList.empty() && VideoPlayer() && MayStreamFilms()) {
    TryToPlay(Pick(loadedVideosList));
    return true;
  }
  // Two loaders at once could add the same entries twice.
  StopRoutine(loadingVideos);
  loadingVideos = StartRoutine(LoadVideos());  // from where it stood
  return false;
}

void TYEVideoPlayer::TryToPlay(const VideoEntry& info) {
  // Also sets the output back to Renderer, which SetDefaultTexture had left at None.
  NormalScreen();
  auto player = VideoPlayer();
  player->Stop();
  player->SetAddress(info.url);
  player->Play();
}

// ---- Where it shows

void TYEVideoPlayer::FullScreen() {
  auto player = VideoPlayer();
  if (!player || IsFullScreen()) return;
  view.Begin({.canvas = canvas});
  // Begin may not have opened the view; then the output and the backdrop stay as they are.
  if (!IsFullScreen()) return;
  FullScreenQuad().SetActive(true);
  if (canvas) canvas->object.SetActive(true);
  player->output = VideoOutput::Camera;
  // A film without an address needs no network and plays anyway.
  if (player->Address().empty() || MayStreamFilms()) player->Play();
}

void TYEVideoPlayer::NormalScreen() {
  view.End();
  if (auto player = VideoPlayer()) player->output = VideoOutput::Renderer;
}

void TYEVideoPlayer::LeaveFullView() {
  ShowThing(quad, false);
  if (canvas) canvas->object.SetActive(false);
  if (auto player = VideoPlayer()) player->output = VideoOutput::Renderer;
  if (!object.IsActive()) SetDefaultTexture();  // or its last picture would go on covering the view
}

void TYEVideoPlayer::EndedVideo() {
  // Leaving the full view sets the output to Renderer, so SetDefaultTexture has to come second for
  // it to end at None.
  ExitFullscreen();
  SetDefaultTexture();
}

void TYEVideoPlayer::SetDefaultTexture() {
  if (auto player = VideoPlayer()) {
    player->Stop();
    player->output = VideoOutput::None;
  }
  auto screen = GetComponentBelow<Renderer>(true);
  if (!screen || !defaultTexture) return;
  screen->Values().Set("_MainTex", defaultTexture);
  screen->Values().Set("_Color", Color{1, 1, 1, 1});
}

Ref<Tillory::VideoPlayer> TYEVideoPlayer::VideoPlayer() const { return GetComponent<Tillory::VideoPlayer>(); }
Ref<Tillory::AudioSource> TYEVideoPlayer::AudioSource() const { return GetComponentBelow<Tillory::AudioSource>(true); }

SceneObject& TYEVideoPlayer::FullScreenQuad() {
  if (quad) return *quad;
  // One black pixel serves all players; at one pixel to a unit the scale below makes it 10000
  // units wide.
  static Ref<Sprite> black;
  if (!black) {
    auto dot = Texture::Create(1, 1, "backdrop");
    dot->SetPixel(0, 0, {0, 0, 0, 255});
    dot->Upload();
    black = Sprite::Create(dot, {0, 0, 1, 1}, {0.5f, 0.5f}, 1);
  }
  quad = SceneObject::CreateInactive("FullScreenQuad");
  quad->SetDoNotSave(neverSaved);
  quad->transform.SetLocalScale({10000, 10000, 1});
  auto& renderer = quad->AddComponent<SpriteRenderer>();
  renderer.sprite = black;
  renderer.SetSortingLayerName("S_DRAGGABLE");
  renderer.sortingOrder = 32767;
  return *quad;
}

}
