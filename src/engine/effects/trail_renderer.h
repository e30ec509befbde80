#pragma once
#include "engine/effects/line_renderer.h"

namespace Tillory {

// The line that its object leaves behind, for some seconds. It begins at the object.
class [[not_recorded]] TrailRenderer : public LineRenderer {
 public:
  float time = 1;
  float minVertexDistance = 0.05f;

  void Clear();

 protected:
  std::vector<Vector2> FindWay() const override;

 private:
  friend void AdvanceTrails();
  void OnEnabled() override;
  void OnDisabled() override;
  void Advance();

  std::vector<double> times;  // when it was at each position but the first
};

// After all game code of the frame.
void AdvanceTrails();

}
