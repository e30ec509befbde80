// A room full of toys: 10,000 bodies with 20,000 colliders, first at rest, then with 200 of them in the air.
// Prints one row for each: name, bodies awake, median and 95th percentile of the physics of a frame in milliseconds.
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "engine/engine.h"
#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/step.h"

using namespace Tillory;

namespace {
using Watch = std::chrono::steady_clock;

// Fills twenty rooms with shelves and toys and times the physics step alone, without drawing or
// the rest of a frame. The same toys go through four rounds: they settle, rest, are tossed again
// and again, and rest once more. Each round takes over the state that the last one left, so the
// order is part of the measurement. The pointers to the bodies serve to count who is awake and to
// throw some of them.
double MillisecondsSince(Watch::time_point start) {
  return std::chrono::duration<double, std::milli>(Watch::now() - start).count();
}

// Twenty rooms of twenty shelves with 25 toys each make the 10,000. The scene keeps the bodies;
// the pointers hold as long as no toy is destroyed.
std::vector<RigidBody*> FillRooms() {
  std::vector<RigidBody*> toys;
  // What it returns is still inactive, and the caller switches it on when its components are
  // complete. The place is relative to the parent.
  auto make = [](const char* name, Transform* parent, Vector2 at, std::string_view layer) -> SceneObject& {
    SceneObject& made = SceneObject::CreateInactive(name, parent);
    made.transform.SetLocalPosition({at, 0});
    made.SetLayer(Layers::Find(layer));
    return made;
  };
  for (int room = 0; room < 20; ++room) {
    // Rooms are 50 apart and shelves 40 wide, so a gap of 10 keeps neighbours from touching.
    SceneObject& all = make("Room", nullptr, {room * 50.f, 0}, "Default");
    for (int shelf = 0; shelf < 20; ++shelf) {
      SceneObject& board = make("Shelf", &all.transform, {0, shelf * 2.f}, "L_SHELF");
      board.AddComponent<BoxCollider>().SetSize({40, 0.1f});
      board.SetActive(true);
      for (int place = 0; place < 25; ++place) {
        // As a draggable is made: a trigger to take it by, and a solid foot that it stands on.
        SceneObject& toy = make("Toy", &all.transform, {place * 1.5f - 18, shelf * 2 + 0.5f}, "L_INTERACTIVE");
        auto& grip = toy.AddComponent<BoxCollider>();
        grip.SetSize({0.8f, 0.8f});
        grip.SetTrigger(true);
        auto& foot = toy.AddComponent<BoxCollider>();
        foot.SetSize({0.6f, 0.1f});
        // Puts the bottom of the foot 0.1 above the middle of the shelf, whose top is at 0.05. The
        // toy thus drops by 0.05 at first, which the settling round takes up.
        foot.SetOffset({0, -0.35f});
        auto& body = toy.AddComponent<RigidBody>();
        // Keeps the toys upright, so they come down on their feet after a toss.
        body.SetConstraints(BodyConstraints::FreezeRotation);
        toys.push_back(&body);
        toy.SetActive(true);
      }
    }
    all.SetActive(true);
  }
  return toys;
}

template <class BeforeFrame>
void Measure(const char* name, int frames, const std::vector<RigidBody*>& toys, BeforeFrame beforeFrame) {
  std::vector<double> times;
  for (int frame = 0; frame < frames; ++frame) {
    // Called before the clock starts, so that throwing is not timed. The game's time has to
    // advance before the step as well.
    beforeFrame(frame);
    Clock::Advance(1 / 30.0);
    auto start = Watch::now();
    StepPhysics();
    times.push_back(MillisecondsSince(start));
  }
  std::sort(times.begin(), times.end());
  // Counted once, after the last frame, so it tells the state at the end of the round and not an
  // average.
  auto awake = std::count_if(toys.begin(), toys.end(), [](RigidBody* toy) { return toy->IsAwake(); });
  std::printf("%-10s awake %5td  median %7.3f  p95 %7.3f\n", name, awake, times[times.size() / 2],
              times[times.size() * 95 / 100]);
}
}

int main() {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  auto start = Watch::now();
  auto toys = FillRooms();
  std::printf("%zu toys made in %.0f ms\n", toys.size(), MillisecondsSince(start));
  Measure("settling", 30, toys, [](int) {});
  Measure("resting", 300, toys, [](int) {});
  Measure("tossed", 300, toys, [&](int frame) {
    if (frame % 10 != 0) return;
    // Every fiftieth toy, the same 200 each time, at every tenth frame. The list needs at least
    // 200 toys, or the stride would be 0 and the loop would not end.
    for (size_t i = 0; i < toys.size(); i += toys.size() / 200) toys[i]->SetVelocity({0, 2});
  });
  // Compared with the second round, this shows whether the tossed toys come to rest again and the
  // cost goes back.
  Measure("resting", 300, toys, [](int) {});
}
