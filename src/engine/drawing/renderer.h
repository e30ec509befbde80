#pragma once
#include <memory>
#include <string>
#include <utility>

#include "engine/drawing/hierarchy_place.h"
#include "engine/drawing/sorting_layers.h"
#include "engine/objects/component.h"

namespace Tillory {

class Material;
class MaterialValues;
class Painter;
class SpriteMask;

enum class ShadowCastingMode { Off, On, TwoSided, ShadowsOnly };

// Something that can be seen: a sprite, a text. Those in front are drawn later: by layer, then order, then z, then
// place in the hierarchy.
//
// A class of its own says where it is and hands out its triangles. Its switch it lists itself, since each has it at
// another place among what saves hold:
//   [[property(enabled, IsEnabled, SetEnabled)]] bool IsEnabled() const { return Component::IsEnabled(); }
class Renderer : public Component {
 public:
  [[property(sortingLayerID, SortingLayerID, SetSortingLayerID)]] int32_t SortingLayerID() const { return layer; }
  int32_t sortingOrder = 0;

  void SetSortingLayerID(int32_t id) { layer = id; }
  const std::string& SortingLayerName() const { return SortingLayers::Name(layer); }
  void SetSortingLayerName(std::string_view name) { layer = SortingLayers::Find(name); }

  // The box of what it shows in the world, as everything stands now; also while it is switched off.
  virtual Tillory::Bounds Bounds() const = 0;
  // A camera saw it in the last frame.
  bool IsVisible() const { return isVisible; }

  ~Renderer() override;
  // The first of its materials; none is the usual one.
  Ref<Material> SharedMaterial() const;
  void SetSharedMaterial(const Ref<Material>& material);
  // Its own copy from now on, so that a change doesn't reach others.
  Material& OwnMaterial();
  // In what it differs from its material, without a copy.
  MaterialValues& Values();

 protected:
  Renderer();
  // Called only when a picture is wanted, and the bounds lie in it.
  virtual void Draw(Painter& painter) const = 0;
  // Whether the bounds may have changed since the last call, other than by the transform. Asked once a frame.
  virtual bool TakeChange() { return std::exchange(isChanged, false); }
  void NoteChange() { isChanged = true; }
  // Where a class that draws with materials keeps the first one.
  virtual Ref<Material>* MaterialPlace() { return nullptr; }

  virtual void OnEnabled();
  virtual void OnDisabled();

 private:
  friend class Stage;
  friend class Paint;
  int32_t layer = SortingLayers::byDefault;
  std::unique_ptr<MaterialValues> values;
  std::unique_ptr<Material> ownMaterial;
  SpriteMask* mask = nullptr;  // the nearest one above, while it is drawn
  HierarchyPlace place;
  int seat = -1;  // among all that are enabled
  bool isVisible = false;
  bool isChanged = true;
};

}
