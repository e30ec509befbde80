/*
 * Lets toys be thrown from an area and caught by a holder. While a toy is moved over the area, its
 * speed is measured each frame, and letting go turns the last speed into a push. The holder puts
 * what touches its collider into the first socket that takes it, closes gaps when a toy is
 * removed, and places a target by the number held.
 */
#include "locations/park/toss.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/physics/body.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

// ---- TYCFrosk1BasketArea

void TYCFrosk1BasketArea::OnStarted() { Socket()->maxAcceptedItems = 0; }

void TYCFrosk1BasketArea::OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) {
  TYResponse::OnDraggableEnterOverMe(sender, draggable, position);
  StartRoutine(CalculateSpeed(draggable));
}

Routine TYCFrosk1BasketArea::CalculateSpeed(Ref<TYDraggableObject> draggable) {
  velocity = {};
  for (Vector2 last = draggable->WorldPosition();; last = draggable->WorldPosition()) {
    co_await NextFrame();
    // During the wait the toy may have gone or been let go. The last velocity is kept for the
    // throw.
    if (!draggable || !draggable->IsMoving()) co_return;
    velocity = (draggable->WorldPosition() - last) / Clock::FrameSeconds();
  }
}

void TYCFrosk1BasketArea::OnDraggableDropOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) {
  TYResponse::OnDraggableDropOverMe(sender, draggable, position);
  auto body = draggable.Physics() ? draggable.Physics()->Rigidbody2D() : nullptr;
  if (!body) return;
  draggable.IgnoreThisThrow();
  draggable.BeginDrop();
  // With the defaults, 0.15 units a second to the right give -10 + 15 = 5, and 0.5 give 40, cut to
  // 10. Pushes to the left or downwards have no limit.
  Vector2 force = minForce + velocity * forceMultiplier;
  body->AddForce({std::min(force.x, maxForce.x), std::min(force.y, maxForce.y)});
}

// ---- TYCFrosk1BasketHolder

void TYCFrosk1BasketHolder::OnStarted() {
  for (auto& socket : sockets) {
    socket->OnReceivedObject.Add(*this, &TYCFrosk1BasketHolder::ShowLevel);
    socket->OnRemovedObject.Add(*this, &TYCFrosk1BasketHolder::Socket_OnRemovedObject);
  }
  placement->OnCollision.Add(*this, &TYCFrosk1BasketHolder::OnPlacementCollision);
  ShowLevel();
}

void TYCFrosk1BasketHolder::OnPlacementCollision(Sender, const Contact& contact) {
  if (contact.otherObject) ReceiveDraggable(contact.otherObject->GetComponent<TYDraggableObject>());
}

void TYCFrosk1BasketHolder::ReceiveDraggable(const Ref<TYDraggableObject>& draggable) {
  if (!draggable) return;
  // The order of the list is the order of filling. If no socket takes the toy, it is left as it
  // is.
  auto free = std::ranges::find_if(sockets, [&](auto& socket) { return socket->CanRecieve(*draggable); });
  if (free != sockets.end()) (*free)->Receive(draggable);
}

// The others close up. As each that is taken out makes those behind it close up first, they end in reverse order.
void TYCFrosk1BasketHolder::Socket_OnRemovedObject() {
  // The first place has none before it to move up to, so the loop begins with the second. Two
  // sockets or fewer never close up.
  for (size_t i = 1; sockets.size() > 2 && i < sockets.size(); ++i) {
    auto toy = sockets[i]->FirstToy();
    if (!toy) continue;
    sockets[i]->RemoveAll();
    ReceiveDraggable(toy);
  }
  ShowLevel();
}

void TYCFrosk1BasketHolder::ShowLevel() {
  auto held = std::ranges::count_if(sockets, [](auto& socket) { return !!socket->FirstToy(); });
  // More toys than levels stay at the last one: with 3 levels, 4 toys use index 2. At least one
  // level is required, as size() - 1 wraps round on an empty list.
  auto level = std::min<size_t>(static_cast<size_t>(held), targetLevels.size() - 1);
  moveTarget->SetPosition(Vector3(targetLevels[level]));
}

}
