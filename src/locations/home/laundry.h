#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// A laundry basket: takes only clothes, and piles them up. Only the top piece can be touched.
class TYCHomeBasketBathRoom : public TYResponse {
 protected:
  void OnCreated() override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& piece) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& piece) override;

 private:
  bool IgnoreDraggable(TYDraggableObject& toy, Vector2 position);
  void FreeTopPiece();

  std::vector<Ref<TYDraggableObject>> draggableList;  // the lowest first
};

// Nothing can be piled on a fresh towel until somebody has pressed it.
class TYCHomeClickActiveStack : public TYBehaviour {
 public:
  std::vector<Ref<TYDraggableObject>> stackables;  // not pressed yet

 private:
  void OnStarted();
  void Item_OnPointerDown(Sender sender, Vector2);
};

}
