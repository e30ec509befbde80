#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/carpentry.h"

namespace Tillory {
class SpriteRenderer;
class StateMachine;
}

// What uncle has in his garage.
namespace Tillory::Custom::Grandparents {

// Beside the vice of a workbench: it knows the machine of what was last put there, if that has one.
class TYCCarpentryDesk : public TYBehaviour {
 public:
  Extensions::Tools tool = Extensions::Tools::saw;                      // only stored
  std::vector<Extensions::TYECarpentryLog::Combinations> combinations;  // only stored
  [[not_saved]] Ref<StateMachine> currentLogFSM;

 private:
  void OnStarted();
  void HandleOnBeforeReceivedObject(Sender, TYDraggableObject& log);
};

// A bag on a hinge: a press pushes it away from the finger, and leaves a dent for a while.
class TYCFireStationPunchingBag : public TYInteractive {
 public:
  Ref<SpriteRenderer> dent;
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Fade();

  OwnSound ac{*this, sound};
};

// Beside the socket of a hoop: what is dropped there glides through the net, and falls out below it.
class TYCGranparentsBasketballNet : public TYBehaviour {
 public:
  RSceneObject RCollider;  // is out of the way for that long
  [[needed]] Ref<TYSocket> exitSocket;
  float colliderEnableDelay = 0;

 private:
  void OnStarted();
  void HandleOnBeforeReceivedObject(Sender, TYDraggableObject& ball);
  void HandleOnReceivedObject(TYSocket& hoop, TYDraggableObject& ball);
  void HandleExitOnReceivedObject(Sender, TYDraggableObject& ball);

  float gravityScale = 1;
};

}
