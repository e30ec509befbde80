#pragma once
#include <iterator>
#include <utility>

#include "engine/time/clock.h"

namespace Tillory::Core {

// The place of any one in a list that isn't empty, with equal chances.
template <class List>
int PickPlace(const List& things) {
  return Random::Range(0, static_cast<int>(std::size(things)));
}

// Any one of them, or none of an empty list: PlaySound(Pick(barks)).
template <class List>
auto Pick(const List& things) {
  using Thing = std::remove_cvref_t<decltype(*std::begin(things))>;
  return std::empty(things) ? Thing{} : Thing{*std::next(std::begin(things), PickPlace(things))};
}

}
