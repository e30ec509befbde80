/*
 * Lets taps push planets in and out of line, and celebrates when the last one falls into place. A
 * press flips isAligned of the planet it belongs to and sends its stick to the matching height,
 * and then CheckAllignment looks at them all. Only a change of the overall result, kept in
 * allAligned, sets off the frames.
 */
#include "locations/apartment/planets.h"

#include "core/touch/clickable.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Apartment {

static float StickHeight(const TYCApartmentPlanetsAllignment::Planets& planet) { return planet.isAligned ? 0 : 0.4f; }

void TYCApartmentPlanetsAllignment::OnStarted() {
  for (Planets* planet : All()) {
    auto clickable = planet->clickable.GetTarget<TYClickableObject>();
    auto stick = planet->stick.Target();
    // A planet with a part missing gets no handler, but the others still work.
    if (!Needs(clickable, "a planet's clickable") || !Needs(stick, "a planet's stick")) continue;
    clickable->OnPointerDown.Add(*this, &TYCApartmentPlanetsAllignment::HandlePress);
    Vector3 place = stick->transform.LocalPosition();  // it may have been saved on its way
    stick->transform.SetLocalPosition({place.x, StickHeight(*planet), place.z});
  }
}

void TYCApartmentPlanetsAllignment::HandlePress(Sender sender, Vector2) {
  for (Planets* planet : All()) {
    if (planet->clickable.GetTarget<TYClickableObject>() != sender.As<TYClickableObject>()) continue;
    // Flipped before the tween, because StickHeight reads it: a planet that falls into line goes
    // from 0.4 to 0.
    planet->isAligned = !planet->isAligned;
    if (auto stick = planet->stick.Target())
      Tween::MoveTo(*stick, {.y = StickHeight(*planet), .time = 0.5f, .islocal = true});
  }
  CheckAllignment();
}

void TYCApartmentPlanetsAllignment::CheckAllignment() {
  bool areInLine = std::ranges::all_of(All(), &Planets::isAligned);
  // While one planet is still out, moving another leaves false at false and ends here. Both
  // completing and breaking the line get past, but only completing it plays the sound.
  if (std::exchange(allAligned, areInLine) == areInLine) return;
  if (allAligned) PlaySound(allignedSound, {.volume = 1, .is3D = true, .target = transform});
  auto animationController = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(animationController, "its frames")) return;
  animationController->inverse = !allAligned;  // frames that still run would keep their direction
  animationController->PlayAnimation();
}

}
