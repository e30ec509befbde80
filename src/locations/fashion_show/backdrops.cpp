/*
 * Changes the backdrop at each pull of the rope. A press moves index on and starts
 * MoveRopeBackgrounds, which slides the new backdrop down, and HangUp then puts everything in its
 * resting place. HangUp works from index alone, so it also serves at the start and when a save
 * cuts a change short.
 */
#include "locations/fashion_show/backdrops.h"

#include "core/motions.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

constexpr float hanging = 7.2f, pulled = 5.88f;  // the rope's height
constexpr float away = 5;

static void SetOrder(const Ref<SceneObject>& backdrop, int order) {
  if (auto picture = backdrop ? backdrop->GetComponent<SpriteRenderer>() : nullptr) picture->sortingOrder = order;
}

Ref<SceneObject> TYCFashionShowChangeBackground::Backdrop() const {
  // A negative index becomes a huge number in this cast, so the one comparison below catches it
  // too.
  auto shown = static_cast<size_t>(index);
  return shown < backgrounds.size() ? backgrounds[shown].Target() : nullptr;
}

void TYCFashionShowChangeBackground::OnPointerDown(Sender, Vector2) {
  // A pull during a change is ignored. Without any backdrops the remainder below would divide by
  // zero.
  if (change.IsRunning() || !Needs(!backgrounds.empty(), "backgrounds")) return;
  if (rope.Target()) StartRoutine(PullRope(rope.Target()));
  index = (index + 1) % static_cast<int32_t>(backgrounds.size());
  auto shown = static_cast<size_t>(index);
  if (shown < sounds.size() && sounds[shown]) audioContr.Play(sounds[shown]);
  // A resting backdrop has order 8, so at 9 the new one slides down in front of it, until HangUp
  // sets it to 8 too.
  SetOrder(Backdrop(), 9);
  change = StartRoutine(MoveRopeBackgrounds());
}

Routine TYCFashionShowChangeBackground::PullRope(Ref<SceneObject> pulledRope) {
  float x = pulledRope->transform.LocalPosition().x;
  co_await MoveLocalTo(pulledRope, {x, pulled}, 0.2f);
  co_await MoveLocalTo(pulledRope, {x, hanging}, 0.2f);
}

Routine TYCFashionShowChangeBackground::MoveRopeBackgrounds() {
  co_await Seconds(0.5f);
  co_await MoveLocalTo(Backdrop(), {0, 0}, 0.5f);
  HangUp();
  OnBackgroundChanged();
}

void TYCFashionShowChangeBackground::OnBeforeSave() {
  if (!change.IsRunning()) return;
  // The change is finished at once, so that the save holds no half-lowered backdrop or rope.
  // OnBackgroundChanged isn't raised in this case.
  StopAllRoutines();
  HangUp();
}

void TYCFashionShowChangeBackground::HangUp() {
  if (auto cord = rope.Target()) cord->transform.SetLocalPosition({cord->transform.LocalPosition().x, hanging, 0});
  auto shown = Backdrop();
  for (auto& each : backgrounds) {
    if (auto backdrop = each.Target()) backdrop->transform.SetLocalPosition({0, backdrop == shown ? 0 : away, 0});
  }
  SetOrder(shown, 8);
}

}
