#include "locations/home/flip_watering_can.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/pets/garden/watering_can.h"

namespace Tillory::Custom {

static void TurnCan(TYDraggableObject& toy, bool toTheRight) {
  auto can = toy.GetComponent<Extensions::TYEWateringCan>();
  if (!can || !toy.Sprites() || !(toTheRight ? can->wateringPoint.x < 0 : can->wateringPoint.x > 0)) return;
  auto moveOver = [](Transform& part) { part.SetLocalPosition(part.LocalPosition() * Vector3{-1, 1, 1}); };
  auto mirror = [](Transform& part) { part.SetLocalScale(part.LocalScale() * Vector3{-1, 1, 1}); };
  for (Transform* picture : toy.Sprites()->transform.Children()) moveOver(*picture), mirror(*picture);
  if (can->targetPoint) moveOver(can->targetPoint->transform);
  if (can->waterSprite) mirror(can->waterSprite->transform);
  // The water leaves at the spout, about which the can tilts.
  if (auto spout = can->psInstatiate; spout && !spout->transform.IsBelow(toy.Sprites()->transform)) {
    moveOver(spout->transform), mirror(spout->transform);
  }
  for (float* value : {&can->wateringPoint.x, &can->rotatePoint.x, &can->startTilt, &can->endTilt}) *value = -*value;
}

void TYCHomeFlipWateringCan::OnStarted() {
  auto me = GetComponentBelow<TYSocket>();
  if (!me) {
    TYCDebugLogDisplayer::OwnPrinter(object.name, "doesn't have TYSocket! Script turns off.");
    return SetEnabled(false);
  }
  me->OnDraggableEnterOverMe.Add(*this, &TYCHomeFlipWateringCan::Me_OnDraggableEnterOverMe);
  me->OnDraggableExitOverMe.Add(*this, &TYCHomeFlipWateringCan::Me_OnDraggableExitOverMe);
  me->draggableIgnoreInterogations.Add(*this, &TYCHomeFlipWateringCan::Ignores);
}

void TYCHomeFlipWateringCan::Me_OnDraggableEnterOverMe(Sender, TYDraggableObject& toy, Vector2) {
  TurnCan(toy, side == Side::Right);
}

void TYCHomeFlipWateringCan::Me_OnDraggableExitOverMe(Sender, TYDraggableObject& toy, Vector2) {
  TurnCan(toy, side != Side::Right);
}

bool TYCHomeFlipWateringCan::Ignores(TYDraggableObject& toy, Vector2) {
  return !toy.GetComponent<Extensions::TYEWateringCan>();
}

}
