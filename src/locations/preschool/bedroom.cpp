/*
 * Takes the hat off a character laid in a bed, and rocks a doll's cradle. Touches set the cradle's
 * lean and speed, and one routine turns these into an angle frame by frame until it is at rest.
 */
#include "locations/preschool/bedroom.h"

#include "core/rest.h"
#include "core/sound/audio_controller.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCPreschoolDiscardHatWhenSleeping::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    socket->OnReceivedObject.Add(*this, &TYCPreschoolDiscardHatWhenSleeping::HandleDraggableReceived);
}

void TYCPreschoolDiscardHatWhenSleeping::HandleDraggableReceived(Sender, TYDraggableObject& toy) {
  auto sleeper = toy.GetComponent<Extensions::TYECharacterController>();
  if (sleeper && sleeper->socketData.hat) sleeper->socketData.hat->DiscardAll();
}

// ---- The cradle

void TYCPreschoolDollCradle::OnStarted() { RestsHere(transform); }

void TYCPreschoolDollCradle::OnPointerDown(Sender, Vector2 position) {
  // Differs from the finger's place unless that is the origin, so the first hold counts as a move
  // and the creak is not paused at once.
  prevPos = -position;
  pressedX = position.x;
  ac.Play();
  speed += position.x < WorldPositionX() ? 45 : -45;  // the touched side gives way
  if (!rocking.IsRunning()) rocking = StartRoutine(Rock());
}

void TYCPreschoolDollCradle::OnPointerHold(Sender, Vector2 position) {
  bool hasMoved = position != prevPos;
  prevPos = position;
  // Pressed at 5 and held at 4.5, it leans 5 degrees; at 3 it would be 20, which the clamp cuts to
  // 12.
  lean = Clamp((pressedX - position.x) * 10, -12.f, 12.f);
  auto sound = ac.Controller();
  if (!sound || !sound->Source()) return;
  hasMoved ? sound->Source()->Resume() : sound->Source()->Pause();
}

void TYCPreschoolDollCradle::OnPointerUp(Sender, Vector2) {
  lean = 0;
  ac.Stop();
}

Routine TYCPreschoolDollCradle::Rock() {
  constexpr float pull = 30, friction = 1.3f;
  // A lean other than 0 keeps the routine alive under a resting finger. After release it runs
  // until both angle and speed are small.
  while (std::abs(angle - lean) > 0.1f || std::abs(speed) > 1 || lean != 0) {
    float seconds = std::min(Clock::FrameSeconds(), 0.05f);
    // A damped spring: from rest with a lean of 12, a step of 0.05 seconds gives a speed of 18 and
    // an angle of 0.9. The cap on the step keeps a slow frame from throwing the cradle too far.
    speed += ((lean - angle) * pull - speed * friction) * seconds;
    angle += speed * seconds;
    SetLocalRotation(angle);
    co_await NextFrame();
  }
  angle = speed = 0;
  SetLocalRotation(0);
}

}
