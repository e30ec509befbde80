#include "extensions/behaviours/sockets/slide_ride.h"

#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

Vector2 SlideRide::Way::At(Vector2 top, float second) const {
  Bend from{0, top};
  for (auto& bend : bends) {
    if (second < bend.seconds)
      return Lerp(from.place, bend.place, (second - from.seconds) / (bend.seconds - from.seconds));
    from = bend;
  }
  return second < seconds ? Lerp(from.place, foot, (second - from.seconds) / (seconds - from.seconds)) : foot;
}

void SlideRide::TakeRiders() { TakeRiders(GetComponent<TYSocket>()); }

void SlideRide::TakeRiders(const Ref<TYSocket>& socket) {
  if (!Needs(socket, "its socket")) return;
  start = socket;
  socket->OnBeforeReceivedObject.Add(*this, &SlideRide::NotePlace);
  HearComingAndGoing(*socket, *this, &SlideRide::SetOff, &SlideRide::EndRide);
  TYSharing::Instance().onBeforeLoad.Add(*this, &SlideRide::OnBeforeSave);
}

void SlideRide::NotePlace(Sender, TYDraggableObject& rider) { cameFrom = rider.WorldPosition(); }

void SlideRide::SetOff(TYSocket& socket, TYDraggableObject& rider) {
  auto way = WayOf(rider);
  if (!way) return;
  // After a restart, and when a tap has lifted them for a moment, they are down already.
  bool wasDown = !socket.IsPlayingSoundThisReceive() || Distance(cameFrom, way->foot) < 0.1f;
  if (wasDown) return Arrive(rider, *way, false);
  Ride ride{.rider = rider, .way = *way};
  if (!way->canBeCaught) {
    for (auto& collider : rider.GetComponents<Collider>()) {
      if (collider->IsEnabled()) ride.switchedOff.push_back(collider);
    }
    rider.SetColliders(false);
  }
  ride.motion = StartRoutine(Slide(rider, *way));
  rides.push_back(std::move(ride));
  HasSetOff(rider);
}

Routine SlideRide::Slide(Ref<TYDraggableObject> rider, Way way) {
  auto step = [this, rider, way, top = start->WorldPosition()](float share) {
    if (!rider || !IsHere(*rider)) return;
    rider->SetWorldPosition(way.At(top, share * way.seconds));
    IsOnTheWay(*rider, share * way.seconds);
  };
  co_await Over(way.seconds, step, way.ease);
  while (rider && !IsHere(*rider)) co_await NextFrame();  // they come back to where they were parked
  if (rider) Arrive(*rider, way, true);
}

void SlideRide::Arrive(TYDraggableObject& rider, Way way, bool isSeen) {
  if (IsHere(rider)) rider.SetWorldPosition(way.foot);
  EndRide(*this, rider);
  HasArrived(rider, isSeen);
}

void SlideRide::EndRide(Sender, TYDraggableObject& rider) {
  auto ride = std::ranges::find(rides, Ref(rider), &Ride::rider);
  if (ride == rides.end()) return;
  StopRoutine(ride->motion);
  for (auto& collider : ride->switchedOff) {
    if (collider) collider->SetEnabled(true);
  }
  rides.erase(ride);
}

void SlideRide::OnBeforeSave() {
  for (auto& ride : std::vector(rides)) {
    if (ride.rider) Arrive(*ride.rider, ride.way, false);
  }
  rides.clear();
}

bool SlideRide::IsHere(const TYDraggableObject& rider) const {
  return start && rider.transform.IsBelow(start->transform);
}

}
