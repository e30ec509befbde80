/*
 * Switches scenery between a day and a night material, and lamps along with it. Begin waits for
 * the end of the start, settles the day material, copies the lamps and applies the current state
 * through Show; SetMaterials flips that state and calls Show again. Saving puts the day material
 * on first, so Show also runs after a save, as it does after a load.
 */
#include "locations/park/night.h"

#include "core/listen_once.h"
#include "core/reports/logging.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void LightItem::Instantiate() {
  if (!instantiateOnStart || !light) return;
  if (!parent) {
    if (auto found = SceneObject::Find(parentName)) parent = found->transform;
  }
  lightInstance = Copy(*light, parent ? &*parent : nullptr);
  // A copy of a template that is switched off would be off as well.
  lightInstance->object.SetActive(true);
  lightInstance->transform.SetLocalPosition(localPosition);
  lightInstance->transform.SetLocalEulerAngles(localRotation);
}

void LightItem::SetLightEnable(bool value) const {
  if (lightInstance) lightInstance->SetEnabled(value);
}

void TYCFrosk1LightManager::OnStarted() {
  auto& sharing = TYSharing::Instance();
  ListenOnce(sharing.onSaved, *this, &TYCFrosk1LightManager::Show);
  ListenOnce(sharing.onAfterLoad, *this, &TYCFrosk1LightManager::Show);
  StartRoutine(Begin());
}

Routine TYCFrosk1LightManager::Begin() {
  co_await EndOfStart();
  if (!defaultMaterial) {
    // Has to be read before the first Show, which may put the night material on this very
    // renderer.
    if (auto own = GetComponent<SpriteRenderer>()) defaultMaterial = own->sharedMaterial;
  }
  if (!defaultMaterial)
    TYCDebugLogDisplayer::OwnPrinter(Text(object.name, ": SpriterRenderer is NULL to setup default material"));
  for (auto& item : lights) item.Instantiate();
  Show();
}

void TYCFrosk1LightManager::SetMaterials() {
  isNight = !isNight;
  Show();
}

void TYCFrosk1LightManager::Show() {
  Give(isNight ? lightMaterial : defaultMaterial);
  SetLights(isNight);
}

void TYCFrosk1LightManager::SetLights(bool value) {
  for (auto& item : lights) item.SetLightEnable(value);
}

void TYCFrosk1LightManager::Give(const Ref<Material>& material) {
  // Without a material the scenery stays as it is, while Show still switches the lamps.
  if (!material) return;
  for (auto& renderer : Scene::Current().FindAll<SpriteRenderer>(true)) {
    if (layerMask.Has(renderer->object.Layer()) && !IsException(renderer->sharedMaterial))
      renderer->sharedMaterial = material;
  }
  TYCDebugLogDisplayer::OwnPrinter(Text("Material ", material->name, " set!"));
}

bool TYCFrosk1LightManager::IsException(const Ref<Material>& material) const {
  // Shaders are compared, so one exception covers all materials that share its shader. A renderer
  // without a material is no exception.
  return material &&
         std::ranges::any_of(exceptions, [&](auto& exception) { return exception->shader == material->shader; });
}

}
