/*
 * Picks one of two scenery templates by the kind of device and, if it loads, copies it below the
 * loader on creation.
 */
#include "extensions/behaviours/sockets/data_holder.h"

#include "core/start/game_manager.h"

namespace Tillory::Extensions {

void SaveNoSaveTemplateLoader::OnCreated() {
  auto& chosen = TYGameManager::IsLowEndDevice() ? _lowEndTemplate : _highEndTemplate;
  if (auto scenery = chosen.Load<SceneObject>()) Copy(*scenery, &transform);
}

}
