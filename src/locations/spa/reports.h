#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}
namespace Tillory::Custom {
class TYCSpaJacuzzi;
class TYCSpaSmoothieMaker;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::FB {

// The ladle over the hot stones.
class [[not_saved]] FB_RoomsSauna : public FB_RoomsEventBase {
 public:
  Core::RSceneObject saunaSocketReference;
  Ref<Core::TYSocket> saunaSocket;

 private:
  void Subscribe() override;
  void HandleSaunaSocketOnDraggableEnterOverMe(Core::Sender sender, Core::TYDraggableObject& toy, Vector2 position);
};

// A smoothie that is done.
class [[not_saved]] FB_RoomsBlender : public FB_RoomsEventBase {
 public:
  Core::RSceneObject blenderReference;
  Ref<Custom::TYCSpaSmoothieMaker> blender;

 private:
  void Subscribe() override;
};

// Somebody whose feet are massaged.
class [[not_saved]] FB_RoomsFeetMassage : public FB_RoomsEventBase {
 public:
  Core::RSceneObject sittingSocketReference;
  Ref<Core::TYSocket> sittingSocket;

 private:
  void Subscribe() override;
  void HandleSittingSocketOnReceivedObject(Core::Sender sender, Core::TYDraggableObject& toy);
};

// Whoever puts their feet to the fish.
class [[not_saved]] FB_RoomsFishPedicure : public FB_RoomsEventBase {
 public:
  Core::RSceneObject sittingSocketReference;
  Ref<Core::TYSocket> sittingSocket;

 private:
  void Subscribe() override;
};

// The tap that sets the whirlpool going.
class [[not_saved]] FB_RoomsJacuzzi : public FB_RoomsEventBase {
 public:
  Core::RSceneObject jacuzziReference;
  Ref<Custom::TYCSpaJacuzzi> jacuzzi;
  Ref<Core::TYClickableObject> jacuzziClickable;

 private:
  void Subscribe() override;
  void HandleJacuzziClickableOnPointerUp();
};

// Somebody at the table and a polish beside them, whichever comes last.
class [[not_saved]] FB_RoomsManicure : public FB_RoomsEventBase {
 public:
  Core::RSceneObject sittingSocketReference;
  Core::RSceneObject nailPolishSocketReference;
  Ref<Core::TYSocket> sittingSocket;
  Ref<Core::TYSocket> nailPolishSocket;

 private:
  void Subscribe() override;
  void HandleSittingSocketOnReceivedObject();
  void HandleNailPolishSocketOnReceivedObject();
};

}
