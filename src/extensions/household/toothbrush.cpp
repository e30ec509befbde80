#include "extensions/household/toothbrush.h"

#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/effect_copy.h"

namespace Tillory::Extensions {

Vector2 TYEToothbrush::BrushPoint() {
  auto sprites = Draggable()->Sprites();
  if (!sprites) return WorldPosition() + brushLocation;
  bool isFlipped = sprites->MainSprite() && sprites->MainSprite()->flipX;
  return sprites->transform.ToWorld({isFlipped ? -brushLocation.x : brushLocation.x, brushLocation.y, 0});
}

void TYEToothbrush::OnOverHoverEnter(TYDraggableObject& toy, TYHovering&) {
  StopBrushing();
  if (toy.Sprites()) toy.Sprites()->SetMirror(FlipDirection::None);
}

void TYEToothbrush::OnOverHoverHold(TYDraggableObject& toy, TYHovering& mouth) {
  if (mouth.hoverTag != mouthSocket || !toy.Sprites()) return;
  if (left ? leftMirror : rightMirror) toy.Sprites()->SetMirror(FlipDirection::FlipX);
  toy.Sprites()->SetLocalRotation(left ? leftSideRotate : rightSideRotate);

  if (canBrush && toy.TimeHoverSocket() > brushDelay) {
    canBrush = false;
    aud.Play();
    tempPart = CopyEffect(toothpasteParticle, mouth.WorldPosition3(), {.parent = mouth.transform.Parent()});
    if (auto foam = tempPart ? tempPart->GetComponent<ParticleSystem>() : nullptr) foam->Play();
  }
  Vector2 stroke{canBrush ? 0 : static_cast<float>(std::sin(brushSpeed * Clock::Now())) / 5, 0};
  toy.SetWorldPosition(toy.WorldPosition() + mouth.WorldPosition() - BrushPoint() + stroke);
}

void TYEToothbrush::OnOverHoverExit(TYDraggableObject& toy, TYHovering&) {
  StopBrushing();
  if (!toy.Sprites()) return;
  toy.Sprites()->SetMirror(FlipDirection::None);
  toy.Sprites()->SetLocalRotation(toy.draggableRotation);
}

void TYEToothbrush::StopBrushing() {
  canBrush = true;
  aud.Stop();
  Destroy(std::exchange(tempPart, nullptr));
}

void TYEToothbrush::HandleResize() {
  Draggable()->Physics()->UpdateDragCollider();
  Draggable()->Physics()->UpdateSupportCollider();
}

}
