#pragma once
#include "core/rooms/full_view.h"

namespace Tillory::Test {

// A game high above its room, without the room's music. Its time can stand still.
class SkyGame : public TYBehaviour {
 public:
  std::string endings;  // how it was left: "by itself", "cut short"

  void Play() {
    view.Begin({.camera = Vector3{WorldPositionX(), 200, -50}});
    view.SetMusicVolume(0);
  }
  void Sing(const Ref<AudioClip>& tune) { view.SetMusicVolume(1), view.PlayMusic(tune); }
  void Stop() { view.End(); }
  bool IsPlaying() const { return view.IsOn(); }

 private:
  void Leave(bool isCutShort) { endings += isCutShort ? "cut short " : "by itself "; }

  FullView view{*this, &SkyGame::Leave};
};

}
