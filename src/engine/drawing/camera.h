#pragma once
#include "engine/drawing/texture.h"
#include "engine/objects/event.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

enum class CameraClear {
  Color,
  Nothing  // draws over what is there
};

// Shows a part of the world, seen along z, on the screen or in a texture. Several draw one after the other.
class [[not_saved]] Camera : public Behaviour {
 public:
  float size = 5;             // half the visible height
  float depth = 0;            // cameras with more draw later
  LayerMask cullingMask{-1};  // of the objects' layers
  CameraClear clear = CameraClear::Color;
  Color backgroundColor{0, 0, 0, 1};
  Rect viewport{0, 0, 1, 1};  // share of the screen or of the texture
  float nearDistance = 0.3f, farDistance = 100000;
  Ref<Texture> targetTexture;  // in place of the screen

  // Around each of its pictures, once a frame also when nobody looks. The later one may still draw over it.
  Event<Camera&> OnRenderBegins, OnRenderEnds;

  // The enabled one that shows the screen's lowest depth.
  static Ref<Camera> Main();

  // Width by height of what it shows.
  float Aspect() const;
  // Its strip in pixels of the screen or the texture.
  Rect PixelRect() const;
  // The visible part of the world.
  Rect View() const;

  // Pixels of the whole screen from its lower left corner. The depth of the result is the camera's own.
  Vector3 ScreenToWorld(Vector2 pixel) const;
  Vector2 WorldToScreen(const Vector3& world) const;
  // 0 to 1 within its own strip.
  Vector3 ViewportToWorld(Vector2 share) const;
  Vector2 WorldToViewport(const Vector3& world) const;

  // Draws one picture now, with everything as it stands, and shows it at once if it is meant for the screen.
  void Render();
  // A photograph: of this object and what is below it, whatever else stands there.
  void Render(const SceneObject& only);
  // Within OnRenderEnds: this picture over its own. The place is a share of its strip and may go beyond it.
  void Show(Texture& texture, const Rect& place = {0, 0, 1, 1}, const Color& color = {});

  // The frame's own: a regular picture counts for what is visible, also when nobody wants to see it.
  void Draw(bool isRegular, bool isWanted, const SceneObject* only = nullptr);
  // Makes up for a picture that nobody wanted when it was due.
  void DrawMissing();

 private:
  friend class Stage;
  struct Cover {
    Ref<Texture> texture;
    Rect place;
    Color color;
  };
  void OnEnabled();
  void OnDisabled();
  Surface& Target() const;
  Matrix2D WorldToView() const;
  void Lay(const Cover& cover);

  bool isEnding = false, isSeen = false;  // its picture, and by somebody
  std::vector<Cover> missingCovers;
};

}
