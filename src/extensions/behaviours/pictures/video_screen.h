#pragma once
#include "core/rooms/full_view.h"
#include "engine/drawing/texture.h"

namespace Tillory {
class AudioSource;
class Button;
class Canvas;
class VideoPlayer;
}

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {

// A screen. A tap starts or stops one of the films at its addresses, but never over mobile data; a second tap soon
// after fills the view with what its VideoPlayer holds. No save holds that player: it stands outside of what is saved.
class TYEVideoPlayer : public TYBehaviour {
 public:
  enum class Rezolution : int32_t { P360 = 360, P720 = 720 };
  struct VideoEntry {
    std::string url;
  };

  Rezolution rezolution = Rezolution::P360;  // only stored
  Ref<Canvas> canvas;                        // lies over a film that fills the view
  Ref<Button> exitFullscreenButton;
  Ref<Texture> defaultTexture;  // shown while nothing plays
  Ref<TYClickableObject> clickable;
  std::vector<VideoEntry> videoList;

  bool PlayRandom();  // false when none is ready
  void FullScreen();
  void NormalScreen();
  bool IsFullScreen() const { return view.IsOn(); }

  Ref<Tillory::VideoPlayer> VideoPlayer() const;
  Ref<Tillory::AudioSource> AudioSource() const;
  static SceneObject& FullScreenQuad();  // black, behind the film; all screens share it

 private:
  void OnStarted();
  void Clickable_OnPointerDown();
  Routine LoadVideos();
  void TryToPlay(const VideoEntry& info);
  void ExitFullscreen() { view.End(); }
  void LeaveFullView();
  void EndedVideo();
  void SetDefaultTexture();

  static inline Ref<SceneObject> quad;
  FullView view{*this, &TYEVideoPlayer::LeaveFullView};
  double lastPointerDown = -1;
  RoutineHandle loadingVideos;
  std::vector<VideoEntry> loadedVideosList;
};

}
