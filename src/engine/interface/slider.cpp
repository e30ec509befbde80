/*
 * Turns a drag into a share of the rectangle's width, that into a number within the limits, and
 * the number into anchors for the handle and the fill. Drags go through SetValue like any other
 * change, so they are rounded, limited and announced alike.
 */
#include "engine/interface/slider.h"

#include "engine/interface/pointers.h"

namespace Tillory {

void Slider::SetValue(float number) {
  if (!std::isfinite(number)) return LogWarning(object, ": a value that is no number");
  if (!IsCreated()) {  // its limits may still come
    value = number;
    return;
  }
  number = Clamp(wholeNumbers ? std::round(number) : number, minValue, maxValue);
  if (number == value) return;
  value = number;
  Show();
  OnChanged(*this);
  MakeCalls(value);
}

void Slider::OnPointerDrag(const Pointer& pointer) {
  Rect box = Rectangle().Rect();
  if (!Interactable() || box.width <= 0) return;
  float across = transform.ToLocal(Vector3(pointer.world, transform.Position().z)).x - box.x;
  SetValue(Lerp(minValue, maxValue, Clamp01(across / box.width)));
}

// The limits are applied here again, as a number set before creation was stored without them.
// Equal limits would divide by zero, so the share is then 0.
void Slider::Show() {
  value = Clamp(value, minValue, maxValue);
  float share = maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
  if (handle) {
    handle->SetAnchorMin({share, handle->AnchorMin().y});
    handle->SetAnchorMax({share, handle->AnchorMax().y});
  }
  if (fill) fill->SetAnchorMax({share, fill->AnchorMax().y});
}

}
