/*
 * When the picker enters a hover region with an accepted tag and its socket holds nothing that
 * counts as a catch, the object two levels above that region is halted, made kinematic and
 * parented into the socket at its origin.
 */
#include "extensions/stacking/object_picker.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"

namespace Tillory::Extensions {

void TYEObjectPicker::OnStarted() {
  TYDraggableObject::OnStarted();
  if (Needs(FillFromCildren(_socket), "its socket")) OnOverHoverEnter.Add(*this, &TYEObjectPicker::onOverHoverEnter);
}

void TYEObjectPicker::onOverHoverEnter(Sender, TYHovering& hover) {
  if (!_socket || !ContainsHoverTag(hover.hoverTag)) return;
  for (Transform* child : _socket->transform.Children()) {
    if (child->object.DoNotSave() != neverSaved) return;  // a sound is no catch
  }
  auto picked = hover.transform.Parent() ? hover.transform.Parent()->Parent() : nullptr;
  // If the picker itself hung below the picked object, parenting that object under the picker's
  // socket would close a loop in the hierarchy.
  if (!picked || transform.IsBelow(*picked)) return;
  auto body = picked->GetComponent<RigidBody>();
  if (!body) return TYCDebugLogDisplayer::OwnPrinter(object.name, " requires a 2D rigid body on ", picked->object.name);

  if (auto toy = picked->GetComponent<TYDraggableObject>()) {
    if (toy->IsMoving()) return;
    if (auto holder = toy->HoldingSocket()) holder->Remove(toy);
    toy->CountHandover();
    toy->StopFalling();
    toy->SetCurrentPlacementParent(nullptr);
    toy->UpdateSorting(1, _socket->SortingLayerID());
  }
  body->SetVelocity({});
  body->SetType(BodyType::Kinematic);
  // The parent comes first, since the local position and scale that follow are measured from it.
  picked->SetParent(&_socket->transform);
  picked->SetLocalPosition({});
  picked->SetLocalScale({1, 1, 1});
  picked->SetRotation({});
}

}
