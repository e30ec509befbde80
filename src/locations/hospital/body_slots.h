#pragma once
#include "core/response.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The base of what meets somebody as they come into the socket beside it, and means some of the slots of their body.
class BodySlots : public TYResponse {
 public:
  bool hat = false, mask = false, glasses = false;
  bool leftHand = false, rightHand = false;
  bool leftGlove = false, rightGlove = false;
  bool accessory = false;

 protected:
  BodySlots() = default;
  std::vector<Ref<TYSocket>> SlotsOf(const Extensions::TYECharacterController& person) const;
};

// Nothing of metal goes into a scanner: what somebody wears in these slots is out of sight until they leave. In the
// drawer they have it on.
class TYCHideSocket : public BodySlots {
 public:
  void SetVisible(bool hide, Ref<Extensions::TYECharacterController> cc);  // none: who lies there
  void SetVisible() { SetVisible(false, nullptr); }

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  void OnBeforeSave() { SetVisible(); }
  void HideAgain();
  Ref<Extensions::TYECharacterController> Patient();
};

// Who comes here lets go of all in these slots, and gets nothing into them until they leave.
class TYCDiscardSockets : public BodySlots {
 public:
  void Discard(TYDraggableObject& dho);
  void RemoveEvent(TYDraggableObject& dho);

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { Discard(toy); }
  void OnRemovedObject(TYSocket&, TYDraggableObject& toy) override { RemoveEvent(toy); }

 private:
  bool IgnoreAll(TYDraggableObject&, Vector2) { return true; }
};

}
