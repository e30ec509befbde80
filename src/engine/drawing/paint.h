#pragma once
#include "engine/drawing/painter.h"
#include "engine/drawing/texture.h"

namespace Tillory {

class Material;
class Renderer;
class Sprite;

// What the material of a renderer makes of its picture and its colour, while it draws.
class Paint {
 public:
  // Without a material it is drawn as it is. The picture may be none, for what has a colour only; then so is `texture`,
  // and the surface is white. A sprite says where a liquid stands.
  Paint(Painter& painter, const Renderer& renderer, const Material* material, const Texture* picture,
        const Sprite* sprite = nullptr);
  ~Paint() {
    if (!isPlain) painter.SetLook({});
  }

  const Texture* texture;
  Texture::Place place;  // without a surface there is nothing to see

  // A colour of the renderer as vertices have it.
  Color32 Mix(const Color& color) const;

 private:
  Painter& painter;
  Color tint;
  bool isPlain = true, isGlow = false, hasOwnColor = false;
};

}
