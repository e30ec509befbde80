#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/mesh_renderer.h"

namespace Tillory::Extensions {

// A drink that sloshes when its glass is carried. It is never poured.
class TYEGlass : public TYBehaviour {
 public:
  Ref<Material> mat;  // only stored
  Color color{0, 0, 0, 0};
  float scale = 0.3f;  // how full it is
  [[needed]] Ref<MeshFilter> filter;
  [[needed]] Ref<MeshRenderer> meshrender;
  [[needed]] Ref<SpriteRenderer> sprite;      // the glass, in whose order it is drawn
  float widthTop = 0.5f, widthBottom = 0.5f;  // from the middle
  float heightTop = 0.5f, heightBot = 0.5f;
  float shake = 0;  // how much higher the right end of the brim is

  void DrawWater();

 private:
  void OnCreated();
  void OnEnabled();
  void OnDestroyed();
  void HandleDrag();
  void HandleUp();
  Routine YShakeGlass(float newShake);

  Ref<Mesh> mesh;
  std::optional<float> lastpos;
};

}
