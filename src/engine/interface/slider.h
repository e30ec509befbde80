#pragma once
#include "engine/interface/control.h"

namespace Tillory {

// A number that is chosen by moving a knob from left to right.
class [[not_recorded]] Slider : public Control {
 public:
  float minValue = 0, maxValue = 1;
  bool wholeNumbers = false;
  Ref<RectTransform> handle;  // slides along the rectangle
  Ref<RectTransform> fill;    // reaches from its left edge to the handle
  Event<Slider&> OnChanged;
  [[property(value, Value, SetValue)]] float Value() const { return value; }
  void SetValue(float number);

 private:
  void OnCreated() { Show(); }
  void OnPointerDrag(const Pointer& pointer);
  void Show();

  float value = 0;
};

}
