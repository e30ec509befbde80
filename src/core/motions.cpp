/*
 * Changes something a little each frame while a routine waits for it. The builders read the
 * starting values when they are called, wrap the change in a step and pass it to Over, where Of
 * ties it to the target. Awaiting the motion calls Advance at once and then each frame: it asks
 * the conditions, moves share towards 1 and calls the step. Steps count on that order, as they use
 * the target without testing it themselves.
 */
#include "core/motions.h"

#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {

Motion Motion::While(std::function<bool()> condition) && {
  conditions.push_back(std::move(condition));
  return std::move(*this);
}

Motion Motion::Of(const MotionTarget& target) && {
  auto toy = target.component ? target.component->GetComponent<TYDraggableObject>() : nullptr;
  // Remembers the number of handovers as of now: noted at 4, the motion breaks off once the toy
  // counts 5. A target that is none fails here too, before the first step.
  return std::move(*this).While([component = target.component, toy, handovers = toy ? toy->Handovers() : 0] {
    return component && (!toy || toy->Handovers() == handovers);
  });
}

// Takes the motion by value, so that it lives in the routine's own frame after the caller has
// returned.
static Routine RunMotion(Motion motion) { co_await motion; }
Motion::operator Routine() && { return RunMotion(std::move(*this)); }

// Without a duration Advance has already made the final step, so the routine goes on without
// waiting a frame.
bool Motion::await_ready() { return Advance() || !(seconds > 0); }

void Motion::await_suspend(Routine::Coroutine routine) {
  routine.promise().WaitForFrame(
      [](const void* self) { return static_cast<Motion*>(const_cast<void*>(self))->Advance(); }, this);
}

bool Motion::Advance() {
  // Asked even after the last step: if the target goes in the frame between that step and the end,
  // the motion still counts as broken off.
  isBrokenOff = !std::ranges::all_of(conditions, [](auto& holds) { return holds(); });
  if (isBrokenOff || share == 1) return true;
  // With 0.5 seconds and frames of 0.1, share grows by 0.2: the fifth call makes the last step,
  // the sixth returns true.
  share = seconds > 0 ? share + Clock::FrameSeconds() / seconds : 1;
  if (share > 0.9999f) share = 1;  // or rounding would cost a frame
  step(share == 1 || ease == Ease::linear ? share : ApplyEase(ease, share));
  return false;
}

Motion Over(float seconds, Motion::Step step, Ease ease) { return {seconds, ease, std::move(step)}; }

Motion Over(const MotionTarget& target, float seconds, Motion::Step step, Ease ease) {
  return Over(seconds, std::move(step), ease).Of(target);
}

// Exactly the goal at the end, which Lerp may miss by a hair.
template <class T>
static T OnTheWay(const T& from, const T& to, float share) {
  return share == 1 ? to : Lerp(from, to, share);
}

template <auto get, auto set>
static Motion ChangeFlat(const MotionTarget& target, Vector2 to, float seconds, Ease ease) {
  Transform* moved = target.component ? &target.component->transform : nullptr;
  Vector2 from = moved ? Vector2((moved->*get)()) : to;
  // Depth is read afresh at each step, so a change made to it elsewhere meanwhile is kept.
  auto step = [=](float share) { (moved->*set)({OnTheWay(from, to, share), (moved->*get)().z}); };
  return Over(target, seconds, step, ease);
}

Motion MoveTo(const MotionTarget& target, Vector2 worldPosition, float seconds, Ease ease) {
  return ChangeFlat<&Transform::Position, &Transform::SetPosition>(target, worldPosition, seconds, ease);
}

Motion MoveLocalTo(const MotionTarget& target, Vector2 localPosition, float seconds, Ease ease) {
  return ChangeFlat<&Transform::LocalPosition, &Transform::SetLocalPosition>(target, localPosition, seconds, ease);
}

Motion ScaleTo(const MotionTarget& target, Vector2 scale, float seconds, Ease ease) {
  return ChangeFlat<&Transform::LocalScale, &Transform::SetLocalScale>(target, scale, seconds, ease);
}

Motion TurnTo(const MotionTarget& target, float degrees, float seconds, Ease ease) {
  float from = target.component ? target.component->transform.LocalAngle() : 0;
  // The remainder lies between -180 and 180: from 350 to 10 the difference is -340, which becomes
  // a turn by 20.
  return TurnBy(target, std::remainder(degrees - from, 360.f), seconds, ease);
}

Motion TurnBy(const MotionTarget& target, float degrees, float seconds, Ease ease) {
  Transform* turned = target.component ? &target.component->transform : nullptr;
  float from = turned ? turned->LocalAngle() : 0;
  auto step = [=](float share) {
    Vector3 angles = turned->LocalEulerAngles();
    // Reckoned from the starting angle instead of the current one, so rounding doesn't add up over
    // the frames.
    turned->SetLocalEulerAngles({angles.x, angles.y, from + degrees * share});
  };
  return Over(target, seconds, step, ease);
}

// Calls change(color, as it was at first, share) for each sprite that is still there.
template <class Change>
static Motion ChangeColors(const MotionTarget& target, float seconds, Ease ease, Change change) {
  std::vector<std::pair<Ref<SpriteRenderer>, Color>> sprites;
  if (auto alone = target.component.As<SpriteRenderer>()) {
    sprites.emplace_back(alone, alone->color);
  } else if (target.component) {
    for (auto& each : target.component->GetComponentsBelow<SpriteRenderer>(true))
      sprites.emplace_back(each, each->color);
  }
  auto step = [sprites = std::move(sprites), change](float share) {
    for (auto& [sprite, from] : sprites) {
      // Each sprite starts from its own colour: halfway through a linear fade to 0, alpha 1 is at
      // 0.5 and alpha 0.4 at 0.2.
      if (sprite) change(sprite->color, from, share);
    }
  };
  return Over(target, seconds, step, ease);
}

Motion FadeTo(const MotionTarget& target, float alpha, float seconds, Ease ease) {
  return ChangeColors(target, seconds, ease,
                      [=](Color& color, Color from, float share) { color.a = OnTheWay(from.a, alpha, share); });
}

Motion TintTo(const MotionTarget& target, Color to, float seconds, Ease ease) {
  // Sets the whole colour, alpha included, so it works against a FadeTo that runs on the same
  // sprites.
  return ChangeColors(target, seconds, ease,
                      [=](Color& color, Color from, float share) { color = OnTheWay(from, to, share); });
}

}
