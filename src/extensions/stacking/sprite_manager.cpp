/*
 * Swaps a toy's main picture, with its angle, as it is pressed, released, received or removed. The
 * handlers choose one of three looks, asking the list of socket tags where a socket or hover
 * region is involved, and pass it to SetMainSprite, which refuses while other toys lie on this
 * one. Showing the socket look can also bar stacking, until the toy is removed.
 */
#include "extensions/stacking/sprite_manager.h"

#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Extensions {

void TYESpriteManager::OnStarted() {
  auto toy = Draggable();
  if (!toy) return;
  // A toy that begins in a socket gets its look as if it were received now.
  if (auto socket = toy->HoldingSocket()) OnBeforeSocketReceive(*toy, *socket);
  toy->OnDestroyEvent.Add(*this, &TYESpriteManager::DestroyHandler);
}

void TYESpriteManager::OnPointerDown(Sender, Vector2) { SetMainSprite(onDrag, onDragRotation); }

void TYESpriteManager::OnPointerUp(Sender, Vector2) {
  auto toy = Draggable();
  if (toy && toy->HaveASocketParent() && IsListed(toy->CurrentSocketParent()->socketTag)) return;
  SetMainSprite(onGround, onGroundRotation);
}

void TYESpriteManager::OnBeforeSocketReceive(TYDraggableObject&, TYSocket& socket) {
  if (IsListed(socket.socketTag)) return ShowInSocket();
  SetMainSprite(onGround, onGroundRotation);
}

void TYESpriteManager::OnOverHoverUp(TYDraggableObject&, TYHovering& hovering) {
  if (IsListed(hovering.hoverTag)) ShowInSocket();
}

void TYESpriteManager::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  SetMainSprite(onGround, onGroundRotation);
  AllowStacking(true);
}

void TYESpriteManager::DestroyHandler() {
  // The first look that has a picture wins: without onGround but with onDrag, the toy is left with
  // onDrag.
  if (onGround) return SetMainSprite(onGround, onGroundRotation);
  if (onDrag) return SetMainSprite(onDrag, onDragRotation);
  SetMainSprite(inSocket, inSocketRotation);
}

void TYESpriteManager::OnDestroyed() {
  if (setDragStateOnDestroy) return SetMainSprite(onDrag, onDragRotation, false);
  if (setGroundStateOnDestroy) SetMainSprite(onGround, onGroundRotation, false);
}

bool TYESpriteManager::IsListed(const TYTagsDefinitions::SensitiveType& tag) const {
  return std::ranges::count(sockets, tag) > 0;
}

void TYESpriteManager::ShowInSocket() {
  SetMainSprite(inSocket, inSocketRotation);
  AllowStacking(false);
}

void TYESpriteManager::AllowStacking(bool allowed) {
  auto stackable = GetComponent<TYEStackable>();
  if (noStackInGivenSockets && stackable) stackable->canStack = allowed;
}

void TYESpriteManager::SetMainSprite(const Ref<Sprite>& newSprite, float newRotation, bool updateColliders) {
  auto toy = Draggable();
  auto picture = toy && toy->Sprites() ? toy->Sprites()->MainSprite() : nullptr;
  auto stackable = GetComponent<TYEStackable>();
  // A root with members returns here, so its colliders aren't refitted either.
  if (!picture || (stackable && !stackable->stack.empty())) return;
  // The offset below is added to the present position; skipping a picture that already shows keeps
  // a repeated call from adding it twice.
  if (newSprite && newSprite != picture->sprite) {
    picture->transform.SetLocalAngle(newRotation);
    if (toy->HaveASocketParent() && toy->CurrentSocketTag()) {
      SetLocalPosition(LocalPosition() + toy->CurrentSocketTag()->offset);
    }
    picture->sprite = newSprite;
  }
  if (!updateColliders || !toy->Physics()) return;
  toy->Physics()->UpdateDragCollider();
  toy->Physics()->UpdateSupportCollider();
}

}
