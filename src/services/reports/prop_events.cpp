/*
 * Ties one signal of a prop in a room to the report set on the component. Most classes resolve
 * their prop from a scene reference and a direct one, and send on every signal; seeds and stickers
 * listen to static signals instead. Two classes put a handler in between, because their socket
 * also receives things that shouldn't count.
 */
#include "services/reports/prop_events.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/motion/jump.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/props/sticker.h"
#include "extensions/household/washing_machine.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/toys/helicopter.h"

namespace Tillory::FB {

void FB_RoomsRCHelicopter::Subscribe() {
  Hear(Resolve(helicopterReference, helicopter), &Extensions::TYEHelicopter::OnHelicopterTurnOn,
       &FB_RoomsRCHelicopter::SendEvent);
}

void FB_RoomsScale::Subscribe() {
  // SendEvent takes no arguments, so the sender and the toy that come with this signal are
  // dropped, and whatever the socket receives is reported.
  Hear(Resolve(scaleSocketReference, scaleSocket), &Core::TYSocket::OnReceivedObject, &FB_RoomsScale::SendEvent);
}

// The signal is shared by all seed holes, so two of these components would each report the same
// seed.
void FB_RoomsSeeds::Subscribe() { Hear(Extensions::TYESeedHole::OnSeedPlanted, &FB_RoomsSeeds::SendEvent); }

void FB_RoomsShoppingCart::Subscribe() {
  HearDrags(Resolve(clickableReference, clickable));
  // The same object may be draggable too. This looks only at the reference: a cart given just by
  // the clickable field is heard through the line above alone.
  HearDrags(Fetch<Core::TYDraggableObject>(clickableReference));
}

void FB_RoomsSocketReceivesCharacter::Subscribe() {
  Hear(Resolve(socketReference, socket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsSocketReceivesCharacter::HandleSocketOnReceivedObject);
}

void FB_RoomsSocketReceivesCharacter::HandleSocketOnReceivedObject(Core::Sender, Core::TYDraggableObject& toy) {
  // The socket can take any draggable; only one with a character controller is reported.
  if (toy.GetComponent<Extensions::TYECharacterController>()) SendEvent();
}

// Static like the one for seeds: it isn't bound to a certain sticker.
void FB_RoomsStickers::Subscribe() { Hear(Extensions::TYESticker::OnStickerApplied, &FB_RoomsStickers::SendEvent); }

void FB_RoomsSurpriseGift::Subscribe() {
  Hear(Resolve(clickSpawnerReference, clickSpawner), &Core::TYClickSpawner::OnDraggableSpawned,
       &FB_RoomsSurpriseGift::SendEvent);
}

void FB_RoomsFoodSpawner::Subscribe() {
  Hear(Resolve(spawnerReference, spawner), &Core::TYClickSpawner::OnDraggableSpawned, &FB_RoomsFoodSpawner::SendEvent);
}

void FB_RoomsTrampoline::Subscribe() {
  Hear(Resolve(trampolineReference, trampoline), &Custom::TYCHomeJump::OnAddObject, &FB_RoomsTrampoline::SendEvent);
}

void FB_RoomsWashingMachine::Subscribe() {
  Hear(Resolve(washingMachineReference, washingMachine), &Extensions::TYEWashingMachineGrandparents::OnWashingMachineOn,
       &FB_RoomsWashingMachine::SendEvent);
}

void FB_RoomsBathtub::Subscribe() {
  // Unlike FB_RoomsSocketReceivesCharacter this doesn't ask who or what has arrived.
  Hear(Resolve(socketReference, socket), &Core::TYSocket::OnReceivedObject, &FB_RoomsBathtub::SendEvent);
}

void FB_RoomsHomeSwing::Subscribe() {
  Hear(Resolve(socketReference, socket), &Core::TYSocket::OnReceivedObject, &FB_RoomsHomeSwing::SendEvent);
}

void FB_RoomsPickUpPlayer::Subscribe() {
  Hear(Resolve(pickupSocketReference, pickupSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsPickUpPlayer::HandleSocketOnReceivedObject);
}

void FB_RoomsPickUpPlayer::HandleSocketOnReceivedObject() {
  // What was received isn't examined; the sound that the socket plays for this receive decides. A
  // receive without sound sends nothing.
  if (pickupSocket && pickupSocket->IsPlayingSoundThisReceive()) SendEvent();
}

}
