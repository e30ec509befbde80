#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// The root of an interface, so that all of them can be hidden at once.
class [[not_saved]] TYUserInterface : public TYBehaviour {
 public:
  static inline std::vector<Ref<TYUserInterface>> interfaces;

  // Hides all that are to be seen, but one perhaps: a canvas goes out with its touches, an object without one is
  // switched off. Returns those that it hid.
  static std::vector<Ref<TYUserInterface>> HideAll(const TYUserInterface* but = nullptr);
  static void Show(const std::vector<Ref<TYUserInterface>>& hidden);

 private:
  void OnCreated() { interfaces.push_back(*this); }
  void OnDestroyed() { std::erase(interfaces, *this); }
};

}
