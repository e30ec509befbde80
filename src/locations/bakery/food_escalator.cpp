/*
 * Carries food between two linked escalators. A tap starts the climb if this socket is filled and
 * the other one empty; the socket itself moves up a step with each lamp, and HandOver then puts it
 * back and passes the toy on. The receiving side blinks until the toy is taken out. One handler
 * for removed toys both breaks off a climb and ends the blinking.
 */
#include "locations/bakery/food_escalator.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/light_patterns.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Bakery {

using Extensions::SwitchLights;

void TYCBakeryBlueFoodEscalator::OnStarted() {
  if (!Needs(Other(), "another escalator")) return;
  ownSocket->OnRemovedObject.Add(*this, &TYCBakeryBlueFoodEscalator::OwnSocket_OnRemovedObject);
  RestsHere(ownSocket->transform);
  botLights->SetActive(false);
  SwitchLights(topLights, false);
}

void TYCBakeryBlueFoodEscalator::OnPointerDown(Sender, Vector2) {
  auto other = Other();
  if (climb.IsRunning() || !ownSocket->FirstToy() || !other || other->ownSocket->FirstToy()) return;
  ShutDoor();
  climb = StartRoutine(lightLights());
}

void TYCBakeryBlueFoodEscalator::ShutDoor() {
  auto door = rDoor.GetTarget<TYClickableObject>();
  auto pictures = door ? door->GetComponent<Extensions::TYEClickObjectAnimation>() : nullptr;
  // The door is shut by a tap on its own button, which gives no direction, so it is tapped only
  // while it is open.
  if (pictures && pictures->IsOpen()) door->SimulatePointerDown(door->WorldPosition());
}

Routine TYCBakeryBlueFoodEscalator::lightLights() {
  if (auto sound = GetComponent<TYCMallSoundManager>()) sound->Play(0);
  // The target adds up from the resting place: three lamps make 1.35 units in three seconds. An
  // empty entry in the list still counts as a step.
  Vector2 place = ownSocket->LocalPosition();
  for (auto& light : topLights) {
    if (light) light->SetEnabled(true);
    place.y += 0.45f;
    co_await MoveLocalTo(ownSocket, place, 0.5f, Ease::easeInOutSine);
    co_await Seconds(0.5f);
  }
  HandOver();
}

void TYCBakeryBlueFoodEscalator::HandOver() {
  PutAtRest(ownSocket->transform);
  // Must be cleared before the food is removed below, since OwnSocket_OnRemovedObject takes a
  // running climb to mean that somebody took the food on the way.
  climb = {};
  auto other = Other();
  auto food = ownSocket->FirstToy();
  // Somebody may have been faster.
  if (!food || !other || other->ownSocket->FirstToy()) return SwitchLights(topLights, false);
  ownSocket->Remove(food);
  if (!other->ownSocket->Receive(food)) return food->BeginDrop();
  // Started on the other escalator, whose own handler stops it when the food is taken.
  other->blinking = other->StartRoutine(other->Blink());
}

Routine TYCBakeryBlueFoodEscalator::Blink() {
  for (;;) {
    co_await Seconds(0.5f);
    botLights->SetActive(!botLights->IsActiveSelf());
  }
}

void TYCBakeryBlueFoodEscalator::OwnSocket_OnRemovedObject() {
  if (climb.IsRunning()) {  // taken out on the way
    StopRoutine(climb);
    if (auto sound = GetComponent<TYCMallSoundManager>()) sound->Stop(0);
    PutAtRest(ownSocket->transform);
    SwitchLights(topLights, false);
  }
  StopRoutine(blinking);
  botLights->SetActive(false);
  // The lamps of the side that sent the food stay lit after its arrival, and go out here when it
  // is taken.
  if (auto other = Other()) SwitchLights(other->topLights, false);
}

}
