/*
 * Works a scanner's bed arrows, its screen and a lock on its bed. The arrows and the lock read the
 * isOn flag of state machines on other objects, while the screen reacts to its socket being
 * emptied.
 */
#include "locations/hospital/scanner.h"

#include "core/optional_parts.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"

namespace Tillory::Custom::Hospital {

static Ref<StateMachine> MachineOf(const RSceneObject& thing) {
  return thing.IsAssigned() ? thing.Target()->GetComponent<StateMachine>() : nullptr;
}

// ---- The arrows

void TYCHospitalMRI::OnStarted() {
  fsm = MachineOf(rbed);
  fsm2 = MachineOf(rbutton);
  ListenToArrows();
  for (auto& arrow : {leftBut, rightBut}) arrow->SetCollider(fsm2 && fsm2->GetBool("isOn"));
}

void TYCHospitalMRI::Drive(int way) {
  // Zero and negative ways both send isFalse. The flag is read again at each call, not only at the
  // start.
  if (fsm && fsm2 && fsm2->GetBool("isOn")) fsm->Send(way > 0 ? "isTrue" : "isFalse");
}

// ---- The screen

void TYCHospitalMRITest::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  if (!socket->FirstToy()) SetImage(false);
  socket->OnRemovedObject.Add(*this, &TYCHospitalMRITest::HandleRemove);
}

static void HideAllBelow(Transform& parent) {
  for (Transform* child : parent.Children()) {
    HideAllBelow(*child);
    // Children are hidden at every depth, but the parent itself keeps its state.
    child->object.SetActive(false);
  }
}

void TYCHospitalMRITest::SetImage(bool enable) {
  if (image.IsAssigned() && !enable) HideAllBelow(image.Target()->transform);
  ShowThing(imageOn, enable);
  ShowThing(imageOff, !enable);
}

// ---- The lock

void TYCMRIBedUnlock::OnStarted() {
  _fsm = MachineOf(fsm);
  socket = GetComponent<TYSocket>();
}

void TYCMRIBedUnlock::OnFrame() {
  const bool isOn = _fsm && socket && _fsm->GetBool("isOn") && socket->Count() > 0;
  // Reach is set only when the state changes; the assignment inside the call stores the new state,
  // and a locked bed is out of reach.
  if (isOn != isLocked) SetWithinReach(object, !(isLocked = isOn));
}

}
