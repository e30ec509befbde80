#pragma once
#include "engine/machines/state_machine.h"

namespace Tillory {

// Small parts that stand beside a machine and send it what their object hears, as events: "OnTriggerBegan". They are
// parts of their own so that only machines that ask for it hear of every frame and every contact.
class StateMachineProxy : public Behaviour {
 public:
  [[not_saved]] std::vector<Ref<StateMachine>> TargetFSMs;  // none: all machines of the object

  static void Forward(const Component& proxy, const std::vector<Ref<StateMachine>>& machines, std::string_view event);

 protected:
  StateMachineProxy() = default;
  void Forward(std::string_view event) const { Forward(*this, TargetFSMs, event); }
};

class StateMachineCollisionStart2D : public StateMachineProxy {
  void OnContactBegan() { Forward("OnContactBegan"); }
};
class StateMachineCollisionHold2D : public StateMachineProxy {
  void OnContactPersists() { Forward("OnContactPersists"); }
};
class StateMachineCollisionEnd2D : public StateMachineProxy {
  void OnContactEnded() { Forward("OnContactEnded"); }
};
class StateMachineTriggerStart2D : public StateMachineProxy {
  void OnTriggerBegan() { Forward("OnTriggerBegan"); }
};
class StateMachineTriggerHold2D : public StateMachineProxy {
  void OnTriggerPersists() { Forward("OnTriggerPersists"); }
};
class StateMachineTriggerEnd2D : public StateMachineProxy {
  void OnTriggerEnded() { Forward("OnTriggerEnded"); }
};
class StateMachinePhysicsStep : public StateMachineProxy {
  void OnPhysicsStep() { Forward("OnPhysicsStep"); }
};

// These send when somebody calls them by the name of their event.
class StateMachineJointBreak2D : public StateMachineProxy {
  void OnJointBroken() { Forward("OnJointBroken"); }
};
class StateMachineParticleCollision : public StateMachineProxy {
  void OnParticleHit() { Forward("OnParticleHit"); }
};
class StateMachineControllerHit : public StateMachineProxy {
  void OnControllerHit() { Forward("OnControllerHit"); }
};

// The only one whose machines are saved.
class StateMachineLateFrame : public Behaviour {
 public:
  std::vector<Ref<StateMachine>> TargetFSMs;

 private:
  void OnLateFrame() { StateMachineProxy::Forward(*this, TargetFSMs, "OnLateFrame"); }
};

}
