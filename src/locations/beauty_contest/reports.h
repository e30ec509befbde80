/*
 * Declares a report that joins a clickable to a socket: Subscribe resolves both references into
 * the Ref fields, and the release handler reads the socket.
 */
#pragma once
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}

namespace Tillory::FB {

// The hair machine moves with somebody under it.
class [[not_saved]] FB_RoomsHairMachine : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Core::RSceneObject socketReference;
  Ref<Core::TYClickableObject> clickable;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleClickableOnPointerUp();
};

}
