/*
 * Picks one of two sceneries when it is created, switches on its pictures and moves it to its
 * place. The other one is moved 100 units up, and its runtime pictures are destroyed and their
 * resources unloaded. For those pictures the choice is final: choosing the other scenery later
 * doesn't bring them back.
 */
#include "core/rooms/main_menu_changer.h"

#include "core/rooms/runtime_sprites.h"
#include "core/shapes/dynamic_atlass.h"
#include "core/start/game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCMainMenuChanger::OnCreated() { TYGameManager::IsLowEndDevice() ? SetLowEnd() : SetHighEnd(); }

void TYCMainMenuChanger::Use(const Ref<SceneObject>& scenery, const Ref<SceneObject>& other) {
  if (scenery) {
    for (auto& picture : scenery->GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(true);
    scenery->transform.SetLocalPosition({});
  }
  if (other) {
    other->transform.SetLocalPosition({0, 100, 0});
    RemoveDeviceAtlass(*other);
  }
}

void TYCMainMenuChanger::RemoveDeviceAtlass(SceneObject& scenery) {
  std::vector<Ref<SpriteRenderer>> pictures;
  for (auto& mark : scenery.GetComponentsBelow<RuntimeSprite>(true)) {
    auto picture = mark->GetSpriteRenderer();
    // A mark without a renderer is left alone.
    if (!picture) continue;
    pictures.push_back(picture);
    Destroy(mark);
    Destroy(picture);
  }
  DynamicAtlass(pictures).Unload();
  for (auto& resource : scenery.GetComponentsBelow<RuntimeResourceBase>(true)) {
    // Unloaded even when there is no renderer beside it; only the components then stay.
    resource->Unload();
    auto picture = resource->GetComponent<SpriteRenderer>();
    if (!picture) continue;
    Destroy(resource);
    Destroy(picture);
  }
}

}
