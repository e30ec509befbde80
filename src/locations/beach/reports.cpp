#include "locations/beach/reports.h"

#include "locations/beach/crafts.h"
#include "locations/beach/fishing.h"
#include "locations/beach/ping_pong.h"

namespace Tillory::FB {

void FB_RoomsPingPong::Subscribe() {
  Hear(Resolve(pingPongTableReference, pingPongTable), &Custom::TYCPingPongTable::OnPingPongStart,
       &FB_RoomsPingPong::SendEvent);
}

void FB_RoomsWindsurfBoard::Subscribe() {
  Hear(Resolve(windsurfBoardReference, windsurfBoard), &Custom::Beach::TYCWindsurfBoard::OnRelease,
       &FB_RoomsWindsurfBoard::SendEvent);
}

void FB_RoomsFishing::Subscribe() {
  Hear(Resolve(fishingManagerReference, fishingManager), &Custom::Beach::TYCBeachFishingSpot::OnFishingStart,
       &FB_RoomsFishing::SendEvent);
}

}
