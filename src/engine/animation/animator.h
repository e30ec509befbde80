#pragma once
#include <string>

#include "engine/objects/component.h"

namespace Tillory {

// Moves and changes its object as the state says that it is in. So far it only knows which one that is.
class Animator : public Behaviour {
 public:
  [[not_saved]] std::string state;

  void Play(std::string_view name) { state = name; }
};

}
