/*
 * Lowers and raises a ball on taps and switches its music, lights, lamp and door to match.
 * OnStarted puts everything straight into the state that isOn gives. After that a tap flips isOn
 * and DiscoBall plays the change. Each needs the ball, which is the object of discoBallSound.
 */
#include "locations/airport/disco_ball.h"

#include "core/motions.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "locations/airport/sounds_manager.h"

namespace Tillory::Custom::Airport {

Ref<Transform> TYCAiportDiscoBall::Ball() const {
  return discoBallSound.found ? discoBallSound.found->transform.Handle<Transform>() : nullptr;
}

Routine TYCAiportDiscoBall::OnStarted() {
  auto ball = Ball();
  if (!Needs(ball, "discoBallSound")) co_return;
  ball->SetLocalPosition({ball->LocalPosition().x, isOn ? botPos : topPos, ball->LocalPosition().z});
  if (auto object = door.Target()) object->SetActive(isOn);
  if (auto lamp = turnedOnButton.Target()) lamp->SetActive(isOn);
  co_await EndOfStart();
  Dance(isOn);
  if (isOn) StartRoutine(ButtonBlink());
}

void TYCAiportDiscoBall::OnPointerDown(Sender, Vector2) {
  if (!Ball()) return;
  // Ends the earlier blinking and any move under way, so a tap in mid-travel turns the ball round
  // from where it is.
  StopAllRoutines();
  isOn = !isOn;
  StartRoutine(DiscoBall());
}

Routine TYCAiportDiscoBall::DiscoBall() {
  if (isOn) {
    StartRoutine(ButtonBlink());
    if (auto object = door.Target()) object->SetActive(true);
  } else {
    Dance(false);
    if (auto lamp = turnedOnButton.Target()) lamp->SetActive(false);
  }
  // The order mirrors itself. Going down, the door shows first and the music waits for the ball to
  // arrive; going up, the music stops first and the door goes only once the ball is in.
  co_await MoveLocalTo(Ball(), {Ball()->LocalPosition().x, isOn ? botPos : topPos}, 1);
  if (isOn) {
    Dance(true);
  } else if (auto object = door.Target()) {
    object->SetActive(false);
  }
}

void TYCAiportDiscoBall::Dance(bool isDancing) {
  if (auto music = discoBallSound.GetTarget<TYCAirportSoundsManager>())
    isDancing ? void(music->Play(0)) : music->Stop(0);
  auto big = bigLightsAnimation.GetTarget<Extensions::TYEObjectAnimation>();
  // The object of the big lights is switched on before its animation is told to play.
  if (big) big->SetActive(isDancing);
  for (auto& lights : {lightsAnimation.GetTarget<Extensions::TYEObjectAnimation>(), big}) {
    if (lights) isDancing ? lights->PlayTheAnimation() : lights->StopAnimation();
  }
}

Routine TYCAiportDiscoBall::ButtonBlink() {
  auto lamp = turnedOnButton.Target();
  while (lamp) {
    lamp->SetActive(!lamp->IsActiveSelf());
    co_await Seconds(0.4f);
  }
}

}
