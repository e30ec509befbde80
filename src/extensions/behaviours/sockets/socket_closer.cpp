#include "extensions/behaviours/sockets/socket_closer.h"

#include "core/listen_once.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void SocketCloser::CloseFor(const Ref<TYSocket>& seat) {
  Closed().clear();  // the socket tells who is still there
  if (Needs(seat, "its socket")) HearComingAndGoing(*seat, *this, &SocketCloser::EmptyAndClose, &SocketCloser::Release);
}

std::vector<Ref<TYSocket>> SocketCloser::SocketsOf(TYDraggableObject& toy) const {
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return {};
  return {person->socketData.leftHand, person->socketData.rightHand};
}

void SocketCloser::EmptyAndClose(TYSocket& seat, TYDraggableObject& toy) {
  for (auto& inner : SocketsOf(toy)) {
    // What is dropped takes its own sockets along, and those stay as they are.
    if (!inner || !inner->transform.IsBelow(toy.transform)) continue;
    if (Empties()) inner->DiscardAll();
    if (!std::ranges::count(Closed(), inner)) Closed().push_back(inner);
  }
  if (toy.HoldingSocket() != seat) return Open(toy);  // whoever heard of them first has sent them away
  Switch(toy.transform, false);
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return;
  ListenOnce(person->OnBecameInvisible, *this, &SocketCloser::HandleParked);
  ListenOnce(person->OnBecameVisible, *this, &SocketCloser::HandleBack);
}

void SocketCloser::Open(TYDraggableObject& toy) {
  Switch(toy.transform, true);
  std::erase_if(Closed(), [&](auto& inner) { return !inner || inner->transform.IsBelow(toy.transform); });
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return;
  person->OnBecameInvisible.Remove(*this, &SocketCloser::HandleParked);
  person->OnBecameVisible.Remove(*this, &SocketCloser::HandleBack);
}

void SocketCloser::OnDestroyed() {
  for (auto& inner : Closed()) {
    if (inner && inner->Collider()) SwitchOn(*inner->Collider());
  }
}

void SocketCloser::HandleParked(TYECharacterController& person) { Switch(person.transform, true); }
void SocketCloser::HandleBack(TYECharacterController& person) { Switch(person.transform, false); }

void SocketCloser::Switch(const Transform& owner, bool on) {
  for (auto& inner : Closed()) {
    if (!inner || !inner->Collider() || !inner->transform.IsBelow(owner)) continue;
    SwitchOnOrOff(inner->Collider(), on);
  }
}

}
