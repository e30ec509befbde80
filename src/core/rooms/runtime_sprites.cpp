/*
 * Swaps what an object shows between the resource numbered objectID and the manager's transparent
 * sprite. The base class keeps the loaded state and finds the manager, while the derived class
 * supplies the access to the renderer and the class to look for.
 */
#include "core/rooms/runtime_sprites.h"

#include "core/rooms/runtime_resources.h"
#include "core/start/game_manager.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {

using Custom::TYRuntimeResources;

Ref<TYRuntimeResources> RuntimeResourceBase::RuntimeResources() {
  auto game = TYGameManager::Instance();
  // Asked for again on each call until the game has one, then kept.
  if (!runtimeResources && game) runtimeResources = game->GetManager<TYRuntimeResources>();
  return runtimeResources;
}

void RuntimeResourceBase::Load() {
  // The flag is set before anything can fail, so a failed load is not repeated until an Unload has
  // come between.
  if (std::exchange(loaded, true)) return;
  auto manager = RuntimeResources();
  if (!manager) return;
  if (Object* found = manager->LoadFromID(objectID, GetObjectType())) return SetObject(found);
  LogWarning(*this, " could not load resource of type ", GetObjectType().ShortName(), " id ", objectID);
}

void RuntimeResourceBase::Unload() {
  if (!std::exchange(loaded, false)) return;
  auto manager = RuntimeResources();
  // The manager declines null and the transparent sprite itself, so a renderer that shows nothing
  // is left as it is.
  if (!manager || !manager->Unload(GetObject())) return;
  LogWarning(*this, " unloaded resource of type ", GetObjectType().ShortName(), " id ", objectID);
  SetObject(manager->transparentSprite.Get());
}

SpriteRenderer& ResourcesRuntimeSprite::Renderer() {
  if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
  return *spriteRenderer;
}

Object* ResourcesRuntimeSprite::GetObject() { return Renderer().sprite.Get(); }
void ResourcesRuntimeSprite::SetObject(Object* shown) { Renderer().sprite = FromObject<Sprite>(shown); }
const ClassInfo& ResourcesRuntimeSprite::GetObjectType() { return ClassTable<Sprite>::info; }

Ref<SpriteRenderer> RuntimeSprite::GetSpriteRenderer() const { return GetComponent<SpriteRenderer>(); }

}
