#pragma once
#include "extensions/behaviours/sounds/sound_player.h"

namespace Tillory::Custom::Airport {

// One sound of a prop at the airport, such as the engines of a plane.
class TYCAirportSoundsManager : public TYCMallSoundManager {};

}
