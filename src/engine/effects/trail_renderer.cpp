/*
 * Keeps the places that an object has passed lately, for the line drawn behind it. AdvanceTrails()
 * goes through the enabled trails; Advance() adds the present place and drops what is too old, and
 * FindWay() makes a smooth curve of the rest. Both lists run from new to old, and positions is
 * longer by one: its first entry is where the object is now, and has no time.
 */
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

// Frames are far apart for what is fast: a curve through all places looks as it moved.
std::vector<Vector2> TrailRenderer::FindWay() const {
  std::vector<Vector2> way;
  auto at = [&](size_t i) { return Vector2(positions[std::min(i, positions.size() - 1)]); };
  for (size_t i = 0; i + 1 < positions.size(); ++i) {
    Vector2 from = at(i), to = at(i + 1), before = i > 0 ? at(i - 1) : from, after = at(i + 2);
    // Places 0.5 apart give 6 steps, places 0.1 apart a single straight one.
    int steps = Clamp(static_cast<int>(Distance(from, to) / 0.08f), 1, 8);
    for (int step = 0; step < steps; ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps), t2 = t * t, t3 = t2 * t;
      way.push_back((from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * t2 +
                     (from * 3 - before - to * 3 + after) * t3) /
                    2);
    }
  }
  if (!positions.empty()) way.push_back(positions.back());
  return way;
}

void AdvanceTrails() {
  for (auto* trail : liveTrails) trail->Advance();
}

void TrailRenderer::Advance() {
  useWorldSpace = true;
  Vector3 now = transform.Position();
  // True after Clear(), too: the trail then starts anew at the object.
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
