/*
 * Works out the ways that riders take down the slides, as timed bends and a foot in the world, for
 * SlideRide to carry out. The climbing frame depends on two sockets: one holds a ladder or slide,
 * and its controller opens or closes the other, where riders start. The name of the piece then
 * decides the way.
 */
#include "locations/daycare/slides.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

static constexpr std::string_view logLadder = "BridgeLogLather", ladder = "BridgeLather",
                                  greenSlide = "BridgeGreenSlide";

DaycareSlide::Way DaycareSlide::Along(std::initializer_list<Leg> legs) const {
  Way way{.seconds = 0, .canBeCaught = true};
  // Times add up along the legs: the big slide's 0.2, 0.3, 0.3 and 0.3 seconds give bends at 0.2,
  // 0.5 and 0.8, and its foot at 1.1. The last end is the foot and no bend, so there must be at
  // least one leg.
  for (auto& leg : legs) way.bends.push_back({way.seconds += leg.seconds, transform.ToWorld(Vector3(leg.end))});
  way.foot = way.bends.back().place;
  way.bends.pop_back();
  return way;
}

// ---- The big slide

std::optional<TYCBigSlide::Way> TYCBigSlide::WayOf(TYDraggableObject&) {
  return Along({{{0, -0.84f}, 0.2f}, {{0.8f, -1.63f}, 0.3f}, {{0.4f, -2.49f}, 0.3f}, {{1.1f, -3.32f}, 0.3f}});
}

// ---- The climbing frame

void TYCDaycareSlide::OnStarted() {
  if (auto socket = GetComponent<TYSocket>())
    socket->OnBeforeReceivedObject.Add(*this, &TYCDaycareSlide::Socket_OnBeforeReceivedObject);
  TakeRiders();
}

void TYCDaycareSlide::Socket_OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject&) {
  TYCDebugLogDisplayer::OwnPrinter("recive");
  if (!HasLadder() && !HasPiece(greenSlide)) socket.DiscardAll();
}

std::optional<TYCDaycareSlide::Way> TYCDaycareSlide::WayOf(TYDraggableObject&) {
  if (HasLadder()) return Along({{{0.8f, -0.65f}, 1}});
  // Only the green slide is left here, as riders without any piece were discarded before.
  return Along({{{0.43f, 0}, 0.1f}, {{0.734f, -0.6f}, 0.3f}, {{1.17f, -0.6f}, 0.1f}});
}

bool TYCDaycareSlide::HasLadder() const { return HasPiece(logLadder) || HasPiece(ladder); }

bool TYCDaycareSlide::HasPiece(std::string_view name) const {
  if (!socket2) return false;
  for (Transform* child : socket2->transform.Children()) {
    // The whole name must match, and only direct children of the socket are looked at.
    if (child->object.name == name) return true;
  }
  return false;
}

void TYCBridgeControler::OnStarted() {
  if (socket2 && Socket()) socket2->SetEnabled(static_cast<bool>(Socket()->FirstToy()));
}

void TYCBridgeControler::OnReceivedObject(TYSocket&, TYDraggableObject& piece) {
  constexpr float slope = -43.2f;
  // The lean is added to the rotation that the ladder already has; the green slide keeps its own.
  if (piece.object.name != greenSlide) piece.SetLocalRotation(piece.LocalRotation() + slope);
  if (socket2) socket2->SetEnabled(true);
}

void TYCBridgeControler::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  if (!socket2) return;
  // With the piece goes the way down, so the upper socket is closed and whoever is in it dropped.
  socket2->SetEnabled(false);
  socket2->DiscardAll();
}

// ---- The tube

static constexpr float halfWay = 0.6f;  // seconds

std::optional<TYCDaycareTubeSlide::Way> TYCDaycareTubeSlide::WayOf(TYDraggableObject&) {
  constexpr Vector2 exit{145.63f, 4.58f};
  Vector2 entrance = socket->transform.ToWorld({1, 0, 0});
  return Way{.foot = {exit.x, socket->transform.ToWorld({0, -2.5f, 0}).y},
             .seconds = 2 * halfWay,
             .bends = {{halfWay, entrance}, {halfWay, exit}}};
}

void TYCDaycareTubeSlide::IsOnTheWay(TYDraggableObject& rider, float second) {
  constexpr Vector2 squeezed{0.5f, 0.2f};
  // Full size at 0 seconds, 0.75 by 0.6 at 0.3, smallest at 0.6 where the jump is, and full again
  // at 1.2.
  rider.SetScale(Lerp(squeezed, {1, 1}, std::abs(second - halfWay) / halfWay));
}

void TYCDaycareTubeSlide::HasArrived(TYDraggableObject& rider, bool) {
  // The last step may fall short of the end, so the size is set exactly.
  rider.SetScale({1, 1});
  sliding.Stop();
}

}
