#pragma once
#include <vector>

#include "core/toys/draggable.h"

namespace Tillory::Custom {

// Stands toys side by side, each at its place in the world: the first at the first, so that a row from which one was
// taken closes up. One more than there are places stays where it is.
inline void StandInRow(const std::vector<Ref<TYDraggableObject>>& row, const std::vector<Vector2>& places,
                       Vector2 shift = {}) {
  for (size_t i = 0; i < std::min(row.size(), places.size()); ++i) {
    if (row[i]) row[i]->SetWorldPosition(places[i] + shift);
  }
}

}
