#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// A prop plays a tune: the music of its room is silent until no prop there plays any more.
void PlaysMusic(TYBehaviour& prop, bool isPlaying);

}
