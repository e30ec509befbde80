#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Custom {
class TYCPingPongTable;
}
namespace Tillory::Custom::Beach {
class TYCBeachFishingSpot;
class TYCWindsurfBoard;
}

namespace Tillory::FB {

// A rally that begins.
class [[not_saved]] FB_RoomsPingPong : public FB_RoomsEventBase {
 public:
  Core::RSceneObject pingPongTableReference;
  Ref<Custom::TYCPingPongTable> pingPongTable;

 private:
  void Subscribe() override;
};

// A board that is let go.
class [[not_saved]] FB_RoomsWindsurfBoard : public FB_RoomsEventBase {
 public:
  Core::RSceneObject windsurfBoardReference;
  Ref<Custom::Beach::TYCWindsurfBoard> windsurfBoard;

 private:
  void Subscribe() override;
};

// A line that is cast.
class [[not_saved]] FB_RoomsFishing : public FB_RoomsEventBase {
 public:
  Core::RSceneObject fishingManagerReference;
  Ref<Custom::Beach::TYCBeachFishingSpot> fishingManager;

 private:
  void Subscribe() override;
};

}
