#include "locations/beach/ping_pong.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/toys/games.h"

namespace Tillory::Custom {

using Extensions::TYEPingPongRacket;

constexpr float mostShift = 0.5f;

std::vector<Ref<TYEPingPongRacket>> TYCPingPongTableSocket::GetRacketsInSocket() const {
  std::vector<Ref<TYEPingPongRacket>> held;
  for (auto& thing : HeldThings()) {
    auto racket = thing->GetComponent<TYEPingPongRacket>();
    if (racket && racket->middle) held.push_back(racket);
  }
  return held;
}

// ---- A half

void TYCPingPongTableSide::OnStarted() {
  table = GetComponentAbove<TYCPingPongTable>();
  auto anim = GetComponentBelow<Extensions::TYEClickObjectAnimation>(true);
  if (!Needs(table, "a table above it") || !Needs(anim, "its frames")) return;
  defaultPointPosition = closedPoint->Position();
  anim->onEndAnimReached.Add(*this, &TYCPingPongTableSide::HandleClosed);
  anim->onStartAnimReached.Add(*this, &TYCPingPongTableSide::HandleOpened);
  if (auto clickable = anim->GetComponent<TYClickableObject>())
    clickable->OnPointerDown.Add(*this, &TYCPingPongTableSide::HandleOnPointerDown);
}

void TYCPingPongTableSide::HandleOnPointerDown() {
  if (!closed) SetOrder(1);
}

void TYCPingPongTableSide::SetClosed(bool isClosed) {
  closed = isClosed;
  if (!closed) SetOrder(-1);
  table->SetPath(thisSideSocket);
}

void TYCPingPongTableSide::SetOrder(int fromNet) {
  auto group = GetComponent<SortingGroup>();
  if (group && net && table->rightSide == *this) group->sortingOrder = net->sortingOrder + fromNet;
}

// ---- The way of the ball

void TYCPingPongTable::OnStarted() {
  for (auto& end : {leftSocket, rightSocket}) {
    if (Needs(end->socketSidePoint, "its ends' points")) end->defaultPointPosition = end->socketSidePoint->Position();
  }
  if (foldable && !Needs(leftSide && rightSide, "both halves")) foldable = false;
}

void TYCPingPongTable::SetPath(Ref<Extensions::RallyEnd> end) {
  StopPlaying();
  for (auto& each : {leftSocket, rightSocket}) {
    each->rackets = each->CanPlay() ? each->GetRacketsInSocket() : std::vector<Ref<TYEPingPongRacket>>();
  }
  bool isRight = end == rightSocket;
  pointsList = FindPath(isRight ? *rightSocket : *leftSocket, isRight ? *leftSocket : *rightSocket);
  if (!pointsList.empty()) PlayPingPong();
}

// Whose things have changed begins.
std::vector<Ref<Transform>> TYCPingPongTable::FindPath(const TYCPingPongTableSocket& near,
                                                       const TYCPingPongTableSocket& far) const {
  if (foldable && (leftSide->closed || rightSide->closed)) {
    if (leftSide->closed && rightSide->closed) return {};
    auto wall = leftSide->closed ? leftSide : rightSide;
    auto player = (leftSide->closed ? rightSide : leftSide)->thisSideSocket;
    if (player->rackets.empty()) return {};
    auto racket = player->rackets[0]->middle, point = player->socketSidePoint;
    return {racket, point, wall->closedPoint, point, racket};
  }
  if (!near.rackets.empty() && !far.rackets.empty()) {
    auto own = near.rackets[0]->middle;
    return {own, far.socketSidePoint, far.rackets[0]->middle, near.socketSidePoint, own};
  }
  auto& alone = near.rackets.empty() ? far.rackets : near.rackets;
  if (alone.empty()) return {};
  return {alone[0]->middle, alone[alone.size() == 2 ? 1 : 0]->middle, alone[0]->middle};
}

void TYCPingPongTable::PlayPingPong() {
  if (ballSpeed <= 0) return ComplainOnce("its ball has no speed");
  ball = Copy(*ballPrefab, pointsList[0]->Position(), {}, &transform);
  ball->name = "PINGPONGBALL";
  ball->SetDoNotSave(neverSaved);
  Play(ball, static_cast<float>(ballHeight), 1 / (2 * static_cast<float>(ballSpeed)));
  if (pointsList[0] != pointsList[1]) OnPingPongStart();
}

void TYCPingPongTable::StopPlaying() {
  RallyTable::StopPlaying();
  auto stopped = std::exchange(ball, nullptr);
  if (!stopped) return;
  Destroy(stopped);
  for (auto& point : pointsList) ResetPoint(point);
}

// ---- No flight is like the last one

void TYCPingPongTable::BallLeaves(const Ref<Transform>& start, const Ref<Transform>& end) {
  lastStart = start;
  RandomizePoint(end);
  ac.SetPitch(Random::Range(0.9f, 1.1f));
  ac.Play();
}

void TYCPingPongTable::RandomizePoint(const Ref<Transform>& point) const {
  if (!point) return;
  Vector2 place = point->Position();
  if (point == leftSocket->socketSidePoint || point == rightSocket->socketSidePoint)
    point->SetPosition({place.x + Random::Range(-mostShift, mostShift), place.y, 0});
  if (foldable && (point == leftSide->closedPoint || point == rightSide->closedPoint))
    point->SetPosition({place.x, place.y + shift / 2, 0});
}

void TYCPingPongTable::ResetPoint(const Ref<Transform>& point) {
  if (!point) return;
  for (auto& end : {leftSocket, rightSocket}) {
    if (point != end->socketSidePoint) continue;
    shift = end->defaultPointPosition.x - point->Position().x;
    point->SetPosition({end->defaultPointPosition, 0});
  }
  if (!foldable) return;
  for (auto& side : {leftSide, rightSide}) {
    if (point == side->closedPoint) point->SetPosition({side->defaultPointPosition, 0});
  }
}

}
