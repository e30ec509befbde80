#pragma once
#include "core/toys/draggable.h"

// What the hobs of several kitchens do with what stands on them.
namespace Tillory::Extensions {

// A toy with "teapot" in its name steams while its hob is hot. False when it is another one, or none.
bool LetTeapotSteam(const Ref<TYDraggableObject>& toy, bool isHot);

// Cooks all food on the hob, also in pans, one after the other: each as soon as it shows at its full size.
Routine CookAllOn(Ref<TYSocket> hob);

}
