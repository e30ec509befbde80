#pragma once
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Grandparents {

// A hose's jet, its sound and its tap, whose first picture is the shut one and whose second is the open one.
void ShowWater(bool isOn, const Ref<Extensions::TYEInstantiateParticleSystem>& jet, OwnSound& sound,
               TYClickableObject& tap);

}
