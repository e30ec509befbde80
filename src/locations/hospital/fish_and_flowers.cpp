/*
 * Moves the fish of a tank and switches the two pictures of a vase. The tank reads its lanes into
 * fishPos, then one routine moves a single fish in each frame at the shared speed, which a tap
 * raises for a while. The vase looks at its socket again after every arrival and departure.
 */
#include "locations/hospital/fish_and_flowers.h"

#include "core/optional_parts.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::Hospital {

// ---- The tank

void TYCHospitalFish::OnStarted() {
  baseSpeed = speed;
  // One index serves both fish and fishPos, so a missing lane would be read past the end.
  if (NumOfChilds() != std::ssize(fish)) return ComplainOnce("it needs a lane for each fish");
  for (Transform* lane : transform.Children()) {
    if (lane->ChildCount() < 2) return ComplainOnce("a lane needs two ends");
    fishPos.push_back({lane->Child(0).Position(), lane->Child(1).Position()});
  }
  RandomizeDir();
  StartRoutine(YMoveFish());
}

void TYCHospitalFish::RandomizeDir() {
  for (auto& lane : fishPos) lane.dir = Random::Range(0, 2) == 0;
}

Routine TYCHospitalFish::YMoveFish() {
  for (size_t i = 0; std::ranges::any_of(fish, &RSceneObject::IsAssigned); i = (i + 1) % fish.size()) {
    if (!fish[i].found) continue;
    Swim(fish[i].found->transform, fishPos[i]);
    co_await NextFrame();
  }
}

void TYCHospitalFish::Swim(Transform& swimmer, FishPosition& lane) const {
  // With 4 fish, each has its turn in every fourth frame and covers about a quarter of `speed` in
  // a second.
  float step = speed * Clock::FrameSeconds();
  Vector2 place = swimmer.Position();
  swimmer.SetLocalScale({lane.dir ? -1.f : 1.f, 1, 1});
  place.y += Clamp(lane.pos1.y - place.y, -step, step);
  if (lane.dir) {
    // The clamp puts the fish exactly on the end, its next turn only changes the direction, and
    // the one after that swims back.
    if (place.x <= lane.pos1.x) lane.dir = false;
    place.x = std::max(place.x - step, lane.pos1.x);
  } else {
    if (place.x >= lane.pos2.x) lane.dir = true;
    place.x = std::min(place.x + step, lane.pos2.x);
  }
  swimmer.SetPosition(place);
}

void TYCHospitalFish::OnPointerUp(Sender, Vector2) {
  constexpr float boost = 2.3f, boostSeconds = 1.5f;
  speed = baseSpeed * boost;
  // Another tap starts the 1.5 s afresh. The boost is taken from baseSpeed, so quick taps don't
  // multiply it.
  CancelCalls("ReturnSpeed");
  CallLater("ReturnSpeed", boostSeconds);
}

void TYCHospitalFish::ReturnSpeed() {
  // This runs before a save too, so that a boosted speed isn't stored. Before the start, copying
  // the 0 would wipe out the speed that was set.
  if (baseSpeed != 0) speed = baseSpeed;
}

// ---- The vase

void TYCHospitalFlower::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  Guard(socket);
  if (socket) HearComingAndGoing(*socket, *this, &TYCHospitalFlower::Show, &TYCHospitalFlower::Show);
  Show();
}

bool TYCHospitalFlower::IgnoreThis(TYDraggableObject& flower, Vector2) {
  auto data = flower.GetComponent<Extensions::TYEDataHolder>();
  return !data || data->ints != id;
}

void TYCHospitalFlower::Show() {
  auto socket = GetComponent<TYSocket>();
  bool isFull = socket && !socket->Toys().empty();
  ShowThing(full.found, isFull);
  ShowThing(empty.found, !isFull);
}

}
