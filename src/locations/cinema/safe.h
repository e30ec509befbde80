#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/animated_opening.h"

namespace Tillory {
class BoxCollider;
}

namespace Tillory::Custom::Cinema {

// A safe that opens at the last of some taps, and shuts at the next one. What lies in its socket can be reached while
// it is open.
class TYCCinemaSafe : public TYInteractive {
 public:
  int32_t clickNr = 3;
  [[needed]] Ref<Animator> anim;     // its states "Open" and "Close"
  Ref<BoxCollider> doorBoxCollider;  // on while it is shut
  Ref<AudioClip> openSound, closeSound;
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { door.Stand(isOpen); }
  void OnStarted();
  void SetDoorCollider();

  int currentClicks = 1;
  Extensions::AnimatedOpening door;
};

// A chest whose hollow takes things only while its lid is up. An animator beside it may move that: "Open" and "Close".
class TYCCinemaDisbaleCollider : public TYInteractive {
 public:
  bool isOpen = true;
  bool cooldown = false;  // only stored
  [[needed]] Ref<BoxCollider> bCollider;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { lid.Stand(isOpen); }
  void OnStarted();

  Extensions::AnimatedOpening lid;
};

}
