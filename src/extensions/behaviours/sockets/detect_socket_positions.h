#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Gives the socket on its object fixed places: what it takes goes to the nearest one with room, or else falls out.
class TYCHomeDetectSocketPositions : public TYBehaviour {
 public:
  struct Position {
    Ref<Transform> transformObject;  // what lies there is its child
    float zIncrement = 0;
    int32_t maxObjects = 0;  // toys
    bool flipX = false;
  };

  std::vector<Position> positions;
  bool calculateFromBase = false;  // a toy's lower edge counts, and not its pivot

 private:
  Routine OnStarted();
  void MyInit();
  void HandleReceivedObject(TYSocket& sender, TYDraggableObject& toy);
  const Position* NearestWithRoom(Vector2 point) const;

  Ref<TYSocket> socket;
  const Position* returningTo = nullptr;  // while the socket takes back what lay there
};

}
