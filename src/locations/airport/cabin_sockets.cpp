/*
 * Poses toys as they enter a socket and discards the ones that don't belong there. Each class
 * answers the received event of its socket; the bin and the binocular holder also answer the
 * removal, where they set fixed values again instead of remembering the earlier ones.
 */
#include "locations/airport/cabin_sockets.h"

#include "core/lower_case.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Airport {

// Finds the word anywhere in the name, with case kept apart: "old_magazine_2" counts as a
// magazine.
static bool IsCalled(const TYDraggableObject& toy, std::string_view word) {
  return toy.object.name.find(word) != std::string::npos;
}

void TYCAirportMagazineSocket::OnReceivedObject(TYSocket& pocket, TYDraggableObject& toy) {
  if (!IsCalled(toy, "magazine") && !IsCalled(toy, "book")) pocket.Discard(toy);
}

// ---- TYCAirportBaggageSocket

void TYCAirportBaggageSocket::OnReceivedObject(TYSocket&, TYDraggableObject& toy) { StartRoutine(WaitAndDoStuff(toy)); }

Routine TYCAirportBaggageSocket::WaitAndDoStuff(Ref<TYDraggableObject> toy) {
  co_await Seconds(0.02f);
  auto bin = Socket();
  // The toy may be gone or in another socket after the pause, so both are checked before it is
  // touched.
  if (!toy || toy->HoldingSocket() != bin) co_return;
  toy->SetScale({0.85f, 0.85f});
  // Measured after the shrink, so the smaller size decides.
  Vector2 size = toy->Physics()->DraggableCollider()->Bounds().size, room = bin->Collider()->Bounds().size;
  if (size.x > room.x || (size.y > room.y && !HasWord(toy->object.name, "suitcase"))) {
    bin->Discard(toy);
    co_return;
  }
  // Without this tag the toy keeps the rotation it has.
  auto tag =
      std::ranges::find(toy->socketTags, "ShelvesAndCabinets\\Cabinet", [](auto& each) { return each.socketTag.name; });
  if (tag != toy->socketTags.end()) toy->SetLocalRotation(tag->rotate);
}

void TYCAirportBaggageSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  toy.SetScale({1, 1});
  toy.SetLocalRotation(0);
}

// ---- TYCAiportBinocularSocket

void TYCAiportBinocularSocket::OnReceivedObject(TYSocket& place, TYDraggableObject& toy) {
  if (!HasWord(toy.object.name, "binocular")) return place.Discard(toy);
  toy.SetLocalRotation(12);
  toy.SetScale({-1, toy.Scale().y});
}

void TYCAiportBinocularSocket::OnRemovedObject(TYSocket&, TYDraggableObject& toy) {
  toy.SetLocalRotation(0);
  toy.SetScale({1, toy.Scale().y});
}

}
