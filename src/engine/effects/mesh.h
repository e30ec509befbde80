#pragma once
#include <vector>

#include "engine/content/asset.h"
#include "engine/math.h"

namespace Tillory {

class Sprite;

// A surface of triangles: the liquid in a glass, a road.
class Mesh : public Asset {
 public:
  std::vector<Vector3> vertices;
  std::vector<Vector2> uv;         // places on the texture, 0 to 1; one for each vertex, or none
  std::vector<Color32> colors;     // one for each vertex, or none
  std::vector<int32_t> triangles;  // three vertices each
  // With several materials: how many numbers of `triangles` belong to each.
  std::vector<int32_t> parts;

  // The engine keeps it until it is released.
  static Ref<Mesh> Create(std::string_view name = {});
  static Ref<Mesh> Create(const Sprite& sprite);
  static void Release(const Ref<Mesh>& mesh);

  Tillory::Bounds Bounds() const;
  // Evenly over its triangles.
  Vector3 RandomPlace() const;
  // What refers to vertices that aren't there is refused as a whole, with one warning.
  bool IsWhole() const;

 private:
  mutable bool isRefused = false;
};

}
