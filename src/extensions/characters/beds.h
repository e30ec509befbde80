#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

// A bed for one or two. Its first socket is where people are dropped; that passes them on to a place under a blanket,
// and goes on listing them. A blanket is shown while somebody lies under it.
class TYEAutoPositionBed : public TYBehaviour {
 public:
  // Each has its socket on it or below it. Who is brought in from above gets the second one, if there is one.
  Ref<SceneObject> firstBlanket, secondBlanket;

 private:
  void OnStarted();
  Ref<TYSocket> SetUpPlace(const Ref<SceneObject>& blanket);
  void NoteSide(TYSocket& area, TYDraggableObject& toy, Vector2 position);
  bool IsFull();
  void RefuseWhenFull(TYSocket& area, TYDraggableObject& toy);
  void TuckIn(TYSocket& area, TYDraggableObject& toy);
  void HandleGotUp(TYSocket& place, TYDraggableObject& toy);

  Ref<TYSocket> _sleepSocket, _firstSocket, _secondSocket;
  bool _addToBottomBlanket = false;
};

// Beside a socket: shows a blanket, say, while that holds anything.
class TYEShownWhileOccupied : public TYBehaviour {
 public:
  Ref<SceneObject> shown;

 private:
  Routine OnStarted();
  void Show();

  Ref<TYSocket> socket;
};

}
