#pragma once
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sprite.h"

namespace Tillory {

class Paint;

enum class SpriteDrawMode { Simple, Sliced, Tiled };
enum class SpriteTileMode { Continuous, Adaptive };

// Shows a sprite where its object is. Flipping mirrors about the pivot.
class SpriteRenderer : public Renderer {
 public:
  Ref<Sprite> sprite;
  SpriteDrawMode drawMode = SpriteDrawMode::Simple;
  // Of the sliced and the tiled picture; a simple one has its natural size.
  [[property(size, Size, SetSize)]] Vector2 Size() const;
  float adaptiveModeThreshold = 0.5f;  // share of a tile from which on there is room for one more
  SpriteTileMode tileMode = SpriteTileMode::Continuous;
  Color color;
  bool flipX = false;
  bool flipY = false;
  [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }
  // Only stored.
  ShadowCastingMode shadowCastingMode = ShadowCastingMode::Off;
  bool receiveShadows = false;
  Ref<Material> sharedMaterial;
  [[not_saved, property(sortingLayerName, SortingLayerName, SetSortingLayerName)]] const std::string& SortingLayerName()
      const {
    return Renderer::SortingLayerName();
  }

  void SetSize(Vector2 value);
  Tillory::Bounds Bounds() const override;

 protected:
  void Draw(Painter& painter) const override;
  bool TakeChange() override;
  Ref<Material>* MaterialPlace() override { return &sharedMaterial; }

 private:
  // What it covers before the transform, and the transform with the flips in it.
  Rect Box(const Sprite& shown) const;
  Matrix2D Place() const;
  void DrawStretched(Painter& painter, const Sprite& shown, const Paint& paint) const;

  Vector2 size{-1, -1};  // negative: the sprite's own
  // What the bounds were last asked for.
  int32_t knownSprite = 0;
  uint32_t knownMode = 0;
  Vector2 knownSize;
};

}
