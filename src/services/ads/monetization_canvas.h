#pragma once
#include "engine/engine.h"

namespace Tillory::IAP {

// The advertisements of a location.
class UICanvasMonetization : public Behaviour {
 public:
  static inline Ref<UICanvasMonetization> Instance;

  bool IsAnyPopupActive() const { return false; }
  bool IsAnyScreenActive() const { return false; }

 private:
  void OnCreated() { Instance = *this; }
};

}
