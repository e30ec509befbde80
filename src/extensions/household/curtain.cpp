#include "extensions/household/curtain.h"

#include "core/touch/clickable.h"

namespace Tillory::Extensions {

void TYECurtainSliding::OnPointerDown(Sender sender, Vector2) {
  if (auto button = sender.As<TYClickableObject>()) lastMousePosition = button->PointerPosition();
}

void TYECurtainSliding::OnPointerDrag(Sender sender, Vector2) {
  auto button = sender.As<TYClickableObject>();
  if (!Needs(button, "its button")) return;
  Vector2 finger = button->PointerPosition();
  bool widens = isLeft ? finger.x < lastMousePosition.x : finger.x > lastMousePosition.x;
  transform.SetLocalScale({Clamp(Scale().x + (widens ? speed : -speed), minFloat, maxFloat), yScale, 1});
  lastMousePosition = finger;
}

}
