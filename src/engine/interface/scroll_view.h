#pragma once
#include "engine/interface/element.h"

namespace Tillory {

struct Pointer;

enum class ScrollMovement { Unrestricted, Elastic, Clamped };

// A window through which a larger content is seen. A finger moves the content; it glides on, and springs back at its
// ends. All below the view is cut off at its edges.
class [[not_recorded]] ScrollView : public InterfaceElement {
 public:
  Ref<RectTransform> content;
  bool horizontal = true, vertical = true;
  ScrollMovement movementType = ScrollMovement::Elastic;
  bool glides = true;

  Event<ScrollView&> OnScrolled;

  // 0 is the left or lower end of the content, 1 the right or upper one.
  [[property(normalizedPosition, NormalizedPosition, SetNormalizedPosition)]] Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 share);

 private:
  void OnLateFrame();
  void OnPointerDrag(const Pointer& pointer);
  // The content's box within the view, and how far it has left the place where it fills the view.
  Rect ContentBox() const;
  Vector2 Overshoot(Vector2 move) const;
  void Move(Vector2 move);

  Vector2 speed;  // units of the interface a second
  int64_t draggedIn = -1;
};

}
