#pragma once
#include <memory>

#include "engine/content/asset.h"

namespace Tillory {

// Keeps what the game makes while it runs until it is released.
struct MadeAssets {
  template <class T>
  static Ref<T> Keep(std::unique_ptr<T> asset) {
    Ref<T> handle(*asset);
    Add(std::move(asset));
    return handle;
  }
  static void Release(const Object* asset);
  static size_t Count();

 private:
  static void Add(std::unique_ptr<Asset> asset);
};

}
