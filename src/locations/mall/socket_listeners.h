#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

struct FirstReceiveItem {
  std::string name;
  Vector2 localPosition;
};

// A pram with two dolls: the first two toys that its socket receives after a start lie where their names say.
class TYCMallFirstReceive : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  std::vector<FirstReceiveItem> items;  // others lie at 0 0

 private:
  void OnStarted();
  void HandleReceived(TYSocket&, TYDraggableObject& toy) { StartRoutine(Setup(toy)); }
  Routine Setup(Ref<TYDraggableObject> toy);

  int receivesToDestroy = 2;
};

// A basket: its front goes in among the pictures of what is put in, just before the hindmost one.
class TYCMallMaskOrder : public TYBehaviour {
 public:
  enum class Position { behind, between, front };

  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<SpriteRenderer> mask;
  [[needed]] Ref<Transform> maskDefaultParent;  // the mask lies at its origin
  Position position = Position::behind;         // only stored

 private:
  void OnStarted();
  void HandleReceived(TYSocket& sender, TYDraggableObject& toy);
  void PutMaskBack();
};

}
