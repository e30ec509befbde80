/*
 * Searches a toy that comes into the socket for shifters and makes each of them fall off.
 */
#include "locations/hospital/hair_clips.h"

#include "core/toys/draggable.h"
#include "extensions/stacking/draggable_shifter.h"

namespace Tillory::Custom {

void TYCRemoveShifter::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  for (auto& clip : toy.GetComponentsBelow<Extensions::TYEDraggableShifter>(removeHiden)) clip->FallOff();
}

}
