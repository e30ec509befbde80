/*
 * Puts the sprites of its renderers aside and restores them by index, so both lists must keep the
 * same order.
 */
#include "core/shapes/dynamic_atlass.h"

#include "core/rooms/runtime_resources.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {

void DynamicAtlass::Unload() {
  if (!std::exchange(isLoaded, false)) return;
  sprites.assign(renderers.size(), nullptr);
  auto manager = Custom::TYRuntimeResources::Instance();
  for (size_t i = 0; i < renderers.size(); ++i) {
    if (!renderers[i]) continue;
    // Remembered even without a manager, when the renderer keeps its sprite, so that Load puts the
    // same one back.
    sprites[i] = renderers[i]->sprite;
    if (sprites[i] && manager) renderers[i]->sprite = manager->transparentSprite;
  }
}

void DynamicAtlass::Load() {
  if (std::exchange(isLoaded, true)) return;
  for (size_t i = 0; i < renderers.size(); ++i) {
    if (renderers[i]) renderers[i]->sprite = sprites[i];
  }
}

}
