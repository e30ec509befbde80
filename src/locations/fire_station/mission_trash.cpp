#include "locations/fire_station/mission_trash.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

void TYCFireStationMissionTrash::OnStarted() { SetWithinReach(trashSocket->object, trashAnimation->IsOpen()); }

void TYCFireStationMissionTrash::OnPointerDown(Sender, Vector2) {
  trashAnimation->PlayAnimation(true);
  SetWithinReach(trashSocket->object, trashAnimation->IsOpen());
  ac.Play();
}

}
