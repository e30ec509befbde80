/*
 * Reports what players do in the spa's rooms. Each class finds its objects in Subscribe and
 * listens to one or two of their events; a handler, where there is one, lets through only what
 * counts and then calls SendEvent.
 */
#include "locations/spa/reports.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/spa/appliances.h"
#include "locations/spa/bath.h"

namespace Tillory::FB {

void FB_RoomsSauna::Subscribe() {
  Hear(Resolve(saunaSocketReference, saunaSocket), &Core::TYSocket::OnDraggableEnterOverMe,
       &FB_RoomsSauna::HandleSaunaSocketOnDraggableEnterOverMe);
}

void FB_RoomsSauna::HandleSaunaSocketOnDraggableEnterOverMe(Core::Sender, Core::TYDraggableObject& toy, Vector2) {
  // The whole name must match, so another toy held over the stones, or a ladle with a longer name,
  // isn't reported.
  if (toy.object.name == "196_others_saunaSpoon") SendEvent();
}

void FB_RoomsBlender::Subscribe() {
  Hear(Resolve(blenderReference, blender), &Custom::TYCSpaSmoothieMaker::OnBlenderDone, &FB_RoomsBlender::SendEvent);
}

void FB_RoomsFeetMassage::Subscribe() {
  Hear(Resolve(sittingSocketReference, sittingSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsFeetMassage::HandleSittingSocketOnReceivedObject);
}

void FB_RoomsFeetMassage::HandleSittingSocketOnReceivedObject(Core::Sender, Core::TYDraggableObject& toy) {
  // Toys can be put in this socket too; only one with a character controller counts.
  if (toy.GetComponent<Extensions::TYECharacterController>()) SendEvent();
}

void FB_RoomsFishPedicure::Subscribe() {
  // No filter here: whatever the socket receives is reported.
  Hear(Resolve(sittingSocketReference, sittingSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsFishPedicure::SendEvent);
}

void FB_RoomsJacuzzi::Subscribe() {
  Resolve(jacuzziReference, jacuzzi);
  // The tap is heard from the clickable on the same object, as the jacuzzi itself is only asked
  // for its state.
  Hear(jacuzziClickable = Fetch<Core::TYClickableObject>(jacuzziReference), &Core::TYClickableObject::OnPointerUp,
       &FB_RoomsJacuzzi::HandleJacuzziClickableOnPointerUp);
}

void FB_RoomsJacuzzi::HandleJacuzziClickableOnPointerUp() {
  // Asked at the release, so a tap that leaves the whirlpool on is reported and one that leaves it
  // off isn't.
  if (jacuzzi && jacuzzi->isOn) SendEvent();
}

void FB_RoomsManicure::Subscribe() {
  Hear(Resolve(sittingSocketReference, sittingSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsManicure::HandleSittingSocketOnReceivedObject);
  Hear(Resolve(nailPolishSocketReference, nailPolishSocket), &Core::TYSocket::OnReceivedObject,
       &FB_RoomsManicure::HandleNailPolishSocketOnReceivedObject);
}

// By what the other has taken already: at a restart both take their contents back, and that is one manicure.
void FB_RoomsManicure::HandleSittingSocketOnReceivedObject() {
  // With the sitter first, the polish socket counts 0 and nothing is sent; the polish then finds a
  // count of 1 and sends once. A polish that is changed while somebody sits there sends again.
  if (nailPolishSocket && nailPolishSocket->Count() > 0) SendEvent();
}

void FB_RoomsManicure::HandleNailPolishSocketOnReceivedObject() {
  if (sittingSocket && sittingSocket->Count() > 0) SendEvent();
}

}
