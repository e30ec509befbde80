#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// Everybody below it sits down, hidden ones too, but for those who are in the drawer.
void SeatPeopleBelow(const SceneObject& place);

}
