/*
 * Sends the camera to the room whose TYRoom sits on the given object.
 */
#include "tests/props/gallery_guide.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"

namespace Tillory::Test {

void GalleryGuide::Show(SceneObject& place) {
  TYCameraManager::Instance()->GoToRoom(place.GetComponent<TYRoom>()->RoomTag, 0.5f);
}

}
