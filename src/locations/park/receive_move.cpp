/*
 * Lets an item that a socket has received glide from moveFrom to moveTo with its colliders off,
 * tells the listeners, and then destroys it, sends it back out or leaves it.
 */
#include "locations/park/receive_move.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCFrosk1ReceiveMove::OnReceivedObject(TYSocket&, TYDraggableObject& item) {
  item.transform.SetPosition(moveFrom);
  for (auto& collider : item.GetComponents<Collider>()) SwitchOff(*collider);
  StartRoutine(Glide(item));
}

Routine TYCFrosk1ReceiveMove::Glide(Ref<TYDraggableObject> item) {
  // A changed count of handovers means that somebody else has taken the item since, and the glide
  // must let go of it.
  auto isHere = [item, handovers = item->Handovers()] { return item && item->Handovers() == handovers; };
  co_await Seconds(moveDelay);
  if (isHere() && receiveParticleSystem) receiveParticleSystem->Play();
  bool hasArrived = isHere() && co_await MoveTo(item, moveTo, moveDuration, easyType);
  if (!item) co_return;
  // Happens even if the glide was broken off, or the item could never be touched again.
  for (auto& collider : item->GetComponents<Collider>()) SwitchOn(*collider);
  if (!hasArrived) co_return;
  OnReceived(*this, *item);
  // A listener may have taken or destroyed it.
  if (!isHere()) co_return;
  if (destroyItem) item->DestroyMe();
  if (destroyItem || !discardItem) co_return;
  co_await Seconds(moveDelay);
  if (!isHere() || !co_await MoveTo(item, moveFrom, moveDuration, easyType)) co_return;
  if (auto socket = GetComponentBelow<TYSocket>()) socket->Discard(item);
}

}
