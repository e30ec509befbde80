#pragma once
#include "engine/interface/graphic.h"

namespace Tillory {

struct Pointer;

// Steps through values with a tap on its left or right end; a tap on its middle chooses.
class TYValuesEnumerator : public InterfaceElement {
 public:
  Ref<Graphic> targetObject;  // what shows the value
  Event<int, const Ref<Graphic>&> indexChanged;
  Event<TYValuesEnumerator&> selected;
  [[property(lenght, Lenght, SetLenght)]] uint32_t Lenght() const { return lenght; }
  void SetLenght(uint32_t value);

  int GetCurrentIndex() const { return index; }
  int SetCurrentIndex(int value);
  void Left() { SetCurrentIndex(index > 0 ? index - 1 : Last()); }
  void Right() { SetCurrentIndex(index < Last() ? index + 1 : 0); }
  void OnPointerClick(const Pointer& pointer);

 private:
  void OnCreated() { lenght = std::max(lenght, 1u); }
  int Last() const { return static_cast<int>(lenght) - 1; }

  uint32_t lenght = 1;
  int index = 0;
};

}
