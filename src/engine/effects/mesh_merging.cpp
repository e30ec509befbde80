/*
 * Copies the triangles of several meshes into one and records them there as a single new part.
 * Each piece must pass IsWhole first, because the copying then follows its part sizes and vertex
 * numbers without further checks.
 */
#include "engine/effects/mesh_merging.h"

#include <numeric>

#include "engine/objects/transform.h"

namespace Tillory {

static std::span<const int32_t> TrianglesOfPart(const Mesh& mesh, int32_t part) {
  // A mesh that lists no parts counts as having just part 0, which is all of it.
  if (part < 0 || (part == 0 && mesh.parts.empty())) return mesh.triangles;
  if (part >= std::ssize(mesh.parts)) return {};
  return std::span(mesh.triangles)
      .subspan(std::accumulate(mesh.parts.begin(), mesh.parts.begin() + part, 0), mesh.parts[part]);
}

void MergeMeshes(Mesh& into, std::span<const MeshPiece> pieces) {
  const size_t before = into.triangles.size();
  for (auto& [mesh, place, part] : pieces) {
    if (!mesh || !mesh->IsWhole()) continue;
    std::vector<int32_t> numbers(mesh->vertices.size(), -1);  // in the merged one
    for (int32_t vertex : TrianglesOfPart(*mesh, part)) {
      // A vertex is copied when a triangle first needs it, and later triangles reuse its new
      // number. Vertices that the chosen part doesn't use stay behind.
      if (numbers[vertex] < 0) {
        numbers[vertex] = static_cast<int32_t>(into.vertices.size());
        into.vertices.push_back(place ? place->ToWorld(mesh->vertices[vertex]) : mesh->vertices[vertex]);
        into.uv.push_back(mesh->uv.empty() ? Vector2{0.5f, 0.5f} : mesh->uv[vertex]);
        into.colors.push_back(mesh->colors.empty() ? Color32() : mesh->colors[vertex]);
      }
      into.triangles.push_back(numbers[vertex]);
    }
  }
  // Added even when it is 0, so that each call yields one part and the numbering of later parts
  // holds.
  into.parts.push_back(static_cast<int32_t>(into.triangles.size() - before));
}

}
