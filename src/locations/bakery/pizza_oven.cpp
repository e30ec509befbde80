/*
 * Runs the pizza oven and the clock on it. When the door shuts on a raw pizza over a burning fire,
 * StartCooking begins a chain of delayed calls, each of which books the next by its name: cooked,
 * smoking, then sprinklers. The steps look the pizza up in the socket afresh instead of keeping
 * it. Taking it out cancels whatever is still to come and silences the clock.
 */
#include "locations/bakery/pizza_oven.h"

#include "core/listen_once.h"
#include "core/motions.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/fire.h"
#include "locations/bakery/pizza.h"

namespace Tillory::Custom::Bakery {

// ---- The timer

void TYCCookingClock::OnStarted() { RestsHere(clockHand->transform); }

void TYCCookingClock::StartTimer(float seconds) {
  StopTimer();
  // The handle is kept so that StopTimer can end the turn halfway; TweenComplete is then not
  // reached, and nothing rings.
  turning = StartRoutine(Turn(seconds));
  CallLater("playTickSound", 1);
}

Routine TYCCookingClock::Turn(float seconds) {
  co_await TurnBy(clockHand, -360, seconds, Ease::easeInOutSine);
  TweenComplete();
}

// It books itself again each second and has no end of its own: only StopSounds, which cancels the
// clock's calls, ends the ticking.
void TYCCookingClock::playTickSound() {
  _tickAC.Play();
  CallLater("playTickSound", 1);
}

void TYCCookingClock::TweenComplete() {
  // Before the ring, since it stops the ring as well as the ticks.
  StopSounds();
  clockHand->transform.SetEulerAngles({});
  _ringAC.Play();
}

// The ticking goes on after this. Whoever wants silence calls StopSounds too.
void TYCCookingClock::StopTimer() {
  StopRoutine(turning);
  clockHand->transform.SetEulerAngles({});
}

void TYCCookingClock::StopSounds() {
  CancelCalls();
  _tickAC.Stop();
  _ringAC.Stop();
}

// ---- The oven

void TYCOvenDoorSocketHandler::OnStarted() {
  rSmokePS.GetTarget(smokePS);
  rFirePS.GetTarget(firePS);
  rBurnedPizzaFirePS.GetTarget(_burnedPizzaFirePS);
  // The effects may be missing and are checked at each use. Without the clock nothing is
  // connected, as the steps use it unchecked.
  if (!Needs(rClock.GetTarget(clock), "its clock")) return;
  objectAnimation->onEndAnimReached.Add(*this, &TYCOvenDoorSocketHandler::ObjectAnimation_onEndAnimReached);
  objectAnimation->onStartAnimReached.Add(*this, &TYCOvenDoorSocketHandler::ObjectAnimation_onStartAnimReached);
  socket->OnRemovedObject.Add(*this, &TYCOvenDoorSocketHandler::FireSocket_OnRemovedObject);
  // The door may be open or shut at the start, and the socket has to agree with it.
  ToggleSocket(objectAnimation->IsOpen());
  if (firePS) firePS->Play();
}

void TYCOvenDoorSocketHandler::ToggleSocket(bool enable) { SetWithinReach(socket->object, enable); }

// ---- Its door shuts

static bool IsInPizzaRoom() {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  return room && room->RoomName == "PizzaRoom";
}

void TYCOvenDoorSocketHandler::ObjectAnimation_onStartAnimReached() {
  ToggleSocket(false);
  if (IsInPizzaRoom()) return StartCooking();
  ListenOnce(TYCameraManager::Instance()->onRoomChanged, *this, &TYCOvenDoorSocketHandler::OnRoomChanged);
}

// The child had left already, and is to see it bake.
void TYCOvenDoorSocketHandler::OnRoomChanged() {
  if (!IsInPizzaRoom()) return;
  TYCameraManager::Instance()->onRoomChanged.Remove(*this, &TYCOvenDoorSocketHandler::OnRoomChanged);
  // The door may have been opened again while the child was elsewhere.
  if (!objectAnimation->IsOpen()) StartCooking();
}

Ref<TYCCreatePizzaHandler> TYCOvenDoorSocketHandler::Pizza() const {
  return socket->GetComponentBelow<TYCCreatePizzaHandler>();
}

void TYCOvenDoorSocketHandler::StartCooking() {
  constexpr float COOK_DURATION = 5;
  auto pizza = Pizza();
  bool isHot = firePS && firePS->ParticleSystem() && firePS->ParticleSystem()->IsEmitting();
  // HasCalls keeps a door that is opened and shut again from starting the five seconds anew.
  // SearchRecipe is more than a question here: it sets the main ingredient that CookPiza needs
  // later. No fire, no baking.
  if (!pizza || pizza->cooked || HasCalls("CookDoneHandler") || !pizza->SearchRecipe() || !isHot) return;
  CallLater("CookDoneHandler", COOK_DURATION);
  clock->StartTimer(COOK_DURATION);
}

// ---- Step by step

void TYCOvenDoorSocketHandler::CookDoneHandler() {
  // Counted from the start, the pizza is done after 5 seconds, smokes after 10 and sets off the
  // sprinklers after 13.
  constexpr float BURN_PIZZA_AFTER = 5;
  if (auto pizza = Pizza()) pizza->CookPiza();
  CallLater("BurnPizza", BURN_PIZZA_AFTER);
}

void TYCOvenDoorSocketHandler::BurnPizza() {
  constexpr float START_SPRINKLERS_AFTER = 3;
  if (smokePS) smokePS->Play();
  clock->StopSounds();
  CallLater("StartSprinklers", START_SPRINKLERS_AFTER);
}

void TYCOvenDoorSocketHandler::StartSprinklers() {
  constexpr Color burnt{0.7f, 0.5f, 0.4f, 1};
  auto detector = rSmokeDetector.IsAssigned() ? rSmokeDetector.Target()->GetComponent<StateMachine>() : nullptr;
  if (Needs(detector, "its smoke detector")) detector->SetState("OnTrigger");
  if (auto pizza = Pizza()) {
    // Kept for slices that are still to come, which take this tint as they spawn; the line below
    // colours what is seen now.
    pizza->slicesTint = burnt;
    pizza->Draggable()->Sprites()->TintColors(burnt);
  }
  if (_burnedPizzaFirePS) _burnedPizzaFirePS->Play();
  auto fire = TYUtilities::FindComponent<Extensions::TYEFire>();
  if (fire && fire->fireHealth > 0) {
    // While something still burns, the smoke lasts until that fire ends.
    ListenOnce(fire->OnFireEnd, *this, &TYCOvenDoorSocketHandler::StopSmokePS);
  } else {
    CallLater("StopSmokePS", 3);  // the stove is out already, and it rains all the same
  }
}

void TYCOvenDoorSocketHandler::StopSmokePS() {
  if (smokePS) smokePS->Stop();
  if (_burnedPizzaFirePS) _burnedPizzaFirePS->Stop();
}

void TYCOvenDoorSocketHandler::FireSocket_OnRemovedObject() {
  // By name, so that whichever step is pending is dropped and the pizza stays as it is: out after
  // 7 seconds it is cooked but not burnt.
  for (auto step : {"CookDoneHandler", "BurnPizza", "StartSprinklers"}) CancelCalls(step);
  // Both are needed: the first stops the hand and with it the ring to come, the second the ticks.
  clock->StopTimer();
  clock->StopSounds();
  StopSmokePS();
  if (firePS) firePS->Play();
}

}
