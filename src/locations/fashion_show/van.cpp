/*
 * Winds a van door's window, fits it to the door's state, and empties the hands of whoever takes a
 * seat. The door announces when its animation has reached either end, and FollowDoor then changes
 * the glass's picture, the area for taps and the place of the driver's socket together. The glass
 * slides independently of that.
 */
#include "locations/fashion_show/van.h"

#include "core/sockets/socket.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCFashionShowCarWindow::OnStarted() {
  constexpr float way = -0.8f;
  auto door = GetComponentAbove<Extensions::TYEClickObjectAnimation>();
  if (!Needs(FillFromCildren(sp), "its glass") || !Needs(door, "its door")) return;
  Vector2 place = sp->transform.LocalPosition();
  // Halfway decides: glass at -0.6 counts as down, at -0.3 as up.
  isDown = place.y < way / 2;  // no save says so
  glass.Add(sp->object, {place.x, 0}, {place.x, way});
  glass.Stand(isDown);
  // Added only after the checks above, as FollowDoor uses sp without testing it.
  door->onEndAnimReached.Add(*this, &TYCFashionShowCarWindow::DoorState_onEndAnimReached);
  door->onStartAnimReached.Add(*this, &TYCFashionShowCarWindow::DoorState_onStartAnimReached);
}

void TYCFashionShowCarWindow::OnPointerDown(Sender, Vector2) {
  // Taps during a slide are ignored, so isDown changes only while the glass stands.
  if (glass.AreSliding()) return;
  PlaySound(windowSound, {.is3D = true, .target = transform});
  glass.Slide(isDown = !isDown, {.time = 0.65f, .easetype = Ease::linear});
}

void TYCFashionShowCarWindow::DoorState_onEndAnimReached() { FollowDoor(openedDoor, -0.4f, 1.1f, 0.4f); }
void TYCFashionShowCarWindow::DoorState_onStartAnimReached() { FollowDoor(closedDoor, 0, 1.93f, 20); }

void TYCFashionShowCarWindow::FollowDoor(const Ref<Sprite>& picture, float x, float width, float seatHeight) {
  sp->sprite = picture;
  if (auto area = GetComponent<BoxCollider>()) {
    area->SetOffset({x, area->Offset().y});
    area->SetSize({width, area->Size().y});
  }
  // Only the height changes: 0.4 with the door open, while 20 with it shut moves the socket's
  // collider far from the seat.
  driverSocket->SetOffset({driverSocket->Offset().x, seatHeight});
}

void TYCFashionShowDiscardWhenInVan::OnReceivedObject(TYSocket& seat, TYDraggableObject& passenger) {
  auto person = passenger.GetComponent<Extensions::TYECharacterController>();
  if (!person || !seat.IsPlayingSoundThisReceive()) return;  // they sat there before the start
  for (auto& hand : person->socketData.Hands()) hand->DiscardAll();
}

}
