/*
 * Spreads the toys of one socket over several places. A toy that the socket receives is hung on
 * the nearest place with room, or discarded if there is none. After the start and after each load,
 * toys that still hang on a place but are missing from the socket's list are received again, with
 * returningTo telling the handler to keep them where they were, even if that place is full.
 */
#include "extensions/behaviours/sockets/detect_socket_positions.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "save/sharing.h"

namespace Tillory::Custom {

static float PivotAboveLowerEdge(const TYDraggableObject& toy) {
  auto grip = toy.Physics()->DraggableCollider();
  return grip ? toy.WorldPositionY() - grip->Bounds().Min().y : 0;
}

Routine TYCHomeDetectSocketPositions::OnStarted() {
  if (!Needs(Fill(socket), "the socket beside it")) co_return;
  socket->OnReceivedObject.Add(*this, &TYCHomeDetectSocketPositions::HandleReceivedObject);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCHomeDetectSocketPositions::MyInit);
  co_await EndOfStart();
  MyInit();
}

// The socket itself takes back only its own children.
void TYCHomeDetectSocketPositions::MyInit() {
  if (!socket) return;
  socket->TakeContentsBack();
  for (auto& position : positions) {
    if (!Needs(position.transformObject, "transformObject")) continue;
    for (auto& toy : position.transformObject->GetComponentsBelow<TYDraggableObject>(true)) {
      // Only toys directly on the place count, not those that another toy carries.
      if (!toy || toy->transform.Parent() != position.transformObject) continue;
      if (std::ranges::count(socket->DraggablesList(), toy)) continue;
      // The handler mirrors the toy once more, so a scale of -1 becomes 1 here and ends as -1
      // again.
      if (position.flipX) toy->SetScale({std::abs(toy->Scale().x), toy->Scale().y});
      returningTo = &position;
      socket->Receive(toy, {.playSound = false, .disableAnimation = true});
      // Cleared in case the handler returned before using it, or the next toy received would land
      // here.
      returningTo = nullptr;
    }
  }
}

void TYCHomeDetectSocketPositions::HandleReceivedObject(TYSocket& sender, TYDraggableObject& toy) {
  if (positions.empty() || !std::ranges::count(sender.DraggablesList(), Ref(toy))) return;
  // Worked out before the toy is moved, since where it was let go decides which place is nearest.
  Vector2 point = toy.WorldPosition() - Vector2{0, calculateFromBase ? PivotAboveLowerEdge(toy) : 0};
  const Position* place = returningTo ? std::exchange(returningTo, nullptr) : NearestWithRoom(point);
  if (!place) return sender.Discard(toy);

  TYUtilities::SetParent(toy, place->transformObject);
  const TYSocketTag* tag = toy.ContainsSocketTag(sender.socketTag);
  toy.transform.SetLocalPosition({tag ? tag->offset : Vector2{}, 0});
  toy.SetWorldPositionZ(toy.WorldPositionZ() + place->zIncrement);
  if (place->flipX) {
    toy.SetLocalRotation(-toy.LocalRotation());
    toy.SetScale({-toy.Scale().x, toy.Scale().y});
  }
  // A pivot 0.4 above the lower edge raises the toy by 0.4, so that its base and not its pivot
  // rests on the place.
  if (calculateFromBase) toy.SetLocalPositionY(toy.LocalPositionY() + PivotAboveLowerEdge(toy));
}

auto TYCHomeDetectSocketPositions::NearestWithRoom(Vector2 point) const -> const Position* {
  auto distance = [&](const Position& to) { return Distance(point, Vector2(to.transformObject->Position())); };
  const Position* nearest = nullptr;
  for (auto& each : positions) {
    // A place with maxObjects 0 is never chosen. Between two equally near, the earlier one wins.
    if (!each.transformObject || CountToysOn(*each.transformObject) >= each.maxObjects) continue;
    if (!nearest || distance(each) < distance(*nearest)) nearest = &each;
  }
  return nearest;
}

}
