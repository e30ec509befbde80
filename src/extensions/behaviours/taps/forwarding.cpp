/*
 * Passes one object's touch and socket events on to another, and lets presses and doors act on
 * physics. Each forwarding handler resolves its receiver through GetSimulationTarget at the moment
 * of the event, then calls the matching static Simulate function with that receiver, this object
 * and the event's data. TYEForceClick applies one impulse per press to a body it looks up on first
 * use. TYEOnDoorOpens waits for its door, subscribes to it, and from then on both of its handlers
 * end in SwitchBox.
 */
#include "extensions/behaviours/taps/forwarding.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/household/door.h"

namespace Tillory::Extensions {

void TYEForwardDraggableEvents::OnStarted() {
  // The socket is searched for only once, and only if no target is set at the start. A target that
  // is cleared later therefore leaves no socket to fall back on.
  if (!simulationTarget) socket = GetComponentBelow<TYSocket>();
}

// An explicit target wins over the socket. The socket's first child is read anew on each call, so
// when its content is exchanged the next event reaches the new one. The result is null when there
// is neither a target nor a socket.
Ref<TYDraggableObject> TYEForwardDraggableEvents::GetSimulationTarget() const {
  if (simulationTarget) return simulationTarget;
  return socket ? socket->FirstChild() : nullptr;
}

void TYEForwardDraggableEvents::OnPointerDown(Sender, Vector2 position) {
  TYDraggableObject::SimulateOnPointerDown(GetSimulationTarget(), *this, position);
}
void TYEForwardDraggableEvents::OnPointerHold(Sender, Vector2 position) {
  TYDraggableObject::SimulateOnPointerHold(GetSimulationTarget(), *this, position);
}
void TYEForwardDraggableEvents::OnPointerDrag(Sender, Vector2 position) {
  TYDraggableObject::SimulateOnPointerDrag(GetSimulationTarget(), *this, position);
}
void TYEForwardDraggableEvents::OnPointerUp(Sender, Vector2 position) {
  TYDraggableObject::SimulateOnPointerUp(GetSimulationTarget(), *this, position);
}
void TYEForwardDraggableEvents::OnTapped(TYDraggableObject&) {
  // A tap comes without a position, unlike the pointer events, so it is taken from TapPosition.
  TYDraggableObject::SimulateOnTapped(GetSimulationTarget(), *this, TapPosition());
}
void TYEForwardDraggableEvents::OnOverSocketEnter(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketEnter(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverSocketHold(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketHold(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverSocketDrag(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketDrag(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverSocketExit(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketExit(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverSocketUp(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketUp(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverSocketRecieve(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnOverSocketRecieve(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnRemovedFromSocket(TYDraggableObject&, TYSocket& other) {
  TYDraggableObject::SimulateOnRemovedFromSocket(GetSimulationTarget(), *this, other);
}
void TYEForwardDraggableEvents::OnOverHoverEnter(TYDraggableObject&, TYHovering& hovering) {
  TYDraggableObject::SimulateOnOverHoverEnter(GetSimulationTarget(), *this, hovering);
}
void TYEForwardDraggableEvents::OnOverHoverHold(TYDraggableObject&, TYHovering& hovering) {
  TYDraggableObject::SimulateOnOverHoverHold(GetSimulationTarget(), *this, hovering);
}
void TYEForwardDraggableEvents::OnOverHoverDrag(TYDraggableObject&, TYHovering& hovering) {
  TYDraggableObject::SimulateOnOverHoverDrag(GetSimulationTarget(), *this, hovering);
}
void TYEForwardDraggableEvents::OnOverHoverExit(TYDraggableObject&, TYHovering& hovering) {
  TYDraggableObject::SimulateOnOverHoverExit(GetSimulationTarget(), *this, hovering);
}
void TYEForwardDraggableEvents::OnOverHoverUp(TYDraggableObject&, TYHovering& hovering) {
  TYDraggableObject::SimulateOnOverHoverUp(GetSimulationTarget(), *this, hovering);
}
void TYEForwardDraggableEvents::OnAir(TYDraggableObject&) {
  TYDraggableObject::SimulateOnAir(GetSimulationTarget(), *this);
}
void TYEForwardDraggableEvents::OnGroundDroped(TYDraggableObject&, const Contact& contact) {
  TYDraggableObject::SimulateOnGroundDroped(GetSimulationTarget(), *this, contact);
}
void TYEForwardDraggableEvents::OnGroundPlaced(TYDraggableObject&, Collider& ground) {
  TYDraggableObject::SimulateOnGroundPlaced(GetSimulationTarget(), *this, ground);
}

Ref<RigidBody> TYEForceClick::Rigid() {
  // The body is kept once found. While there is none, each call searches again and reports again.
  if (!_rigid && !Fill(_rigid))
    TYCDebugLogDisplayer::OwnPrinterError("TYEForceClick: ", object.name, " has no RigidBody");
  return _rigid;
}

void TYEForceClick::OnPointerDown(Sender, Vector2) {
  auto body = Rigid();
  if (!body) return;
  // Just one of the two is applied: with addTorque set, force is ignored.
  addTorque ? body->AddTorque(torque, ForceMode::Impulse) : body->AddForce(force, ForceMode::Impulse);
}

Routine TYEOnDoorOpens::OnStarted() {
  while (!door.IsAssigned()) co_await NextFrame();
  // Nothing is subscribed before the door is assigned, so an opening before that leaves the box as
  // it was. A target that is no TYEDoor ends the routine here.
  auto currDoor = door.GetTarget<TYEDoor>();
  if (!Needs(currDoor, "a TYEDoor")) co_return;
  currDoor->onOpening.Add(*this, &TYEOnDoorOpens::HandleOpening);
  currDoor->onClosing.Add(*this, &TYEOnDoorOpens::HandleClosing);
}

void TYEOnDoorOpens::SwitchBox(bool isOn) {
  // Looked up at each change and not kept, so a box that was exchanged meanwhile is still found.
  auto box = GetComponent<BoxCollider>();
  if (Needs(box, "a BoxCollider")) box->SetEnabled(isOn);
}

}
