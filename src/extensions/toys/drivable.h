#pragma once
#include "core/interactive.h"
#include "engine/effects/curve.h"
#include "extensions/toys/driving.h"

namespace Tillory::Core {
class TYPlacementCollider;
}

namespace Tillory::Extensions {

// A vehicle that follows the finger within its zone, and through a gate of its path on which the finger rests. It is a
// button, never picked up, and is drawn facing right.
class TYEDrivable : public TYInteractive {
 public:
  std::string pathKey;
  float normalSpeed = 0.5f;  // share of the remaining way in a frame
  float slideSpeed = 0.5f;   // along an edge
  bool turnToDirection = true;
  float inertiaForce = 0;       // above 0 it drives on to where it was let go
  Ref<Transform> sortingPoint;  // a child; the zone there is the one that it belongs to
  Ref<AudioClip> startSound;
  float startSoundVolume = 1;
  Ref<AudioClip> endSound;
  float endSoundVolume = 1;
  Ref<AudioClip> dragSound;
  float dragSoundMaxVolume = 1;
  bool dragSoundWhenIdle = false;  // as long as it is held, and not only while it moves
  float dragSoundSpeed = 0.5f;
  AnimationCurve dragSoundPitch{{{0, 1}, {1, 1}}};
  float delayBeforeChangeRoom = 1;  // it takes half of this
  int32_t currentNode = 0;          // only stored

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  void OnFrame();
  void OnDisabled() { driving = false; }
  void Drive();
  void CheckGates();
  void ChangeRoom(TYRoomNavigator& gate);

  Ref<TYClickableObject> clickable;  // none until it is set up
  bool driving = false;
  bool isStuck = false;   // at an edge, and no slide brings it nearer
  Vector2 offset;         // of the finger
  Vector2 mousePosition;  // where it wants to go
  float depth = 0;
  Vector3 scale;
  float inertia = 0, moveSpeed = 0;
  float timeBeforeChangeRoom = 0;
  LayerMask layer;
  Ref<TYPlacementCollider> placementCollider;
  EngineSound<TYEDrivable> engine{*this, dragSound};
};

// A ride-on. Empty, it is carried like any toy; with somebody on its seat it drives within its zone, glides on when it
// is let go, and rolls off with a tap. A button below it covers the driver's body, so that a press there steers too.
class TYEDrivableDraggable : public TYInteractive {
 public:
  float normalSpeed = 1;  // these mean what those of TYEDrivable do
  float slideSpeed = 1;
  bool turnToDirection = true;
  float inertiaForce = 1;  // the steps of a glide add up to this
  Ref<AudioClip> startSound;
  float startSoundVolume = 1;
  Ref<AudioClip> endSound;
  float endSoundVolume = 1;
  Ref<AudioClip> dragSound;
  float dragSoundMaxVolume = 1;
  bool dragSoundWhenIdle = false;
  float dragSoundSpeed = 0.5f;
  AnimationCurve dragSoundPitch{{{0, 1}, {1, 1}}};
  bool requireCharacter = false;  // without it, it never drives and takes nobody
  float tapSlideDuration = 1;
  float tapSlideSpeed = 0.1f;  // how far ahead it aims in the first frame of a roll or glide
  LayerMask layer;             // of its zones

  void Reset();  // the driver is gone
  void StopSlide() { _isTapped = false; }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnTapped(TYDraggableObject&) override { Roll(); }

 private:
  void OnStarted();
  void OnFrame();
  void OnDisabled() { driving = false; }
  template <class Touched>
  void ListenTo(Touched& touched);
  void Roll();
  float Drive();

  bool ShouldIgnoreRoomChange() const { return !constrainMovement; }
  bool ShouldIgnoreSocket() const;
  bool CharSocket_Ignore();
  void CharSocket_OnReceivedObject(Sender sender, TYDraggableObject& toy);
  void CharSocket_OnRemovedObject(Sender sender, TYDraggableObject& toy);

  Ref<TYSocket> charSocket;
  Ref<TYClickableObject> _charClickBlocker;
  bool hasDriver = false;
  bool constrainMovement = false;  // it needs a driver and has none
  bool driving = false;
  Vector2 mousePosition, _previousPosition;
  bool _goingLeft = false;
  bool _isTapped = false;
  float inertia = 0, _tapSlideSpeed = 0;
  Vector3 scale;
  EngineSound<TYEDrivableDraggable> engine{*this, dragSound};
};

}
