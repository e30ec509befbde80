#pragma once
#include "core/pool/references.h"

// What the food machines have in common.
namespace Tillory::Custom {

// Shows one of the two looks of a lamp, a button or a lever.
void ShowOnOrOff(bool isOn, const RSceneObject& on, const RSceneObject& off);
// A machine keeps what it works on.
void LetFingersTake(Component& toy, bool mayBeTaken);
// After its picture has changed its size.
void RefitToPicture(Component& toy);

}
