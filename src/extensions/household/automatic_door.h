#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {
class TYECharacterController;
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// Opens and shuts a door whose pictures play to and fro on another object. A tap opens it at once, or shuts it later.
class TYCMallPlayObjectAnimation : public TYInteractive {
 public:
  Ref<Extensions::TYEClickObjectAnimation> anim;
  float delay = 5;  // in place of a negative one

  void PlayAnimation();
  // Each calls off what waits. False when it is open, or shut, already.
  bool PlayAnimation(float seconds) { return PlayLater(true, seconds); }
  bool PlayInverseAnimation(float seconds) { return PlayLater(false, seconds); }
  void AfterLoad() { PlayInverseAnimation(-1); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  bool PlayLater(bool opens, float seconds);
  Routine Animation(bool opens, float seconds);
  bool CanGo(bool opens) const;
};

// Opens a door while somebody is carried over a socket that has a tag of theirs. It needs no room for them.
class TYCMallDetectCharacter : public TYBehaviour {
 public:
  RComponent socket;
  Ref<TYCMallPlayObjectAnimation> anim;
  std::vector<Ref<Extensions::TYECharacterController>> characters;  // who is over it

  Delegate OnCharacterDetected;  // by the person, with each of their moves

 protected:
  virtual void Socket_OnDraggableDragOverMe(Sender sender, TYDraggableObject& draggable, Vector2 position);
  virtual void Socket_OnDraggableExitOverMe(Sender sender, TYDraggableObject& draggable, Vector2 position);

 private:
  void OnStarted();
  void SetSocketListeners();
};

}
