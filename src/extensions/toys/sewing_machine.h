#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket_tag.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Sews stuffing, thread and a fabric into that fabric's doll. The fabric is used up; the other two come back.
class TYESewingMachine : public Behaviour {
 public:
  Ref<AudioClip> sewingMachine;
  Ref<TYEInstantiateParticleSystem> delayPuff, smokePuff;
  Ref<TYSocket> stufflingSocket, stringSocket;
  Ref<TYSocket> fabricSocket;  // with a second place, for the doll

 private:
  struct Job {
    Ref<TYDraggableObject> thread, fabric, stuffing;
    bool operator==(const Job&) const = default;
    bool IsWhole() const { return thread && fabric && stuffing; }
    void SetTouchable(bool isTouchable) const;
  };

  Routine OnStarted();
  void OnDisabled();
  void HandleReceived(Sender sender, TYDraggableObject& toy);
  Job FindJob() const;
  Routine Receiving();
  void Sew(const Job& job);

  Job running;
  bool isBusy = false;
  OwnSound ac{*this, sewingMachine};
};

// On a fabric: the doll that it becomes, hidden below it until then.
class TYESewingDoll : public TYBehaviour {
 public:
  Ref<TYDraggableObject> doll;
  TYSocketTag temp;  // how the doll sits in the fabric's socket

  void SpawnDoll();

 private:
  void OnEnabled();
  void OnDestroyed();
};

}
