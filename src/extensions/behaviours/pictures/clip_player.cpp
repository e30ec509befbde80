/*
 * Plays a film on a renderer in the scene or in a full view, and swaps the button that begins it
 * for those that are there while it runs. A press on the ClipStarter makes the ClipPlayer load the
 * film, lets an animation run if there is one, and then calls Play, which waits until the film is
 * prepared. The two find each other through their static Instance. StopMedia is the common way
 * back: it releases the film and brings the starter back for a fresh start, also after a lost
 * focus, before a save or when the full view is interrupted.
 */
#include "extensions/behaviours/pictures/clip_player.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/animation/animator.h"
#include "engine/content/resources.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/sound/audio_source.h"
#include "engine/video/video_player.h"

namespace Tillory::Extensions {

void ClipButton::OnPointerDown(Sender, Vector2) {
  auto player = ClipPlayer::Instance;
  if (!player || !player->TakePress()) return;
  type == Type::pause ? player->Pause() : player->SetFullScreen(type == Type::fullscreen);
}

// ---- The button that begins it

void ClipStarter::OnStarted() {
  if (anim) anim->object.SetActive(false);
  if (Needs(playButton, "playButton")) playButton->OnPointerDown.Add(*this, &ClipStarter::OnPointerDown);
}

void ClipStarter::OnPointerDown() {
  auto player = ClipPlayer::Instance;
  if (!Needs(player, "a player in its scene") || !player->TakePress()) return;
  // Stays off until Show brings the button back, so that a second press can't begin the film again
  // during the animation.
  playButton->SetCollider(false);
  // Still set when the button came back for a pause: then the film goes on from where it stands.
  if (isStarting) return player->ResumeMedia();
  isStarting = true;
  // Loading begins before the animation, so that its three seconds already count towards the
  // preparation.
  player->PrepareMedia();
  if (!anim) return Play();
  if (auto group = anim->GetComponent<SortingGroup>()) group->sortingOrder = 10000;
  anim->object.SetActive(true);
  anim->Play("Play");
  CallLater("Play", 3);
}

void ClipStarter::Play() {
  if (auto player = ClipPlayer::Instance) player->Play();
}

void ClipStarter::Show(bool hasButton, bool hasIcon) {
  // Drops a Play that still waits for the end of the animation; otherwise a film that was stopped
  // meanwhile would be called up again.
  CancelCalls();
  if (anim) anim->object.SetActive(false);
  if (playButton) {
    playButton->SetActive(hasButton);
    playButton->SetCollider(hasButton);
  }
  if (auto icon = GetComponentBelow<SpriteRenderer>(true)) icon->SetEnabled(hasIcon);
  // The icon marks a fresh start. Without it, while the film runs or is paused, the flag stays, so
  // that the next press resumes.
  if (hasIcon) isStarting = false;
}

// ---- The screen

void ClipPlayer::OnCreated() {
  Instance = *this;
  // A player on this object or below takes precedence over the one set in the field.
  if (auto own = GetComponentBelow<Tillory::VideoPlayer>(true)) videoPlayer = own;
}

void ClipPlayer::OnStarted() {
  if (auto cameras = TYCameraManager::Instance()) cameras->onRoomChanged.Add(*this, &ClipPlayer::HandleRoom);
  if (videoPlayer) {
    videoPlayer->targetRenderer = normalScreenRender;
    videoPlayer->OnError.Add(*this, &ClipPlayer::HandleErrorReceived);
  }
  ShowFilm(false);
}

bool ClipPlayer::TakePress() {
  if (coolDown.IsOn()) return false;
  // For 0.4 seconds further presses are refused, whichever button they come from, since the
  // buttons and the starter share this one block.
  coolDown.For(0.4f);
  return true;
}

void ClipPlayer::PrepareMedia() {
  if (!videoPlayer) return TYCDebugLogDisplayer::OwnPrinter("NO VIDEOPLAYER (prepare)");
  videoPlayer->Stop();
  // The player lets go of the old film before that is released.
  videoPlayer->SetClip(nullptr);
  Resources::Release(loadedClip);
  loadedClip = Resources::Load<VideoClip>(videoName);
  if (!Needs(loadedClip, "a film called " + videoName)) return;
  videoPlayer->SetClip(loadedClip);
  videoPlayer->audioSource = audioSource;
  videoPlayer->Prepare();
}

void ClipPlayer::Play() {
  // Ends an earlier wait, so that no two routines start the same film.
  StopRoutine(starting);
  starting = StartRoutine(PlayMedia());
}

Routine ClipPlayer::PlayMedia() {
  if (!videoPlayer) co_return TYCDebugLogDisplayer::OwnPrinter("NO VIDEOPLAYER (play)");
  // The buttons come before the wait, so that the film can be called off while it is still being
  // prepared.
  ShowButtons();
  while (videoPlayer && loadedClip && !videoPlayer->IsPrepared()) co_await NextFrame();
  // Without a film to play, be it not found or released meanwhile, the starter comes back instead
  // of an empty screen.
  if (!videoPlayer || !loadedClip) co_return StopMedia();
  videoPlayer->SetTime(0);
  videoPlayer->Play();
  ShowFilm(true);
}

void ClipPlayer::ResumeMedia() {
  if (!videoPlayer) return TYCDebugLogDisplayer::OwnPrinter("NO VIDEOPLAYER (resume)");
  if (!videoPlayer->IsPrepared()) PrepareMedia();  // the game was left meanwhile
  ShowButtons();
  videoPlayer->Play();
  ShowFilm(true);
}

void ClipPlayer::StopMedia() {
  // A routine that still waits for the preparation must not show the film after this.
  StopRoutine(starting);
  ShowFilm(false);
  if (videoPlayer) {
    videoPlayer->Stop();
    videoPlayer->SetClip(nullptr);
  }
  // Emptied as it is released, so that PlayMedia and the full view see that there is no film.
  Resources::Release(std::exchange(loadedClip, nullptr));
  ShowPlayButton(false);
}

void ClipPlayer::ShowFilm(bool isShown) {
  if (normalScreenRender) normalScreenRender->SetEnabled(isShown);
}

void ClipPlayer::ShowButtons() {
  if (auto starter = ClipStarter::Instance) starter->Hide();
  for (auto& button : {fullscreenButton, pauseButton}) {
    if (button) button->Show();
  }
}

void ClipPlayer::ShowPlayButton(bool isPaused) {
  SetFullScreen(false);
  for (auto& button : {fullscreenButton, pauseButton}) {
    if (button) button->Hide();
  }
  if (auto starter = ClipStarter::Instance) starter->Show(isPaused);
}

void ClipPlayer::HandleErrorReceived(Tillory::VideoPlayer&, const std::string& message) {
  TYCDebugLogDisplayer::OwnPrinter("Video player received error: ", message);
}

void ClipPlayer::OnAppFocus(bool hasFocus) {
  if (!hasFocus) StopMedia();
}

// ---- The full view

void ClipPlayer::SetFullScreen(bool value) {
  if (!value) return view.End();
  auto panel = fullscreenRender ? fullscreenRender->transform.Parent() : Ref<Transform>();
  auto canvas = panel ? Canvas::Of(*panel) : Ref<Canvas>();
  if (!videoPlayer || !canvas || IsFullScreen()) return;
  view.Begin({.canvas = canvas});
  // The view decides whether it begins; the panel is touched only if it did.
  if (!IsFullScreen()) return;
  panel->object.SetActive(true);
  canvas->Fit();

  // Made once and kept on the image, so that later full views use the same texture.
  if (!fullscreenRender->texture) fullscreenRender->texture = Texture::Create(1, 1, "full view");
  videoPlayer->targetTexture = fullscreenRender->texture;
  videoPlayer->output = VideoOutput::Texture;
  RectTransform& picture = fullscreenRender->Rectangle();
  // Filling the panel first makes Size() below give the whole room there is.
  picture.PinTo(PinnedTo::Fill);
  picture.SetSizeDelta({});
  if (!loadedClip || loadedClip->pictures.empty() || !loadedClip->pictures[0]) return;
  Vector2 room = picture.Size();
  float shape = static_cast<float>(loadedClip->pictures[0]->Width()) / loadedClip->pictures[0]->Height();
  // The largest size of the film's shape that fits: in a room of 2000 by 1000, shape 1.5 gives
  // min(2000, 1500) by min(1000, 1333), so 1500 by 1000.
  picture.SetSize({std::min(room.x, room.y * shape), std::min(room.y, room.x / shape)});
}

void ClipPlayer::LeaveFullView(bool isInterrupted) {
  if (fullscreenRender) fullscreenRender->transform.Parent()->object.SetActive(false);
  // The film goes back to the renderer in the scene, where it can go on unless the view was
  // interrupted.
  if (videoPlayer) videoPlayer->output = VideoOutput::Renderer;
  if (isInterrupted) StopMedia();
}

}
