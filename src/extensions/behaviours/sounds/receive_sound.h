#pragma once
#include "extensions/behaviours/sockets/occupied_sounds.h"

namespace Tillory::Custom {

// Heard now and then while its socket holds something.
class TYCHomeReceiveSound : public Extensions::OccupiedSounds {};

}
