#include "locations/home/add_to_plate.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/body.h"

namespace Tillory::Custom {

void TYCHomeAddToPlate::OnStarted() {
  auto me = GetComponent<TYSocket>();
  if (Needs(me, "the socket beside it")) me->OnReceivedObject.Add(*this, &TYCHomeAddToPlate::Me_OnReceivedObject);
}

void TYCHomeAddToPlate::Me_OnReceivedObject(TYSocket& me, TYDraggableObject& food) {
  auto plate = NearestPlate(food);
  if (!plate) return me.Discard(food);
  me.Remove(food);
  if (!plate->Receive(food) && !food.HoldingSocket()) food.BeginDrop();
}

Ref<TYSocket> TYCHomeAddToPlate::NearestPlate(TYDraggableObject& food) const {
  Ref<TYSocket> nearest;
  float least = 10000;
  for (auto& position : positions) {
    if (!position) continue;
    for (auto& plate : position->GetComponentsBelow<TYSocket>()) {
      if (!std::ranges::count(plateTags, plate->socketTag) || !plate->IsFor(food)) continue;
      if (&plate->object == &object || plate->transform.IsBelow(food.transform)) continue;
      if (auto body = plate->GetComponent<RigidBody>(); body && !body->IsSimulated()) continue;  // others lie on it
      float distance = Distance(food.WorldPosition(), plate->WorldPosition());
      if (distance < least && plate->CanRecieve(food)) nearest = plate, least = distance;
    }
  }
  return nearest;
}

}
