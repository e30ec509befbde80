/*
 * Keeps the list of enabled canvases, lays the outermost ones before their camera and draws the
 * elements below them. A frame first fits the canvases and then arranges the layouts, so that
 * these meet the new sizes. Drawing walks down the tree of objects depth first and passes along
 * the box that scroll views leave to see.
 */
#include "engine/interface/canvas.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/painter.h"
#include "engine/input/touches.h"
#include "engine/interface/element.h"
#include "engine/interface/graphic.h"
#include "engine/interface/layout.h"
#include "engine/interface/pointers.h"
#include "engine/interface/scroll_view.h"
#include "engine/objects/boundary.h"

namespace Tillory {

static std::vector<Ref<Canvas>>& EnabledCanvases() {
  static auto* canvases = std::make_unique<std::vector<Ref<Canvas>>>().release();  // some go at exit
  return *canvases;
}

const std::vector<Ref<Canvas>>& Canvas::All() { return EnabledCanvases(); }

Canvas::Canvas() : rectangle(NeedRectangle(object)) {
  SetSortingLayerName("S_DRAGGABLE");
  sortingOrder = -30000;
}

void Canvas::OnEnabled() {
  Renderer::OnEnabled();
  EnabledCanvases().push_back(*this);
  Fit();
}

void Canvas::OnDisabled() {
  std::erase(EnabledCanvases(), *this);
  Renderer::OnDisabled();
}

Ref<Canvas> Canvas::Of(const Transform& element) { return element.object.GetComponentAbove<Canvas>(); }

// The search starts at the parent, so a canvas is not found as its own outer one.
static Canvas* OuterCanvas(const Canvas& canvas) {
  const Transform* above = canvas.transform.ParentPointer();
  return above ? Canvas::Of(*above).Get() : nullptr;
}

Ref<Camera> Canvas::SeenBy() const {
  // The nearest camera on the way outwards wins; without any, the main one is used.
  for (const Canvas* at = this; at; at = OuterCanvas(*at)) {
    if (at->camera) return at->camera;
  }
  return Camera::Main();
}

Vector3 Canvas::ScreenToWorld(Vector2 pixel) const {
  auto seenBy = SeenBy();
  Vector3 place = seenBy ? seenBy->ScreenToWorld(pixel) : Vector3{};
  // Only x and y come from the camera; the depth is that of the canvas itself.
  return {place.x, place.y, transform.Position().z};
}

void Canvas::Fit() {
  if (!fitsCamera || height <= 0 || OuterCanvas(*this)) return;
  auto seenBy = SeenBy();
  if (!seenBy) return;
  // What fits beside one another at 4:3 does so on narrower screens, too.
  const float aspect = seenBy->Aspect(), shownHeight = std::max(height, height * 4 / 3 / aspect);
  // With height 720, an aspect of 16:9 gives 1280 by 720. An aspect of 3:4 gives a height of 960 /
  // 0.75 = 1280 and so a width of 960, the same as at 4:3.
  rectangle->SetSize({shownHeight * aspect, shownHeight});
  const Transform& from = seenBy->transform;
  // The camera's size is half the height that it shows: size 5 and 720 units make a scale of 10 /
  // 720.
  float scale = 2 * seenBy->size / shownHeight;
  transform.SetLocalScale({scale, scale, 1});
  transform.SetRotation(from.Rotation());
  // The rectangle's middle may lie away from its pivot, so the canvas is moved back by that much
  // to stay centred before the camera.
  Vector2 middle = rectangle->Rect().Center() * scale;
  transform.SetPosition(from.Position() + from.Rotation() * Vector3{-middle.x, -middle.y, distance});
}

Bounds Canvas::Bounds() const { return rectangle->WorldBounds(); }

// The box of the world that a scroll view leaves to see, within that around it.
static Rect Window(const ScrollView& view, const Rect* around) {
  auto box = view.Rectangle().WorldBounds();
  Vector2 low = box.Min(), high = box.Max();
  if (around) {
    low = {std::max(low.x, around->x), std::max(low.y, around->y)};
    high = {std::min(high.x, around->x + around->width), std::min(high.y, around->y + around->height)};
  }
  // Boxes that don't overlap give an empty window, not one of negative size.
  return {low.x, low.y, std::max(high.x - low.x, 0.f), std::max(high.y - low.y, 0.f)};
}

// An object's own graphics come before its children, which therefore lie on top. A canvas among
// the children is skipped with all below it, as it is a renderer of its own.
static void DrawElements(Painter& painter, const Transform& from, const Rect* window) {
  const ScrollView* view = nullptr;
  for (auto& component : from.object.Components()) {
    if (!component->IsEnabled()) continue;
    const ClassInfo& type = component->Class();
    if (type.IsA(ClassTable<Graphic>::info)) static_cast<Graphic&>(*component).Draw(painter);
    if (type.IsA(ClassTable<ScrollView>::info)) view = static_cast<ScrollView*>(component.get());
  }
  Rect inner;
  if (view) {
    inner = Window(*view, window);
    // Set after the object's own graphics, so the clip holds for its children alone. It is put
    // back to the outer window at the end, or later siblings would be cut as well.
    painter.Clip(&inner);
  }
  for (Transform* child : from.Children()) {
    if (!child->object.IsActiveSelf() || child->object.GetComponent<Canvas>()) continue;
    DrawElements(painter, *child, view ? &inner : window);
  }
  if (view) painter.Clip(window);
}

void Canvas::Draw(Painter& painter) const { DrawElements(painter, transform, nullptr); }

void GraphicRaycaster::OnEnabled() { Touches::SetInterfaceTest(&IsOverInterfaceElement); }

void LayOutInterface() {
  auto canvases = Canvas::All();
  for (auto& canvas : canvases) {
    if (canvas) canvas->Fit();
  }
  ArrangeLayouts();
}

}
