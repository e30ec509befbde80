#include "locations/home/slide_received.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCHomeSlideReceived::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  HearComingAndGoing(*socket, *this, &TYCHomeSlideReceived::Socket_OnReceivedObject, &TYCHomeSlideReceived::EndRide);
  TYSharing::Instance().onBeforeLoad.Add(*this, &TYCHomeSlideReceived::OnBeforeSave);
}

void TYCHomeSlideReceived::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  if (!Needs(speed > 0, "speed")) return;
  if (!socket.IsPlayingSoundThisReceive()) return Put(toy, 1);  // it was down before
  Ride ride{.rider = toy};
  for (auto& collider : toy.GetComponents<Collider>()) {
    if (collider->IsEnabled()) ride.switchedOff.push_back(collider);
  }
  toy.SetColliders(false);
  ride.motion = StartRoutine(Slide(toy));
  rides.push_back(std::move(ride));
}

Routine TYCHomeSlideReceived::Slide(Ref<TYDraggableObject> toy) {
  for (int frame = 0; toy && static_cast<float>(frame) * speed < 1; ++frame) {
    Put(*toy, static_cast<float>(frame) * speed);
    co_await NextFrame();
  }
  if (!toy) co_return;
  Put(*toy, 1);
  EndRide(*this, *toy);
}

void TYCHomeSlideReceived::Put(TYDraggableObject& toy, float share) {
  if (!destination || !toy.transform.IsBelow(transform)) return;  // parked in the drawer
  toy.SetWorldPosition(Lerp(WorldPosition(), Vector2(destination->Position()), share));
}

void TYCHomeSlideReceived::EndRide(Sender, TYDraggableObject& toy) {
  auto ride = std::ranges::find(rides, Ref(toy), &Ride::rider);
  if (ride == rides.end()) return;
  StopRoutine(ride->motion);
  for (auto& collider : ride->switchedOff) {
    if (collider) collider->SetEnabled(true);
  }
  rides.erase(ride);
}

void TYCHomeSlideReceived::OnBeforeSave() {
  for (auto& ride : std::vector(rides)) {
    if (!ride.rider) continue;
    Put(*ride.rider, 1);
    EndRide(*this, *ride.rider);
  }
  rides.clear();
}

}
