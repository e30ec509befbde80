#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/graphic.h"

namespace Tillory {

enum class FillFrom { Left, Right, Below, Above };

// A sprite over the whole rectangle, or a plain area of its colour without one. A sprite with a border keeps its
// corners when it is stretched.
class [[not_recorded]] Image : public Graphic {
 public:
  Ref<Sprite> sprite;
  bool keepsAspect = false;
  float fillAmount = 1;  // share that is shown
  FillFrom fillFrom = FillFrom::Left;

  Vector2 PreferredSize() const override;
  // As large as it was drawn: a pixel is a unit.
  void SetNativeSize() { Rectangle().SetSize(PreferredSize()); }
  void Draw(Painter& painter) const override;

 private:
  Rect Shown() const;
};

// Any texture over the whole rectangle, also one that a camera draws into.
class [[not_recorded]] RawImage : public Graphic {
 public:
  Ref<Texture> texture;
  Vector4 part{0, 0, 1, 1};  // of the texture: its lower left corner and its size, as shares

  Vector2 PreferredSize() const override;
  void SetNativeSize() { Rectangle().SetSize(PreferredSize()); }
  void Draw(Painter& painter) const override;
};

}
