// Taking down and building up a scene of 5,000 objects with four components each, as saves do.
// Prints the median of each step in milliseconds.
#include <chrono>
#include <cstdio>

#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/destruction.h"
#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"

namespace Tillory {

using namespace FastSerializer;

namespace {

// Fills a room once, then in each round writes it to bytes, destroys it and builds it again from
// those bytes, timing the three steps apart. Every round after the first works on the objects that
// the one before has rebuilt, so the room pointer has to be renewed each time.
constexpr int objectCount = 5000, rounds = 21;

double Milliseconds(auto&& step) {
  auto start = std::chrono::steady_clock::now();
  step();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// Takes a copy, as the search for the middle reorders it. It expects one value for each round and
// returns the eleventh of 21.
double Median(std::vector<double> times) {
  std::nth_element(times.begin(), times.begin() + rounds / 2, times.end());
  return times[rounds / 2];
}

int Measure() {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  SceneObject* room = &SceneObject::Create("Room");
  for (int i = 0; i < objectCount; ++i) {
    // Stays inactive until it has all its components, and is then switched on once.
    SceneObject& object = SceneObject::CreateInactive("Toy" + std::to_string(i), &room->transform);
    object.transform.SetPosition({static_cast<float>(i % 100) * 2, static_cast<float>(i / 100) * 2, 0});
    object.AddComponent<RigidBody>();
    object.AddComponent<BoxCollider>();
    object.AddComponent<SpriteRenderer>();
    object.SetActive(true);
  }
  std::vector<double> capture, destroy, rebuild;
  for (int round = 0; round < rounds; ++round) {
    // Has to outlive the rebuilding, which reads its bytes.
    SerializationWriter taken;
    capture.push_back(Milliseconds([&] { SceneObjectWrapperSerializer::Serialize(taken, *room); }));
    destroy.push_back(Milliseconds([&] {
      DestroyNow(room);
      // Part of the figure, so that freeing the objects counts too. From here until the rebuilding
      // the room pointer must not be used.
      FreeDestroyed();
    }));
    rebuild.push_back(Milliseconds([&] { room = &SceneObjectWrapperSerializer(taken.Bytes()).PasteData(); }));
    // Outside the timed steps, and before the next round, which should not meet the entries of
    // this one.
    ComponentDictionary::Clear();
  }
  std::printf("%d objects: capture %.2f ms, destroy %.2f ms, rebuild %.2f ms\n", objectCount, Median(capture),
              Median(destroy), Median(rebuild));
  return 0;
}

}

}

int main() { return Tillory::Measure(); }
