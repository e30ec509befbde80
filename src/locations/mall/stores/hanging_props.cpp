/*
 * Moves three kinds of decoration. The mobiles go from random poses to rest and back in a routine,
 * the sign leaves its wobble to two looping tweens, and the carousel derives everything from a
 * count of the toys on its hooks. The first two change at a tap, the carousel when a toy comes or
 * goes.
 */
#include "locations/mall/stores/hanging_props.h"

#include "core/pick.h"
#include "core/random_numbers.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/time/tween.h"

namespace Tillory::Custom {

// ---- The mobiles

static const Vector2 mobilesAtRest(1, -0.31f);

void TYCStoresMobileAnimation::Show() {
  StopAllRoutines();
  if (isOn && Needs(!positions.empty(), "positions"))
    StartRoutine(AnimateMobiles());
  else
    TakePose(mobilesAtRest, 0.3f);  // it may have been saved in any pose
}

Routine TYCStoresMobileAnimation::AnimateMobiles() {
  while (!positions.empty()) {
    Vector2 pose = Pick(positions);
    float seconds = Random::Range(0.6f, 1.f);
    TakePose(pose, seconds);
    co_await Seconds(seconds);
    TakePose(mobilesAtRest, 0.4f);
    // The way back takes 0.4 seconds, so they hang still for 0.1 before the next pose.
    co_await Seconds(0.5f);
  }
}

void TYCStoresMobileAnimation::TakePose(Vector2 pose, float seconds) {
  for (auto& string : strings) {
    if (string) Tween::ScaleTo(*string, {.y = pose.x, .time = seconds, .easetype = Ease::linear, .islocal = true});
  }
  for (auto& mobile : mobiles) {
    if (mobile) Tween::MoveTo(*mobile, {.y = pose.y, .time = seconds, .easetype = Ease::linear, .islocal = true});
  }
}

// ---- The sign

void TYCStoresBabystoreSign::Show() {
  if (!Needs(transform.ChildCount() > 0 && transform.Children()[0]->ChildCount() > 0, "a child with a child")) return;
  SceneObject& bobbing = transform.Children()[0]->object;
  SceneObject& rocking = bobbing.transform.Children()[0]->object;
  TweenSettings bob = {.time = isOn ? 0.2f : 0.1f,
                       .easetype = Ease::linear,
                       .looptype = isOn ? Loop::pingPong : Loop::none,
                       .islocal = true};
  // Copied before y and z are filled in, so that each tween is given its own axis alone.
  TweenSettings rock = bob;
  // Switched on, it goes to 0.05 and back for ever, 0.2 seconds each way; switched off, it goes to
  // 0 once in 0.1.
  bob.y = isOn ? 0.05f : 0;
  rock.z = isOn ? -30.f : 0;
  // A looping tween doesn't end by itself, so it must be stopped before the one that leads to
  // rest.
  Tween::Stop(bobbing);
  Tween::Stop(rocking);
  Tween::MoveTo(bobbing, bob);
  Tween::RotateTo(rocking, rock);
}

// ---- The carousel

void TYCStoresHangingToys::OnStarted() {
  for (auto& hook : GetComponentsBelow<TYSocket>()) {
    if (hook->DraggableParent()) continue;  // it is part of a toy
    hooks.push_back(hook);
    HearComingAndGoing(*hook, *this, &TYCStoresHangingToys::HandleReceived, &TYCStoresHangingToys::CountToys);
  }
  // Toys that hang already are counted here without the event.
  CountToys();
}

void TYCStoresHangingToys::HandleReceived() {
  // Asked before the count changes: going from four toys to five raises the event, from five to
  // six doesn't.
  bool wasTurning = IsTurning();
  CountToys();
  if (IsTurning() && !wasTurning) OnCarouselStart();
}

// Anew each time, since the hooks tell of their toys again at every start.
void TYCStoresHangingToys::CountToys() {
  numberOfToys = 0;
  for (auto& hook : hooks) numberOfToys += hook ? static_cast<int32_t>(hook->Toys().size()) : 0;
  IsTurning() ? tune.KeepPlaying() : tune.Stop();
  auto anim = GetComponent<Animator>();
  if (Needs(anim, "its Animator")) anim->Play(IsTurning() ? "Play" : "Default");
}

}
