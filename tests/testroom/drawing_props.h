#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Counts how often it came into view and left it.
class Onlooker : public Behaviour {
 public:
  int seen = 0, unseen = 0;

 private:
  void OnSeen() { ++seen; }
  void OnUnseen() { ++unseen; }
};

}
