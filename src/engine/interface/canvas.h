#pragma once
#include "engine/drawing/renderer.h"
#include "engine/interface/rect_transform.h"

namespace Tillory {

class Camera;

// The sheet that an interface lies on. It fills what its camera shows, or lies somewhere in a room. Its elements have
// places in the world, so that toys can fly to them; later ones lie on top. For the order of drawing it is one thing,
// which lies over the rooms and under what a finger holds unless told otherwise.
class [[not_recorded]] Canvas : public Renderer {
 public:
  Canvas();

  Ref<Camera> camera;      // that shows it; none: the main one
  bool fitsCamera = true;  // one within another never does
  float height = 720;      // of the camera's picture, in units of the interface; more if that is narrower than 4:3
  float distance = 100;    // from the camera
  [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }
  [[not_saved, property(sortingLayerName, SortingLayerName, SetSortingLayerName)]] const std::string& SortingLayerName()
      const {
    return Renderer::SortingLayerName();
  }

  RectTransform& Rectangle() const { return *rectangle; }
  Ref<Camera> SeenBy() const;
  Vector3 ScreenToWorld(Vector2 pixel) const;
  Tillory::Bounds Bounds() const override;
  // Lays it before the camera as that stands now. Every frame does so after all game code.
  void Fit();

  // All that are enabled, and the one that an object lies on.
  static const std::vector<Ref<Canvas>>& All();
  static Ref<Canvas> Of(const Transform& element);

 protected:
  void Draw(Painter& painter) const override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<RectTransform> rectangle;
};

// Lets the elements of the canvas on its object take touches.
class [[not_recorded]] GraphicRaycaster : public Behaviour {
 private:
  void OnEnabled();
};

// After all game code of a frame, before the cameras draw.
void LayOutInterface();

}
