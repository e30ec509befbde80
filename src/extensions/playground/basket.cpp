/*
 * Lets a toy drop through the hoop: its gravity is noted before the socket receives it, and given
 * back once the socket has thrown it out.
 */
#include "extensions/playground/basket.h"

#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Custom {

void TYCHomeBasket::OnStarted() {
  if (!Fill(socket)) return;
  socket->OnBeforeReceivedObject.Add(*this, &TYCHomeBasket::NoteGravity);
  socket->OnReceivedObject.Add(*this, &TYCHomeBasket::LetThrough);
}

void TYCHomeBasket::NoteGravity(TYSocket&, TYDraggableObject& toy) {
  gravityScale = toy.Physics()->Rigidbody2D()->GravityScale();
}

void TYCHomeBasket::LetThrough(TYSocket&, TYDraggableObject& toy) {
  // Off before the toy is let go, so that it doesn't bump into the collider as it falls.
  if (colliderr) SwitchOffFor(*colliderr, colliderEnableDelay);
  socket->DiscardAll();
  toy.Physics()->Rigidbody2D()->SetGravityScale(gravityScale);
}

}
