#pragma once
#include <set>

#include "services/reports/room_events.h"

namespace Tillory {
class StateMachine;
}
namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}
namespace Tillory::Custom {
class TYCBalloonTank;
class TYCHospitalPregnant;
}
namespace Tillory::Custom::Hospital {
class TYCHospitalDisplay;
class TYCHospitalXray;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::FB {

// The head of the x-ray machine is moved over somebody.
class [[not_saved]] FB_RoomsXRayMachine : public FB_RoomsEventBase {
 public:
  Core::RSceneObject xrayMachineReference;
  Core::RSceneObject xrayBedSocketReference;
  Ref<Custom::Hospital::TYCHospitalXray> xrayMachine;
  Ref<Core::TYSocket> xrayBedSocket;
  Ref<Core::TYClickableObject> clickable;

  void SendEvent() override;

 private:
  void Subscribe() override;
};

// A light box that is switched on with a film in it.
class [[not_saved]] FB_RoomsXRayReading : public FB_RoomsEventBase {
 public:
  Core::RSceneObject xrayDisplayReference;
  Ref<Custom::Hospital::TYCHospitalDisplay> xrayDisplay;
  Ref<Core::TYClickableObject> clickable;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleOnPointerUp();
};

// The curtain is drawn for a birth.
class [[not_saved]] FB_RoomsBirthCurtain : public FB_RoomsEventBase {
 public:
  Core::RSceneObject birthCurtainReference;
  Ref<Custom::TYCHospitalPregnant> birthCurtain;
  Ref<Core::TYClickableObject> courtainClickable;
  Ref<Core::TYSocket> womanSocket;
  Ref<Core::TYSocket> babySocket;

 private:
  void Subscribe() override;
  void HandleCourtainOnPointerUp();
  static bool IsWomanPregnant(const Extensions::TYECharacterController& woman);
};

// A cast from the bowl, when it has plaster and water.
class [[not_saved]] FB_RoomsCastBowl : public FB_RoomsEventBase {
 public:
  Core::RSceneObject fsmReference;
  Ref<StateMachine> fsm;
  Ref<Core::TYClickableObject> legClickable;
  Ref<Core::TYClickableObject> armClickable;

 private:
  void Subscribe() override;
  void HandleOnPointerUp();
  bool HasWater() const;
  bool HasDust() const;
};

// A balloon that the tank blows up.
class [[not_saved]] FB_RoomsHeliumTank : public FB_RoomsEventBase {
 public:
  Core::RSceneObject heliumTankReference;
  Ref<Custom::TYCBalloonTank> heliumTank;
  Ref<Core::TYClickableObject> clickable;

 private:
  void Subscribe() override;
  void HandleOnPointerDown();
};

// A tap on the incubator while its lamp shines on somebody: the one that lights it, too.
class [[not_saved]] FB_RoomsIncubator : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Core::RSceneObject socketReference;
  Ref<Core::TYClickableObject> clickable;
  Ref<StateMachine> fsm;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleOnpointerUp();
  bool IsOn() const;
};

// The scanner is switched on with somebody in it.
class [[not_saved]] FB_RoomsMRI : public FB_RoomsEventBase {
 public:
  Core::RSceneObject mriButtonReference;
  Core::RSceneObject mriBedSocketReference;
  Ref<Core::TYClickableObject> mriButton;
  Ref<Core::TYSocket> mriBedSocket;
  Ref<StateMachine> fsm;

 private:
  void Subscribe() override;
  void HandleMriButtonOnPointerUp();
  bool IsOn() const;
};

// An instrument that was held to somebody, once it is let go; the second one also to their head.
class [[not_saved]] FB_RoomsInstruments : public FB_RoomsEventBase {
 public:
  Core::RSceneObject draggableOneReference;
  Core::RSceneObject draggableTwoReference;
  Core::RSceneObject draggableThreeReference;
  Ref<Core::TYDraggableObject> draggableOne;
  Ref<Core::TYDraggableObject> draggableTwo;
  Ref<Core::TYDraggableObject> draggableThree;

 private:
  void Subscribe() override;
  void HandleOnOverSocketEnter(Core::TYDraggableObject& instrument, Core::TYSocket& socket);
  void HandleOnPointerUp(Core::TYDraggableObject& instrument, Vector2 position);

  std::set<int32_t> held;  // those that were, by their numbers
};

// An oxygen mask that is let go: its own socket always takes it back, also onto a face.
class [[not_saved]] FB_RoomsOxygenMask : public FB_RoomsEventBase {
 public:
  Core::RSceneObject oxygenMaskReference;
  Ref<Core::TYDraggableObject> oxygenMask;

 private:
  void Subscribe() override;
  void HandleOxygenMaskOnBeforeSocketReceieve(Core::Sender sender, Core::TYSocket& socket);
};

}
