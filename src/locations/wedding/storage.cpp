#include "locations/wedding/storage.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- The rack for glasses

void TYCWeddingSocketReceiveNameRotate::OnStarted() {
  if (!Needs(Socket(), "a socket")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCWeddingSocketReceiveNameRotate::DraggableInterogation);
}

bool TYCWeddingSocketReceiveNameRotate::DraggableInterogation(TYDraggableObject& toy, Vector2) {
  return !HasWord(toy.object.name, accepts);
}

void TYCWeddingSocketReceiveNameRotate::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (toy.WorldPositionX() > WorldPositionX()) toy.SetScale({1, -1});  // until it leaves
}

// ---- The vase

void TYCWeddingDisableBxclIfFull::SwitchBox() {
  auto box = GetComponent<BoxCollider>();
  if (!Needs(Socket(), "a socket") || !Needs(box, "a box")) return;
  Socket()->FirstToy() ? SwitchOff(*box) : SwitchOn(*box);
}

// ---- The cabinet

void TYCWeddingCabinetSocket::OnStarted() {
  auto frames = door.GetTarget<Extensions::TYEClickObjectAnimation>();
  if (!Needs(frames, "its door")) return;
  frames->onStartAnimReached.Add(*this, &TYCWeddingCabinetSocket::AnimStartReached);
  frames->onEndAnimReached.Add(*this, &TYCWeddingCabinetSocket::AnimEndReached);
  SetWithinReach(object, frames->index != 0);
}

void TYCWeddingCabinetSocket::AnimStartReached() { SetWithinReach(object, false); }
void TYCWeddingCabinetSocket::AnimEndReached() { SetWithinReach(object, true); }

// ---- The drawer

void TYCWeddingDrawers::OnStarted() {
  constexpr Vector2 shutPlace{0, 0}, openPlace{-0.1f, -0.27f};
  constexpr float socketHeight = -0.12f;
  Vector2 place = movingDrawer->LocalPosition();
  isOpen = Distance(place, openPlace) < Distance(place, shutPlace);  // it is what it looks like
  drawer.Add(movingDrawer->object, shutPlace, openPlace);
  drawer.AddParked(socket->object, socketHeight);
  drawer.Stand(isOpen);
}

void TYCWeddingDrawers::OnPointerDown(Sender, Vector2) {
  if (drawer.Pull(isOpen)) PlaySound(isOpen ? open : close);
}

}
