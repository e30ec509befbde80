#pragma once
#include "core/behaviour.h"
#include "engine/machines/state_action.h"

namespace Tillory::Core {

// As long as its state lasts, its machine hears every frame how far the finger that holds a toy is from it: a rubber
// band that is pulled, a leash that holds back.
class DraggableDistanceFromPointer : public StateAction {
 public:
  VariableName draggable;
  VariableName distance;
  EventName bigger, smaller, equal;  // than that distance

 protected:
  void OnEntered() override;
  void OnLeft() override;

 private:
  void HandleHold(Sender sender, Vector2 position);

  Ref<TYDraggableObject> watched;
};

}
