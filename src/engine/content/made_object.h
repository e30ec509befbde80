#pragma once
#include <memory>
#include <string>

#include "engine/objects/registry.h"

namespace Tillory {

// An object of any class, within settings: {type=WaitSeconds members={seconds=2}}. Each who uses the settings makes one
// of its own.
struct MadeObject {
  std::string type;
  std::string members;  // as baked

  // Nothing when it is of another class.
  std::unique_ptr<Object> Make(const ClassInfo& wanted) const;
  template <class T>
  std::unique_ptr<T> Make() const {
    return std::unique_ptr<T>(static_cast<T*>(Make(ClassTable<T>::info).release()));
  }
};

}
