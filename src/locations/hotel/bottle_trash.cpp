/*
 * Stops the timed turning of a cup, bottle or watering can just before the bin's socket receives
 * it.
 */
#include "locations/hotel/bottle_trash.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"
#include "extensions/food/bottle.h"
#include "extensions/food/cup.h"
#include "extensions/pets/garden/watering_can.h"

namespace Tillory::Custom::Hotel {

template <class Vessel>
static void StopTurning(const TYDraggableObject& toy) {
  // The key joins a fixed word with the vessel's own id, so other vessels go on turning. It has to
  // match the key the turning was started with.
  if (auto vessel = toy.GetComponent<Vessel>()) Timed::Kill(Text("bottlerotate", vessel->InstanceId()));
}

void TYCBottleTrash::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    socket->OnBeforeReceivedObject.Add(*this, &TYCBottleTrash::HandleRecevie);
}

void TYCBottleTrash::HandleRecevie(Sender, TYDraggableObject& bottle) {
  StopTurning<Extensions::TYECup>(bottle);
  StopTurning<Extensions::TYEBottle>(bottle);
  StopTurning<Extensions::TYEWateringCan>(bottle);
}

}
