// Taking down and building up a scene of 5,000 objects with four components each, as saves do.
// Prints the median of each step in milliseconds.
#include <chrono>
#include <cstdio>

#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/destruction.h"
#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "save/serializer.h"

namespace Tillory {

using namespace FastSerializer;

namespace {

constexpr int objectCount = 5000, rounds = 21;

SerializationWriter Capture(const Scene& scene) {
  SerializationWriter writer;
  for (Transform* root : scene.Roots()) {
    writer.Write(root->object.name);
    writer.Write(static_cast<int32_t>(root->object.Components().size()));
    for (auto& component : root->object.Components()) {
      writer.Write(component->Class().TypeId());
      ReflectionExtensions::GetSerializer(component->Class())->SerializeUnnamedObject(writer, *component);
    }
  }
  return writer;
}

void Rebuild(std::string_view saved) {
  SerializationReader reader(saved);
  while (reader.Left() > 0) {
    SceneObject& object = SceneObject::CreateInactive(reader.Read<std::string>());
    for (int32_t count = reader.ReadInt(); count > 0; --count) {
      const ClassInfo& type = *ClassInfo::Find(reader.ReadInt());
      bool isPlace = &type == &ClassTable<Transform>::info;
      Component& component = isPlace ? object.transform : object.AddComponent(type);
      ReflectionExtensions::GetSerializer(type)->DeserializeUnnamedObject(reader, &component);
    }
    object.SetActive(true);
  }
}

double Milliseconds(auto&& step) {
  auto start = std::chrono::steady_clock::now();
  step();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Median(std::vector<double> times) {
  std::nth_element(times.begin(), times.begin() + rounds / 2, times.end());
  return times[rounds / 2];
}

int Measure() {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  for (int i = 0; i < objectCount; ++i) {
    SceneObject& object = SceneObject::CreateInactive("Toy" + std::to_string(i));
    object.transform.SetPosition({static_cast<float>(i % 100) * 2, static_cast<float>(i / 100) * 2, 0});
    object.AddComponent<RigidBody>();
    object.AddComponent<BoxCollider>();
    object.AddComponent<SpriteRenderer>();
    object.SetActive(true);
  }
  std::vector<double> capture, destroy, rebuild;
  for (int round = 0; round < rounds; ++round) {
    SerializationWriter taken;
    capture.push_back(Milliseconds([&] { taken = Capture(scene); }));
    destroy.push_back(Milliseconds([&] {
      while (!scene.Roots().empty()) DestroyNow(&scene.Roots().back()->object);
      FreeDestroyed();
    }));
    rebuild.push_back(Milliseconds([&] { Rebuild(taken.Bytes()); }));
  }
  std::printf("%d objects: capture %.2f ms, destroy %.2f ms, rebuild %.2f ms\n", objectCount, Median(capture),
              Median(destroy), Median(rebuild));
  return 0;
}

}

}

int main() { return Tillory::Measure(); }
