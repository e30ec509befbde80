/*
 * Reports what players do in the police rooms. Each class resolves its reference to one object
 * there and listens to one of its events, which sends the report. Only the siren looks at what
 * happened first and adds a parameter; the others pass the event straight on.
 */
#include "locations/police/reports.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "locations/police/car_jack.h"
#include "locations/police/cell.h"
#include "locations/police/lift_down.h"
#include "locations/police/manhole.h"
#include "locations/police/printer.h"

namespace Tillory::FB {

void FB_RoomsPoliceCarSiren::Subscribe() {
  Hear(Resolve(sirenSocketReference, sirenSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsPoliceCarSiren::HandleSirenSocketOnReceivedObject);
}

// The name must match in full, so a siren with anything added to its name isn't reported. Nor is
// one that was already on the car at the start, since its receipt makes no sound.
void FB_RoomsPoliceCarSiren::HandleSirenSocketOnReceivedObject(Core::Sender, Core::TYDraggableObject& siren) {
  const std::string& name = siren.object.name;
  bool isSiren = name == "smallSiren" || name == "bigSiren" || name == "doubleSiren";
  if (!sirenSocket || !sirenSocket->IsPlayingSoundThisReceive() || !isSiren) return;
  // Has to be set before sending, as the report carries it.
  parameterValue = name;
  SendEvent();
}

void FB_RoomsPoliceCarousel::Subscribe() {
  Hear(Resolve(clickableReference, clickable), &Core::TYClickableObject::OnPointerDown,
       &FB_RoomsPoliceCarousel::SendEvent);
}

void FB_RoomsPolicePhoto::Subscribe() {
  Hear(Resolve(photoSocketReference, photoSocket), &Core::TYSocket::OnReceivedObject, &FB_RoomsPolicePhoto::SendEvent);
}

// Counts presses of the button, not sheets that come out.
void FB_RoomsPolicePrinter::Subscribe() {
  Hear(Resolve(policePrinterReference, policePrinter), &Custom::Police::TYCPolicePrinter::OnPrintItem,
       &FB_RoomsPolicePrinter::SendEvent);
}

void FB_RoomsRobotCloset::Subscribe() {
  Hear(Resolve(robotClosetReference, robotCloset), &Custom::Police::TYCPoliceLiftDown::OnRobotRevealed,
       &FB_RoomsRobotCloset::SendEvent);
}

void FB_RoomsCarJack::Subscribe() {
  Hear(Resolve(carJackReference, carJack), &Custom::Police::TYCCarJack::OnCarJackSet, &FB_RoomsCarJack::SendEvent);
}

void FB_RoomsDogsExercise::Subscribe() {
  Hear(Resolve(exerciseSocketReference, exerciseSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsDogsExercise::SendEvent);
}

void FB_RoomsEscapeRoute::Subscribe() {
  Hear(Resolve(policeBricksReference, policeBricks), &Custom::Police::TYCPoliceBricks::OnEscapeRouteRevealed,
       &FB_RoomsEscapeRoute::SendEvent);
}

// The event comes at the end of Open, 1.9 seconds after the lever. A manhole that is open from the
// start goes through Stand instead and sends nothing.
void FB_RoomsHiddenLever::Subscribe() {
  Hear(Resolve(hiddenLeverReference, hiddenLever), &Custom::Police::TYCPoliceManHole::OnLadderActivated,
       &FB_RoomsHiddenLever::SendEvent);
}

}
