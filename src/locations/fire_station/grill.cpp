#include "locations/fire_station/grill.h"

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::FireStation {

using Extensions::TYEFoodItem;

void TYCFireStationBBQ::OnStarted() {
  FillFromCildren(smoke);
  auto clickable = GetComponentBelow<TYClickableObject>(true);
  if (!Needs(clickable, "a button") || !Needs(rSocket.GetTarget(socket), "rSocket")) return;
  clickable->OnPointerUp.Add(*this, &TYCFireStationBBQ::HandleClick);
  socket->draggableIgnoreInterogations.Add(*this, &TYCFireStationBBQ::IgnoreFood);
  socket->OnReceivedObject.Add(*this, &TYCFireStationBBQ::CookFood);
  TurnOnTheHeat(isOn);
}

bool TYCFireStationBBQ::IgnoreFood(TYDraggableObject& toy, Vector2) { return !toy.GetComponent<TYEFoodItem>(); }

void TYCFireStationBBQ::HandleClick() {
  isOn = !isOn;
  TurnOnTheHeat(isOn);
  if (!isOn) return TYCDebugLogDisplayer::OwnPrinter("Light those coals!");
  if (auto first = socket->FirstToy()) return CookFood(*this, *first);
  TYCDebugLogDisplayer::OwnPrinter("Put something on the grill!");
}

// What isn't done when it goes out stays raw.
void TYCFireStationBBQ::TurnOnTheHeat(bool state) {
  state ? ac.KeepPlaying() : ac.Stop();
  if (smoke) state ? smoke->Play() : smoke->Stop();
  StopAllRoutines();
  if (state) {
    StartRoutine(StartAnimation(4));
  } else {
    for (auto& coal : coals) StartRoutine(FadeImage(coal, 2, true));
  }
}

void TYCFireStationBBQ::CookFood(Sender, TYDraggableObject& toy) {
  auto food = toy.GetComponent<TYEFoodItem>();
  if (!food) {
    TYCDebugLogDisplayer::OwnPrinter("I wouldn't recommend eating this :(");
    return socket->DiscardAll();
  }
  if (!isOn) return;
  TYCDebugLogDisplayer::OwnPrinter("Prepare for a treat :)");
  if (food->isCooked) return;
  StartRoutine(CookingDelay(toy));
  TYCDebugLogDisplayer::OwnPrinter("cooking food");
}

// Unless somebody has taken it meanwhile.
Routine TYCFireStationBBQ::CookingDelay(Ref<TYDraggableObject> toy) {
  int handovers = toy->Handovers();
  co_await Seconds(cookingSpeed);
  if (toy && toy->Handovers() == handovers) toy->GetComponent<TYEFoodItem>()->CookFood(false);
}

Routine TYCFireStationBBQ::StartAnimation(float speed) {
  for (size_t counter = 0; !coals.empty(); counter = (counter + 1) % coals.size()) {
    StartRoutine(FadeImage(coals[counter], speed, false));
    co_await Seconds(speed);
    StartRoutine(FadeImage(coals[counter], speed, true));
  }
}

// It changes within the first second, or within the last one.
Routine TYCFireStationBBQ::FadeImage(Ref<SpriteRenderer> coal, float speed, bool fadeAway) {
  if (fadeAway) co_await Seconds(speed - 1);
  co_await FadeTo(coal, fadeAway ? 0 : 1, 1);
}

}
