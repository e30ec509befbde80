/*
 * Sends a robot to things that land on its floor, and home again. The floor remembers a new thing,
 * waits and calls GoHere; the robot drives there, removes the thing if it still may, and drives
 * back. Each drive names the method that follows it as text, so renaming FinishedGoingHere or
 * CameHome means changing those strings too.
 */
#include "locations/street/robot_vacuum.h"

#include "core/rest.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "engine/physics/contact.h"
#include "engine/sound/audio_source.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Street {

// ---- The robot

void TYCStreetRobotVacuum::OnStarted() {
  RestsHere(theRobot->transform);
  startXPos = theRobot->transform.Position().x;
  colliderScript = GetComponentBelow<TYCStreetRobotVacuumCollider>();
}

void TYCStreetRobotVacuum::GoHere(float xPos) {
  // Asked again after the floor's wait, since the thing may have been picked up meanwhile.
  if (colliderScript && colliderScript->CanBeCleared()) Drive(xPos, "FinishedGoingHere");
}

void TYCStreetRobotVacuum::FinishedGoingHere() {
  if (colliderScript && colliderScript->CanBeCleared()) {
    // Another thing has landed during the drive, or this one was moved: nothing vanishes from afar.
    float x = colliderScript->draggableOnCollider->transform.Position().x;
    // With the robot at 3 and the thing at 3.5 it drives on; at 3.2 the thing is near enough to
    // go.
    if (std::abs(x - theRobot->transform.Position().x) > 0.3f) return Drive(x, "FinishedGoingHere");
    if (auto dust = theRobot->GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) dust->Play();
    colliderScript->draggableOnCollider->DestroyMe();
  }
  Drive(startXPos, "CameHome");
}

void TYCStreetRobotVacuum::CameHome() {
  if (auto motor = theRobot->GetComponentBelow<AudioSource>()) motor->Stop();
}

void TYCStreetRobotVacuum::Drive(float xPos, const char* next) {
  if (!Needs(speed > 0, "a speed")) return;
  // A sound that already plays goes on, so drives that follow one another don't start it anew.
  if (auto motor = theRobot->GetComponentBelow<AudioSource>(); motor && !motor->IsPlaying()) motor->Play();
  Tween::MoveTo(*theRobot, {.x = xPos,
                            .speed = speed,
                            .easetype = Ease::easeOutSine,
                            .oncomplete = next,
                            .oncompletetarget = object.Handle<SceneObject>()});
}

// ---- Its floor

void TYCStreetRobotVacuumCollider::OnStarted() { FillFromParent(robotVacuum); }

void TYCStreetRobotVacuumCollider::OnContactBegan(const Contact& contact) {
  auto thing = contact.otherObject;
  bool isFirst = !lastCollision;
  // The thing is remembered even when the robot isn't called. Landings of A, B, B, A call it for
  // the first B and the last A.
  if (!thing || std::exchange(lastCollision, thing) == thing || isFirst) return;
  draggableOnCollider = thing->GetComponent<TYDraggableObject>();
  theXPos = thing->transform.Position().x;
  StartRoutine(WaitFor());
}

Routine TYCStreetRobotVacuumCollider::WaitFor() {
  co_await Seconds(waitTime);
  if (robotVacuum) robotVacuum->GoHere(theXPos);
}

// Nobody is swept away.
bool TYCStreetRobotVacuumCollider::CanBeCleared() const {
  // The toy must still be a direct child of this floor, so one that has been lifted off is spared.
  auto& toy = draggableOnCollider;
  return toy && toy->transform.Parent() == transform && toy->canBeDestroyed && !IsCharacter(toy->object) &&
         !toy->GetComponent<IPet>();
}

}
