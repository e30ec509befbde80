#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// What leads to a place, or hides one.
namespace Tillory::Custom {

namespace Grandparents {

// Two leaves of a cupboard: a tap slides them apart, and a tap on either of them shuts it.
class TYCGrandparentsSlidingDoors : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> leftDoor, rightDoor;  // each with a box of its own
  Ref<AudioClip> openSound, closeSound;
  float slideAmount = 1;
  bool isOpen = false;
  float defaultLeft = 0, defaultRight = 0;  // where they are shut
  RSceneObject REdgeCollider;               // the boards behind them, which take and give only while they are open

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void EnableDoors() { LetBeTapped(!isOpen, isOpen); }
  void LetBeTapped(bool asOne, bool eachLeaf);

  Extensions::SlidingParts leaves;
};

// Whoever is put at its foot climbs up a second later. As long as somebody is up there, nobody else can.
class TYCGrandparentsLadder : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> topSocket, bottomSocket;
  Ref<AudioClip> ladderSound;

 private:
  void OnStarted();
  void HandleOnReceive(Sender, TYDraggableObject& climber);
  void LetClimb(bool isFree);
  void HandleOnArrive() { LetClimb(false); }
  void HandleOnRemove() { LetClimb(true); }
  Routine MoveToTopSocket(Ref<TYDraggableObject> climber);
};

}

// A safe behind a portrait. Two taps take away the cover of its door, which is back when that is shut again.
class TYCGrandparentsSafe : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> portraitAnimation, safeAnimation;  // from shut to open
  [[needed]] Ref<TYClickableObject> fakeDoor;
  Ref<AudioClip> beepSound;

 private:
  void OnStarted();
  void HandleFakeDoor();
  void HandleSafeDoor();
  void HandlePortraitShut() { clickCounter = 0; }
  void HandleSafeOpen() { Stand(true); }
  void HandleSafeShut() { Stand(false); }
  void Stand(bool isOpen);
  void HoldPortrait(bool isHeld);

  bool safeState = false;
  int clickCounter = 0;
};

}
