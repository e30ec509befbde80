#pragma once
#include "engine/drawing/sprite.h"
#include "engine/effects/lit_renderer.h"

namespace Tillory {

class Material;
class Mesh;

// Stretched particles fly with their lower end first, as a drop does.
enum class ParticleRenderMode { Billboard, Stretch, HorizontalBillboard, VerticalBillboard, Mesh, None };
enum class ParticleAlignment { View, World, Local, Facing, Velocity };
enum class ParticleSortMode { None, Distance, OldestInFront, YoungestInFront };

// Draws the particles of the system beside it; without one it draws nothing.
class ParticleRenderer : public LitRenderer {
 public:
  ParticleRenderMode renderMode = ParticleRenderMode::Billboard;
  float lengthScale = 1;    // of stretched ones: times their size,
  float velocityScale = 0;  // and so much more for each unit of speed
  float cameraVelocityScale = 0;
  float normalDirection = 1;
  ParticleAlignment alignment = ParticleAlignment::View;
  Vector3 pivot;  // in shares of their size
  ParticleSortMode sortMode = ParticleSortMode::None;
  float sortingFudge = 0;
  float minParticleSize = 0;
  float maxParticleSize = 0.5f;
  Ref<Mesh> mesh;

  // Each particle is one of these; without any, its material's picture or a plain square.
  [[not_saved]] std::vector<Ref<Sprite>> sprites;
  [[not_saved]] Ref<Material> sharedMaterial;

  Tillory::Bounds Bounds() const override;

 protected:
  void Draw(Painter& painter) const override;
  bool TakeChange() override;
  Ref<Material>* MaterialPlace() override { return &sharedMaterial; }

 private:
  bool wasEmpty = false;
};

}
