/*
 * Cuts a list of objects into pages, each as long as the container has slots, and places the
 * current page once, in OnStarted. A later SetCurrentPage changes only the number.
 */
#include "core/interface/inventory.h"

#include "engine/interface/layout.h"

namespace Tillory::Core {

void TYInventory::OnStarted() {
  if (!Needs(listContainer->transform.ChildCount(), "a slot")) return;
  maxItemsOnPage = listContainer->transform.ChildCount();
  // Now that the page size is known, a number given earlier is brought into range.
  SetCurrentPage(_currentPage);
  if (auto layout = listContainer->GetComponent<LayoutGroup>()) layout->Arrange();
  auto slots = listContainer->GetComponentsBelow<LayoutElement>();
  auto page = GetPage(_currentPage);
  for (size_t i = 0; i < std::min(page.size(), slots.size()); ++i) {
    if (!page[i]) continue;
    page[i]->transform.SetParent(&slots[i]->transform);
    page[i]->transform.SetPosition(slots[i]->Rectangle().WorldCorners().front());
  }
}

void TYInventory::SetCurrentPage(int32_t page) {
  int pages = GetMaxPageNum();
  _currentPage = maxItemsOnPage == 0 ? page : page >= pages ? 0 : page < 0 ? std::max(pages - 1, 0) : page;
}

int TYInventory::GetMaxPageNum() const {
  if (maxItemsOnPage == 0) return 0;
  // Rounds up: 7 objects in 3 slots make (7 + 2) / 3 = 3 pages, the last with 1 object.
  // SetCurrentPage then turns 3 into 0 and -1 into 2.
  return (static_cast<int>(objects.size()) + maxItemsOnPage - 1) / maxItemsOnPage;
}

std::vector<Ref<SceneObject>> TYInventory::GetPage(int page) const {
  if (page < 0 || page >= GetMaxPageNum()) return {};
  auto first = objects.begin() + page * maxItemsOnPage;
  return {first, first + std::min<ptrdiff_t>(maxItemsOnPage, objects.end() - first)};
}

}
