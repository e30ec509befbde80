#pragma once
#include <memory>

#include "engine/drawing/painter.h"
#include "engine/drawing/sprite.h"
#include "engine/objects/component.h"

namespace Tillory {

enum class SpriteMaskType { Rectangle = 0, Sprite = 1, Texture = 2, CustomMesh = 3, None = 100 };

// All that is drawn below its object shows only inside its shape: what lies behind a window, in a pocket. Masks above
// it count too, three in all. It doesn't matter in which order things are drawn.
class SpriteMask : public Behaviour {
 public:
  SpriteMaskType type = SpriteMaskType::Rectangle;  // a custom mesh is that of the mesh filter beside it
  Vector2 size{1, 1};                               // of a rectangle or a texture, in units
  Vector2 pivot{0.5f, 0.5f};                        // its place in them
  Ref<Sprite> sprite;
  Ref<Texture> texture;
  bool inverted = false;  // shows what is outside
  // Only stored.
  bool showMaskGraphics = false;
  bool forceDefaultMaterial = false;
  bool forceIndividualMaterial = false;
  std::string spritesShader;
  Ref<SceneObject> owner;
  std::vector<Ref<SceneObject>> maskedObjects;

  // The nearest one above an object.
  static SpriteMask* FindAbove(const Transform& transform);

 private:
  friend class Stage;
  void OnEnabled();
  void OnDisabled();

  Tillory::Bounds Bounds() const;
  // With those above it that count.
  std::vector<const SpriteMask*> FindChain(const SceneObject* only) const;
  // What it does to something that covers a box of the world. To cut costs a picture, and draw calls.
  enum class Effect { Shows, Cuts, Hides };
  Effect EffectOn(const Rect& box, const SceneObject* only, int64_t picture);
  void DrawShape(Painter& painter, const Color32& channel) const;
  // Before a picture is begun: what shows of that picture, which its number tells from others.
  void Prepare(Painter& painter, const Rect& part, const Matrix2D& view, const SceneObject* only, int64_t picture);

  std::unique_ptr<Surface> surface;
  MaskCover cover;
  int64_t prepared = 0, measured = 0;
  // Nothing shows outside of the first one, and all inside of the second one.
  Rect shown, open;
};

}
