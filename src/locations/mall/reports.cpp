/*
 * Ties the event of one machine or prop to the SendEvent of its reporter. Each Subscribe resolves
 * its target from a reference and a direct pointer, then hands Hear the event to listen to; which
 * event is named there decides what is reported. Naming an event needs the full class of the
 * machine, so the store headers are included here, while the header gets by with forward
 * declarations. The reporters share no state with each other.
 */
#include "locations/mall/reports.h"

#include "core/toys/draggable.h"
#include "locations/mall/stores/baby_rides.h"
#include "locations/mall/stores/blender.h"
#include "locations/mall/stores/cotton_candy_machine.h"
#include "locations/mall/stores/hanging_props.h"
#include "locations/mall/stores/icecream_machine.h"
#include "locations/mall/stores/popcorn_machine.h"

namespace Tillory::FB {

void FB_RoomsPopcorn::Subscribe() {
  Hear(Resolve(popcornMachineReference, popcornMachine), &Custom::TYCStoresSimplePopcornMachine::OnPopcornGenerated,
       &FB_RoomsPopcorn::SendEvent);
}

void FB_RoomsStoresBlender::Subscribe() {
  Hear(Resolve(blenderReference, blender), &Custom::TYCStoresBlender::OnPourJuice, &FB_RoomsStoresBlender::SendEvent);
}

void FB_RoomsBabySwing::Subscribe() {
  Hear(Resolve(babySwingReference, babySwing), &Custom::TYCStoresBabySwing::OnSwingStart,
       &FB_RoomsBabySwing::SendEvent);
}

void FB_RoomsCeilingCarousel::Subscribe() {
  Hear(Resolve(ceilingCarouselReference, ceilingCarousel), &Custom::TYCStoresHangingToys::OnCarouselStart,
       &FB_RoomsCeilingCarousel::SendEvent);
}

void FB_RoomsCottonCandy::Subscribe() {
  Hear(Resolve(cottonCandyMachineReference, cottonCandyMachine),
       &Custom::TYCStoresCottonCandyMachine::OnCottonCandyMade, &FB_RoomsCottonCandy::SendEvent);
}

void FB_RoomsIceCream::Subscribe() {
  Hear(Resolve(icesCreamMachineReference, iceCreamMachine), &Custom::TYCStoresIcecreamMachine::OnIceCreamMade,
       &FB_RoomsIceCream::SendEvent);
}

}
