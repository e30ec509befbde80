#include "save/sharing.h"

#include "core/game_manager.h"
#include "core/room.h"
#include "save/save_manager.h"

namespace Tillory::Core {

// It outlives all scenes.
TYSharing& TYSharing::Instance() {
  static auto* instance = std::make_unique<TYSharing>().release();
  return *instance;
}

void TYSharing::SetupSharing() {}

// One listener that fails must not keep the others' rooms from being saved.
template <class Raise>
static void TellListeners(Raise raise) {
  try {
    raise();
  } catch (const std::exception& error) {
    LogError("Please stop testing sharing and wait for a bugfix of this error: ", error.what());
  }
}

void TYSharing::Save() {
  if (!TYGameManager::Instance()->enableSharing) return;
  beforeSave = true;
  TellListeners([&] { onBeforeSave(); });
  beforeSave = false;
  for (auto& room : std::vector(TYRoom::rooms)) {
    if (!room || !room->SaveHierarchy) continue;
    beforeRoomSave(*room);
    afterRoomSave(*room);
  }
  TempFileHolder files;
  TellListeners([&] { onAfterSave(files); });
}

void TYSharing::Load() {
  if (!TYGameManager::Instance()->enableSharing) return;
  if (TYSaveManager::Instance) TYSaveManager::Instance->Load();
  isLoading = true;
  TellListeners([&] { onBeforeLoad(); });
  TellListeners([&] { onAfterLoad(); });
  isLoading = false;
}

void TYSharing::TellRestored(TYShareItem& item) {
  auto listeners = onRestored.Snapshot();
  if (!listeners) return;
  for (auto& listener : *listeners) {
    if (listener.IsAlive()) listener(item);
  }
}

void TYSharing::DeleteAllSavesOfGames() {
  TYSaveManager& saves = *TYSaveManager::Instance;
  saves.versioning.lastReset = ++saves.commonData.lastReset;
  saves.Save();
}

}
