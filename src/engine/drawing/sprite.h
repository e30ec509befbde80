#pragma once
#include "engine/drawing/texture.h"

namespace Tillory {

// A part of a texture as it is shown in the world. Its name carries meaning to the game.
class Sprite : public Asset {
 public:
  Ref<Texture> texture;
  Rect rect;      // pixels of the texture
  Vector2 pivot;  // pixels from the rectangle's lower left corner
  float pixelsPerUnit = 100;
  Vector4 border;  // left, bottom, right, top: pixels that keep their size when the rest is stretched

  // Units from the pivot. The triangles hug what is visible; the outlines are closed and may be concave.
  std::vector<Vector2> vertices;
  std::vector<uint16_t> triangles;
  std::vector<std::vector<Vector2>> outlines;

  // Shows a rectangle of a texture; the pivot is a share of the rectangle. The engine keeps it until it is released.
  static Ref<Sprite> Create(const Ref<Texture>& texture, const Rect& rect, Vector2 pivot = {0.5f, 0.5f},
                            float pixelsPerUnit = 100, std::string_view name = {});
  static void Release(const Ref<Sprite>& sprite);

  Vector2 Size() const { return Vector2{rect.width, rect.height} / pixelsPerUnit; }
  // The texture as the rectangle knows it: by now it may hold a picture of another size, which is shown as a whole.
  Vector2 TextureSize() const;
  // The box around the visible picture, from the pivot.
  const Rect& Box() const { return box; }
  // After the vertices were written.
  void UpdateBox();

 private:
  Rect box;
  Vector2 textureSize;
};

}
