#pragma once
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Test {

// Takes no taps on the way. Its first child is the box that slides down.
class DeskDrawer : public TYBehaviour {
 public:
  bool isOpen = false;

  void Tap();

 private:
  void OnStarted();

  Extensions::SlidingParts box;
};

}
