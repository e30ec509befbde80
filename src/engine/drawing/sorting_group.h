#pragma once
#include "engine/drawing/hierarchy_place.h"
#include "engine/drawing/sorting_layers.h"
#include "engine/objects/component.h"

namespace Tillory {

// Makes its object and all below it one item in the order of drawing, so that nothing gets between its parts.
class SortingGroup : public Component {
 public:
  [[property(sortingLayerID, SortingLayerID, SetSortingLayerID)]] int32_t SortingLayerID() const { return layer; }
  int32_t sortingOrder = 0;
  [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }

  [[not_saved, property(sortingLayerName, SortingLayerName, SetSortingLayerName)]] const std::string& SortingLayerName()
      const {
    return SortingLayers::Name(layer);
  }

  void SetSortingLayerID(int32_t id) { layer = id; }
  void SetSortingLayerName(std::string_view name) { layer = SortingLayers::Find(name); }

 private:
  friend class Stage;
  void OnEnabled();
  void OnDisabled();

  int32_t layer = SortingLayers::byDefault;
  HierarchyPlace place;
  int32_t sibling = 0;
  int members = -1;  // its list while a picture is sorted
};

}
