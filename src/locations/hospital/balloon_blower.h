#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// Its socket notices only balloons that aren't full.
class [[not_saved]] EmptyBalloonFilter : public Extensions::TYESocketVeto {
 protected:
  EmptyBalloonFilter() = default;
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// Beside a socket, such as a hook: it takes empty balloons.
class TYCAcceptBalloon : public EmptyBalloonFilter {
 private:
  void OnStarted();
};

// A blower: while it is on, it blows up the balloons that are put on it, and lets them fly. A spawner below it hands
// out empty ones. An animator below the button has the states "on" and "off".
class TYCBlowBalloon : public EmptyBalloonFilter {
 public:
  [[needed]] Ref<TYClickableObject> button;
  [[needed]] Ref<TYSocket> socket;
  Ref<AudioClip> sound;  // as long as a balloon grows
  bool isOn = false;

  void BlowBalloon();

 private:
  void OnStarted();
  void HandleClick();
  void HandleRecieve();
  void HandleSpawned(Sender spawner, TYDraggableObject& balloon);
  Routine YBlow(Ref<TYDraggableObject> balloon);
  void ShowSwitch();

  bool isRuning = false;
  OwnSound aud{*this, sound, {.loop = true}};
};

}
