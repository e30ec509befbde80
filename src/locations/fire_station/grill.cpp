/*
 * Connects a barbecue's button and socket to the shared cooking code of Barbecue, and prints a
 * line or two about what is put on it. Nothing is connected unless both the button and the socket
 * are found.
 */
#include "locations/fire_station/grill.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/food/food_item.h"

namespace Tillory::Custom::FireStation {

void TYCFireStationBBQ::OnStarted() {
  FillFromCildren(smoke);
  auto clickable = GetComponentBelow<TYClickableObject>(true);
  auto socket = rSocket.GetTarget<TYSocket>();
  if (!Needs(clickable, "a button") || !Needs(socket, "rSocket")) return;
  clickable->OnPointerUp.Add(*this, &TYCFireStationBBQ::Switch);
  socket->draggableIgnoreInterogations.Add(*this, &TYCFireStationBBQ::IgnoreFood);
  Begin(socket, coals, smoke);
}

bool TYCFireStationBBQ::IgnoreFood(TYDraggableObject& toy, Vector2) {
  // True for a toy without a food item: it is those, not food, that the socket is told to ignore.
  return !toy.GetComponent<Extensions::TYEFoodItem>();
}

void TYCFireStationBBQ::Say(std::string_view text) const { TYCDebugLogDisplayer::OwnPrinter(text); }

void TYCFireStationBBQ::Receive(Sender sender, TYDraggableObject& toy) {
  auto food = toy.GetComponent<Extensions::TYEFoodItem>();
  // These lines read isOn and isCooked before the base class receives the toy.
  if (!food) Say("I wouldn't recommend eating this :(");
  if (food && isOn) Say("Prepare for a treat :)");
  if (food && isOn && !food->isCooked) Say("cooking food");
  Barbecue::Receive(sender, toy);
}

}
