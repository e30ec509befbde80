#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Custom {
class TYCFashionShowChangeBackground;
}

namespace Tillory::FB {

// A backdrop that has come down.
class [[not_saved]] FB_RoomsPhotoBackground : public FB_RoomsEventBase {
 public:
  Core::RSceneObject photoBackgroundReference;
  Ref<Custom::TYCFashionShowChangeBackground> photoBackground;

 private:
  void Subscribe() override;
};

}
