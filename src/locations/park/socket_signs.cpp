/*
 * Changes pictures as toys come to sockets and leave them, and shuts a socket by the picture
 * shown. The count sign adds up its sockets, picks the sprite for the sum and then raises
 * OnSpriteChange, which TYCFrosk1OnSpriteSetSocket hears to switch colliders and empty its socket.
 */
#include "locations/park/socket_signs.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// ---- TYCFrosk1ReceiveSprite

void TYCFrosk1ReceiveSprite::OnStarted() {
  spriteRenderer = rSpriteRenderer.GetTarget<SpriteRenderer>();
  auto socket = rSocket.GetTarget<TYSocket>();
  if (socket && spriteRenderer)
    HearComingAndGoing(*socket, *this, &TYCFrosk1ReceiveSprite::Show, &TYCFrosk1ReceiveSprite::Show);
}

void TYCFrosk1ReceiveSprite::Show(TYSocket& socket, TYDraggableObject&) {
  // With room for 3, a count of 0 is empty, 1 and 2 are hasItem, and 3 is full. Empty is asked
  // first, so it wins where the maximum is 0.
  auto& sprite = socket.Count() == 0 ? empty : socket.Count() == socket.maxAcceptedItems ? full : hasItem;
  if (spriteRenderer && sprite) spriteRenderer->sprite = sprite;
}

// ---- TYCFrosk1SocketCountSprite

void TYCFrosk1SocketCountSprite::OnStarted() {
  if (!spriteRenderer || items.empty()) return;
  for (auto& socket : sockets) {
    if (socket)
      HearComingAndGoing(*socket, *this, &TYCFrosk1SocketCountSprite::Count, &TYCFrosk1SocketCountSprite::Count);
  }
}

void TYCFrosk1SocketCountSprite::Count() {
  commonCount = 0;
  for (auto& socket : sockets) commonCount += socket ? socket->Count() : 0;
  // The first item with exactly this count is taken; without one the last picture stays and nobody
  // is told.
  auto item = std::ranges::find(items, commonCount, &SocketCountSpriteItem::count);
  if (item == items.end() || !item->sprite || !spriteRenderer) return;
  spriteRenderer->sprite = item->sprite;
  OnSpriteChange(*item->sprite);
}

// ---- TYCFrosk1OnSpriteSetSocket

void TYCFrosk1OnSpriteSetSocket::OnStarted() {
  socketCountSprite->OnSpriteChange.Add(*this, &TYCFrosk1OnSpriteSetSocket::HandleSprite);
}

void TYCFrosk1OnSpriteSetSocket::HandleSprite(Sender sprite) {
  if (!socket) return;
  bool isShut = sprite.As<Sprite>() == spriteToDisable;
  // Any other picture opens the socket again.
  for (auto& collider : socket->GetComponents<Collider>()) SwitchOnOrOff(collider, !isShut);
  if (isShut) socket->DiscardAll();
}

void TYCFrosk1OnSpriteSetSocket::DiscardAllCharacters(const Ref<TYSocket>& socket) {
  if (!socket) return;
  // They must stand up before DiscardAll, while they can still be found below the socket. The
  // parameter hides the member of the same name.
  for (auto& person : socket->GetComponentsBelow<TYECharacterController>()) person->ChangeToStanding();
  socket->DiscardAll();
}

}
