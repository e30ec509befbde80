#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Core {
class TYClickableObject;
}

// What people lie and sit on.
namespace Tillory::Custom::Grandparents {

// On a lever: each tap folds a bed out of its wall or up again, unless somebody lies there. Pets and toys slide out.
// The frames are those of the TYEObjectAnimation beside it, from up to out.
class TYCGrandparentsAutoBed : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> bedLeft, bedRight;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void HandleOnStartAnimReached();
  void HandleOnEndAnimReached() { Lock(false); }
  bool HasNoCharacters() const;
  void Lock(bool isMoving);

  Ref<Collider> leverCollider;
  Ref<Extensions::TYEObjectAnimation> anim;
};

// Shakes whoever sits in it. Its animator's "Play" moves the chair, and calls for the seat to follow.
class TYCGrandparentsMovingChair : public TYBehaviour {
 public:
  Vector3 socketPositionState2, socketPositionState3;  // of the seat; the first one is where it rests
  RComponent rChair [[needed]];                        // the seat

  void SetPositionForSocketState1();
  void SetPositionForSocketState2();
  void SetPositionForSocketState3();

 private:
  void OnStarted();
  void HandleReceived();
  void HandleRemoved();

  Ref<TYSocket> chairSocket;
};

// Rocks whoever sits in it. The frames are those of the TYEObjectAnimation beside it, which goes to and fro.
class TYCGrandparentsRockingChair : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  Ref<AudioClip> loopSound;
  [[needed]] std::vector<Vector2> socketPositions;  // where the seat is in the first three frames

 private:
  void OnStarted();
  void HandleOnReceivedObject();
  void HandleOnRemovedObject();
  void OnLateFrame();
  void FollowFrame();

  Ref<Extensions::TYEObjectAnimation> anim;
  OwnSound ac{*this, loopSound, {.loop = true}};
};

}

namespace Tillory::Custom {

// A tap on its pedal lifts seat and pedal, and the next one lets them down.
class TYCGrandparentsHydraulicChair : public TYBehaviour {
 public:
  bool isUp = false;
  [[needed]] float moveAmount = 0;

 private:
  void OnStarted();
  void HandleAnimation();
  Routine Move();
  void Arrive();
  void OnBeforeSave();
  float Lift() const { return isUp ? moveAmount : 0; }

  Ref<TYSocket> socket;
  Ref<TYClickableObject> clickable;
  float lowSeat = 0, lowPedal = 0;
  RoutineHandle moving;
};

}
