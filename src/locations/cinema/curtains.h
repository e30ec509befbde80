#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/animated_opening.h"

namespace Tillory {
class EdgeCollider;
}

namespace Tillory::Custom::Cinema {

// Curtains that a tap draws together, and the next one apart. Their animator says it the other way round: "Open" shuts
// them, "Close" opens them, each in a second.
class TYCCinemaCinemaRoomCurtains : public TYInteractive {
 public:
  bool canChange = true;  // only stored
  bool isOpen = true;
  Ref<AudioClip> curtainSound;     // as long as they move
  Ref<EdgeCollider> edge1, edge2;  // only stored

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { curtains.Stand(isOpen); }
  void OnStarted();
  void HandleStill() { ac.Stop(); }

  Extensions::AnimatedOpening curtains;
  OwnSound ac{*this, curtainSound, {.is3D = false}};
};

}

namespace Tillory::Extensions {

// Whenever the game starts, the curtains on its object draw aside.
class TYCCinemaCurtainFixer : public TYInteractive {
 private:
  Routine OnStarted();
};

}
