// The limit and the slide of one step of driving. Prints the number of zone edges on the way, and milliseconds.
#include <cstdio>

#include "bench/started.h"
#include "extensions/toys/drivable_paths.h"

using namespace Tillory;
using Extensions::PolyNavigation;

int main() {
  std::string folder = std::filesystem::temp_directory_path() / "tillory-bench-driving";
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  Start(*Apps::Find("home"), folder);

  // A row of zones that overlap, above the rooms.
  LayerMask zones = Layers::Mask("L_DRIVABLE_ZONE");
  SceneObject& zone = *Resources::Load<SceneObject>("drivable-zone");
  int made = 0;
  for (int edges : {1, 20}) {
    while (made < edges) Copy(zone, Vector3{15.f * static_cast<float>(made++), 50});
    Vector2 from{0, 51}, to{15.f * static_cast<float>(edges), 51};
    std::printf("%d %.4f\n", edges, MedianMilliseconds(1000, [&] {
                  auto limit = PolyNavigation::GetLimitedDestinationInPolygon(to, from, zones);
                  PolyNavigation::GetSlidedDestinationInPolygon(from, limit, 0.5f, 0.5f, 0.1f, zones);
                }));
  }
  Scenes::Close();
  std::filesystem::remove_all(folder);
}
