#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/food/visiting.h"

namespace Tillory::Extensions {

// Hangs on its hook or stands on the hob, and tips a fried egg onto the plate that it is held over.
class TYEFryingPan : public TYESocketVisitor {
 public:
  // Its two looks. Each has two boxes, switched off, whose shapes the pan's own take on.
  [[needed]] Ref<Transform> hangedState, notHangedState;
  TYSocketTag hangedSocket, stoveSocket;
  TYSocketTag plateSocket;  // also says how the egg lies there

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  bool HasBusinessAt(TYSocket& socket) override;
  void BeginVisit(TYSocket&) override { CallLater("DiscardingEgg", 1); }
  void EndVisit() override { CancelCalls("DiscardingEgg"); }

 private:
  void SetHanging(bool hangs);
  void DiscardingEgg();
  bool WouldSpill(TYSocket& socket);
  void HandleLeavingPlay();
  std::vector<Ref<TYDraggableObject>> Contents() const;
};

}
