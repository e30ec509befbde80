#include "extensions/characters/body_slots.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

std::vector<Ref<TYSocket>> BodySlots::SlotsOf(const TYECharacterController& person) const {
  const CharacterSocketData& body = person.socketData;
  std::vector<Ref<TYSocket>> slots;
  for (auto& [isMeant, slot] : {std::pair{leftHand, body.leftHand},
                                {rightHand, body.rightHand},
                                {leftGlove, body.gloveLeft},
                                {rightGlove, body.gloveRight},
                                {accessory, body.accesory},
                                {mask, body.mask},
                                {glasses, body.glasses},
                                {hat, body.hat}}) {
    if (isMeant && slot) slots.push_back(slot);
  }
  return slots;
}

void BodySlots::EmptyAndShut(TYDraggableObject& visitor) {
  auto person = visitor.GetComponent<TYECharacterController>();
  if (!person) return;
  for (auto& slot : SlotsOf(*person)) {
    slot->DiscardAll();
    ListenOnce(slot->draggableIgnoreInterogations, *this, &BodySlots::IgnoreAll);
  }
}

void BodySlots::Open(TYDraggableObject& visitor) {
  auto person = visitor.GetComponent<TYECharacterController>();
  if (!person) return;
  for (auto& slot : SlotsOf(*person)) slot->draggableIgnoreInterogations.Remove(*this, &BodySlots::IgnoreAll);
}

}
