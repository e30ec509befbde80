/*
 * Adds each pointer event to one text, with the pointer's id, in the order of arrival.
 */
#include "tests/props/interface_props.h"

#include "engine/interface/canvas.h"
#include "engine/interface/pointers.h"

namespace Tillory::Test {

void ElementDiary::OnPointerDown(const Pointer& pointer) {
  text += Text("down ", pointer.id, "; ");
  // Comes last because the element goes with its canvas: no member may be touched after this.
  if (closesAtPress) DestroyNow(&Canvas::Of(transform)->object);
}
void ElementDiary::OnPointerUp(const Pointer& pointer) { text += Text("up ", pointer.id, "; "); }
void ElementDiary::OnPointerClick(const Pointer& pointer) { text += Text("click ", pointer.id, "; "); }
void ElementDiary::OnPointerExit(const Pointer& pointer) { text += Text("exit ", pointer.id, "; "); }

}
