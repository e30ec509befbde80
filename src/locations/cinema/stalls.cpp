/*
 * Lights a grill's coals in turn, and shakes things at a tap or at intervals. A tap on another
 * object flips the grill's switch, and Show() then brings smoke and coals into line with isOn.
 * Shaking things store their resting pose at the start, and go back to it before each shake.
 */
#include "locations/cinema/stalls.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// ---- The grill

void TYCGrill::OnStarted() {
  auto clickable = rClickable.GetTarget<TYClickableObject>();
  if (Needs(clickable, "what switches it")) clickable->OnPointerDown.Add(*this, &TYCGrill::Switch);
  TapSwitch::OnStarted();
}

void TYCGrill::Show() {
  if (auto smoke = rPsInst.GetTarget<Extensions::TYEInstantiateParticleSystem>(); Needs(smoke, "its smoke"))
    PlayOrStop(smoke, isOn);
  // The walk over the coals and its fades end here, so that no older fade writes a coal's colour
  // against the new ones.
  StopAllRoutines();
  if (isOn) {
    StartRoutine(StartAnimation(4));
  } else {
    StopAnimation(2);
  }
}

Routine TYCGrill::StartAnimation(float speed) {
  // Without coals it ends at once, and the remainder is never taken by zero. Three coals glow in
  // the order 0, 1, 2, 0.
  for (size_t lit = 0; !coals.empty(); lit = (lit + 1) % coals.size()) {
    auto coal = coals[lit].GetTarget<SpriteRenderer>();
    StartRoutine(YFadeImage(coal, speed, false));
    co_await Seconds(speed);
    // Going on would fade the same coal out and in at once.
    if (coals.size() == 1) co_return;  // it stays lit
    StartRoutine(YFadeImage(coal, speed, true));
  }
}

void TYCGrill::StopAnimation(float speed) {
  for (auto& coal : coals) StartRoutine(YFadeImage(coal.GetTarget<SpriteRenderer>(), speed, true));
}

// It fades for one second, and is fully lit during the others.
Routine TYCGrill::YFadeImage(Ref<SpriteRenderer> coal, float speed, bool fadeAway) {
  return Over(coal, speed, [=](float share) {
    // At speed 4 a rising coal is fully lit at share 0.25, one second in; a fading one stays full
    // until share 0.75.
    coal->color = {1, 1, 1, Clamp01(speed * (fadeAway ? 1 - share : share))};
  });
}

// ---- What shakes

void TYCShake::OnStarted() {
  RestsHere(transform);
  if (!onClick) KeepShaking();
}

void TYCShake::KeepShaking() {
  if (waitBetweenShakes <= 0) return ComplainOnce("it needs a time between its shakes");
  Shake();
  CallLater("KeepShaking", waitBetweenShakes);
}

void TYCShake::Shake() {
  // A tap in the middle of a shake would otherwise start the next one from a displaced pose.
  PutAtRest(transform);
  TweenSettings settings{.value = shakeAmount, .time = shakeTime};
  switch (shakeType) {
    case ShakeType::rotation:
      return Tween::ShakeRotation(object, settings);
    case ShakeType::position:
      return Tween::ShakePosition(object, settings);
    case ShakeType::scale:
      return Tween::ShakeScale(object, settings);
  }
}

}
