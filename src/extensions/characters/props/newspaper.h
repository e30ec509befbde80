#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Extensions {

// It lies folded, is carried rolled up, and is read wide open, which takes both hands.
class TYENewspaper : public TYInteractive {
 public:
  TYSocketTag inHandRightSock, inHandLeftSock;
  TYSocketTag inAccessoriesSock;  // its enterClip is the rustle of opening
  Ref<SceneObject> lying, inHand, inAccessories;
  int32_t slotOrder = 0;  // the slot's own, while it is drawn in front for reading

 protected:
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject&, TYSocket&) override { Show(lying); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

  // Gives their hands back to whose slot this is, or takes them.
  void ToggleHands(TYSocket& socket, bool enable);

 private:
  bool IsHand(const TYSocket& socket) const;
  bool IsForReading(const TYSocket& socket) const;
  void BringToFront(TYSocket& slot, bool isInFront);
  void Show(const Ref<SceneObject>& look);
};

}
