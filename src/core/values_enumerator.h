#pragma once
#include "engine/engine.h"

namespace Tillory {

// Steps through values with a tap on its left or right end; a tap on its middle chooses.
class TYValuesEnumerator : public Behaviour {
 public:
  Ref<Component> targetObject;  // what shows the value
  Event<int, const Ref<Component>&> indexChanged;
  Event<TYValuesEnumerator&> selected;
  [[property(lenght, Lenght, SetLenght)]] uint32_t Lenght() const { return lenght; }
  void SetLenght(uint32_t value);

  int GetCurrentIndex() const { return index; }
  int SetCurrentIndex(int value);
  void Left() { SetCurrentIndex(index > 0 ? index - 1 : Last()); }
  void Right() { SetCurrentIndex(index < Last() ? index + 1 : 0); }
  // A tap so far across it: 0 at its left edge, 1 at its right one.
  void OnPointerClick(float share);

 private:
  void OnCreated() { lenght = std::max(lenght, 1u); }
  int Last() const { return static_cast<int>(lenght) - 1; }

  uint32_t lenght = 1;
  int index = 0;
};

}
