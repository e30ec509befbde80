#pragma once
#include "core/behaviour.h"
#include "engine/drawing/material.h"
#include "engine/effects/light.h"
#include "engine/physics/layers.h"

namespace Tillory::Custom {

// A lamp of the night: a copy of a template, below something that no load replaces.
struct LightItem {
  [[not_saved]] Ref<Light> light;
  [[not_saved]] std::string parentName;  // found by its name, unless it is set
  Ref<Transform> parent;
  [[not_saved]] Vector3 localPosition, localRotation;
  [[not_saved]] bool instantiateOnStart = true;
  [[not_saved]] Ref<Light> lightInstance;  // what is switched; without a copy content sets it

  void Instantiate();
  void SetLightEnable(bool value) const;
};

// Turns day into night, and back: scenery on certain layers gets another material, and lamps go on.
class TYCFrosk1LightManager : public TYBehaviour {
 public:
  [[not_saved]] Ref<Material> defaultMaterial;  // by day; or else that of its own picture
  [[not_saved, needed]] Ref<Material> lightMaterial;
  [[not_saved]] LayerMask layerMask;
  [[not_saved]] std::vector<Ref<Material>> exceptions;  // what has the shader of one of them stays as it is
  [[not_saved]] std::vector<LightItem> lights;
  [[not_saved]] bool isNight = false;

  void SetMaterials();  // the switch
  void SetLights(bool value);

 private:
  void OnStarted();
  void OnBeforeSave() { Give(defaultMaterial); }  // day and night are in no save
  Routine Begin();
  void Show();
  void Give(const Ref<Material>& material);
  bool IsException(const Ref<Material>& material) const;
};

}
