#pragma once
#include <memory>
#include <optional>

#include "engine/objects/component.h"
#include "engine/objects/event.h"
#include "engine/services/web.h"
#include "engine/video/film.h"

namespace Tillory {

class AudioSource;
class Camera;
class Renderer;
class Sprite;

enum class VideoOutput {
  None,
  Renderer,  // in place of what a renderer shows
  Texture,
  Camera  // over everything, as wide as the picture; only what lies in the front-most layer at order 32767 is in front
};

// Plays a film. It takes its time like a sound, whatever the game's clock says, and leaves out pictures that come late.
class [[not_saved]] VideoPlayer : public Behaviour {
 public:
  // What it plays: a clip, or a film at an address (see WebRequest). Another one stops it.
  [[property(clip, Clip, SetClip)]] Ref<VideoClip> Clip() const { return clip; }
  void SetClip(const Ref<VideoClip>& value);
  [[property(address, Address, SetAddress)]] const std::string& Address() const { return address; }
  void SetAddress(const std::string& value);
  VideoOutput output = VideoOutput::Renderer;
  Ref<Renderer> targetRenderer;  // none: the first one of its object or below
  Ref<Texture> targetTexture;
  Ref<Camera> targetCamera;      // none: the main one
  Ref<AudioSource> audioSource;  // plays the sound; without one the film is silent
  bool playOnAwake = false;
  bool loop = false;  // a sound of several lengths goes on meanwhile

  Event<VideoPlayer&> OnEndReached;  // also at each end of a loop
  Event<VideoPlayer&, const std::string&> OnError;

  void Prepare();
  bool IsPrepared() const { return film != nullptr; }
  // From where it stands, as soon as it is prepared.
  void Play();
  void Pause();
  void Stop();
  bool IsPlaying() const { return isPlaying; }  // or about to
  float Time() const { return time; }
  void SetTime(float seconds);
  float Length() const { return film ? film->Length() : 0; }

  ~VideoPlayer() override;

 private:
  void OnEnabled();
  void OnFrame();
  void OnDisabled() { Pause(); }
  void OnDestroyed();
  void Take(std::unique_ptr<Film> film);
  void Begin();
  void End();
  void Show();
  void Clear();
  void CoverCamera();

  Ref<VideoClip> clip;
  std::string address;
  std::unique_ptr<Film> film;
  std::optional<WebRequest> request;
  bool isPlaying = false;
  float time = 0;
  int shown = -1;
  Ref<Renderer> shownOn;
  Ref<Texture> screen;  // has the picture of the moment
  Ref<SceneObject> cover;
  Ref<Sprite> coverSprite;
};

}
