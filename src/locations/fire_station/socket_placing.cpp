/*
 * Adjusts where things lie in sockets and beside drawers. TYCCustomSocketPosition keeps a table of
 * four places: FindPlace picks one for the coming toy and leaves it in latest, Aim reads its
 * position from there, and the later events set the drawing order. TYCStartInSocket fills its
 * socket once, and TYCAnimationMoveObj makes an object follow an animation.
 */
#include "locations/fire_station/socket_placing.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::FireStation {

// ---- TYCCustomSocketPosition

void TYCCustomSocketPosition::OnStarted() {
  if (!Needs(Fill(socket), "its socket")) return;
  socket->OnBeforeReceivedObject.Add(*this, &TYCCustomSocketPosition::FindPlace);
  socket->OvverideDraggableLocalPosition.Add(*this, &TYCCustomSocketPosition::Aim);
  socket->OnReceivedObject.Add(*this, &TYCCustomSocketPosition::HandleRecieve);
  socket->OnRemovedObject.Add(*this, &TYCCustomSocketPosition::HandleRemove);
}

void TYCCustomSocketPosition::FindPlace(Sender, TYDraggableObject& toy) {
  auto held = socket->Toys();
  // Clears the places of toys that the socket no longer holds, and the coming toy's own old one,
  // so that no toy has two.
  for (auto& each : list) {
    if (each == toy || !std::ranges::count(held, each)) each = nullptr;
  }
  auto isFree = [&](size_t place) { return !list[place]; };
  // After a restart, or when a finger has only pressed it, it is there already.
  auto liesOn = [&](size_t place) {
    return place < pos.size() && Distance(socket->WorldToLocal(toy.WorldPosition()), pos[place]) < 0.01f;
  };
  latest = list.size();
  // Counting down lets the lowest free place win: with 0 and 2 taken, latest becomes 3 and then 1.
  for (size_t place = list.size(); place-- > 0;) {
    if (isFree(place)) latest = place;
  }
  for (size_t place = 0; place < list.size(); ++place) {
    if (isFree(place) && liesOn(place)) latest = place;
  }
  // With all four taken the newcomer gets the first place, and the toy there loses its entry but
  // is not removed from the socket.
  if (latest == list.size()) latest = 0;
  list[latest] = toy;
}

bool TYCCustomSocketPosition::Aim(Vector2& place) {
  // There may be fewer positions than places; false then leaves the given place as it was.
  if (latest >= pos.size()) return false;
  place = pos[latest];
  return true;
}

void TYCCustomSocketPosition::HandleRecieve(Sender, TYDraggableObject& toy) {
  size_t place = static_cast<size_t>(std::ranges::find(list, Ref(toy)) - list.begin());
  TYCDebugLogDisplayer::OwnPrinter("recieve ", toy.object.name, " s=", list.size() - place);
  CallLater("UpdateSocketOrder", 0.2f);  // the socket orders them by their coming
}

void TYCCustomSocketPosition::HandleRemove(Sender, TYDraggableObject& toy) {
  std::ranges::replace(list, Ref(toy), Ref<TYDraggableObject>());
  UpdateSocketOrder();
}

void TYCCustomSocketPosition::UpdateSocketOrder() {
  for (size_t place = 0; place < list.size(); ++place) {
    // The first place gets order 4 and the last one 1. The parent is checked because a listed toy
    // may sit elsewhere by now.
    if (list[place] && list[place]->CurrentSocketParent() == socket)
      list[place]->SetSortingOrder(static_cast<int>(list.size() - place));
  }
}

// ---- TYCStartInSocket

Routine TYCStartInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) co_return;
  co_await EndOfStart();
  // Saved with the list, each start would take them off whoever wears them.
  for (auto& toy : std::exchange(obj, {})) {
    // Toys already inside are skipped, as are those whose tags do not fit this socket.
    if (!toy || !toy->ContainsSocketTag(socket->socketTag) || std::ranges::count(socket->Toys(), toy)) continue;
    if (auto other = toy->HoldingSocket()) other->Remove(toy);
    // A toy that the socket refuses keeps its former startSocket, though it has already left its
    // other socket.
    if (!socket->Receive(toy)) continue;
    if (auto identifier = socket->GetComponent<TYIdentifier>()) toy->startSocket = identifier->ID;
  }
}

// ---- TYCAnimationMoveObj

void TYCAnimationMoveObj::OnStarted() {
  if (!anim) return;
  Put(anim->index != 0 ? endPos : startPos);
  if (auto button = anim->GetComponent<TYClickableObject>())
    button->OnPointerDown.Add(*this, &TYCAnimationMoveObj::HandleClick);
  anim->onStartAnimReached.Add(*this, &TYCAnimationMoveObj::HandleStart);
}

// A frameSpeed of 0.1 waits 0.09 seconds; below 0.01 it is used whole, since the difference would
// be negative.
Routine TYCAnimationMoveObj::YDelay() {
  // Just before the next picture shows.
  co_await Seconds(anim->frameSpeed < 0.01f ? anim->frameSpeed : anim->frameSpeed - 0.01f);
  // Asked only after the wait, so a tap that did not open it moves nothing here.
  if (anim && anim->IsOpen()) Put(endPos);
}

void TYCAnimationMoveObj::Put(Vector2 place) {
  if (Needs(obj, "obj")) obj->transform.SetLocalPosition(place);
}

}
