#pragma once
#include "engine/engine.h"

namespace Tillory::Custom {

// Shows where a toy could go: pale pictures of it, and no copies, so that nothing hears of them and no save holds them.
// A private member; whoever shows them clears them when the toy is let go, and when it is switched off itself.
class PalePictures {
 public:
  using Places = std::vector<Ref<Transform>>;

  // At the origins of these places alone, which give them their scale. Called each frame it follows what changes.
  void Show(const Component& toy, const Places& places, float alpha, std::string_view without = {});
  void Clear();

 private:
  static SceneObject& Copy(const Component& toy, Transform& place, float alpha, std::string_view without);

  Places shownAt;
  std::vector<Ref<SceneObject>> shown;
};

}
