#pragma once
#include "core/behaviour.h"
#include "core/pool/identifier.h"

namespace Tillory::Core {

// Makes the socket on its object notice only the toys with these numbers.
class TYObjectsSocket : public TYBehaviour {
 public:
  std::vector<TYIdentifierHolder> IDList;

 private:
  void OnCreated();
  bool ShouldIgnore(TYDraggableObject& draggable, Vector2 position);
};

}
