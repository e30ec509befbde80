/*
 * Throws toys up each time they bump into the placement. Bounce swaps the sprite, sets the toy's
 * gravity and drag and pushes it; Track and Release keep the list of those on the mat in step with
 * the handlers on them. A press takes a toy off the list, and its next bump enters it again if
 * there is room.
 */
#include "extensions/behaviours/motion/jump.h"

#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

Routine TYCHomeJump::OnStarted() {
  while (!spriteRenderer.IsAssigned()) co_await NextFrame();
  if (placement && placement->Collider()) {
    placementLength = placement->Collider()->Bounds().size.x;
    placement->OnCollision.Add(*this, &TYCHomeJump::Bounce);
  }
  ChangeMySpriteToDefault();
  // Track fills items itself, so the old list is taken out first; walking it while it grows would
  // break the loop.
  for (auto& item : std::exchange(items, {})) {
    if (item) Track(*item);
  }
}

void TYCHomeJump::Bounce(Sender, const Contact& contact) {
  auto item = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (!item) return;
  // A bump during the wait starts it anew, so the sprite lasts its full time from the latest one.
  CancelCalls("ChangeMySpriteToDefault");
  Show(newSprite);
  CallLater("ChangeMySpriteToDefault", spriteChangeDuration);
  if (item->Physics()->Velocity().y > 0.05f) {
    CancelCalls("CutSound");
    boing.Play();
    CallLater("CutSound", 0.9f * duration);
  }
  StartRoutine(KeepFlight(item));

  float fromMiddle = item->WorldPositionX() - placement->WorldPositionX();
  float outwards = fromMiddle < 0 ? -1 : 1;
  // On a mat 10 wide, more than 4 from the middle counts as the edge and nudges back inwards by
  // 0.05; elsewhere the side is left to chance.
  bool isAtEdge = std::abs(fromMiddle) > 0.4f * placementLength;
  float sideways = 0.05f * (isAtEdge ? -outwards : Random::Range(0, 2) == 0 ? -1 : 1);
  // Toys that are gone mustn't take up room under the limit.
  std::erase(items, nullptr);
  if (!std::ranges::count(items, item)) {
    if (std::ssize(items) < limit) {
      Track(*item);
      OnAddObject();
    } else {
      // Outweighs the nudge: at the right edge -0.05 + 0.5 = 0.45 still points outwards.
      sideways += 0.5f * outwards;
      item->UpdateSorting(32000, SpriteLayer::S_DRAGGABLE);
    }
  }
  item->Physics()->AddForce(Vector2(item->transform.Rotation() * Vector3{sideways, 1, 0}) * power);
}

// A toy changes its own drag and gravity with each bump, and may hear of this one later.
Routine TYCHomeJump::KeepFlight(Ref<TYDraggableObject> item) {
  SetFlight(*item);
  co_await PhysicsStep();
  if (item && !item->IsMoving()) SetFlight(*item);
}

void TYCHomeJump::SetFlight(TYDraggableObject& item) const {
  RigidBody& body = *item.Physics();
  body.SetGravityScale(gravity);
  body.SetDrag(linearDrag);
}

// Releasing first also drops handlers left over when the list was cleared from outside, which
// would else be added a second time.
void TYCHomeJump::Track(TYDraggableObject& item) {
  Release(item);  // others may have struck it off the list
  items.push_back(item);
  item.OnPointerDown.Add(*this, &TYCHomeJump::HandlePress);
  if (auto person = item.GetComponent<TYECharacterController>()) {
    person->OnBecameVisible.Add(*this, &TYCHomeJump::HandleBecameVisible);
  }
}

void TYCHomeJump::Release(TYDraggableObject& item) {
  std::erase(items, item);
  item.OnPointerDown.Remove(*this, &TYCHomeJump::HandlePress);
  if (auto person = item.GetComponent<TYECharacterController>()) {
    person->OnBecameVisible.Remove(*this, &TYCHomeJump::HandleBecameVisible);
  }
}

void TYCHomeJump::HandlePress(Sender item, Vector2) {
  if (auto toy = item.As<TYDraggableObject>()) Release(*toy);
}

void TYCHomeJump::HandleBecameVisible(Sender person) {
  auto item = person.As<TYECharacterController>()->DraggableObject();
  if (!item) return;
  Release(*item);
  // Only a toy that is neither moving nor in a socket, and is over the mat, is let fall; its bump
  // then lists it again.
  if (!placement || item->IsMoving() || item->HaveASocketParent()) return;
  if (std::abs(item->WorldPositionX() - placement->WorldPositionX()) > placementLength / 2) return;
  item->Physics()->SetKinematic(false);
  SetFlight(*item);
}

void TYCHomeJump::Show(const Ref<Sprite>& sprite) {
  auto picture = spriteRenderer.GetTarget<SpriteRenderer>();
  if (picture && defaultSprite && newSprite) picture->sprite = sprite;
}

}
