#pragma once
#include "engine/interface/rect_transform.h"

namespace Tillory::Core {

// Puts one page of its objects into the slots of a container, as it starts: each at its slot's lower left corner.
class TYInventory : public Behaviour {
 public:
  [[needed]] Ref<RectTransform> listContainer;  // its children are the slots, each with a LayoutElement
  std::vector<Ref<SceneObject>> objects;
  [[property(CurrentPage, CurrentPage, SetCurrentPage)]] int32_t CurrentPage() const { return _currentPage; }
  void SetCurrentPage(int32_t page);  // after the last comes the first, before the first the last

  int GetMaxPageNum() const;
  std::vector<Ref<SceneObject>> GetPage(int page) const;

 private:
  void OnStarted();

  int maxItemsOnPage = 0;  // counted as it starts; until then it has no pages, and keeps the one that it is given
  int32_t _currentPage = 0;
};

}
