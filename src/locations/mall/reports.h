#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYDraggableObject;
}
namespace Tillory::Custom {
class TYCStoresBabySwing;
class TYCStoresBlender;
class TYCStoresCottonCandyMachine;
class TYCStoresHangingToys;
class TYCStoresIcecreamMachine;
class TYCStoresSimplePopcornMachine;
}

namespace Tillory::FB {

// A box that is filled with popcorn.
class [[not_saved]] FB_RoomsPopcorn : public FB_RoomsEventBase {
 public:
  Core::RSceneObject popcornMachineReference;
  Ref<Custom::TYCStoresSimplePopcornMachine> popcornMachine;

 private:
  void Subscribe() override;
};

// Juice that is poured.
class [[not_saved]] FB_RoomsStoresBlender : public FB_RoomsEventBase {
 public:
  Core::RSceneObject blenderReference;
  Ref<Custom::TYCStoresBlender> blender;

 private:
  void Subscribe() override;
};

// The swing is set going.
class [[not_saved]] FB_RoomsBabySwing : public FB_RoomsEventBase {
 public:
  Core::RSceneObject babySwingReference;
  Ref<Custom::TYCStoresBabySwing> babySwing;

 private:
  void Subscribe() override;
};

// The fifth toy is hung up, and all turn.
class [[not_saved]] FB_RoomsCeilingCarousel : public FB_RoomsEventBase {
 public:
  Core::RSceneObject ceilingCarouselReference;
  Ref<Custom::TYCStoresHangingToys> ceilingCarousel;

 private:
  void Subscribe() override;
};

// A stick that has got its candy.
class [[not_saved]] FB_RoomsCottonCandy : public FB_RoomsEventBase {
 public:
  Core::RSceneObject cottonCandyMachineReference;
  Ref<Custom::TYCStoresCottonCandyMachine> cottonCandyMachine;

 private:
  void Subscribe() override;
};

// An ice cream that is done.
class [[not_saved]] FB_RoomsIceCream : public FB_RoomsEventBase {
 public:
  Core::RSceneObject icesCreamMachineReference;
  Ref<Custom::TYCStoresIcecreamMachine> iceCreamMachine;

 private:
  void Subscribe() override;
};

}
