#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/physics/body.h"

namespace Tillory::Extensions {

// Another toy hears all that happens to this one, as if it happened to itself: what lies in a holder still works.
class TYEForwardDraggableEvents : public TYInteractive {
 public:
  Ref<TYDraggableObject> simulationTarget;  // or else what lies first in its socket

  Ref<TYDraggableObject> GetSimulationTarget() const;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnTapped(TYDraggableObject& sender) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverSocketUp(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& other) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& other) override;
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverDrag(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverUp(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnAir(TYDraggableObject& sender) override;
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;
  void OnGroundPlaced(TYDraggableObject& sender, Collider& ground) override;

 private:
  void OnStarted();

  Ref<TYSocket> socket;
};

// Each press gives its body a kick, or a spin.
class TYEForceClick : public TYInteractive {
 public:
  bool addTorque = false;  // in place of the kick
  float torque = 0;
  Vector2 force;

  Ref<RigidBody> Rigid();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Ref<RigidBody> _rigid;
};

// The box on its object is there only while a door is open: the shelf of a cupboard. It begins as content has it.
class TYEOnDoorOpens : public TYBehaviour {
 public:
  RComponent door;  // a TYEDoor

 private:
  Routine OnStarted();
  void HandleOpening() { SwitchBox(true); }
  void HandleClosing() { SwitchBox(false); }
  void SwitchBox(bool isOn);
};

}
