/*
 * Keeps the enabled layout groups in one list and arranges them from the deepest in the tree to
 * the outermost. An Arrange gathers its children with Elements, adds up the room they take, and
 * may resize its own rectangle to that with TakeSize. Corner comes after this, since it reads the
 * rectangle's size to align the block. Put then moves each element by its upper left corner.
 */
#include "engine/interface/layout.h"

#include "engine/objects/boundary.h"

namespace Tillory {

static std::vector<Ref<LayoutGroup>>& EnabledLayouts() {
  static auto* layouts = std::make_unique<std::vector<Ref<LayoutGroup>>>().release();  // some go at exit
  return *layouts;
}

void LayoutGroup::OnEnabled() { EnabledLayouts().push_back(*this); }
void LayoutGroup::OnDisabled() { std::erase(EnabledLayouts(), *this); }

// The inner ones first, since those around them take their sizes.
void ArrangeLayouts() {
  auto& enabled = EnabledLayouts();
  if (enabled.empty()) return;
  // A list of its own, so that a layout switched on or off while others are arranged doesn't
  // disturb the loop.
  std::vector<std::pair<int, Ref<LayoutGroup>>> ordered;
  for (auto& layout : enabled) {
    int depth = 0;
    for (const Transform* at = layout->transform.ParentPointer(); at; at = at->ParentPointer()) ++depth;
    // The depth is negated for the ascending sort: a group two levels down gets -2 and comes
    // before its parent at -1. Equal depths keep the order in which they were enabled.
    ordered.emplace_back(-depth, layout);
  }
  std::stable_sort(ordered.begin(), ordered.end(), [](auto& a, auto& b) { return a.first < b.first; });
  for (auto& [depth, layout] : ordered) {
    if (layout) Guard(layout.Get(), [&] { layout->Arrange(); });
  }
}

std::vector<RectTransform*> LayoutGroup::Elements() const {
  std::vector<RectTransform*> elements;
  for (Transform* child : transform.Children()) {
    auto element = child->object.GetComponent<RectTransform>();
    if (!element || !child->object.IsActiveSelf()) continue;
    // This changes the child, not just the list: a wish of 0 or more becomes its real size before
    // anyone measures it. A disabled LayoutElement counts as none.
    if (auto wish = child->object.GetComponent<LayoutElement>(); wish && wish->IsEnabled()) {
      if (wish->ignoresLayout) continue;
      Vector2 size = element->Size();
      if (wish->preferredWidth >= 0) size.x = wish->preferredWidth;
      if (wish->preferredHeight >= 0) size.y = wish->preferredHeight;
      if (!(size == element->Size())) element->SetSize(size);
    }
    elements.push_back(element.Get());
  }
  return elements;
}

void LayoutGroup::TakeSize(Vector2 content, bool takesWidth, bool takesHeight) {
  if (!fitsContent) return;
  Vector2 size = Rectangle().Size();
  if (takesWidth) size.x = content.x + padding.left + padding.right;
  if (takesHeight) size.y = content.y + padding.top + padding.bottom;
  if (!(size == Rectangle().Size())) Rectangle().SetSize(size);
}

// The alignment's number is read as a row of three times a column of three. With 300 of width, no
// padding and content of 100, 200 are left over, so the left edge moves in by 0, 100 or 200.
Vector2 LayoutGroup::Corner(Vector2 size) const {
  Rect box = Rectangle().Rect();
  int place = static_cast<int>(alignment);
  float across = box.width - padding.left - padding.right - size.x;
  float down = box.height - padding.top - padding.bottom - size.y;
  return {box.x + padding.left + across / 2 * static_cast<float>(place % 3),
          box.y + box.height - padding.top - down / 2 * static_cast<float>(place / 3)};
}

void LayoutGroup::Put(RectTransform& element, Vector2 corner) {
  Vector2 size = element.Size(), pivot = element.Pivot(), scale = element.transform.LocalScale();
  // A transform is placed by its pivot, so the corner is shifted by the pivot's share of the
  // scaled size. An element of 100 by 40 with its pivot in the middle and its corner at (0, 0)
  // goes to (50, -20).
  Vector2 place{corner.x + size.x * pivot.x * scale.x, corner.y - size.y * (1 - pivot.y) * scale.y};
  element.transform.SetLocalPosition({place, element.transform.LocalPosition().z});
}

static Vector2 TakenSize(const RectTransform& element) {
  Vector2 scale = element.transform.LocalScale();
  return element.Size() * Vector2{std::abs(scale.x), std::abs(scale.y)};
}

void HorizontalLayout::Arrange() {
  auto elements = Elements();
  // Three elements have two gaps. The max keeps an empty row at 0 instead of minus one gap.
  Vector2 all{spacing * std::max(static_cast<float>(elements.size()) - 1, 0.f), 0};
  for (auto* element : elements) {
    Vector2 size = TakenSize(*element);
    all = {all.x + size.x, std::max(all.y, size.y)};
  }
  TakeSize(all, true, false);
  Vector2 corner = Corner(all);
  for (auto* element : elements) {
    Vector2 size = TakenSize(*element);
    // The row is aligned as a whole along its length, but each element by its own height, so only
    // y is taken from this Corner.
    Put(*element, {corner.x, Corner({0, size.y}).y});
    corner.x += size.x + spacing;
  }
}

void VerticalLayout::Arrange() {
  auto elements = Elements();
  Vector2 all{0, spacing * std::max(static_cast<float>(elements.size()) - 1, 0.f)};
  for (auto* element : elements) {
    Vector2 size = TakenSize(*element);
    all = {std::max(all.x, size.x), all.y + size.y};
  }
  TakeSize(all, false, true);
  Vector2 corner = Corner(all);
  for (auto* element : elements) {
    Vector2 size = TakenSize(*element);
    Put(*element, {Corner({size.x, 0}).x, corner.y});
    corner.y -= size.y + spacing;
  }
}

void GridLayout::Arrange() {
  auto elements = Elements();
  auto count = static_cast<int>(elements.size());
  Vector2 step = cellSize + spacing;
  float room = Rectangle().Size().x - padding.left - padding.right;
  int across = columns;
  // The last column needs no gap behind it, so one is added to the room: cells of 100 with gaps of
  // 10 in 320 give 330 / 110 = 3. The small extra keeps a rounding error from losing a column.
  if (across <= 0) across = step.x > 0 ? static_cast<int>((room + spacing.x + 0.01f) / step.x) : count;
  across = Clamp(across, 1, std::max(count, 1));
  // Rounded up: 7 elements in 3 columns need 3 rows. The clamp above keeps the divisor at 1 or
  // more.
  int down = (count + across - 1) / across;
  Vector2 all{static_cast<float>(across) * step.x - spacing.x, static_cast<float>(down) * step.y - spacing.y};
  // Without fixed columns their number follows from the width, so the width must not follow from
  // them.
  TakeSize(all, columns > 0, true);
  Vector2 corner = Corner(all);
  for (int i = 0; i < count; ++i) {
    RectTransform& element = *elements[static_cast<size_t>(i)];
    if (!(element.Size() == cellSize)) element.SetSize(cellSize);
    Put(element,
        {corner.x + static_cast<float>(i % across) * step.x, corner.y - static_cast<float>(i / across) * step.y});
  }
}

}
