#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Custom::Street {
class TYCStreetOven;
}

namespace Tillory::FB {

// Food that begins to cook on any ring of a stove.
class [[not_saved]] FB_RoomsHomeOven : public FB_RoomsEventBase {
 public:
  Core::RSceneObject ovenReference;
  std::vector<Ref<Custom::Street::TYCStreetOven>> ovens;

 private:
  void Subscribe() override;
};

}
