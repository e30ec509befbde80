#include "locations/hospital/scanner.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "engine/time/clock.h"

namespace Tillory::Custom::Hospital {

static Ref<StateMachine> MachineOf(const RSceneObject& thing) {
  return thing.IsAssigned() ? thing.Target()->GetComponent<StateMachine>() : nullptr;
}

// ---- The arrows

void TYCHospitalMRI::OnStarted() {
  fsm = MachineOf(rbed);
  fsm2 = MachineOf(rbutton);
  leftBut->OnPointerDown.Add(*this, &TYCHospitalMRI::HandleLeftDown);
  rightBut->OnPointerDown.Add(*this, &TYCHospitalMRI::HandleRightDown);
  for (auto& arrow : {leftBut, rightBut}) {
    arrow->OnPointerUp.Add(*this, &TYCHospitalMRI::HandleUp);
    arrow->SetCollider(fsm2 && fsm2->GetBool("isOn"));
  }
}

void TYCHospitalMRI::SetOff(const char* event) {
  way = event;
  isHeld = true;
  heldSeconds = 0;
  stillFrames = 0;
  aud.KeepPlaying();
}

void TYCHospitalMRI::HandleUp() {
  isHeld = false;
  if (heldSeconds > tapSeconds) Stop();
}

void TYCHospitalMRI::OnFrame() {
  if (!way) return;
  if (!fsm || !fsm2 || !fsm2->GetBool("isOn")) return Stop();
  if (isHeld) heldSeconds += Clock::FrameSeconds();
  fsm->Send(way);
  const float place = fsm->transform.LocalPosition().x;
  stillFrames = place == lastPlace ? stillFrames + 1 : 0;
  lastPlace = place;
  if (!isHeld && stillFrames > framesAtEnd) Stop();
}

void TYCHospitalMRI::Stop() {
  way = nullptr;
  aud.Stop();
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
    child->object.SetActive(false);
  }
}

void TYCHospitalMRITest::SetImage(bool enable) {
  if (image.IsAssigned() && !enable) HideAllBelow(image.Target()->transform);
  if (imageOn.IsAssigned()) imageOn.Target()->SetActive(enable);
  if (imageOff.IsAssigned()) imageOff.Target()->SetActive(!enable);
}

// ---- The lock

void TYCMRIBedUnlock::OnStarted() {
  _fsm = MachineOf(fsm);
  socket = GetComponent<TYSocket>();
}

void TYCMRIBedUnlock::OnFrame() {
  const bool isOn = _fsm && socket && _fsm->GetBool("isOn") && socket->Count() > 0;
  if (isOn != isLocked) SetWithinReach(object, !(isLocked = isOn));
}

}
