#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Turns a ghost that flies, so that its tail points to where it comes from. It is drawn as it flies to the left.
class TYCGrandparentsGhostBodyAngle : public Behaviour {
 private:
  void OnEnabled();
  void OnFrame();

  Vector2 lastPosition;
};

}

namespace Tillory::Custom::Grandparents {

// A head that looks out, until a tap makes the whole ghost fly out. Then it needs a rest. The animator on its object
// has the states "ghostHead" and "Default".
class TYCGrandparentsGhost : public TYInteractive {
 public:
  [[needed]] std::string animName;
  [[needed]] Ref<SceneObject> ghostAnim;  // how it flies
  float disableTime = 0;                  // seconds of that
  Ref<AudioClip> ghostLaugh;              // loops meanwhile
  int32_t cooldownSec = 0;                // no less

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void EnableAnimator();
  void Play(const char* state);
  void SetActiveFalse();

  bool cooldown = false;
  OwnSound laugh{*this, ghostLaugh, {.loop = true, .is3D = false}};
};

// Eyes that look to and fro, slowly, while somebody is in the bedroom.
class TYCGrandparentsEyes : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> targetGO;

 private:
  void OnStarted();
  void HandleOnRoomChanged(TYGeneralGameManager::RoomInformations& room);
};

}
