#pragma once
#include "engine/content/resources.h"

namespace Tillory {

// An asset that is loaded only when it is wanted.
struct WeakObjectReference {
  std::string ResourcesPath;

  // None when it is missing.
  template <class T>
  Ref<T> Load() const {
    return Resources::Load<T>(ResourcesPath);
  }
};

}
