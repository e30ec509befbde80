#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

// Stands before the game manager and keeps it from saving, so that every play begins alike and at once.
class UnsavedGame : public Behaviour {
 private:
  void OnCreated();
};

}
