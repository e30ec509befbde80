/*
 * Gives items their size back when they leave a socket, and moves sockets between the parts of a
 * ride. The sizes are noted before an item is received and used up when it goes. The positions are
 * kept as one state for each socket, in the order of the sockets list, so that a save can have the
 * starting places and the ride gets its current ones back afterwards.
 */
#include "locations/park/socket_places.h"

#include <sstream>

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/park/seating.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCFrosk1ResetRemovedItemScale

void TYCFrosk1ResetRemovedItemScale::OnBeforeReceivedObject(TYSocket&, TYDraggableObject& item) {
  // Each item has one entry at most, so the scale it came with last is the one that counts.
  // Entries of items that are gone are dropped here too.
  std::erase_if(items, [&](auto& each) { return !each.item || each.item == item; });
  items.push_back({item, item.transform.LocalScale()});
}

void TYCFrosk1ResetRemovedItemScale::OnRemovedObject(TYSocket&, TYDraggableObject& item) { GiveBack(item); }
// It has been removed before, so it gets its plain size.
void TYCFrosk1ResetRemovedItemScale::OnDiscardObject(TYSocket&, TYDraggableObject& item) { GiveBack(item); }

void TYCFrosk1ResetRemovedItemScale::GiveBack(TYDraggableObject& item) {
  auto known = std::ranges::find(items, Ref(item), &ItemScale::item);
  // An item that came in at 0.8 leaves at 0.8. Its entry goes with that, so a second call for the
  // same item gives 1.
  item.transform.SetLocalScale(known == items.end() ? Vector3{1, 1, 1} : known->scale);
  if (known != items.end()) items.erase(known);
}

// ---- TYCFrosk1SocketPositioning

void TYCFrosk1SocketPositioning::OnStarted() {
  if (!resetOnLoad) return;
  defaultStates = CurrentStates();
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1SocketPositioning::Reset);
  ListenOnce(TYSharing::Instance().onSaved, *this, &TYCFrosk1SocketPositioning::HandleSaved);
}

// What is restored knows no other places than those in which it was saved.
void TYCFrosk1SocketPositioning::OnBeforeSave() {
  if (!resetOnLoad) return;
  riding = CurrentStates();
  // The current places must be noted first, as Reset overwrites them.
  Reset();
}

void TYCFrosk1SocketPositioning::HandleSaved() { Put(std::exchange(riding, {})); }

TYCFrosk1SocketPositioning::States TYCFrosk1SocketPositioning::CurrentStates() const {
  States states;
  for (auto& socket : sockets) {
    // A missing socket still gets an empty state, or the states after it would belong to the wrong
    // sockets.
    states.push_back(socket ? DefaultState{socket->transform.Parent(), socket->LocalPosition3()} : DefaultState());
  }
  return states;
}

void TYCFrosk1SocketPositioning::Put(const States& states) {
  for (size_t i = 0; i < std::min(states.size(), sockets.size()); ++i) {
    // A state without a parent is skipped, and that socket stays where it is.
    if (sockets[i] && states[i].parent) SetSocketPosition(*sockets[i], states[i].parent, states[i].position);
  }
}

void TYCFrosk1SocketPositioning::SetSocketPosition(const std::string& text) {
  std::istringstream words(text);
  // Numbers are read with a decimal point, whatever the language of the device.
  words.imbue(std::locale::classic());
  size_t socket = 0, parent = 0;
  Vector3 position;
  // An index of -1 wraps to a huge size_t as it is read, so the range checks turn it away as well.
  if (!(words >> socket >> parent >> position.x >> position.y >> position.z) || socket >= sockets.size() ||
      parent >= possibleParents.size() || !sockets[socket] || !possibleParents[parent]) {
    return ComplainOnce("no socket can be put to ", text);
  }
  SetSocketPosition(*sockets[socket], possibleParents[parent], position);
}

void TYCFrosk1SocketPositioning::SetSocketPosition(TYSocket& socket, const Ref<Transform>& parent,
                                                   const Vector3& position) {
  // The parent comes first, because the position counts from it.
  socket.transform.SetParent(parent);
  socket.transform.SetLocalPosition(position);
}

void TYCFrosk1SocketPositioning::SitCharactersInSocket(const Ref<TYSocket>& socket) {
  if (socket) SeatPeopleBelow(socket->object);
}

void TYCFrosk1SocketPositioning::SitCharactersInAllSocket() {
  for (auto& socket : sockets) {
    if (!socket) continue;
    // This asks the socket for its toys, while SitCharactersInSocket seats everybody below its
    // object.
    for (auto& toy : socket->Toys()) {
      auto person = toy->GetComponent<TYECharacterController>();
      if (person && !person->IsInMenu()) person->ChangeToSit();
    }
  }
}

void TYCFrosk1SocketPositioning::SitCharactersInSocketByIndex(int32_t index) {
  if (index >= 0 && index < std::ssize(sockets)) SitCharactersInSocket(sockets[static_cast<size_t>(index)]);
}

}
