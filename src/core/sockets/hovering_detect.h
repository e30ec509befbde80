#pragma once
#include "core/interactive.h"

namespace Tillory::Core {

// A toy that feels for hover regions with its tip: a spoon, a brush. It is looked for there, and not under the toy.
class TYHoverDetect : public TYInteractive {
 public:
  using HoverEvent = Event<Sender, const Ref<TYHovering>&>;

  Ref<Transform> targetPoint;
  float castRadius = 0;

  // The region may be none: at its end, when there was none before, and at its beginning, when that is a socket's.
  HoverEvent OnOverHoverEnter, OnOverHoverExit;
  HoverEvent OnOverHoverHold, OnOverHoverDrag;

  float HoverTime() const { return hoverTime; }  // over the present region
  void CallOnOverHoverHold(const Ref<TYHovering>& hovering) { OnOverHoverHold(*this, hovering); }

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;

 private:
  Ref<TYHovering> currentHovering;
  float hoverTime = 0;
};

}
