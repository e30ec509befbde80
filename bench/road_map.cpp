// What a search from corner to corner of the road map costs. It is to stay below 2 ms.
#include <benchmark/benchmark.h>

#include "engine/objects/scene.h"
#include "map/roads/path_finding.h"

using namespace Tillory;

static void SearchAcrossTheRoadMap(benchmark::State& state) {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  auto& grid = SceneObject::Create("Map").AddComponent<vMapGrid>();
  grid.nodeRadius = 0.5f;
  grid.CreateGrid(68, 35, {-34, 0.1f, -18}, 12, 7);
  auto& finder = grid.object.AddComponent<vMapPathfinding>();
  finder.seeker = SceneObject::Create("Car");
  finder.target = SceneObject::Create("Marker");
  finder.seeker->transform.SetPosition({-32.5f, 0, -16});
  finder.target->transform.SetPosition({33.5f, 0, 15});  // off the lanes, so that all of them are tried first
  for (auto _ : state) finder.FindPath();
  state.counters["steps"] = static_cast<double>(grid.Path().size());
  Scene::SetCurrent(nullptr);
}
BENCHMARK(SearchAcrossTheRoadMap)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
