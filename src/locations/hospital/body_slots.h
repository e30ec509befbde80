#pragma once
#include "extensions/characters/body_slots.h"

namespace Tillory::Custom {

// Nothing of metal goes into a scanner: what somebody wears in these slots is out of sight until they leave. In the
// drawer they have it on.
class TYCHideSocket : public Extensions::BodySlots {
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
class TYCDiscardSockets : public Extensions::BodySlots {
 public:
  void Discard(TYDraggableObject& dho) { EmptyAndShut(dho); }
  void RemoveEvent(TYDraggableObject& dho) { Open(dho); }

 protected:
  void OnReceivedObject(TYSocket&, TYDraggableObject& toy) override { Discard(toy); }
  void OnRemovedObject(TYSocket&, TYDraggableObject& toy) override { RemoveEvent(toy); }
};

}
