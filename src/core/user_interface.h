#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// The root of an interface, so that all of them can be hidden at once.
class TYUserInterface : public TYBehaviour {
 public:
  static inline std::vector<Ref<TYUserInterface>> interfaces;

 private:
  void OnCreated() { interfaces.push_back(*this); }
  void OnDestroyed() { std::erase(interfaces, *this); }
};

}
