/*
 * Sticks a toy to the hover region where it is let go, and frees it again. Attach checks the
 * region, drops what else is stuck there, makes the toy the region's child and calls OnAttach;
 * Detach gives the colliders back and calls OnDetach. The flag attached joins the two, so that
 * each hold is reported as ended just once.
 */
#include "extensions/behaviours/sockets/hover_up_attach.h"

#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEOnHoverUpAttach::OnCreated() {
  TYInteractive::OnCreated();
  if (!Draggable()) return;
  Draggable()->OnDestroyEvent.Add(*this, &TYEOnHoverUpAttach::HandleTakenAway);
  Draggable()->OnBeforeSocketReceieve.Add(*this, &TYEOnHoverUpAttach::HandleTakenAway);
}

void TYEOnHoverUpAttach::OnStarted() {
  if (mouthBoxCollider) mouthBoxCollider->SetEnabled(false);  // people open their mouths when they come into play
  if (GetComponent<RigidBody>()) return;
  TYCDebugLogDisplayer::OwnPrinter(object.name, " OnHoverUpAttach has no RigidBody2D");
  SetEnabled(false);
}

void TYEOnHoverUpAttach::OnOverHoverUp(TYDraggableObject&, TYHovering& hovering) { Attach(hovering); }

void TYEOnHoverUpAttach::Attach(TYHovering& region) {
  if (hoverTags.empty()) return TYCDebugLogDisplayer::OwnPrinter("[TYEOnHoverUpAttach]No hover tags defined!");
  auto toy = Draggable();
  auto collider = region.GetComponent<Collider>();
  // A region whose collider is off takes nothing. A toy with setParentBoxCollider keeps later ones
  // away by this until it detaches.
  if (!toy || !std::ranges::count(hoverTags, region.hoverTag) || !collider || !collider->IsEnabled()) return;

  auto character = region.GetComponentAbove<TYECharacterController>();
  if (character || region.GetComponentAbove<IPet>()) {
    for (auto& other : region.GetComponentsBelow<TYEOnHoverUpAttach>()) {
      if (other != *this && other->transform.Parent() == region.transform) other->DetachAndDrop();
    }
  }
  if (character && character->charState() == CharState::Sleeping) return;

  // This must come before mouthBoxCollider is set below: Detach switches the former region's
  // collider on through that reference, which would otherwise be overwritten.
  HandleTakenAway();  // from another mouth
  toy->Physics()->SetKinematic(true);
  toy->SetCurrentPlacementParent(nullptr);
  TYUtilities::SetParent(*this, region);
  transform.SetLocalPosition({offset, z});
  if (setParentBoxCollider) mouthBoxCollider = region.GetComponent<BoxCollider>();
  if (mouthBoxCollider) mouthBoxCollider->SetEnabled(false);
  if (auto foot = toy->Physics()->SupportCollider()) foot->SetEnabled(false);
  toy->StopFalling();
  PlaySound(clip, {.volume = 1, .is3D = true, .target = transform});
  attached = true;
  OnAttach(*this, region);
}

// A toy that isn't stuck passes through Detach as well: its foot is switched on and its rotation
// set, but OnDetach isn't called.
void TYEOnHoverUpAttach::OnPointerDown(Sender, Vector2) { Detach(); }

void TYEOnHoverUpAttach::OnAir(TYDraggableObject& toy) {
  if (attached) OnPointerDown(toy, WorldPosition());
}

void TYEOnHoverUpAttach::HandleTakenAway() {
  if (attached) Detach();
}

void TYEOnHoverUpAttach::DetachAndDrop() {
  // Detaching comes first, so that the foot is on again when the fall begins.
  Detach();
  if (Draggable()) Draggable()->BeginDrop();
}

void TYEOnHoverUpAttach::Detach() {
  auto toy = Draggable();
  if (!toy) return;
  // Emptying the reference keeps a second Detach from switching on a collider that another toy may
  // have switched off since.
  auto mouth = std::exchange(mouthBoxCollider, nullptr);
  if (mouth) mouth->SetEnabled(true);
  SetLocalRotation(mouth ? toy->defaultRotation : 0);
  if (auto foot = toy->Physics()->SupportCollider()) foot->SetEnabled(true);
  if (std::exchange(attached, false)) OnDetach(*this);
}

}
