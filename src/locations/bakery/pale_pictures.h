#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// Shows where a toy could go: pale pictures of it, and no copies, so that nothing hears of them and no save holds them.
// A private member; whoever shows them clears them when the toy is let go, and when it is switched off itself.
class PalePictures {
 public:
  // At the origin of a place, which gives them its scale. Returns what holds them: its children are named like those
  // whose pictures they show, so that the plate, say, can be hidden.
  SceneObject& Show(const Component& toy, Transform& place, float alpha = 0.25f);
  void Clear();

 private:
  std::vector<Ref<SceneObject>> shown;
};

}
