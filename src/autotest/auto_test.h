#pragma once
#include "engine/objects/component.h"

namespace Tillory {

// The canvas on which a game is chosen, "AutoTest Canvas". The first one stays through all scenes, until a game runs.
class [[not_saved]] AutoTest : public Behaviour {
 public:
  static inline Ref<AutoTest> instance;

 private:
  void OnCreated();
};

}
