/*
 * Measures the world from a turned camera without perspective. Of() records where the camera
 * stands and how much it takes in, and Project turns world points into its units. Box builds on
 * that to enclose a sprite or mesh, and both Sees and Depth rest on that box.
 */
#include "engine/drawing/tilted_view.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/mesh_renderer.h"

namespace Tillory {

std::optional<TiltedView> TiltedView::Of(const Camera& camera) {
  // The cosine of the angle to z: a tilt below about a quarter of a degree still counts as
  // upright.
  if (camera.transform.Forward().z > 0.99999f) return {};
  TiltedView view;
  view.origin = camera.transform.Position();
  view.back = camera.transform.Rotation().Inverse();
  // Half the width and height. An aspect of 1.5 and a size of 5 give 7.5 by 5; a size of 0 counts
  // as 1, so ToView() doesn't divide by it.
  view.half = Vector2{camera.Aspect(), 1} * (camera.size != 0 ? camera.size : 1);
  view.nearest = camera.nearDistance;
  view.farthest = camera.farDistance;
  return view;
}

Vector3 TiltedView::Project(const Vector3& world) const { return back * (world - origin); }

Matrix2D TiltedView::Flat(const Transform& transform) const {
  Vector3 pivot = Project(transform.Position());
  return {Project(transform.ToWorld({1, 0, 0})) - pivot, Project(transform.ToWorld({0, 1, 0})) - pivot, pivot};
}

std::optional<Bounds> TiltedView::Box(const Renderer& renderer) const {
  if (renderer.Class().IsA(ClassTable<SpriteRenderer>::info)) {
    auto& picture = static_cast<const SpriteRenderer&>(renderer);
    if (!picture.sprite) return {};
    // Wide enough however it is flipped or stretched.
    Rect own = picture.sprite->Box();
    Vector2 size = picture.Size();
    // The farthest reach from the pivot, used for both sides: with a box from -1 to 3 and a size
    // of 4, it is 4.
    float wide = std::max({-own.x, own.Max().x, size.x}), high = std::max({-own.y, own.Max().y, size.y});
    Matrix2D place = Flat(renderer.transform);
    return Bounds{Project(renderer.transform.Position()),
                  {2 * (std::abs(place.right.x) * wide + std::abs(place.up.x) * high),
                   2 * (std::abs(place.right.y) * wide + std::abs(place.up.y) * high)}};
  }
  if (!renderer.Class().IsA(ClassTable<MeshRenderer>::info)) return {};
  Bounds world = renderer.Bounds(), box{Project(world.center), {}};
  for (int corner = 0; corner < 8; ++corner) {
    // The three bits choose the smaller or larger side on each axis: corner 5 is large in x and z,
    // small in y.
    Vector3 share(corner & 1 ? 1 : 0, corner & 2 ? 1 : 0, corner & 4 ? 1 : 0);
    box.Encapsulate(Project(world.Min() + world.size * share));
  }
  return box;
}

bool TiltedView::Sees(const Renderer& renderer) const {
  auto box = Box(renderer);
  return box && box->Overlaps({{}, half * 2}) && box->Max().z >= nearest && box->Min().z <= farthest;
}

float TiltedView::Depth(const Renderer& renderer) const { return Box(renderer).value_or(Bounds()).Max().z; }

}
