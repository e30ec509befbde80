#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}
namespace Tillory::Custom::Police {
class TYCCarJack;
class TYCPoliceBricks;
class TYCPoliceLiftDown;
class TYCPoliceManHole;
class TYCPolicePrinter;
}

namespace Tillory::FB {

// A siren that is put on the car, by its name.
class [[not_saved]] FB_RoomsPoliceCarSiren : public FB_RoomsEventBase {
 public:
  Core::RSceneObject sirenSocketReference;
  Ref<Core::TYSocket> sirenSocket;

 private:
  void Subscribe() override;
  void HandleSirenSocketOnReceivedObject(Core::Sender sender, Core::TYDraggableObject& siren);
};

// A press on the carousel.
class [[not_saved]] FB_RoomsPoliceCarousel : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Ref<Core::TYClickableObject> clickable;

 private:
  void Subscribe() override;
};

// Whoever sits down for a mugshot.
class [[not_saved]] FB_RoomsPolicePhoto : public FB_RoomsEventBase {
 public:
  Core::RSceneObject photoSocketReference;
  Ref<Core::TYSocket> photoSocket;

 private:
  void Subscribe() override;
};

// A press on the printer.
class [[not_saved]] FB_RoomsPolicePrinter : public FB_RoomsEventBase {
 public:
  Core::RSceneObject policePrinterReference;
  Ref<Custom::Police::TYCPolicePrinter> policePrinter;

 private:
  void Subscribe() override;
};

// The robot behind the aquarium is found.
class [[not_saved]] FB_RoomsRobotCloset : public FB_RoomsEventBase {
 public:
  Core::RSceneObject robotClosetReference;
  Ref<Custom::Police::TYCPoliceLiftDown> robotCloset;

 private:
  void Subscribe() override;
};

// The jack is set under the car.
class [[not_saved]] FB_RoomsCarJack : public FB_RoomsEventBase {
 public:
  Core::RSceneObject carJackReference;
  Ref<Custom::Police::TYCCarJack> carJack;

 private:
  void Subscribe() override;
};

// A dog on its course.
class [[not_saved]] FB_RoomsDogsExercise : public FB_RoomsEventBase {
 public:
  Core::RSceneObject exerciseSocketReference;
  Ref<Core::TYSocket> exerciseSocket;

 private:
  void Subscribe() override;
};

// Bricks that have fallen out of the wall.
class [[not_saved]] FB_RoomsEscapeRoute : public FB_RoomsEventBase {
 public:
  Core::RSceneObject policeBricksReference;
  Ref<Custom::Police::TYCPoliceBricks> policeBricks;

 private:
  void Subscribe() override;
};

// A ladder that the hidden lever lets down.
class [[not_saved]] FB_RoomsHiddenLever : public FB_RoomsEventBase {
 public:
  Core::RSceneObject hiddenLeverReference;
  Ref<Custom::Police::TYCPoliceManHole> hiddenLever;

 private:
  void Subscribe() override;
};

}
