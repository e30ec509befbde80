#include "locations/beach/beach_water.h"

#include "core/motions.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"

namespace Tillory::Custom {

constexpr float sinkShare = 0.75f, bobShare = 0.25f, bobSeconds = 2;

void TYCBeachWater::Catch(TYDraggableObject& toy) {
  PlaySound(splashSound);
  StartRoutine(YAnimate(toy));
}

Routine TYCBeachWater::YAnimate(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (!toy || toy->IsMoving()) co_return;
  float height = TYUtilities::CalculateOwnBounds(*toy).height;  // whatever they hold
  Vector2 place = toy->WorldPosition();
  float sunk = place.y - sinkShare * height, seconds = sinkShare / 2;
  AddWaterEffect(*toy, sunk + bobShare * height);
  if (!co_await MoveTo(toy, {place.x, sunk}, seconds, Ease::easeOutCirc)) co_return;
  co_await MoveTo(toy, {place.x, sunk + bobShare * height}, bobSeconds, Ease::easeOutElastic);
}

}
