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
  bool widens = isLeft ? finger.x < lastMousePosition.x : finger.x > lastMousePosition.x;
  transform.SetLocalScale({Clamp(Scale().x + (widens ? speed : -speed), minFloat, maxFloat), yScale, 1});
  pulled += std::abs(finger.x - lastMousePosition.x);
  lastMousePosition = finger;
}

void TYECurtainSliding::OnPointerUp(Sender, Vector2) {
  if (pulled < tremble) StartRoutine(DrawTo(Scale().x > (minFloat + maxFloat) / 2 ? minFloat : maxFloat));
}

Routine TYECurtainSliding::DrawTo(float width) {
  auto isLeftAlone = [this, touch = touches] { return touch == touches; };
  co_await ScaleTo(*this, {width, yScale}, 0.5f, Ease::easeOutQuad).While(isLeftAlone);
}

}
