/*
 * Moves the Egyptian exhibits by routines that run over several frames. Most state flags flip when
 * a movement begins, so they name the goal and not the present pose. That lets a save cut a
 * movement short and an Arrive method put the part where it was heading. The mummy's controller
 * and the lid talk through events: the end of the pictures shuts the lid, and the shut lid rewinds
 * the pictures. The sleepers follow the number of jewels in a socket.
 */
#include "locations/museum/egypt.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

// ---- Sarcophagus

constexpr float lidSeconds = 2;

void TYCMuseumSarcophag::OnStarted() {
  shutPlace = WorldPosition();
  // shutPlace is the closed position in either state. A lid that starts open at x = 3 with a
  // distance of 2 gets 5, and opening later subtracts the 2 again.
  if (isOpened) shutPlace.x += distance;
  SetCollider(true);
}

void TYCMuseumSarcophag::OnPointerDown(Sender, Vector2) { MovingAnimation(); }

void TYCMuseumSarcophag::MovingAnimation() {
  // A call during a move only sets the flag, so the running routine turns round on arrival.
  // Several calls on the way count as one.
  turnsBack = isMoving;
  if (!isMoving) StartRoutine(LerpingSarcofag());
}

Routine TYCMuseumSarcophag::LerpingSarcofag() {
  isMoving = true;
  do {
    turnsBack = false;
    isOpened = !isOpened;
    controller.Play();
    SetCollider(false);
    // Listeners hear of the opening before the lid moves. OnClosing waits for Arrive, so a lid
    // that shuts and turns back at once does not raise it.
    if (isOpened) OnOpening(*this);
    Vector2 goal = isOpened ? shutPlace - Vector2{distance, 0} : shutPlace;
    co_await MoveTo(transform, goal, lidSeconds);
  } while (turnsBack);
  Arrive();
}

void TYCMuseumSarcophag::Arrive() {
  // Serves both the end of the routine and a save in mid-move. isOpened already names the goal, so
  // the lid can jump straight there.
  isMoving = turnsBack = false;
  SetWorldPosition(isOpened ? shutPlace - Vector2{distance, 0} : shutPlace);
  if (isOpened) return;
  OnClosing(*this);
  SetCollider(true);
}

void TYCMuseumSarcophag::OnBeforeSave() {
  if (!isMoving) return;
  StopAllRoutines();
  Arrive();
}

void TYCMuseumMummySkeletonController::OnStarted() {
  sarDoor->OnClosing.Add(*this, &TYCMuseumMummySkeletonController::HandleOnClose);
  skeletonOrMummy->onEndAnimReached.Add(*this, &TYCMuseumMummySkeletonController::HandleReached);
}

void TYCMuseumMummySkeletonController::HandleReached() {
  // isOpened is false from the moment the lid begins to shut, so this test keeps a closing lid
  // from being turned back.
  if (sarDoor->isOpened) sarDoor->MovingAnimation();
}

void TYCMuseumMummySkeletonController::HandleOnClose() {
  Rewind(skeletonOrMummy);
  skeletonOrMummy->StopAnimation();
}

// ---- Head on a spring

constexpr float wobbleSeconds = 6, wobbleDegrees = 25, growSeconds = 2;

void TYCMuseumPharaohHead::OnStarted() { RestsHere(transform); }

void TYCMuseumPharaohHead::OnPointerDown(Sender, Vector2) {
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, wobbleSeconds);
  StopAllRoutines();
  StartRoutine(MoveHead());
}

Routine TYCMuseumPharaohHead::MoveHead() {
  co_await Over(wobbleSeconds, [this](float share) {
    float seconds = share * wobbleSeconds;
    // The swing takes 2 seconds and grows for the first 2: at 0.5 seconds it is 0.25 * 25 = 6.25
    // degrees, at 2.5 the full 25. At 6 seconds the sine is back at 0, so the head ends upright
    // without a jump.
    SetLocalRotation(std::min(seconds / growSeconds, 1.f) * wobbleDegrees * std::sin(pi * seconds));
  });
  SetLocalRotation(0);
}

// ---- Sphinx

void TYCMuseumSphinxMouth::OnPointerDown(Sender, Vector2) {
  isOpened = !isOpened;
  PlaySound(mothOpenSound, {.is3D = true, .target = transform});
  StartRoutine(RotateMouth());
}

Routine TYCMuseumSphinxMouth::RotateMouth() {
  // With the collider off, no second press can start another turn before Arrive.
  SetCollider(false);
  co_await TurnTo(transform, -rotate / 2, 0.5f);
  // The socket is switched at half the turn: with rotate at 40 the mouth passes -20, then goes on
  // to -40 or back to 0.
  jewelSocket->object.SetActive(isOpened);
  co_await TurnTo(transform, isOpened ? -rotate : 0, 0.5f);
  Arrive();
}

void TYCMuseumSphinxMouth::Arrive() {
  SetLocalRotation(isOpened ? -rotate : 0);
  jewelSocket->object.SetActive(isOpened);
  SetCollider(true);
}

void TYCMuseumSphinxMouth::OnBeforeSave() {
  StopAllRoutines();
  Arrive();
}

// ---- Jewels and sleepers

void TYCMuseumPharaohWakeUp::OnStarted() {
  auto jewels = GetComponent<TYSocket>();
  if (!Needs(jewels, "its socket")) return;
  jewels->OnReceivedObject.Add(*this, &TYCMuseumPharaohWakeUp::HandleSocketReceive);
  jewels->OnRemovedObject.Add(*this, &TYCMuseumPharaohWakeUp::HandleRemovedObject);
  for (auto& seat : {leftSocket, rightSocket}) {
    seat->OnReceivedObject.Add(*this, &TYCMuseumPharaohWakeUp::Sleep);
    seat->OnRemovedObject.Add(*this, &TYCMuseumPharaohWakeUp::Leave);
  }
}

static void WakeUp(const Ref<Extensions::TYECharacterController>& sleeper) {
  if (!sleeper) return;
  sleeper->visualData.OpenEyes();
  sleeper->OpenCharacterEyes(false);
}

void TYCMuseumPharaohWakeUp::Count() { jewelCounter = static_cast<int>(GetComponent<TYSocket>()->Toys().size()); }

void TYCMuseumPharaohWakeUp::HandleSocketReceive() {
  // The count is read from the socket and not stepped up or down, so it cannot drift from what is
  // there.
  Count();
  if (jewelCounter != maxJewels) return;
  for (auto& seat : {leftSocket, rightSocket}) WakeUp(seat->GetComponentBelow<Extensions::TYECharacterController>());
}

void TYCMuseumPharaohWakeUp::HandleRemovedObject() { Count(); }

// After a restart, who had been woken stays awake.
void TYCMuseumPharaohWakeUp::Sleep(TYSocket& seat, TYDraggableObject& toy) {
  auto sleeper = toy.GetComponent<Extensions::TYECharacterController>();
  // Either condition is enough: while jewels are lacking everyone who sits down falls asleep, and
  // with all of them there, only one whose arrival plays a sound.
  if (sleeper && (seat.IsPlayingSoundThisReceive() || jewelCounter < maxJewels)) sleeper->CloseCharacterEyes(true);
}

void TYCMuseumPharaohWakeUp::Leave(Sender, TYDraggableObject& toy) {
  WakeUp(toy.GetComponent<Extensions::TYECharacterController>());
}

// ---- Skeleton

void TYCMuseumSkeleton::OnPointerDown(Sender, Vector2) {
  ac.Play();
  CancelCalls("DisableSound");  // of an earlier tap
  // A second tap after 2 seconds thus moves the end of the looping sound from 3.1 to 5.1 seconds.
  CallLater("DisableSound", 3.1f);
}

// ---- Fans

void TYCMuseumFans::OnStarted() {
  // The flag is still set if the state was stored in mid-move; the fans then go straight to the
  // angles that isOpen asks for.
  if (isPlaying) {
    for (auto& fan : fanList) {
      if (fan.fanTransform) fan.fanTransform->SetLocalAngle(Goal(fan));
    }
  }
  isPlaying = false;
  SetCollider(true);
}

float TYCMuseumFans::Goal(const FanWithEndBeginPosition& fan) const {
  auto& pose = isOpen ? fan.endTransform : fan.beginTransform;
  return pose ? pose->LocalAngle() : 0;
}

void TYCMuseumFans::OnPointerDown(Sender, Vector2) {
  isOpen = !isOpen;
  StopAllRoutines();
  StartRoutine(Move());
}

// While they shut, the next press counts as soon as the first one is there.
Routine TYCMuseumFans::Move() {
  SetCollider(false);
  isPlaying = true;
  PlaySound(fanSound, {.is3D = true, .target = transform});
  for (auto fan : fanList) {
    if (!Needs(fan.fanTransform, "a fan")) continue;
    // The present angle is the start, so a fan that was stopped half way goes on from there.
    float start = fan.fanTransform->LocalAngle(), goal = Goal(fan);
    co_await Over(fan.fanTransform, 1, [=](float share) { fan.fanTransform->SetLocalAngle(Lerp(start, goal, share)); });
    // While they open, the collider stays off until the last fan has arrived.
    if (!isOpen) SetCollider(true);
  }
  isPlaying = false;
  SetCollider(true);
}

}
