#pragma once
#include "engine/drawing/world_text.h"
#include "engine/interface/element.h"

namespace Tillory {

// How large an element wants to be in its row, column or grid; below 0: as large as it is.
class [[not_recorded]] LayoutElement : public InterfaceElement {
 public:
  float preferredWidth = -1, preferredHeight = -1;
  bool ignoresLayout = false;
};

// Puts the active elements right below it in order, once a frame, after all game code.
class [[not_recorded]] LayoutGroup : public InterfaceElement {
 public:
  struct Margins {
    float left = 0, right = 0, top = 0, bottom = 0;
  };
  Margins padding;
  TextAnchor alignment = TextAnchor::UpperLeft;  // of all of them together
  bool fitsContent = false;                      // takes the size that they need, along their row or column

  // Now, for who needs their places in this very call.
  virtual void Arrange() = 0;

 protected:
  void OnEnabled();
  void OnDisabled();
  std::vector<RectTransform*> Elements() const;
  // Lays a box of that size into the padding: its upper left corner, from the pivot.
  Vector2 Corner(Vector2 size) const;
  // Puts an element's upper left corner there.
  static void Put(RectTransform& element, Vector2 corner);
  void TakeSize(Vector2 content, bool takesWidth, bool takesHeight);
};

class [[not_recorded]] HorizontalLayout : public LayoutGroup {
 public:
  float spacing = 0;
  void Arrange() override;
};

class [[not_recorded]] VerticalLayout : public LayoutGroup {
 public:
  float spacing = 0;
  void Arrange() override;
};

// All in boxes of one size.
class [[not_recorded]] GridLayout : public LayoutGroup {
 public:
  Vector2 cellSize{100, 100};
  Vector2 spacing;
  int32_t columns = 0;  // 0: as many as there is room for
  void Arrange() override;
};

void ArrangeLayouts();

}
