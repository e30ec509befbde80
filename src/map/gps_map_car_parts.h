#pragma once
#include "core/behaviour.h"

namespace Tillory {
class RigidBody;
}
namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// What the cars of the map are fitted with.
namespace Tillory::Custom {

// The seats behind a door take people only while it is open.
class GPSMapCarDoor : public Behaviour {
 public:
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> clickObjectAnimation;  // from shut to open
  std::vector<Ref<RigidBody>> colliders;

 private:
  void OnCreated();
  void StartAnim() { Simulate(false); }
  void EndAnim() { Simulate(true); }
  void Simulate(bool simulated);
};

// The same for a door that a tap slides to and fro. Neither of its places may be (0, 0).
class GPSMapCarSlidingDoor : public Behaviour {
 public:
  [[needed]] Ref<TYClickableObject> clickable;
  bool isOpen = false;
  Vector2 openedPosition, closedPosition;
  Vector2 target;  // (0, 0) while it stands still
  Ref<RigidBody> socketRigidbody;
  float speed = 2;
  Ref<AudioClip> open, close;

  void Close() { Slide(false); }  // without a sound

 private:
  void OnCreated();
  void PointerDown();
  void Slide(bool opens);
  void OnFrame();
};

// A tap switches lights and a tune on and off. After a load only the lights go on.
class GPSMapCarSiren : public Behaviour {
 public:
  [[needed]] Ref<TYClickableObject> clickable;
  bool isOpen = false;
  std::vector<Ref<SceneObject>> objects;  // shown one at a time
  Ref<AudioClip> sirenLoop;
  float speed = 0.1f;  // seconds for each
  uint8_t index = 0;   // the next one

 private:
  void OnCreated();
  void PointerDown();
  void Next();
  void ShowLight(int shown);

  OwnSound loop{*this, sirenLoop, {.loop = true}};
};

// A bench on which all move up for who comes last. Nobody is parked from it.
class GPSMapCarSocketOffseter : public Behaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  float offsetPerItem = 0;

 private:
  void OnCreated();
  void SocketRecivied(TYSocket&, TYDraggableObject& toy) { MoveUp(toy, true); }
  void SocketRemoved(TYSocket&, TYDraggableObject& toy) { MoveUp(toy, false); }
  void MoveUp(TYDraggableObject& toy, bool isSeated);
};

}
