/*
 * Slides a received toy to the foot, moves it to the top in the other room, and slides it to the
 * ground there before the socket discards it. A slide that is broken off ends the routine at once.
 */
#include "tests/props/pole.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/carried.h"

namespace Tillory::Test {

void Pole::OnStarted() { GetComponent<TYSocket>()->OnReceivedObject.Add(*this, &Pole::Slide); }

Routine Pole::Slide(TYSocket&, TYDraggableObject& toy) {
  Ref<TYDraggableObject> who = toy;
  Extensions::Carried ride(toy, foot);
  if (!co_await MoveTo(who, foot, 1)) co_return;
  who->SetWorldPosition(top);
  ride.SetGround(ground);
  TYCameraManager::Instance()->TakeAlong({from}, {to}, 0.5f);
  if (!co_await MoveTo(who, ground, 1)) co_return;
  GetComponent<TYSocket>()->Discard(who);
}

}
