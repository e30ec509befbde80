#pragma once
#include "engine/engine.h"

// Effects that are shown once and then gone: a puff, a shower of stars. The prefabs of effects/once suit them.
//   ShowEffect(stars, socket.WorldPosition3(), {.parent = socket.transform, .color = myColor});
namespace Tillory::Extensions {

struct EffectSettings {
  Ref<Transform> parent;
  bool keepsRotation = false;    // that of the template; or else it has none
  std::optional<Color> color;    // with which all its particles begin
  std::optional<float> seconds;  // until it is destroyed; or else its duration
};

// A copy at a place in the world, switched on, which no save holds. None without a template.
Ref<SceneObject> ShowEffect(const Ref<SceneObject>& effect, const Vector3& position,
                            const EffectSettings& settings = {});
// The same for those who take it away themselves.
Ref<SceneObject> CopyEffect(const Ref<SceneObject>& effect, const Vector3& position,
                            const EffectSettings& settings = {});
// Of the system on its root; 0 without one.
float EffectDuration(const SceneObject& effect);

}
