#include "locations/apartment/baby_furniture.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCApartmentToddlerSittingPosition::OnCreated() {
  TYResponse::OnCreated();
  if (auto seat = Socket())
    seat->draggableIgnoreInterogations.Add(*this, &TYCApartmentToddlerSittingPosition::IgnoreDraggable);
}

bool TYCApartmentToddlerSittingPosition::IgnoreDraggable(TYDraggableObject& toy, Vector2) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  return !person || person->bodyType != CharacterBodyType::Baby;
}

}

namespace Tillory::Custom::Apartment {

void TYCApartmentBabyWalker::OnStarted() {
  auto clickable = GetComponent<TYClickableObject>();
  if (!Needs(clickable, "a clickable")) return;
  clickable->OnPointerDown.Add(*this, &TYCApartmentBabyWalker::ClickablePointerDown);
  clickable->OnPointerHold.Add(*this, &TYCApartmentBabyWalker::ClickablePointerHold);
  clickable->OnPointerDrag.Add(*this, &TYCApartmentBabyWalker::Clickable_OnPointerDrag);
  clickable->OnPointerUp.Add(*this, &TYCApartmentBabyWalker::ClickablePointerUp);
}

void TYCApartmentBabyWalker::ClickablePointerDown(Sender, Vector2 position) {
  dragPos = position;
  distance = WorldPositionX() - position.x;
}

void TYCApartmentBabyWalker::ClickablePointerHold(Sender, Vector2 position) {
  if (position.x == dragPos.x)
    aud.Stop();
  else
    aud.KeepPlaying();
  dragPos = position;
}

void TYCApartmentBabyWalker::Clickable_OnPointerDrag(Sender, Vector2 position) {
  transform.SetPosition({std::max(std::min(position.x + distance, maxX), minX), clampY, 0});
}

void TYCApartmentBabyWalker::ClickablePointerUp() { aud.Stop(); }

}
