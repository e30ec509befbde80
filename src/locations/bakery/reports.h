#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}
namespace Tillory::Custom {
class TYCBakeryCakeSocket;
class TYCBakeryPhotograph;
class TYCBakeryPinatav2;
class TYCBakeyCakeMachinev2;
}
namespace Tillory::Custom::Bakery {
class TYCBakeryFoldableBedWithCabinet;
class TYCCreatePizzaHandler;
}
namespace Tillory::Extensions {
class TYECup;
}

namespace Tillory::FB {

// The piñata bursts.
class [[not_saved]] FB_RoomsPinata : public FB_RoomsEventBase {
 public:
  Core::RSceneObject pinataReference;
  Ref<Custom::TYCBakeryPinatav2> pinata;

 private:
  void Subscribe() override;
};

// A pizza that is done. One that was put in twice counts twice.
class [[not_saved]] FB_RoomsPizzaOven : public FB_RoomsEventBase {
 public:
  Core::RSceneObject socketReference;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleOnReceivedObject(Core::Sender sender, Core::TYDraggableObject& toy);
  void HandlePizzaCooked(Custom::Bakery::TYCCreatePizzaHandler& pizza);
};

// A balloon on the tank.
class [[not_saved]] FB_RoomsBakeryHeliumTank : public FB_RoomsEventBase {
 public:
  Core::RSceneObject heliumTankSocketReference;
  Ref<Core::TYSocket> heliumTankSocket;

 private:
  void Subscribe() override;
};

// A cake that is put up for decoration.
class [[not_saved]] FB_RoomsCakeDeco : public FB_RoomsEventBase {
 public:
  Core::RSceneObject cakeSocketReference;
  Ref<Custom::TYCBakeryCakeSocket> cakeSocket;

 private:
  void Subscribe() override;
};

// A cake that the machine begins.
class [[not_saved]] FB_RoomsCakeMachine : public FB_RoomsEventBase {
 public:
  Core::RSceneObject machineReference;
  Ref<Custom::TYCBakeyCakeMachinev2> machine;

 private:
  void Subscribe() override;
};

// A press with a cup below that has room.
class [[not_saved]] FB_RoomsDrinksDispenser : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Core::RSceneObject socketReference;
  Ref<Core::TYClickableObject> clickable;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleOnpointerDown();
};

// A press with something in the lift.
class [[not_saved]] FB_RoomsFoodLift : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Core::RSceneObject socketReference;
  Ref<Core::TYClickableObject> clickable;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleOnAfterLoad() override;
  void HandleOnpointerDown();
};

// The bed is folded out.
class [[not_saved]] FB_RoomsOwnersBed : public FB_RoomsEventBase {
 public:
  Core::RSceneObject bedReference;
  Ref<Core::TYClickableObject> clickable;
  Ref<Custom::Bakery::TYCBakeryFoldableBedWithCabinet> bed;

 private:
  void Subscribe() override;
  void HandleOnPointerDown();
};

// A photograph of the party.
class [[not_saved]] FB_RoomsPhoto : public FB_RoomsEventBase {
 public:
  Core::RSceneObject photographerReference;
  Ref<Custom::TYCBakeryPhotograph> photographer;

 private:
  void Subscribe() override;
};

}
