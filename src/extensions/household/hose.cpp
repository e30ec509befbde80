/*
 * Draws a sagging rope from the hose's object to its end, and moves the toys that go with it. Each
 * late frame compares the end's offset and draw order with followed; on a change MoveRope builds a
 * curve in the hose's own space, splits it at cutRadius and hands both parts to Draw, then
 * refreshes the jet. The nozzle and the rolled-up hose work apart from this, through pointer and
 * socket events.
 */
#include "extensions/household/hose.h"

#include "core/optional_parts.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/effects/particle_renderer.h"

namespace Tillory::Extensions {

void TYEHose::OnStarted() {
  if (!Needs(end, "end")) return;
  end->roomIgnoreInterogations.Add(*this, &TYEHose::RefusesRoom);
  SetParticle();
}

void BringBackToHose(TYDraggableObject& toy, const Component& hose) {
  auto room = toy.GetComponentAbove<TYRoom>();
  // A toy that is below no room is left where it is.
  if (room && room != hose.GetComponentAbove<TYRoom>()) toy.ResetToInitialPosition(true);
}

void TYEHose::OnLateFrame() {
  if (!end) return;
  std::pair now{end->WorldPosition() - WorldPosition(), FrontOrder()};
  if (followed == now) return;
  BringBackToHose(*end, *this);
  followed = now;
  // BringBackToHose may have moved the end, so its place is measured again. followed keeps the
  // earlier one, so such a move is drawn once more in the next frame.
  MoveRope(end->WorldPosition() - WorldPosition());
}

void TYEHose::MoveRope(Vector2 endpos) {
  Vector2 middle = endpos / 2;
  // The middle control point hangs below the halfway height by the rope's length, held between 2.1
  // and 3.1. With minPoint -2.5, an end at (2, 0) puts it at -2.1; an end at (4, 0) would put it
  // at -3.1 and is stopped at -2.5.
  middle.y = std::max(middle.y - Clamp(endpos.Length(), 2.1f, 3.1f), minPoint);
  points = MakeSmoothCurve({{0, 0}, middle, endpos}, 3);

  std::vector<Vector3> back, front;
  for (const Vector3& point : points) {
    bool isNear = Vector2(point).Length() <= cutRadius;
    // The front line begins with the last near point, so that the two lines meet without a gap.
    if (!isNear && front.empty() && !back.empty()) front.push_back(back.back());
    (isNear ? back : front).push_back(point);
  }
  if (!front.empty() && !back.empty() && back.back() != front.front()) front.clear();  // it came back inside
  Draw(backLine, std::move(back), layerOrder);
  Draw(frontLine, std::move(front), FrontOrder());
  SetParticle();
}

// On a shelf or in a socket the end's own order counts only among its neighbours there.
int TYEHose::FrontOrder() const {
  int order = layerOrder;
  // Climbs from the end until it reaches an object that also holds the hose. Each sorting group on
  // the way overwrites the one before, so the outermost counts; with no group or no end it stays
  // layerOrder.
  for (const Transform* at = end ? &end->transform : nullptr; at && !transform.IsBelow(*at); at = at->ParentPointer()) {
    if (auto group = at->GetComponent<SortingGroup>()) order = group->sortingOrder;
  }
  return order;
}

void TYEHose::Draw(const Ref<LineRenderer>& line, std::vector<Vector3> positions, int order) {
  if (!Needs(line, "a line")) return;
  line->SetEnabled(!positions.empty());
  if (positions.empty()) return;
  line->SetSortingLayerID(SortingLayerOf(layerName));
  line->sortingOrder = order;
  line->SetWidths(lineWidth, lineWidth);
  line->positions = std::move(positions);
}

void TYEHose::MoveRopeEnd(Vector2 endpos, bool isKinematic) {
  if (!Needs(end, "end")) return;
  end->Physics()->SetKinematic(isKinematic);
  end->SetWorldPosition(endpos);
  MoveRope(end->LocalPosition());
}

std::vector<Vector3> TYEHose::Points() const {
  std::vector<Vector3> inWorld;
  for (const Vector3& point : points) inWorld.push_back(point + WorldPosition3());
  return inWorld;
}

void TYEHose::SetParticle(int order) {
  if (!particle) return;
  if (isFlowing)
    particle->Play();
  else
    particle->Stop();
  if (auto renderer = particle->GetComponent<ParticleRenderer>()) renderer->sortingOrder = order;
}

void TYEHose::SetParticle() {
  if (end) SetParticle(end->SortingOrder());
}

// A bool picks this overload and an int the one that sets the draw order, so the argument's type
// matters. Without an end isFlowing keeps its value.
void TYEHose::SetParticle(bool flow) {
  if (end) isFlowing = flow;
  SetParticle();
}

// Blends neighbouring control points again and again until one is left, which is the point of the
// curve at that share. Three control points with smoothness 3 give 9 points, and the fifth has
// share 4 / 8 = 0.5. No control points give an empty curve.
std::vector<Vector3> TYEHose::MakeSmoothCurve(const std::vector<Vector2>& points, float smoothness) {
  size_t count = points.size() * static_cast<size_t>(std::lrint(std::max(smoothness, 1.f)));
  std::vector<Vector3> curve;
  std::vector<Vector2> between;
  for (size_t i = 0; i < count; ++i) {
    // Dividing by count - 1 makes the last share 1, so the curve ends exactly on the last control
    // point; a single point would divide by zero.
    float share = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0;
    between = points;
    for (size_t left = between.size() - 1; left > 0; --left) {
      for (size_t k = 0; k < left; ++k) between[k] = Lerp(between[k], between[k + 1], share);
    }
    curve.push_back({between[0], 0});
  }
  return curve;
}

void TYEFullHose::OnPointerDown(Sender, Vector2) {
  if (!ps) FillFromCildren(ps);
  if (ps) ps->Play();
}

void TYEFullHose::OnPointerHold(Sender, Vector2) {
  Vector2 least = minPoints->Position(), most = maxPoints->Position();
  SetWorldPosition({Clamp(WorldPositionX(), least.x, most.x), Clamp(WorldPositionY(), least.y, most.y)});
}

void TYEFullHose::OnPointerUp(Sender, Vector2) {
  if (ps) ps->Stop();
  auto socket = hoseSocket.IsAssigned() ? hoseSocket.Target()->GetComponent<TYSocket>() : nullptr;
  if (!Needs(socket, "hoseSocket")) return;
  socket->Receive(Draggable(), {.tagData = &hoseSocketTag});
}

void TYECircleHose::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(hoseTapSocket.socketTag)) transform.SetPosition(socket.WorldPosition3());
}

void TYECircleHose::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(hoseTapSocket.socketTag)) return;
  SetActive(false);
  if (hose.IsAssigned()) hose.Target()->object.SetActive(true);
  if (Needs(click, "click")) click.Target()->object.SetActive(true);
  ShowThing(hoseEnd, true);
}

}
