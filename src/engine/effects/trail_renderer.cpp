#include "engine/effects/trail_renderer.h"

namespace Tillory {

static std::vector<TrailRenderer*> liveTrails;

void TrailRenderer::OnEnabled() {
  LineRenderer::OnEnabled();
  liveTrails.push_back(this);
}

void TrailRenderer::OnDisabled() {
  LineRenderer::OnDisabled();
  std::erase(liveTrails, this);
  if (!object.IsActive()) Clear();
}

void TrailRenderer::Clear() {
  positions.clear();
  times.clear();
}

void AdvanceTrails() {
  for (auto* trail : liveTrails) trail->Advance();
}

void TrailRenderer::Advance() {
  useWorldSpace = true;
  Vector3 now = transform.Position();
  if (positions.size() != times.size() + 1) {
    positions = {now};
    times.clear();
  }
  positions[0] = now;
  if (times.empty() || Distance(now, positions[1]) >= minVertexDistance) {
    positions.insert(positions.begin() + 1, now);
    times.insert(times.begin(), Clock::Now());
  }
  while (!times.empty() && Clock::Now() - times.back() > time) {
    positions.pop_back();
    times.pop_back();
  }
}

}
