/*
 * Looks up sorting layers in a fixed table, where a layer's position is its rank, so id 20 has
 * rank 2.
 */
#include "engine/drawing/sorting_layers.h"

#include "engine/log.h"

namespace Tillory {

namespace {
struct SortingLayer {
  int32_t id;
  std::string name;
};
}

static const SortingLayer sortingLayers[] = {
    {SortingLayers::byDefault, "Default"}, {10, "S_INTERACTIVE"}, {20, "S_DRAGGABLE"}, {30, "L_DRAGGABLE"}};

int32_t SortingLayers::Find(std::string_view name) {
  for (auto& layer : sortingLayers) {
    if (layer.name == name) return layer.id;
  }
  LogWarning("No sorting layer ", name);
  return byDefault;
}

int SortingLayers::Rank(int32_t id) {
  for (int rank = 0; rank < static_cast<int>(std::size(sortingLayers)); ++rank) {
    if (sortingLayers[rank].id == id) return rank;
  }
  // The default layer's row, so an unknown id also gets the name of that layer.
  return 0;
}

const std::string& SortingLayers::Name(int32_t id) { return sortingLayers[Rank(id)].name; }

}
