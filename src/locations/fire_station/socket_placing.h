#pragma once
#include <array>

#include "core/pool/references.h"
#include "extensions/stacking/socket_places.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

// Small things that adjust what a socket does, or a drawer.
namespace Tillory::Custom::FireStation {

// Beside a socket: turns what comes, by its name, so that tools lie straight.
class TYCFireStationRotateInSocket : public Extensions::TYERotateInSocket {};

// Beside a socket: four places, which fill in their order. The first one is in front.
class TYCCustomSocketPosition : public TYBehaviour {
 public:
  std::vector<Vector2> pos;  // from the socket; on a further place things stay where they were dropped

 private:
  void OnStarted();
  void FindPlace(Sender, TYDraggableObject& toy);
  bool Aim(Vector2& place);
  void HandleRecieve(Sender, TYDraggableObject& toy);
  void HandleRemove(Sender, TYDraggableObject& toy);
  void UpdateSocketOrder();

  std::array<Ref<TYDraggableObject>, 4> list;
  size_t latest = 0;  // the place of the one that is coming
  Ref<TYSocket> socket;
};

// Beside a socket: these lie in it when the game begins. After that they go their own ways.
class TYCStartInSocket : public TYBehaviour {
 public:
  std::vector<Ref<TYDraggableObject>> obj;  // empty once they are in

 private:
  Routine OnStarted();
};

// Moves something together with a drawer or a door of several pictures.
class TYCAnimationMoveObj : public TYBehaviour {
 public:
  Ref<SceneObject> obj;
  Vector2 startPos, endPos;  // its local places: at the first picture, and from the second one on
  Ref<Extensions::TYEClickObjectAnimation> anim;

 private:
  void OnStarted();
  void HandleClick() { StartRoutine(YDelay()); }
  Routine YDelay();
  void HandleStart() { Put(startPos); }
  void Put(Vector2 place);
};

}
