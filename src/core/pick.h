#pragma once
#include <vector>

#include "engine/engine.h"
#include "engine/time/clock.h"

namespace Tillory::Core {

// Any one of them, with equal chances, or none of an empty list: PlaySound(Pick(barks)).
template <class T>
Ref<T> Pick(const std::vector<Ref<T>>& things) {
  return things.empty() ? nullptr : things[Random::Range(0, static_cast<int>(things.size()))];
}

}
