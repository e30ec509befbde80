/*
 * Ties one helicopter's take-off to a room event; Subscribe makes the link from the reference or
 * the resolved helicopter.
 */
#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Custom {
class TYCFireStationHelicopterMovement;
}

namespace Tillory::FB {

// A helicopter that takes off.
class [[not_saved]] FB_RoomsPoliceHelicopter : public FB_RoomsEventBase {
 public:
  Core::RSceneObject helicopterReference;
  Ref<Custom::TYCFireStationHelicopterMovement> helicopter;

 private:
  void Subscribe() override;
};

}
