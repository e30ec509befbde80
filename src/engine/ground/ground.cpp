/*
 * Finds where a ray meets the enabled boxes, and moves bodies that glide to a halt. Boxes enter
 * and leave a common list as they are enabled and disabled, and each cast goes through all of it.
 */
#include "engine/ground/ground.h"

#include "engine/drawing/camera.h"
#include "engine/physics/solver.h"

namespace Tillory {

static std::vector<GroundBox*>& GetGroundBoxes() {
  static auto* boxes = std::make_unique<std::vector<GroundBox*>>().release();  // some may go after it at exit
  return *boxes;
}

void GroundBox::OnEnabled() { GetGroundBoxes().push_back(this); }
void GroundBox::OnDisabled() { std::erase(GetGroundBoxes(), this); }

GroundHit CastGroundRay(const Vector3& origin, const Vector3& direction, float length, LayerMask layers) {
  GroundHit hit;
  // A share of the way, from 0 to 1. It shrinks with each hit, so a farther box can't replace a
  // nearer one.
  float nearest = 1;
  Vector3 way = direction.Normalized() * length;
  for (GroundBox* box : GetGroundBoxes()) {
    if (!layers.Has(box->object.Layer())) continue;
    // As the box sees it; shares of the way are the same there.
    Vector3 from = box->transform.ToLocal(origin) - box->center;
    Vector3 along = box->transform.ToLocal(origin + way) - box->center - from;
    float enters = 0, leaves = nearest;
    bool isOutside = false;
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
      float half = std::abs(box->size.*axis) / 2, start = from.*axis, step = along.*axis;
      isOutside = isOutside || std::abs(start) > half;
      if (step == 0) {
        // The ray runs beside the box on this axis and can't meet it.
        if (std::abs(start) > half) leaves = -1;
        continue;
      }
      // Shares at which the ray crosses both sides. From 10 above a box without height, 20
      // straight down, both are 0.5: a hit at distance 10.
      float a = (-half - start) / step, b = (half - start) / step;
      enters = std::max(enters, std::min(a, b));
      leaves = std::min(leaves, std::max(a, b));
    }
    if (!isOutside || enters > leaves) continue;
    nearest = enters;
    hit = {*box, origin + way * enters, length * enters};
  }
  return hit;
}

GroundHit CastGroundRay(const Camera& camera, Vector2 pixel, LayerMask layers) {
  return CastGroundRay(camera.ScreenToWorld(pixel), camera.transform.Forward(), camera.farDistance, layers);
}

void GlidingBody::OnPhysicsStep() {
  // Dividing can't turn the direction round, however large the drag: drag times step of 0.25
  // leaves 0.8 of the speed.
  velocity = velocity * (1 / (1 + std::max(drag, 0.f) * Solver::stepSeconds));
  if (velocity.SquareLength() < 1e-6f) velocity = {};
  if (!IsFinite(velocity) || velocity == Vector3{}) return;
  transform.SetPosition(transform.Position() + Vector3{velocity.x, 0, velocity.z} * Solver::stepSeconds);
}

}
