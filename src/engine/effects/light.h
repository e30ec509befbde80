#pragma once
#include "engine/drawing/renderer.h"

namespace Tillory {

// Brightens what lies behind it, in three steps, like the halo of a painted lamp.
class [[not_recorded]] Light : public Renderer {
 public:
  [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }
  Color color;
  float intensity = 1;
  float range = 2;

  Tillory::Bounds Bounds() const override;

 protected:
  void Draw(Painter& painter) const override;
  bool TakeChange() override { return true; }
};

}
