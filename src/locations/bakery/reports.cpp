/*
 * Reports what happens in the bakery as room events. Each Subscribe turns a stored reference into
 * the live object and listens to one of its events. Some pass that straight on to SendEvent;
 * others go through a handler that first looks at the state of things at that moment. The pizza
 * oven needs two stages, since the event it waits for belongs to the pizza and not to the socket.
 */
#include "locations/bakery/reports.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/food/cup.h"
#include "locations/bakery/cake_machines.h"
#include "locations/bakery/cake_socket.h"
#include "locations/bakery/foldable_bed.h"
#include "locations/bakery/photograph.h"
#include "locations/bakery/pinata.h"
#include "locations/bakery/pizza.h"

namespace Tillory::FB {

// A missing object gives an empty text, so the log lines can be written whatever was found.
static std::string TextOf(const Ref<Object>& thing) { return thing ? Text(*thing) : ""; }

void FB_RoomsPinata::Subscribe() {
  Hear(Resolve(pinataReference, pinata), &Custom::TYCBakeryPinatav2::OnPinataDestroyed, &FB_RoomsPinata::SendEvent);
}

void FB_RoomsPizzaOven::Subscribe() {
  Hear(Resolve(socketReference, socket), &Core::TYSocket::OnReceivedObject, &FB_RoomsPizzaOven::HandleOnReceivedObject);
}

void FB_RoomsPizzaOven::HandleOnReceivedObject(Core::Sender, Core::TYDraggableObject& toy) {
  // Other toys are passed over. Each arrival adds a listener, so the count goes by arrivals and
  // not by pizzas.
  if (auto pizza = toy.GetComponent<Custom::Bakery::TYCCreatePizzaHandler>())
    pizza->OnPizzaCooked.Add(*this, &FB_RoomsPizzaOven::HandlePizzaCooked);
}

void FB_RoomsPizzaOven::HandlePizzaCooked(Custom::Bakery::TYCCreatePizzaHandler& pizza) {
  // The listening ends with the baking: the same board, dough again later, has to be put in once
  // more to count.
  pizza.OnPizzaCooked.Remove(*this, &FB_RoomsPizzaOven::HandlePizzaCooked);
  SendEvent();
}

void FB_RoomsBakeryHeliumTank::Subscribe() {
  // Whatever the socket receives is sent; the toy itself is not looked at.
  Hear(Resolve(heliumTankSocketReference, heliumTankSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsBakeryHeliumTank::SendEvent);
}

void FB_RoomsCakeDeco::Subscribe() {
  Hear(Resolve(cakeSocketReference, cakeSocket), &Custom::TYCBakeryCakeSocket::OnCakeReceive,
       &FB_RoomsCakeDeco::SendEvent);
}

void FB_RoomsCakeMachine::Subscribe() {
  Hear(Resolve(machineReference, machine), &Custom::TYCBakeyCakeMachinev2::OnProductBaked,
       &FB_RoomsCakeMachine::SendEvent);
}

void FB_RoomsDrinksDispenser::Subscribe() {
  // Only resolved, not listened to: the handler reads it at the press, and the press is heard even
  // if there is no socket.
  Resolve(socketReference, socket);
  Hear(Resolve(clickableReference, clickable), &Core::TYClickableObject::OnPointerDown,
       &FB_RoomsDrinksDispenser::HandleOnpointerDown);
}

void FB_RoomsDrinksDispenser::HandleOnpointerDown() {
  // Looked up at each press, as cups come and go. No cup, or one that is filled, sends nothing.
  auto cup = socket ? socket->GetComponentBelow<Extensions::TYECup>() : nullptr;
  if (cup && !cup->IsFilled()) SendEvent();
}

void FB_RoomsFoodLift::Subscribe() {
  Resolve(socketReference, socket);
  Hear(Resolve(clickableReference, clickable), &Core::TYClickableObject::OnPointerDown,
       &FB_RoomsFoodLift::HandleOnpointerDown);
}

void FB_RoomsFoodLift::HandleOnAfterLoad() {
  // The base goes first, so that the line shows the fields as they are after its work.
  FB_RoomsEventBase::HandleOnAfterLoad();
  TYCDebugLogDisplayer::OwnPrinter("LIFT ON AFTER LOAD: clickable: ", TextOf(clickable), " / socket: ", TextOf(socket),
                                   " / clickableReference: ", clickableReference.ID(),
                                   " / clickableReferenceTarget: ", TextOf(clickableReference.Target()));
}

void FB_RoomsFoodLift::HandleOnpointerDown() {
  TYCDebugLogDisplayer::OwnPrinter("socket!!!!!!!: ", TextOf(socket), "/ clickable: ", TextOf(clickable));
  // The line above is logged for each press, but an empty lift sends nothing.
  if (socket && !socket->Toys().empty()) SendEvent();
}

void FB_RoomsOwnersBed::Subscribe() {
  Resolve(bedReference, bed);
  // The bed's own reference serves twice: the clickable is fetched from the same object.
  Hear(clickable = Fetch<Core::TYClickableObject>(bedReference), &Core::TYClickableObject::OnPointerDown,
       &FB_RoomsOwnersBed::HandleOnPointerDown);
}

void FB_RoomsOwnersBed::HandleOnPointerDown() {
  // A press on a bed that is already open is not sent.
  if (bed && !bed->isOpen) SendEvent();
}

void FB_RoomsPhoto::Subscribe() {
  Hear(Resolve(photographerReference, photographer), &Custom::TYCBakeryPhotograph::OnPhotoTaken,
       &FB_RoomsPhoto::SendEvent);
}

}
