#pragma once
#include "engine/engine.h"

namespace Tillory {
struct Pointer;
}

namespace Tillory::Test {

// Writes down what pointers do on its element.
class ElementDiary : public Behaviour {
 public:
  std::string text;
  bool closesAtPress = false;  // and its canvas is gone

 private:
  void OnPointerDown(const Pointer& pointer);
  void OnPointerUp(const Pointer& pointer);
  void OnPointerClick(const Pointer& pointer);
  void OnPointerExit(const Pointer& pointer);
};

}
