/*
 * Listens to the hold event of one toy while the state lasts, and sends one of three events by
 * comparing the finger's distance with a variable of the machine.
 */
#include "core/touch/pointer_distance.h"

#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"

namespace Tillory::Core {

void DraggableDistanceFromPointer::OnEntered() {
  watched = ComponentIn<TYDraggableObject>(draggable);
  if (watched) watched->OnPointerHold.Add(*this, &DraggableDistanceFromPointer::HandleHold);
  Finish();
}

void DraggableDistanceFromPointer::OnLeft() {
  if (watched) watched->OnPointerHold.Remove(*this, &DraggableDistanceFromPointer::HandleHold);
}

void DraggableDistanceFromPointer::HandleHold(Sender sender, Vector2 position) {
  float now = Distance(sender.As<TYDraggableObject>()->WorldPosition(), position);
  // Read anew at each call, so a limit changed meanwhile counts at once. With a limit of 2, a
  // distance of 2.5 sends bigger.
  float limit = Machine().GetFloat(distance.name);
  Send(now > limit ? bigger : now < limit ? smaller : equal);
}

}
