// Taking down and building up a scene of 5,000 objects with four components each, through the tables of their classes.
// Prints the median of each step in milliseconds.
#include <chrono>
#include <cstdio>

#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/destruction.h"
#include "engine/objects/scene.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace Tillory {

namespace {

constexpr int objectCount = 5000, rounds = 21;

// Every stored member of every component, as plain copies.
class Capture {
 public:
  struct Entry {
    const ClassInfo* type;
    std::unique_ptr<std::max_align_t[]> values;
  };
  struct Item {
    std::string name;
    std::vector<Entry> components;
  };
  std::vector<Item> items;

  explicit Capture(const Scene& scene) {
    for (Transform* root : scene.Roots()) {
      Item& item = items.emplace_back(root->object.name);
      for (auto& component : root->object.Components()) {
        Entry& entry = item.components.emplace_back(&component->Class());
        size_t size = 0;
        Each(entry, [&](const FieldInfo& field, void*) { size += Units(field); });
        entry.values = std::make_unique_for_overwrite<std::max_align_t[]>(size);
        Each(entry, [&](const FieldInfo& field, void* value) {
          field.type->construct(value);
          FieldAccess live(field, component.get());
          field.type->assign(value, live.Get());
        });
      }
    }
  }
  ~Capture() {
    for (Item& item : items) {
      for (Entry& entry : item.components) {
        Each(entry, [](const FieldInfo& field, void* value) { field.type->destroy(value); });
      }
    }
  }

  void Rebuild() {
    for (Item& item : items) {
      SceneObject& object = SceneObject::CreateInactive(item.name);
      for (Entry& entry : item.components) {
        bool isPlace = entry.type->IsA(ClassTable<Transform>::info);
        Component& component = isPlace ? object.transform : object.AddComponent(*entry.type);
        Each(entry, [&](const FieldInfo& field, void* value) {
          FieldAccess live(field, &component);
          field.type->assign(live.Get(), value);
          live.Store();
        });
      }
      object.SetActive(true);
    }
  }

 private:
  static size_t Units(const FieldInfo& field) {
    return (field.type->size + sizeof(std::max_align_t) - 1) / sizeof(std::max_align_t);
  }
  template <class F>
  static void Each(Entry& entry, F&& use) {
    std::max_align_t* next = entry.values.get();
    for (const FieldInfo* field : entry.type->allFields) {
      if (!field->type->IsStored()) continue;
      use(*field, next);
      if (next) next += Units(*field);
    }
  }
};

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
    std::unique_ptr<Capture> taken;
    capture.push_back(Milliseconds([&] { taken = std::make_unique<Capture>(scene); }));
    destroy.push_back(Milliseconds([&] {
      while (!scene.Roots().empty()) DestroyNow(&scene.Roots().back()->object);
      FreeDestroyed();
    }));
    rebuild.push_back(Milliseconds([&] { taken->Rebuild(); }));
  }
  std::printf("%d objects: capture %.2f ms, destroy %.2f ms, rebuild %.2f ms\n", objectCount, Median(capture),
              Median(destroy), Median(rebuild));
  return 0;
}

}

}

int main() { return Tillory::Measure(); }
