/*
 * Shows the mesh of the MeshFilter on the same object. Draw moves each vertex into the world once,
 * then goes through the parts in order, each with its own material, and hands their triangles to
 * the painter in portions. The filter is looked up anew on each use, so a change of mesh needs no
 * notice.
 */
#include "engine/effects/mesh_renderer.h"

#include "engine/drawing/material.h"
#include "engine/drawing/paint.h"
#include "engine/drawing/tilted_view.h"

namespace Tillory {

const Mesh* MeshRenderer::FindMesh() const {
  auto filter = GetComponent<MeshFilter>();
  return filter ? filter->mesh.Get() : nullptr;
}

Ref<Material>* MeshRenderer::MaterialPlace() {
  // Makes room for a first material, so that the returned pointer has something to point to. It
  // holds only until the list is resized.
  if (sharedMaterials.empty()) sharedMaterials.resize(1);
  return &sharedMaterials[0];
}

Bounds MeshRenderer::Bounds() const {
  const Mesh* mesh = FindMesh();
  if (!mesh || mesh->vertices.empty()) return {transform.Position(), {}};
  Tillory::Bounds box = mesh->Bounds(), world{transform.ToWorld(box.center), {}};
  Vector3 low = box.Min(), high = box.Max();
  // A turned box no longer lies along the axes, so all eight corners are moved and enclosed.
  for (float x : {low.x, high.x}) {
    for (float y : {low.y, high.y}) {
      for (float z : {low.z, high.z}) world.Encapsulate(transform.ToWorld({x, y, z}));
    }
  }
  return world;
}

void MeshRenderer::Draw(Painter& painter) const {
  const Mesh* mesh = FindMesh();
  if (!mesh || mesh->triangles.empty() || !mesh->IsWhole()) return;
  std::vector<Vector2> places;
  for (auto& vertex : mesh->vertices) {
    Vector3 world = transform.ToWorld(vertex);
    places.push_back(painter.tilt ? painter.tilt->Project(world) : world);
  }

  // The painter takes so many vertices at once.
  constexpr size_t mostIndices = 30000;
  const size_t partCount = std::max<size_t>(mesh->parts.size(), 1);
  size_t begin = 0;
  for (size_t part = 0; part < partCount; ++part) {
    // Parts follow each other in `triangles`: sizes 6 and 3 give 0 to 6 and 6 to 9. Without parts,
    // one range runs to the end.
    size_t end = part < mesh->parts.size() ? begin + static_cast<size_t>(std::max(mesh->parts[part], 0)) : SIZE_MAX;
    end = std::min(end, mesh->triangles.size());
    const Material* material = part < sharedMaterials.size() ? sharedMaterials[part].Get() : nullptr;
    Paint paint(painter, *this, material, nullptr);
    const Surface* surface = paint.place.surface;
    // The portion size is a multiple of 3, so no triangle is torn between two portions.
    for (; surface && begin < end; begin += std::min(mostIndices, end - begin)) {
      auto count = static_cast<int>(std::min(mostIndices, end - begin));
      auto added = painter.Add(*surface, count, count);
      for (int i = 0; i < count; ++i) {
        auto vertex = static_cast<size_t>(mesh->triangles[begin + static_cast<size_t>(i)]);
        Vector2 uv = mesh->uv.empty() ? Vector2{0.5f, 0.5f} : mesh->uv[vertex];
        // Clamped to the picture's own part of the surface, so a uv beyond 1 shows its edge rather
        // than a neighbour. In a part 128 wide that starts at 256, 0.5 becomes pixel 320.
        Vector2 pixel = paint.place.part.Min() +
                        Vector2{paint.place.part.width * Clamp01(uv.x), paint.place.part.height * Clamp01(uv.y)};
        added.vertices[i] = {places[vertex], Vertex::Share(pixel.x / static_cast<float>(surface->Width())),
                             Vertex::Share(pixel.y / static_cast<float>(surface->Height())),
                             paint.Mix(mesh->colors.empty() ? Color32() : mesh->colors[vertex])};
        // Each corner gets a vertex of its own, even when triangles share it, so indices simply
        // count up from the first one added.
        added.indices[i] = static_cast<uint16_t>(added.first + i);
      }
    }
    // Also steps over a part that had no surface, so that the next one starts in the right place.
    begin = end;
  }
}

}
