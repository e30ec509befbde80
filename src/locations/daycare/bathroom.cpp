/*
 * Lets the toilet's flush be heard only while the camera's current room is "BathRoom"; with no
 * room, never.
 */
#include "locations/daycare/bathroom.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"

namespace Tillory::Custom::Preschool {

bool TYCDaycareRemoveFromToilet::IsHeard() const {
  auto camera = TYCameraManager::Instance();
  return camera && camera->CurrentRoom() && camera->CurrentRoom()->RoomName == "BathRoom";
}

}
