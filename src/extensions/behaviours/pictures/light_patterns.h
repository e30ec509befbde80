#pragma once
#include "engine/drawing/sprite_renderer.h"

// How rows of lamps play, each until its routine is stopped.
namespace Tillory::Extensions {

using LightRow = std::vector<Ref<SpriteRenderer>>;

void SwitchLights(const LightRow& row, bool areOn);
Routine ChaseLights(LightRow row, float litSeconds, float darkSeconds, float pauseSeconds = 0);
Routine AlternateLights(LightRow row, float seconds);  // every other one
Routine FillAndEmptyLights(LightRow row, float stepSeconds, float fullSeconds);
// A step of 0 or less takes no time; with fullSeconds below 0 they stay lit.
Routine FillAndEmptyLights(LightRow row, float fillingStep, float fullSeconds, float emptyingStep, float darkSeconds);

}
