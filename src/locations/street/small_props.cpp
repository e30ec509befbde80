/*
 * These behaviours each answer one event, such as a start, a tap, a contact or a toy leaving a
 * socket, by changing an object they hold or the one that caused the event. They don't call one
 * another. The ones that answer taps pass the press to TYInteractive first, except the one that
 * sets visibility, which acts on it directly. Two work as routines at the start, because what they
 * need is not ready in the first frame.
 */
#include "locations/street/small_props.h"

#include "core/lower_case.h"
#include "core/pick.h"
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Street {

void TYCStreetToiletLock::Show() {
  clickableToDeac->SetEnabled(!isLocked);
  dummyClickable->SetActive(isLocked);
  redLight->SetEnabled(isLocked);
}

Routine TYCStreetWaitingRoomStairSit::OnStarted() {
  while (!TYGameManager::Instance() || !TYGameManager::Instance()->GameStarted()) co_await NextFrame();
  co_await Seconds(0.1f);  // people take their full size when the game has started
  // Someone who already sits here is handled as if just received, so the scale applies to them
  // too.
  if (auto sitter = Socket() ? Socket()->FirstToy() : nullptr) OnReceivedObject(*Socket(), *sitter);
}

void TYCStreetWaitingRoomStairSit::OnReceivedObject(TYSocket&, TYDraggableObject& sitter) {
  sitter.transform.SetLocalScale({scale, scale, 1});
}

void TYCStreetWaitingRoomStairSit::OnRemovedObject(TYSocket&, TYDraggableObject& sitter) {
  // Full size is set outright, not divided back, so a repeated call does no harm.
  sitter.transform.SetLocalScale({1, 1, 1});
}

void TYCStreetStandOnDoormat::OnContactBegan(const Contact&) {
  if (auto button = RClickable.GetTarget<TYClickableObject>()) button->SimulatePointerDown(WorldPosition());
}

// Makes an item, shows it and moves it to the target, with a frame between the steps. Since the
// item can vanish during a wait, it is held as a Ref and tested again after each one.
Routine TYCStreetSpawnTheFirstTime::OnStarted() {
  if (!firstStartUp) co_return;
  co_await NextFrame();
  if (!spawner->GenerateNewItem()) co_return;
  Ref<TYDraggableObject> item = spawner->SpawnedDraggable();
  co_await NextFrame();
  if (!item) co_return;
  item->object.SetActive(true);
  co_await NextFrame();
  if (!item || !target) co_return;
  // The item leaves the socket that holds it before the target receives it, so two sockets never
  // claim it at once.
  if (auto socket = item->HoldingSocket()) socket->Discard(item);
  target->Receive(item);
  // Cleared only after the delivery: an attempt that broke off earlier leaves it true, and the
  // next start may try again.
  firstStartUp = false;
}

void TYCStreetRecalculateZ::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  Vector3 place = toy.transform.Position();
  toy.transform.SetPosition({place.x, place.y, newZ});
}

void TYCStreetNameSensitiveSocket::OnStarted() { Guard(GetComponent<TYSocket>()); }

bool TYCStreetNameSensitiveSocket::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // True means refused, hence the negation: a toy with none of the names is turned away.
  return !HasWord(toy.object.name, names);
}

// Runs the tap's answer once, so that the two objects are already opposite before anybody taps.
void TYCStreetGetInactiveWith::OnStarted() { OnClick(); }

void TYCStreetGetInactiveWith::OnClick() { setInactiveTo->SetActive(!getInactivityFrom->IsActiveSelf()); }

void TYCStreetEnableColliderOfFallenItem::OnContactBegan(const Contact& contact) {
  if (!contact.otherObject || !contact.otherObject->GetComponent<TYDraggableObject>()) return;
  if (auto box = contact.otherObject->GetComponent<BoxCollider>()) box->SetEnabled(true);
}

void TYCStreetPlayParticle::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (!Needs(effect, "its effect") || !effect->ParticleSystem()) return;
  // Without alsoStop a tap during the effect changes nothing; it neither restarts nor ends it.
  if (!effect->ParticleSystem()->IsPlaying())
    effect->Play();
  else if (alsoStop)
    effect->Stop();
}

void TYCStreetPlayRandomSound::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  PlaySound(Pick(soundsToPlay));
}

}
