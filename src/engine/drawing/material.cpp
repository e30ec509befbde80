/*
 * Stores shader values in a flat list with one entry for a name. An entry has room for a vector
 * and a texture, and each getter takes the part it is for. Create hands a new material to
 * MadeAssets, which owns it until Release.
 */
#include "engine/drawing/material.h"

#include "engine/drawing/made_assets.h"

namespace Tillory {

const MaterialValues::Entry* MaterialValues::Find(std::string_view name) const {
  auto found = std::ranges::find(entries, name, &Entry::name);
  return found == entries.end() ? nullptr : &*found;
}

// Finds the entry or adds an empty one. The reference is good until the list changes, since adding
// another name may move the entries.
MaterialValues::Entry& MaterialValues::Need(std::string_view name) {
  if (!Find(name)) entries.push_back({std::string(name), {}, {}});
  return *std::ranges::find(entries, name, &Entry::name);
}

void MaterialValues::Clear(std::string_view name) {
  std::erase_if(entries, [&](auto& e) { return e.name == name; });
}

float MaterialValues::Number(std::string_view name, float otherwise) const {
  const Entry* entry = Find(name);
  return entry ? entry->value.x : otherwise;
}

Color MaterialValues::GetColor(std::string_view name, const Color& otherwise) const {
  const Entry* entry = Find(name);
  return entry ? Color{entry->value.x, entry->value.y, entry->value.z, entry->value.w} : otherwise;
}

Ref<Texture> MaterialValues::GetTexture(std::string_view name) const {
  const Entry* entry = Find(name);
  return entry ? entry->texture : nullptr;
}

Ref<Material> Material::Create(std::string_view shader) {
  auto material = New<Material>();
  material->shader = shader;
  return MadeAssets::Keep(std::move(material));
}

void Material::Release(const Ref<Material>& material) { MadeAssets::Release(material.Target()); }

}
