#include "locations/mall/stores/popcorn_machine.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "locations/mall/stores/machine_parts.h"

namespace Tillory::Custom {

void TYCStoresSimplePopcornMachine::OnStarted() {
  if (auto socket = popcornSocket.GetTarget<TYSocket>()) {
    socket->OnReceivedObject.Add(*this, &TYCStoresSimplePopcornMachine::HandleReceived);
    socket->OnRemovedObject.Add(*this, &TYCStoresSimplePopcornMachine::HandleRemoved);
  }
  if (popcornButton) popcornButton->OnPointerDown.Add(*this, &TYCStoresSimplePopcornMachine::HandlePopcornButton);
  if (popcornInst) popcornParticleSystem = popcornInst->ParticleSystem();
}

// Inside, the box's pictures are sorted among those of the machine.
void TYCStoresSimplePopcornMachine::HandleReceived(Sender, TYDraggableObject& box) {
  box.SortingGroup().SetEnabled(false);
}

void TYCStoresSimplePopcornMachine::HandleRemoved(Sender, TYDraggableObject& box) {
  box.SortingGroup().SetEnabled(true);
}

void TYCStoresSimplePopcornMachine::HandlePopcornButton() {
  auto socket = popcornSocket.GetTarget<TYSocket>();
  auto box = socket && socket->FirstToy() ? socket->GetComponentBelow<Extensions::TYEPopcornBox>() : nullptr;
  if (isPlaying || !box || box->currLevel != 0) return;
  isPlaying = true;
  popcornBox = box;
  box->selectedPopcorn = static_cast<Extensions::TYEPopcornBox::whatPopCornIsSelected>(selectedPopcornColor);
  if (box->popcorn) box->popcorn->sprite = popcornSprite;
  LetFingersTake(*box, false);
  ShowOnOrOff(true, machineOn, machineOff);
  CallLater("Reset", 5);
  Fill();
  if (popcornParticleSystem) popcornParticleSystem->Play();
  OnPopcornGenerated();
  PlaySound(loopSound, {.volume = 1, .is3D = true, .target = transform});
}

void TYCStoresSimplePopcornMachine::Fill() {
  if (!popcornBox) return;
  auto socket = popcornSocket.GetTarget<TYSocket>();
  if (!socket || !popcornBox->transform.IsBelow(socket->transform)) return ReleaseBox();
  popcornBox->popcornState(popcornBox->currLevel + 1);
  popcornBox->currLevel < 5 ? CallLater("Fill", 1) : ReleaseBox();
}

void TYCStoresSimplePopcornMachine::ReleaseBox() {
  LetFingersTake(*popcornBox, true);
  if (popcornBox->currLevel == 0) return;
  using enum whatPopCornIsSelected;
  auto word = selectedPopcornColor == blue ? "Blue" : selectedPopcornColor == red ? "Red" : "Yellow";
  for (auto& part : popcornBox->GetComponentsBelow<BoxCollider>()) {
    if (part->object.name.find(word) != std::string::npos) part->SetEnabled(true);
  }
}

void TYCStoresSimplePopcornMachine::Reset() {
  isPlaying = false;
  ShowOnOrOff(false, machineOn, machineOff);
  if (auto physics = popcornBox ? popcornBox->GetComponent<TYPhysics>() : nullptr) physics->SetEnabled(true);
  popcornBox = nullptr;
}

// The box keeps what it has by now, and that can be taken out.
void TYCStoresSimplePopcornMachine::OnBeforeSave() {
  CancelCalls();
  if (popcornBox) ReleaseBox();
  if (popcornParticleSystem) popcornParticleSystem->Stop();
  Reset();
}

}
