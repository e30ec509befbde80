#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class RigidBody;
class TargetJoint;
}

namespace Tillory::Custom::Beach {

// Lies on the sea: a finger pulls it along as on a rubber band, and it glides on. Beyond its right limit it is let go,
// and pushed back.
class PulledCraft : public TYInteractive {
 public:
  RComponent rRightLimit;                        // the transform of a place
  RComponent rCharacterSocket;                   // only stored: the seat
  Ref<SceneObject> staticAnimation;              // shown while it lies still
  [[needed]] Ref<SceneObject> dynamicAnimation;  // shown while it moves; drawn for the way to the right
  Ref<AudioClip> movingSound;

 protected:
  PulledCraft() = default;
  virtual void HandleRelease() {}
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnFrame();
  void DestroyTargetJoint();
  void ChangeAnimation(bool isMoving);

  Ref<Transform> rightLimit;
  Ref<RigidBody> thisRigidBody;
  Ref<TargetJoint> targetJoint;
  bool isFadingOut = false;
  OwnSound ac{*this, movingSound, {.loop = true}};
};

// A board with a sail, for one who stands.
class TYCWindsurfBoard : public PulledCraft {
 public:
  Event<> OnRelease;

 protected:
  void HandleRelease() override { OnRelease(); }
};

class TYCBeachBoat : public PulledCraft {};

}
