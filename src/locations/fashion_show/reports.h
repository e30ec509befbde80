/*
 * Declares two room reports, one for the backdrop and one for the hair conditioner. Each holds its
 * object both as a pool reference and as a direct one, and its Subscribe gives the two to Resolve.
 */
#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Custom {
class TYCFashionShowChangeBackground;
class TYCFashionShowHairConditionerMachine;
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

// The hood comes down over somebody.
class [[not_saved]] FB_RoomsHairConditioner : public FB_RoomsEventBase {
 public:
  Core::RSceneObject hairConditionerReference;
  Ref<Custom::TYCFashionShowHairConditionerMachine> hairConditioner;

 private:
  void Subscribe() override;
};

}
