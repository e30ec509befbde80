/*
 * Lets a renderer share its first material or get a copy of its own, made only when asked for;
 * differing values are made just as late.
 */
#include "engine/drawing/renderer.h"

#include "engine/drawing/material.h"

namespace Tillory {

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

Ref<Material> Renderer::SharedMaterial() const {
  auto* place = const_cast<Renderer*>(this)->MaterialPlace();
  return place ? *place : nullptr;
}

void Renderer::SetSharedMaterial(const Ref<Material>& material) {
  if (auto* place = MaterialPlace()) *place = material;
}

Material& Renderer::OwnMaterial() {
  Ref<Material> shared = SharedMaterial();
  // Another material set since the last copy makes that copy stale; while the copy is still in
  // place, it is returned again.
  if (!ownMaterial || shared != ownMaterial.get()) {
    auto copy = New<Material>();
    if (shared) {
      copy->name = shared->name;
      copy->shader = shared->shader;
      static_cast<MaterialValues&>(*copy) = *shared;
    }
    ownMaterial = std::move(copy);
    SetSharedMaterial(*ownMaterial);
  }
  return *ownMaterial;
}

MaterialValues& Renderer::Values() {
  if (!values) values = std::make_unique<MaterialValues>();
  return *values;
}

}
