#pragma once
#include "core/response.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/motion/carried_trampoline.h"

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

// The playground's small one.
class TYCDaycareDropFromTrampoline : public Extensions::CarriedTrampoline {
 public:
  Ref<SceneObject> floor;  // where whoever is left behind falls

 protected:
  void OnPointerDrag(Sender, Vector2) override { LeaveBehind(floor); }
};

}
