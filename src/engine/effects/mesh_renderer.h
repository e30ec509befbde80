#pragma once
#include "engine/effects/lit_renderer.h"
#include "engine/effects/mesh.h"

namespace Tillory {

// Holds the mesh that the renderer beside it shows.
class MeshFilter : public Component {
 public:
  Ref<Mesh> mesh;
  [[property(sharedMesh, SharedMesh, SetSharedMesh)]] const Ref<Mesh>& SharedMesh() const { return mesh; }
  void SetSharedMesh(const Ref<Mesh>& value) { mesh = value; }
};

// Draws triangles where they are in the world, as the camera sees them. Those that come later lie on top.
class MeshRenderer : public LitRenderer {
 public:
  Ref<Mesh> additionalVertexStreams;  // only stored
  // One for each part of the mesh.
  [[not_saved]] std::vector<Ref<Material>> sharedMaterials;

  Tillory::Bounds Bounds() const override;

 protected:
  void Draw(Painter& painter) const override;
  bool TakeChange() override { return true; }
  Ref<Material>* MaterialPlace() override;

 private:
  const Mesh* FindMesh() const;
};

}
