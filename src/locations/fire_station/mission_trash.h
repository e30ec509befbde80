#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A bin whose lid a tap opens and shuts. It takes things while the lid is open.
class TYCFireStationMissionTrash : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> trashSocket;
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> trashAnimation;  // the lid, on another object
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  OwnSound ac{*this, sound};
};

}
