#pragma once
#include "core/interactive.h"
#include "core/rooms/full_view.h"
#include "core/touch/tap_block.h"

namespace Tillory {
class Animator;
class AudioSource;
class RawImage;
class Renderer;
class VideoClip;
class VideoPlayer;
}

// A television or a cinema for one of the game's own films: a screen, the button that begins the film, and buttons that
// are there while it runs. There is one in a scene, and its parts find one another. No save holds a VideoPlayer, so
// that all of it stands beside what is saved.
namespace Tillory::Extensions {

// It makes the film fill the view, or ends it. The one that ends the full view lies in its panel, as large as the view
// and with the order touchedFirstOrder: a finger anywhere finds it, and nothing behind it.
class ClipButton : public TYInteractive {
 public:
  enum class Type : int32_t { close, fullscreen, pause };
  Type type = Type::close;

  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }

 protected:
  ClipButton() = default;
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// The screen, with a VideoPlayer on its object or below. Leaving the room, the game, or the full view by the back key
// ends the film.
class ClipPlayer : public TYBehaviour {
 public:
  static inline Ref<ClipPlayer> Instance;

  Ref<Tillory::AudioSource> audioSource;
  Ref<RawImage> fullscreenRender;  // as large as fits into its parent, the panel that fills the view
  Ref<Renderer> normalScreenRender;
  Ref<ClipButton> fullscreenButton, pauseButton;
  Ref<Tillory::VideoPlayer> videoPlayer;
  std::string videoName;  // of the film

  void PrepareMedia();  // from its beginning
  void Play();          // as soon as it is prepared
  void ResumeMedia();   // from where it stands
  void StopMedia();     // ready for a fresh start
  bool IsFullScreen() const { return view.IsOn(); }
  void SetFullScreen(bool value);
  virtual void Pause() { StopMedia(); }  // its button, and whoever leaves the room
  bool TakePress();                      // of any button: false right after another one, as two fingers count once

 protected:
  ClipPlayer() = default;
  virtual void OnStarted();  // whoever overrides it calls this one first
  void ShowFilm(bool isShown);
  void ShowPlayButton(bool isPaused);  // in place of the others; paused, it goes on with a press

 private:
  void OnCreated();
  Routine PlayMedia();
  void ShowButtons();
  void LeaveFullView(bool isInterrupted);
  void HandleErrorReceived(VideoPlayer& source, const std::string& message);
  void HandleRoom() { Pause(); }
  void OnAppFocus(bool hasFocus);
  void OnBeforeSave() { StopMedia(); }

  Ref<VideoClip> loadedClip;
  RoutineHandle starting;
  TapBlock coolDown;
  FullView view{*this, &ClipPlayer::LeaveFullView};
};

// Begins the film. Its icon is the first picture on its object or below.
class ClipStarter : public TYBehaviour {
 public:
  static inline Ref<ClipStarter> Instance;

  std::string url;  // only stored, like the next two
  int32_t control = 0;
  int32_t scale = 0;
  Ref<Animator> anim;  // runs for three seconds before the film, if there is one: its state "Play"
  Ref<TYClickableObject> playButton;
  bool isStarting = false;  // the film has begun, and can go on

  void Play();
  void Hide() { Show(false, false); }
  void Show(bool isPaused) { Show(true, !isPaused); }

 protected:
  ClipStarter() = default;

 private:
  void OnCreated() { Instance = *this; }
  void OnStarted();
  void OnPointerDown();
  void Show(bool hasButton, bool hasIcon);
};

}
