/*
 * Runs two cooking machines of the street. The kitchen oven fills in the steps of a tapped
 * machine: Show draws each step and Finish cooks what was inside. The hob keeps one switch, isOff,
 * and starts YCook from three events while it is lit: the tap itself, a toy set down on it, and
 * food dropped into a pan that stands there. Switching off drops the waits that are still running.
 */
#include "locations/street/ovens.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"
#include "extensions/food/hob.h"

namespace Tillory::Custom::Street {

// ---- TYCStreetKitchenOven

void TYCStreetKitchenOven::Show(int step) {
  isOn = step != idle;
  if (glowLight.Target()) glowLight.Target()->SetActive(isOn);
  TurnDial(*timerSR, timerSprites, step);
  PlayOrStop(inst, isOn);
}

void TYCStreetKitchenOven::Finish() {
  PlaySound(finishedSound);
  auto toys = socket->Toys();
  // The last toy in the list counts. An empty socket gives null, so isFood turns false and nothing
  // is cooked.
  auto food = toys.empty() ? nullptr : toys.back()->GetComponent<Extensions::TYEFoodItem>();
  isFood = static_cast<bool>(food);
  if (food) food->CookFood(true);
}

// ---- TYCStreetOven

static Ref<TYSocket> Hollow(const TYDraggableObject& pan) { return pan.GetComponentBelow<TYSocket>(); }

void TYCStreetOven::OnStarted() {
  ShowFlame();
  hob = rSocket.GetTarget<TYSocket>();
  if (Needs(hob, "rSocket")) HearComingAndGoing(*hob, *this, &TYCStreetOven::OnReceieved, &TYCStreetOven::OnRemoved);
}

void TYCStreetOven::ShowFlame() {
  if (transform.ChildCount() > 0) transform.Child(0).object.SetActive(!isOff);
}

void TYCStreetOven::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  isOff = !isOff;
  ShowFlame();
  if (!isOff) PlaySound(turnOnStoveSound);
  if (!hob || !hob->FirstToy()) return;
  Extensions::LetTeapotSteam(hob->FirstToy(), !isOff);
  if (isOff)
    StopAllRoutines();
  else
    StartRoutine(YCook(hob));
}

void TYCStreetOven::OnReceieved(Sender, TYDraggableObject& toy) {
  auto hollow = Hollow(toy);
  // A pan has a socket of its own, so food that lands in it later has to be heard there. OnRemoved
  // takes this handler off again, or a pan carried away would still start cooking on this hob.
  if (hollow) ListenOnce(hollow->OnReceivedObject, *this, &TYCStreetOven::DraggableOnReceive);
  if (isOff) return;
  Extensions::LetTeapotSteam(toy, true);
  StartRoutine(YCook(hollow ? hollow : hob));
}

void TYCStreetOven::DraggableOnReceive(Sender, TYDraggableObject& food) {
  if (isOff) return;
  TYCDebugLogDisplayer::OwnPrinter(food.GetComponent<Extensions::TYEFoodItem>() ? "True" : "False");
  StartRoutine(YCook(hob));
}

void TYCStreetOven::OnRemoved(Sender, TYDraggableObject& toy) {
  Extensions::LetTeapotSteam(toy, false);
  if (auto hollow = Hollow(toy)) hollow->OnReceivedObject.Remove(*this, &TYCStreetOven::DraggableOnReceive);
}

Routine TYCStreetOven::YCook(Ref<TYSocket> socket) {
  co_await Seconds(cookDelay);
  // The socket may have gone during the wait.
  if (!socket) co_return;
  if (socket->GetComponentBelow<Extensions::TYEFoodItem>()) OnOvenCooking();
  co_await Extensions::CookAllOn(socket);
}

}
