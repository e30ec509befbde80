/*
 * A toy that lands is heard to splash, then sinks three quarters of its own height and bobs back
 * up to where it floats.
 */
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

// To the side it may step out of another one's way.
static Motion BobTo(const Ref<TYDraggableObject>& toy, float height, float seconds, Ease ease) {
  auto step = [toy, from = toy->WorldPositionY(), height](float share) {
    toy->SetWorldPositionY(Lerp(from, height, share));
  };
  return Over(toy, seconds, step, ease);
}

Routine TYCBeachWater::YAnimate(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (!toy || toy->IsMoving()) co_return;
  float height = TYUtilities::CalculateOwnBounds(*toy).height;  // whatever they hold
  // One 2 units high that lands at 0 sinks to -1.5 in 0.375 seconds and comes up to -1 over two
  // more; the water effect is placed at that last height before it moves.
  float sunk = toy->WorldPositionY() - sinkShare * height, seconds = sinkShare / 2;
  AddWaterEffect(*toy, sunk + bobShare * height);
  if (!co_await BobTo(toy, sunk, seconds, Ease::easeOutCirc)) co_return;
  co_await BobTo(toy, sunk + bobShare * height, bobSeconds, Ease::easeOutElastic);
}

}
