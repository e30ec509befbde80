/*
 * Builds meshes, measures them, picks random points on them and checks that their lists fit
 * together. Both ways of creating one end in MadeAssets, which holds the mesh until Release. The
 * lists are public and can change at any time, so RandomPlace asks IsWhole anew before it uses the
 * numbers in them as indices.
 */
#include "engine/effects/mesh.h"

#include "engine/drawing/made_assets.h"
#include "engine/drawing/sprite.h"

namespace Tillory {

Ref<Mesh> Mesh::Create(std::string_view name) {
  auto mesh = New<Mesh>();
  mesh->name = name;
  return MadeAssets::Keep(std::move(mesh));
}

Ref<Mesh> Mesh::Create(const Sprite& sprite) {
  Ref<Mesh> mesh = Create(sprite.name);
  for (Vector2 point : sprite.vertices) {
    mesh->vertices.push_back(point);
    // From units around the pivot to pixels of the texture. With a rect from x 64, a pivot at 16
    // and 32 pixels per unit, a point at 0.5 lands on 64 + 16 + 16 = 96, which is 0.75 of a
    // texture 128 wide.
    Vector2 pixel = sprite.rect.Min() + sprite.pivot + point * sprite.pixelsPerUnit;
    if (sprite.texture) {
      mesh->uv.push_back({pixel.x / static_cast<float>(sprite.texture->Width()),
                          pixel.y / static_cast<float>(sprite.texture->Height())});
    }
  }
  mesh->triangles.assign(sprite.triangles.begin(), sprite.triangles.end());
  return mesh;
}

void Mesh::Release(const Ref<Mesh>& mesh) { MadeAssets::Release(mesh.Target()); }

Bounds Mesh::Bounds() const {
  if (vertices.empty()) return {};
  Vector3 low = vertices[0], high = low;
  for (auto& point : vertices) {
    low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
  }
  return Tillory::Bounds::MinMax(low, high);
}

Vector3 Mesh::RandomPlace() const {
  if (triangles.size() < 3 || !IsWhole()) return {};
  auto corner = [&](size_t i) { return vertices[static_cast<size_t>(triangles[i])]; };
  // The cross product is twice the area, but only the proportions count.
  auto area = [&](size_t i) { return Cross(corner(i + 1) - corner(i), corner(i + 2) - corner(i)).Length(); };
  float total = 0;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) total += area(i);
  float left = Random::Range(0.f, total);
  size_t chosen = 0;
  // Larger triangles are hit more often. With areas 1 and 3, a draw of 2.5 passes the first and
  // leaves 1.5 in the second. The bound stops at the last triangle even when rounding leaves too
  // much.
  while (chosen + 5 < triangles.size() && left > area(chosen)) {
    left -= area(chosen);
    chosen += 3;
  }
  float along = Random::Share(), aside = Random::Share();
  // Folds the far half of the parallelogram back into the triangle: 0.8 and 0.6 become 0.2 and
  // 0.4.
  if (along + aside > 1) along = 1 - along, aside = 1 - aside;
  Vector3 first = corner(chosen);
  return first + (corner(chosen + 1) - first) * along + (corner(chosen + 2) - first) * aside;
}

bool Mesh::IsWhole() const {
  auto count = static_cast<int32_t>(vertices.size());
  bool isWhole = triangles.size() % 3 == 0 && (uv.empty() || uv.size() == vertices.size()) &&
                 (colors.empty() || colors.size() == vertices.size());
  // These starting values let a mesh without triangles pass, even one without vertices.
  int32_t lowest = 0, highest = -1;
  for (int32_t vertex : triangles) lowest = std::min(lowest, vertex), highest = std::max(highest, vertex);
  isWhole &= lowest >= 0 && highest < count;
  // Summed in 64 bits, so that large parts can't overflow. The parts may cover less than all
  // triangles.
  int64_t parted = 0;
  for (int32_t part : parts) isWhole &= part >= 0 && part % 3 == 0, parted += part;
  isWhole &= parted <= static_cast<int64_t>(triangles.size());
  if (!isWhole && !std::exchange(isRefused, true)) LogWarning("The mesh ", name, " is damaged and isn't shown");
  return isWhole;
}

}
