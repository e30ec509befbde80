/*
 * Two components that keep certain things from being worn together, both by looking up the
 * wearer's sockets by tag. The first answers before its toy enters a socket, and clears the
 * conflicting slots if a person receives it all the same. The second empties and switches off
 * slots when its toy arrives in a placement socket, and switches them on when it leaves.
 */
#include "extensions/characters/limiters.h"

#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

static std::vector<Ref<TYSocket>> SlotsTagged(const Wearer& owner,
                                              const std::vector<TYTagsDefinitions::SensitiveType>& tags,
                                              bool hiddenToo) {
  if (!owner) return {};
  auto slots =
      (owner.character ? owner.character->object : owner.mannequin->object).GetComponentsBelow<TYSocket>(hiddenToo);
  std::erase_if(slots, [&](auto& slot) { return !std::ranges::count(tags, slot->socketTag); });
  return slots;
}

void TYECharacterReceiveLimiter::OnCreated() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnOverSocketRecieve.Add(*this, &TYECharacterReceiveLimiter::Discard);
  toy->socketIgnoreInterogations.Add(*this, &TYECharacterReceiveLimiter::Ignore);
}

bool TYECharacterReceiveLimiter::Ignore(TYSocket& socket) {
  Wearer owner(socket);
  if (!owner) return true;
  // Only the target socket depends on what is worn; the wearer's other sockets aren't refused
  // here. One filled slot among the checked tags is enough.
  return socket.HasTag(targetSocketTag) &&
         std::ranges::any_of(SlotsTagged(owner, checkSocketTags, false), [](auto& slot) { return slot->Count() > 0; });
}

void TYECharacterReceiveLimiter::Discard(Sender, TYSocket& socket) {
  Wearer owner(socket);
  // What was put on after it stays on after a restart.
  if (!owner.character || !socket.IsPlayingSoundThisReceive()) return;
  for (auto& slot : SlotsTagged(owner, checkSocketTags, false)) slot->DiscardAll();
}

void TYECharacterSocketLimiter::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnOverSocketRecieve.Add(*this, &TYECharacterSocketLimiter::Received);
  toy->OnRemovedFromSocket.Add(*this, &TYECharacterSocketLimiter::Removed);
}

void TYECharacterSocketLimiter::Received(Sender, TYSocket& socket) {
  if (std::ranges::count(placementSockets, socket.socketTag)) ToggleSockets(socket, false);
}

void TYECharacterSocketLimiter::Removed(Sender, TYSocket& socket) {
  if (std::ranges::count(placementSockets, socket.socketTag)) ToggleSockets(socket, true);
}

void TYECharacterSocketLimiter::ToggleSockets(TYSocket& socket, bool enable) {
  // Hidden slots are included, since the ones switched off on arrival have to be found again to be
  // switched on.
  for (auto& slot : SlotsTagged(Wearer(socket), disableSockets, true)) {
    if (!enable) slot->DiscardAll();
    slot->SetActive(enable);
  }
}

}
