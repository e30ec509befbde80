/*
 * Fits a washing machine onto the shared door machine, and adds its detergent tray and soap
 * holder. The button calls Begin; Show then switches drum, lights and button together, Work sets
 * the length of the wash and Finish rings. The tray merely swaps two pictures as something hovers,
 * and the holder sorts toys by name.
 */
#include "locations/apartment/laundry.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentWashingMachine::OnStarted() {
  FillFromCildren(washingAnim);
  FillFromCildren(doorAnim);
  FillFromCildren(clickable);
  if (!Needs(washingAnim, "the drum's frames") || !Needs(doorAnim, "a door") || !Needs(clickable, "a button") ||
      !Needs(NumOfChilds() >= 6, "its lights"))
    return;
  lightOn = transform.Children()[4]->object;
  lightOff = transform.Children()[5]->object;
  clickable->OnPointerDown.Add(*this, &TYCApartmentWashingMachine::Clickable_OnPointerDown);
  // The clothes' socket comes on when the door reaches its last frame and goes off when it is back
  // in its first, so clothes don't show through a shut door.
  doorAnim->onEndAnimReached.Add(*this, &TYCApartmentWashingMachine::ShowDrum);
  doorAnim->onStartAnimReached.Add(*this, &TYCApartmentWashingMachine::HideDrum);
  // Has to come last: Show, Door and IsOpen use the parts found above without checking them.
  DoorMachine::OnStarted();
}

void TYCApartmentWashingMachine::Show(int step) {
  bool isWashing = step != idle;
  washingAnim->SetActive(isWashing);
  lightOn->SetActive(isWashing);
  lightOff->SetActive(!isWashing);
  // No second wash can be started from the button while one runs.
  clickable->SetEnabled(!isWashing);
  if (isWashing) return washingAnim->PlayTheAnimation();
  washingAnim->StopAnimation();
  // Rewinds the drum for the next wash.
  washingAnim->index = 0;
}

Routine TYCApartmentWashingMachine::Work() { co_await Seconds(4.8f); }

void TYCApartmentWashingMachine::Finish() { PlaySound(dingSound, {.volume = 1, .is3D = true, .target = transform}); }

void TYCApartmentWashingMachineTray::OnStarted() {
  auto detergentHover = GetComponentBelow<TYHovering>();
  if (!Needs(detergentHover, "a hover region") || !Needs(NumOfChilds() >= 3, "its two pictures")) return;
  trayClosed = transform.Children()[1]->object;
  trayOpened = transform.Children()[2]->object;
  detergentHover->OnDraggableHoldHover.Add(*this, &TYCApartmentWashingMachineTray::OpenTray);
  detergentHover->OnDraggableLeaveRegion.Add(*this, &TYCApartmentWashingMachineTray::CloseTray);
  // Whichever picture was active before, the tray starts shut.
  CloseTray();
}

void TYCApartmentWashingMachineTray::Show(bool isOpen) {
  trayClosed->SetActive(!isOpen);
  trayOpened->SetActive(isOpen);
}

void TYCApartmentSoapHolder::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  if (toy.object.name.find("Soap") != std::string::npos) return;
  TYCDebugLogDisplayer::OwnPrinter(toy.object.name);
  socket.Discard(toy);
}

}
