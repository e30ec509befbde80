#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// The base of furniture that can't be touched while anything is in its sockets.
class SeatLock : public TYBehaviour {
 protected:
  SeatLock() = default;
  void LockWhileUsed(const Ref<Collider>& touched, const std::vector<Ref<TYSocket>>& places);

 private:
  void Follow();

  Ref<Collider> collider;
  std::vector<Ref<TYSocket>> seats;
};

// Steps that a child can carry about while nobody is on them.
class TYCDaycareSteps : public SeatLock {
 public:
  [[needed]] Ref<TYSocket> socket1, socket2;
  [[needed]] Ref<TYDraggableObject> stepsDraggable;

 private:
  void OnStarted();
};

// The see-saw and its two seats.
class TYCDaycareSeeSawSockets : public SeatLock {
 public:
  [[needed]] Ref<TYSocket> socket1, socket2;
  [[needed]] Ref<BoxCollider> bc2d;

 private:
  void OnStarted() { LockWhileUsed(bc2d, {socket1, socket2}); }
};

// On the only socket of a stool or the like.
class TYCDaycareNotDraggableIfSocket : public SeatLock {
 public:
  [[needed]] Ref<BoxCollider> bc2d;

 private:
  void OnStarted();
};

// On a socket that takes only toys whose names contain one of these words, in these very cases. All others drop.
class TYCAllowDraggablesWhitName : public TYResponse {
 public:
  std::vector<std::string> list;

 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

// On a trampoline that a child can carry about: whoever bounces on it stays behind.
class TYCDaycareDropFromTrampoline : public TYInteractive {
 public:
  Ref<SceneObject> floor;           // theirs from then on, until they land
  [[needed]] Ref<SceneObject> col;  // what they bounce on

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
};

}
