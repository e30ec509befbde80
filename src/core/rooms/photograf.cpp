/*
 * Renders one object through a private camera into a texture, either a new one or a share of a
 * given sheet. The camera is made on first use, stays disabled and serves later pictures too, so
 * every call sets its background, target, viewport and position anew before rendering.
 */
#include "core/rooms/photograf.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

Rectangle TYEPhotograf::CalculateSpritesView(const SceneObject& object) {
  std::optional<Bounds> view;
  for (auto& renderer : object.GetComponentsBelow<SpriteRenderer>()) {
    if (!renderer->IsEnabled() || !renderer->sprite) continue;
    Bounds bounds = renderer->Bounds();
    // Growing the new bounds by what was gathered so far makes view the union of the enabled
    // sprites.
    if (view) bounds.Encapsulate(*view);
    view = bounds;
  }
  return view ? Rectangle(view->center.x, view->center.y, view->size.x, view->size.y) : Rectangle();
}

Ref<Texture> TYEPhotograf::TakePhotograf(int width, int height, SceneObject& target, const Color& background,
                                         bool autoResize, float size, float offsetX, float offsetY) {
  auto photograph = Texture::Create(width, height, "photograph of" + target.name);
  TakeOnto(photograph, {0, 0, 1, 1}, target, background, autoResize, size, offsetX, offsetY);
  return photograph;
}

void TYEPhotograf::TakeOnto(const Ref<Texture>& sheet, const Rect& share, SceneObject& target, const Color& background,
                            bool autoResize, float size, float offsetX, float offsetY) {
  static Ref<Camera> photoCamera;
  if (!photoCamera) {
    photoCamera = SceneObject::Create("PhotoCamera").AddComponent<Camera>();
    photoCamera->SetEnabled(false);
    photoCamera->nearDistance = 0.001f;
  }
  Camera& camera = *photoCamera;
  camera.backgroundColor = background;
  camera.targetTexture = sheet;
  camera.viewport = share;
  Vector3 place = target.transform.Position();
  if (autoResize) {
    Rectangle view = CalculateSpritesView(target);
    camera.transform.SetPosition({view.Center(), place.z - 1});
    // The size is half the visible height: a view 4 wide and 1 high at aspect 2 gives max(1, 4 /
    // 2) / 2 = 1, which shows 4 by 2.
    if (view.width != 0 && view.height != 0) camera.size = std::max(view.height, view.width / camera.Aspect()) / 2;
  } else {
    camera.transform.SetPosition(place - Vector3(offsetX, offsetY, 2));
    camera.size = size;
  }
  camera.Render(target);
  // The camera outlives the call and would otherwise hold on to the sheet.
  camera.targetTexture = nullptr;
}

}
