#pragma once
#include "core/start/manager.h"

namespace Tillory::Core {

// A heart that hides in a room until it is found.
struct TYEHeart {
  static void GenereateHearts() {}
};

// Marks what can be won as a gift.
class TYGiftItem : public TYBehaviour {};

// Shows the gifts that hearts can buy.
class [[not_saved]] TYGiftSystem : public SceneSingleton<TYGiftSystem> {
 public:
  bool IsVisible() const { return false; }
};

}
