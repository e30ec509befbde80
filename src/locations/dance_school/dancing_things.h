#pragma once
#include "core/pool/references.h"

// How things move to the music.
namespace Tillory::Custom {

// Loudspeakers swell to that size and back. Every save has them at their own size.
void Thump(const std::vector<RSceneObject>& speakers, float size);
void StopThumping(const std::vector<RSceneObject>& speakers);

// A TYEObjectAnimation runs, or shows its first frame.
void Dance(const Ref<Component>& frames, bool isOn);

}
