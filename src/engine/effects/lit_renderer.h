/*
 * Gives renderers that aren't sprites a common base with lighting, lightmap, probe and motion
 * settings, which it holds as plain fields without acting on them.
 */
#pragma once
#include "engine/drawing/renderer.h"

namespace Tillory {

enum class MotionVectorMode { Camera, Object, ForceNone };
// The number 3 has no name here, so numbers and names can't be matched by counting.
enum class LightProbeUsage { Off, BlendProbes, UseProxyVolume, CustomProvided = 4 };
enum class ReflectionProbeUsage { Off, BlendProbes, BlendProbesAndSky, Simple };

// Whoever isn't a sprite has some more settings that saves hold. Nothing of them shows.
class LitRenderer : public Renderer {
 public:
  // Passes straight on to Component, so that this class keeps no second enabled state.
  [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }
  ShadowCastingMode shadowCastingMode = ShadowCastingMode::Off;
  bool receiveShadows = false;
  int32_t lightmapIndex = -1;
  int32_t realtimeLightmapIndex = -1;
  Vector4 lightmapScaleOffset{1, 1, 0, 0};
  MotionVectorMode motionVectorGenerationMode = MotionVectorMode::Camera;
  Vector4 realtimeLightmapScaleOffset{1, 1, 0, 0};
  LightProbeUsage lightProbeUsage = LightProbeUsage::Off;
  Ref<SceneObject> lightProbeProxyVolumeOverride;
  ReflectionProbeUsage reflectionProbeUsage = ReflectionProbeUsage::Off;
  [[property(sortingLayerName, SortingLayerName, SetSortingLayerName)]] const std::string& SortingLayerName() const {
    return Renderer::SortingLayerName();
  }

 protected:
  // Protected, so that it can be made only as the base of another renderer.
  LitRenderer() = default;
};

}
