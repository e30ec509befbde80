#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// For what silences the music of its room without a tune that is heard, such as a piano's keys: until no prop there does
// so any more. What plays a tune needs nothing, its room falls silent by itself.
void PlaysMusic(TYBehaviour& prop, bool isPlaying);

}
