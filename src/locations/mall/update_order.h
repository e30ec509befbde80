#pragma once
#include "core/behaviour.h"

namespace Tillory::Costum::Mall {

// Keeps a toy or a picture in front of all that stands higher up, wherever it is moved.
class TYCMallUpdateOrder : public Core::TYBehaviour {
 public:
  void OnFrame();
};

}
