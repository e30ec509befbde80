#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::Apartment {

// A note of the piano. Under a finger it rises and sounds again and again, each time in another colour.
class TYCApartmentMusicNotesPiano : public TYInteractive {
 public:
  [[needed]] Ref<AudioClip> noteToPlay;
  float moveToY = 0;     // local
  float timeToMove = 0;  // seconds, up as well as down
  [[needed]] std::vector<Color> noteColors;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnBeforeSave();

  OwnSound aud{*this, noteToPlay};
  Vector3 startPos;
};

// Glass to knock on.
class TYCApartmentTapOnGlass : public TYInteractive {
 public:
  Ref<AudioClip> tapSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
