#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Writes down when it is pressed and let go, and where.
class PointerDiary : public Behaviour {
 public:
  std::string text;

 private:
  void OnPointerPressed(Vector2 place);
  void OnPointerReleased(Vector2 place);
};

}
