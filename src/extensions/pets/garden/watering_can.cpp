/*
 * Tilts a held can over a plant, waters the plant and swings the can back. OnPointerHold looks for
 * a plant under the spout and starts YPour, which runs beside the holds: once its tilt is over it
 * sets pouring, and from then on holds water the plant while YPour drains the can. A lost plant, a
 * lifted finger and an empty can all end in StopPouring. Tilt and swing back have a tag each, and
 * starting one kills the other.
 */
#include "extensions/pets/garden/watering_can.h"

#include "core/sockets/socket.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/time/timed.h"
#include "extensions/household/tools.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Extensions {

void TYEWateringCan::OnStarted() {
  if (targetPoint) {
    wateringPoint = targetPoint->transform.LocalPosition();
    rotatePoint = targetPoint->transform.LocalEulerAngles();
  }
  LiquidSetup();
  StandUpright();  // it may have been saved as it swung back
}

Vector2 TYEWateringCan::WateringPoint() const {
  // The offset of a hand raises the spout more the smaller scale is: {0.4, 0.1} adds {-0.2, 0.1}
  // at scale 1 and {-0.2, 0.3} at scale 0.
  return wateringPoint + WorldPosition() + Vector2{-0.5f * offset.x, (3 - 2 * scale) * offset.y};
}

void TYEWateringCan::OnOverSocketRecieve(TYDraggableObject& can, TYSocket&) {
  if (GetComponentAbove<IPerson>() && can.CurrentSocketTag()) offset = can.CurrentSocketTag()->offset;
}

void TYEWateringCan::OnPointerDown(Sender, Vector2) {
  if (!targetPoint) return;
  targetPoint->transform.SetPosition({WateringPoint(), 0});
  targetPoint->SetEnabled(true);
}

Ref<TYSocket> TYEWateringCan::PlantAt(Vector2 point) const {
  return SocketFor(plantSocket.socketTag, AllUnderTip(point, "L_SOCKET"));
}

// Whoever holds the can itself over a plant that stands alone means that one: the spout moves there.
Ref<TYSocket> TYEWateringCan::ReachOver() {
  if (!isTipped && (!canPour || IsEmpty())) return nullptr;
  auto plant = PlantAt({WorldPositionX(), WateringPoint().y});
  if (!plant) return nullptr;
  // Sideways only, by the gap between spout and plant: with the spout at 1.4 and the plant centred
  // on 2.1, the can moves 0.7 to the right.
  Draggable()->SetWorldPosition(WorldPosition() + Vector2{plant->Collider()->Bounds().center.x - WateringPoint().x, 0});
  return plant;
}

void TYEWateringCan::OnPointerHold(Sender, Vector2) {
  auto socket = PlantAt(WateringPoint());
  if (!socket) socket = ReachOver();
  if (!socket) return StopPouring();
  if (!isTipped && canPour && !IsEmpty()) {
    isTipped = true;
    fillSoundController.Play(fillSoundDelay);
    Timed::Kill(BackTag());
    Timed::Start(YPour(pourSpeed), PourTag(), TimedSegment::Late);
  }
  if (isTipped && !(hangsBelow == socket)) {
    hangsBelow = socket;
    transform.SetParent(socket->transform);
  }
  if (!pouring || scale <= 0) return;
  WaterPlants(*socket);
}

void TYEWateringCan::OnPointerUp(Sender, Vector2) {
  StopPouring();
  if (targetPoint) targetPoint->SetEnabled(false);
}

Routine TYEWateringCan::YPour(float speed) {
  // The less is left, the nearer the tilt is to endTilt: between 20 and 60 degrees, a can at scale
  // 1 starts at 20 and has reached 40 at scale 0.5.
  float startPour = LerpAngle(endTilt, startTilt, scale);
  co_await TiltIn([this] { return RotatePoint(); }, startPour);
  pouring = true;
  while (!IsEmpty()) {
    Pour(speed);
    StartParticles();
    TiltTo(RotatePoint(), LerpAngle(endTilt, startPour, scale));
    co_await Seconds(0.2f);
  }
  StopPouring();
}

void TYEWateringCan::StartParticles() {
  auto water = psInstatiate ? psInstatiate->ParticleSystem() : nullptr;
  if (!water || water->IsEmitting()) return;
  water->main.startColor = Color{color.r, color.g, color.b, 1};
  water->Play();
}

void TYEWateringCan::StopPouring() {
  // Every hold that finds no plant comes here, so only the first call after a tilt may go on.
  if (!std::exchange(isTipped, false)) return;
  pouring = false;
  if (auto socket = std::exchange(hangsBelow, nullptr); socket && transform.Parent() == socket->transform) {
    TYUtilities::FreeTransform(*this);
    if (!Draggable()->IsMoving()) Draggable()->BeginDrop();  // so that it belongs to a room again
  }
  fillSoundController.Stop();
  if (psInstatiate) psInstatiate->Stop();
  Timed::Start(YRotateBack(), BackTag(), TimedSegment::Late);
  // Last, because YPour itself is the caller when the can runs dry.
  Timed::Kill(PourTag());
}

Routine TYEWateringCan::YRotateBack() { co_await TurnBack(); }

}
