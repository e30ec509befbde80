#pragma once
#include "core/pool/references.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"
#include "engine/video/video_player.h"
#include "extensions/toys/cassettes.h"

// Screens that show the film of the disc in their socket. After a restart that waits for a tap.
namespace Tillory::Custom {

// A television. A tap on it pauses the film, and the next one goes on.
class TYCHomeVideoPlayer : public TYBehaviour {
 public:
  Ref<VideoPlayer> videoPlayer;  // no save holds one: without, it makes its own, which repeats the film
  Ref<AudioSource> audioSource;
  Ref<TYSocket> discSocket;
  Ref<TYClickableObject> screenClickable;
  Ref<Renderer> screen;                   // shows the film; a sprite there has a texture of its own
  Ref<SpriteRenderer> background;         // shows while the screen doesn't
  std::vector<Ref<VideoClip>> videoClip;  // by the discs' clipIndex
  float delay = 0.1f;

  void SetDisc(const Ref<TYDraggableObject>& draggable);
  void PlayDisc(float wait);  // below 0: after its delay
  void PauseDisc();
  void StopDisc();
  void RemoveDisc();
  bool IsPlaying() const { return videoPlayer && videoPlayer->IsPlaying(); }
  void SetScreen(bool value);
  Ref<Extensions::TYEDisc> GetDisc() const { return disc; }

 private:
  void OnStarted();
  void HandleReceivedObject(TYSocket& socket, TYDraggableObject& draggable);
  void HandlePointerDown();
  void Play();

  Ref<Extensions::TYEDisc> disc;
};

// A magic lantern, whose films are states of an animator. A tap stops the film, and the next one begins it anew.
class TYCHomeVideoPlayer1 : public TYBehaviour {
 public:
  RComponent socket;
  Ref<Animator> videoPlayer;  // rests in "default"; the picture on its object shows only during a film
  Ref<AudioSource> audioSource;
  Ref<TYClickableObject> screenClickable;
  Ref<SpriteRenderer> background;     // only stored
  std::vector<std::string> title;     // states, by the discs' clipIndex
  std::vector<Ref<AudioClip>> sound;  // likewise
  float delay = 0.1f;

 private:
  void OnStarted();
  void HandleReceivedObject(TYSocket& socket, TYDraggableObject& draggable);
  void HandlePointerDown();
  void Play();
  void Stop();
  void Show(std::string_view state, bool isFilm);

  Ref<TYSocket> discSocket;
  bool isPlaying = false;
};

}
