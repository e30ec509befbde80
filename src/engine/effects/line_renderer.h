#pragma once
#include "engine/drawing/renderer.h"
#include "engine/effects/curve.h"
#include "engine/effects/lit_renderer.h"

namespace Tillory {

struct Ribbon;

// How a line's texture lies along it: once in all; again and again, in its own proportions; as much of it for each
// segment, short or long; or once in each.
enum class LineTextureMode { Stretch, Tile, DistributePerSegment, RepeatPerSegment };
enum class LineAlignment { View, Local };

// A line through points: a hose, a string. Code may change them in every frame.
//
// Saves know `positions` and `widthMultiplier` by the numbers 23 and 24 in place of their names'.
class LineRenderer : public Renderer {
 public:
  // Both run along the line, from 0 to 1.
  Optional<AnimationCurve> widthCurve;
  Optional<Gradient> colorGradient;
  std::vector<Ref<Material>> sharedMaterials;
  std::vector<Vector3> positions;
  float widthMultiplier = 1;
  bool useWorldSpace = true;
  bool loop = false;
  int32_t numCornerVertices = 0;  // more make turns and ends round
  int32_t numCapVertices = 0;
  LineTextureMode textureMode = LineTextureMode::Stretch;
  LineAlignment alignment = LineAlignment::View;  // only stored, like all below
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

  void SetPositionCount(int count) { positions.resize(static_cast<size_t>(std::max(count, 0))); }
  // Beyond the last one nothing is set.
  void SetPosition(int index, const Vector3& position);

  // A straight course from one end to the other.
  float StartWidth() const { return WidthAt(0); }
  float EndWidth() const { return WidthAt(1); }
  void SetStartWidth(float width) { SetWidths(width, EndWidth()); }
  void SetEndWidth(float width) { SetWidths(StartWidth(), width); }
  void SetWidths(float start, float end);
  Color StartColor() const { return ColorAt(0); }
  Color EndColor() const { return ColorAt(1); }
  void SetStartColor(const Color& color) { SetColors(color, EndColor()); }
  void SetEndColor(const Color& color) { SetColors(StartColor(), color); }
  void SetColors(const Color& start, const Color& end);

  Tillory::Bounds Bounds() const override;

 protected:
  void Draw(Painter& painter) const override;
  bool TakeChange() override { return true; }
  Ref<Material>* MaterialPlace() override;
  // In the world, from its beginning to its end.
  virtual std::vector<Vector2> FindWay() const;

 private:
  float WidthAt(float share) const { return widthMultiplier * (widthCurve ? widthCurve->At(share) : 1); }
  Color ColorAt(float share) const { return colorGradient ? colorGradient->At(share) : Color(); }
  Vector3 Place(const Vector3& position) const { return useWorldSpace ? position : transform.ToWorld(position); }
};

}
