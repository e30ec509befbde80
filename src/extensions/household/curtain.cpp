/*
 * Changes a curtain's width through its scale. A drag moves it by a fixed step for each event,
 * between minFloat and maxFloat, and a release after hardly any movement draws it fully to one
 * end. Each press raises touches, which ends a drawing still under way.
 */
#include "extensions/household/curtain.h"

#include "core/motions.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

static constexpr float tremble = 0.4f;  // a small finger doesn't tap without moving

void TYECurtainSliding::OnPointerDown(Sender sender, Vector2) {
  pulled = 0;
  ++touches;
  if (auto button = sender.As<TYClickableObject>()) lastMousePosition = button->PointerPosition();
}

void TYECurtainSliding::OnPointerDrag(Sender sender, Vector2) {
  auto button = sender.As<TYClickableObject>();
  if (!Needs(button, "its button")) return;
  Vector2 finger = button->PointerPosition();
  float way = IsUpright() ? finger.y - lastMousePosition.y : finger.x - lastMousePosition.x;
  bool widens = isLeft ? way < 0 : way > 0;
  transform.SetLocalScale({ScaleFor(Clamp(Width() + (widens ? speed : -speed), minFloat, maxFloat)), 1});
  // Adds up distance both ways, so a finger that returns to its start still doesn't count as a
  // tap.
  pulled += std::abs(way);
  lastMousePosition = finger;
}

void TYECurtainSliding::OnPointerUp(Sender, Vector2) {
  if (pulled >= tremble) return;
  // From 0.2 to 1 the middle is 0.6: a width of 0.7 goes to 0.2, one of 0.5 goes to 1.
  goal = Width() > (minFloat + maxFloat) / 2 ? minFloat : maxFloat;
  drawing = StartRoutine(DrawTo(goal));
}

Routine TYECurtainSliding::DrawTo(float width) {
  // Keeps the count of this moment; the next press changes touches and the scaling gives way to
  // the finger.
  auto isLeftAlone = [this, touch = touches] { return touch == touches; };
  co_await ScaleTo(*this, ScaleFor(width), 0.5f, Ease::easeOutQuad).While(isLeftAlone);
}

void TYECurtainSliding::OnBeforeSave() {
  if (!drawing.IsRunning()) return;
  StopRoutine(drawing);
  // Saved halfway, the curtain would keep a width in between, as the routine is not there to
  // finish it.
  transform.SetLocalScale({ScaleFor(goal), 1});
}

}
