/*
 * Filters a seat's socket by body type, and lets a finger push a walker sideways. A press stores
 * the gap between finger and walker, a drag adds it back and clamps the sum, and a hold compares
 * the finger with its last place to run or silence the sound.
 */
#include "locations/apartment/baby_furniture.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCApartmentToddlerSittingPosition::OnCreated() {
  TYResponse::OnCreated();
  if (auto seat = Socket())
    seat->draggableIgnoreInterogations.Add(*this, &TYCApartmentToddlerSittingPosition::IgnoreDraggable);
}

// True turns the toy away, so a thing without a character controller is refused as well.
bool TYCApartmentToddlerSittingPosition::IgnoreDraggable(TYDraggableObject& toy, Vector2) {
  auto person = toy.GetComponent<Extensions::TYECharacterController>();
  return !person || person->bodyType != CharacterBodyType::Baby;
}

}

namespace Tillory::Custom::Apartment {

void TYCApartmentBabyWalker::OnPointerDown(Sender, Vector2 position) {
  dragPos = position;
  distance = WorldPositionX() - position.x;
}

void TYCApartmentBabyWalker::OnPointerHold(Sender, Vector2 position) {
  if (position.x == dragPos.x)
    aud.Stop();
  else
    aud.KeepPlaying();
  dragPos = position;
}

void TYCApartmentBabyWalker::OnPointerDrag(Sender, Vector2 position) {
  // With a distance of 0.2 and a maxX of 6, a finger at 7 gives 7.2 and the walker stays at 6.
  transform.SetPosition({std::max(std::min(position.x + distance, maxX), minX), clampY, 0});
}

void TYCApartmentBabyWalker::OnPointerUp(Sender, Vector2) { aud.Stop(); }

}
