#pragma once
#include "core/pool/references.h"
#include "extensions/stacking/socket_veto.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Hotel {

// A large suitcase for clothes, hats and shoes. It shows one of them at a time, and its buttons lead to the others.
class TYCSuitcase : public Extensions::TYESocketVeto {
 public:
  Ref<AudioClip> changeClothes;
  Ref<Transform> baseObj;  // only stored
  [[needed]] Ref<TYClickableObject> leftBtn, rightBtn;
  int32_t curNum = 0;  // which one it shows

 private:
  Routine OnStarted();
  void HandleLeft() { Browse(-1); }
  void HandleRight() { Browse(1); }
  void Browse(int step);
  void HandleAdd(Sender sender, TYDraggableObject& toy);
  Routine Added(Ref<TYDraggableObject> toy);
  void HandleRemove(Sender sender, TYDraggableObject& toy);
  void ShowNext(int step);
  void ShowCloths(int index);
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;

  Ref<TYSocket> clothSocket;
};

}
