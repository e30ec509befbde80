/*
 * Leaves the lid's state and movement to one animation, played alike for either direction.
 */
#include "locations/fire_station/mission_trash.h"

#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

bool TYCFireStationMissionTrash::IsOpen() const { return trashAnimation->IsOpen(); }
void TYCFireStationMissionTrash::MoveLid(bool) { trashAnimation->PlayAnimation(true); }

}
