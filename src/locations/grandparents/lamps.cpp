/*
 * Runs a light switch, a wall lamp with a cord and a lava lamp. The two tap switches leave the
 * flipping of isOn to TapSwitch and supply what is shown and what follows; the wall lamp flips it
 * itself and lets its cord animation carry the change to the light. Both lamps note rest positions
 * when they start and reckon later movements from those, so that interrupted ones can't add up.
 */
#include "locations/grandparents/lamps.h"

#include "core/motions.h"
#include "core/rest.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentGarageLightSwitch::SwitchLight(bool state) {
  onStates->SetActive(state);
  offStates->SetActive(!state);
}

// ---- The wall lamp

void TYCGrandparentsWallLamp::OnStarted() {
  restHeight = laceGO->transform.LocalPosition().y;
  RestsHere(laceGO->transform);
  lightGO->SetActive(isOn);
}

Vector2 TYCGrandparentsWallLamp::CordAt(float below) const {
  return {laceGO->transform.LocalPosition().x, restHeight - below};
}

void TYCGrandparentsWallLamp::OnPointerUp(Sender, Vector2) {
  // isOn changes at once, but the light only in EndAnimation. A second tap during the pull stops
  // the routine and flips isOn back, so the light stays as it was.
  isOn = !isOn;
  StopRoutine(pulling);
  pulling = StartRoutine(StartAnimation());
}

Routine TYCGrandparentsWallLamp::StartAnimation() {
  PlaySound(startSound);
  if (co_await MoveLocalTo(laceGO, CordAt(yOffset), 0.3f, Ease::easeInBack)) co_await EndAnimation();
}

Routine TYCGrandparentsWallLamp::EndAnimation() {
  lightGO->SetActive(isOn);
  PlaySound(endSound);
  co_await MoveLocalTo(laceGO, CordAt(0), 0.2f, Ease::easeOutBack);
}

// ---- The lava lamp

static constexpr const char* bobbing = "startAnim";

void TYCGrandparentsLavaLamp::OnStarted() {
  for (Transform* blob : lavaLampAnim->Children()) {
    RestsHere(*blob);
    animPositions.push_back(blob->LocalPosition());
  }
  TapSwitch::OnStarted();
}

void TYCGrandparentsLavaLamp::Show() {
  if (auto lever = GetComponentBelow<SpriteRenderer>()) lever->flipY = isOn;
}

void TYCGrandparentsLavaLamp::Switched() {
  PlaySound(lavaLampSwitch);
  isOn ? PlayAnimation() : StopAnimation();
}

void TYCGrandparentsLavaLamp::PlayAnimation() {
  // Each begins where it rests, or it would have a shorter way.
  float settling = static_cast<float>(std::max(0., settledAt - Clock::Now()));
  for (size_t i = 0; i < animPositions.size(); ++i) {
    Tween::MoveTo(lavaLampAnim->Child(static_cast<int>(i)).object, {.y = animPositions[i].y - 0.1f,
                                                                    .time = 1,
                                                                    .delay = settling + Random::Range(0.f, 1.f),
                                                                    .easetype = Ease::linear,
                                                                    .looptype = Loop::pingPong,
                                                                    .islocal = true,
                                                                    .name = bobbing});
  }
}

void TYCGrandparentsLavaLamp::StopAnimation() {
  Tween::StopAll({.name = bobbing});
  // The 1 is the time of the moves below; change both together.
  settledAt = Clock::Now() + 1;
  for (size_t i = 0; i < animPositions.size(); ++i) {
    Tween::MoveTo(lavaLampAnim->Child(static_cast<int>(i)).object,
                  {.y = animPositions[i].y, .time = 1, .easetype = Ease::linear, .islocal = true});
  }
}

}
