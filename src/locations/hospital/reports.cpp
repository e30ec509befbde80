/*
 * Reports what players do with the hospital's equipment. Each class finds its objects in Subscribe
 * and attaches itself to their touch, drag or socket events. When one fires, the class checks the
 * state of the equipment at that moment, such as who lies in a socket or whether a machine is on,
 * and calls SendEvent only if it fits. Apart from the instruments, which remember what was held to
 * somebody, the handlers keep nothing between events.
 */
#include "locations/hospital/reports.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"
#include "extensions/characters/character_controller.h"
#include "locations/hospital/balloon_tank.h"
#include "locations/hospital/light_box.h"
#include "locations/hospital/maternity.h"
#include "locations/hospital/xray.h"

namespace Tillory::FB {

void FB_RoomsXRayMachine::Subscribe() {
  Resolve(xrayMachineReference, xrayMachine);
  Resolve(xrayBedSocketReference, xrayBedSocket);
  if (xrayMachine) HearDrags(clickable = Fetch<Core::TYClickableObject>(xrayMachine->rhead));
}

// The condition sits in the override itself, so a call through the base class passes it too. With
// nobody in the bed socket nothing is sent.
void FB_RoomsXRayMachine::SendEvent() {
  if (xrayBedSocket && xrayBedSocket->FirstToy()) FB_RoomsEventBase::SendEvent();
}

void FB_RoomsXRayReading::Subscribe() {
  if (!Resolve(xrayDisplayReference, xrayDisplay)) return;
  clickable = xrayDisplay->GetComponentBelow<Core::TYClickableObject>();
  socket = xrayDisplay->GetComponentBelow<Core::TYSocket>();
  Hear(clickable, &Core::TYClickableObject::OnPointerUp, &FB_RoomsXRayReading::HandleOnPointerUp);
}

void FB_RoomsXRayReading::HandleOnPointerUp() {
  // Only a release that finds the display still off counts, so the tap that switches it off is not
  // reported.
  if (xrayDisplay && !xrayDisplay->isOn && socket && socket->FirstToy()) SendEvent();
}

void FB_RoomsBirthCurtain::Subscribe() {
  if (!Resolve(birthCurtainReference, birthCurtain)) return;
  womanSocket = Fetch<Core::TYSocket>(birthCurtain->RbedSocket);
  babySocket = Fetch<Core::TYSocket>(birthCurtain->RbabySocket);
  Hear(courtainClickable = Fetch<Core::TYClickableObject>(birthCurtainReference), &Core::TYClickableObject::OnPointerUp,
       &FB_RoomsBirthCurtain::HandleCourtainOnPointerUp);
}

// A birth needs a first toy in the woman's socket, with a character controller and a pregnant
// outfit, and a baby socket with a count of zero.
void FB_RoomsBirthCurtain::HandleCourtainOnPointerUp() {
  // A baby that is out of sight still lies there.
  if (!womanSocket || !babySocket || babySocket->Count() > 0 || !womanSocket->FirstToy()) return;
  auto woman = womanSocket->FirstToy()->GetComponent<Extensions::TYECharacterController>();
  if (woman && IsWomanPregnant(*woman)) SendEvent();
}

bool FB_RoomsBirthCurtain::IsWomanPregnant(const Extensions::TYECharacterController& woman) {
  // The flag belongs to the outfit's state machine, not to the woman, so a woman without an
  // outfit, or whose outfit has no machine, is not pregnant here.
  auto outfit = woman.socketData.outfit ? woman.socketData.outfit->GetComponentBelow<StateMachine>() : nullptr;
  return outfit && outfit->GetBool("preg");
}

void FB_RoomsCastBowl::Subscribe() {
  if (!Resolve(fsmReference, fsm)) return;
  legClickable = fsm->GetObject<Core::TYClickableObject>("legclick");
  armClickable = fsm->GetObject<Core::TYClickableObject>("armclick");
  // Leg and arm share one handler, so the report does not tell which of the two was tapped.
  for (auto& clickable : {legClickable, armClickable})
    Hear(clickable, &Core::TYClickableObject::OnPointerUp, &FB_RoomsCastBowl::HandleOnPointerUp);
}

void FB_RoomsCastBowl::HandleOnPointerUp() {
  // Both flags must be set at the release; dust without water, or water without dust, sends
  // nothing.
  if (HasDust() && HasWater()) SendEvent();
}

bool FB_RoomsCastBowl::HasWater() const { return fsm && fsm->GetBool("hasWater"); }

bool FB_RoomsCastBowl::HasDust() const { return fsm && fsm->GetBool("hasDust"); }

void FB_RoomsHeliumTank::Subscribe() {
  if (Resolve(heliumTankReference, heliumTank)) clickable = heliumTank->GetComponentBelow<Core::TYClickableObject>();
  Hear(clickable, &Core::TYClickableObject::OnPointerDown, &FB_RoomsHeliumTank::HandleOnPointerDown);
}

void FB_RoomsHeliumTank::HandleOnPointerDown() {
  // The target alone is not enough: a draggable must be found on or below it when the press
  // begins.
  if (heliumTank && heliumTank->target && heliumTank->target->GetComponentBelow<Core::TYDraggableObject>()) SendEvent();
}

void FB_RoomsIncubator::Subscribe() {
  Resolve(socketReference, socket);
  if (Resolve(clickableReference, clickable)) fsm = clickable->GetComponent<StateMachine>();
  Hear(clickable, &Core::TYClickableObject::OnPointerUp, &FB_RoomsIncubator::HandleOnpointerUp);
}

void FB_RoomsIncubator::HandleOnpointerUp() {
  if (socket && socket->FirstToy() && IsOn()) SendEvent();
}

bool FB_RoomsIncubator::IsOn() const {
  // The state is read from the lamp object's activity, not from a flag; without a machine or a
  // lamp it counts as off.
  auto lamp = fsm ? fsm->GetSceneObject("R_on") : nullptr;
  return lamp && lamp->IsActive();
}

void FB_RoomsMRI::Subscribe() {
  Resolve(mriBedSocketReference, mriBedSocket);
  if (Resolve(mriButtonReference, mriButton)) fsm = mriButton->GetComponent<StateMachine>();
  Hear(mriButton, &Core::TYClickableObject::OnPointerUp, &FB_RoomsMRI::HandleMriButtonOnPointerUp);
}

void FB_RoomsMRI::HandleMriButtonOnPointerUp() {
  // Here the scanner must still be off, unlike the incubator, whose lamp must be on.
  if (mriBedSocket && mriBedSocket->FirstToy() && !IsOn()) SendEvent();
}

bool FB_RoomsMRI::IsOn() const { return fsm && fsm->GetBool("isOn"); }

// Entering a fitting socket notes the instrument and letting it go reports it, so each of the
// three needs both events.
void FB_RoomsInstruments::Subscribe() {
  Hear(Resolve(draggableOneReference, draggableOne), &Core::TYDraggableObject::OnOverSocketEnter,
       &FB_RoomsInstruments::HandleOnOverSocketEnter);
  Hear(draggableOne, &Core::TYDraggableObject::OnPointerUp, &FB_RoomsInstruments::HandleOnPointerUp);
  Hear(Resolve(draggableTwoReference, draggableTwo), &Core::TYDraggableObject::OnOverSocketEnter,
       &FB_RoomsInstruments::HandleOnOverSocketEnter);
  Hear(draggableTwo, &Core::TYDraggableObject::OnPointerUp, &FB_RoomsInstruments::HandleOnPointerUp);
  Hear(Resolve(draggableThreeReference, draggableThree), &Core::TYDraggableObject::OnOverSocketEnter,
       &FB_RoomsInstruments::HandleOnOverSocketEnter);
  Hear(draggableThree, &Core::TYDraggableObject::OnPointerUp, &FB_RoomsInstruments::HandleOnPointerUp);
}

void FB_RoomsInstruments::HandleOnOverSocketEnter(Core::TYDraggableObject& instrument, Core::TYSocket& socket) {
  const std::string& tag = socket.socketTag.name;
  // The outfit tag counts for all three instruments, the hat tag for the second alone. As a set,
  // held keeps one entry however many sockets are entered in a drag.
  if (tag == "Default\\CharOutfit" || (tag == "Default\\CharHat" && draggableTwo == instrument))
    held.insert(instrument.InstanceId());
}

void FB_RoomsInstruments::HandleOnPointerUp(Core::TYDraggableObject& instrument, Vector2) {
  // Erasing both tests and clears the note: a drag over three outfits sends one event at the
  // release, and the next release sends none unless a socket was entered again. Leaving the socket
  // before letting go does not clear it.
  if (held.erase(instrument.InstanceId()) > 0) SendEvent();
}

void FB_RoomsOxygenMask::Subscribe() {
  Hear(Resolve(oxygenMaskReference, oxygenMask), &Core::TYDraggableObject::OnBeforeSocketReceieve,
       &FB_RoomsOxygenMask::HandleOxygenMaskOnBeforeSocketReceieve);
}

void FB_RoomsOxygenMask::HandleOxygenMaskOnBeforeSocketReceieve(Core::Sender, Core::TYSocket& socket) {
  // Only a socket with this one tag counts; the mask's being received by any other sends nothing.
  if (socket.socketTag.name == "Unique\\Unique8") SendEvent();
}

}
