/*
 * Notes before a save which objects are switched on, then switches them all on; after the save,
 * and once at the start, those noted as off are switched off again. Hide never shows anything, and
 * empty entries are skipped.
 */
#include "locations/pet_store/save_handler.h"

#include "save/sharing.h"

namespace Tillory::Custom::Petstore {

void TYCPetstoreSaveHandler::OnStarted() {
  StartRoutine(HideAtStart());
  TYSharing::Instance().onBeforeSave.Add(*this, &TYCPetstoreSaveHandler::HandleBeforeSave);
  TYSharing::Instance().onSaved.Add(*this, &TYCPetstoreSaveHandler::Hide);
}

Routine TYCPetstoreSaveHandler::HideAtStart() {
  co_await EndOfStart();  // sockets in there have their contents back
  Hide();
}

void TYCPetstoreSaveHandler::HandleBeforeSave() {
  for (auto& checker : sceneObjects) {
    if (!checker.go) continue;
    checker.active = checker.go->IsActiveSelf();
    checker.go->SetActive(true);
  }
}

void TYCPetstoreSaveHandler::Hide() {
  for (auto& checker : sceneObjects) {
    if (checker.go && !checker.active) checker.go->SetActive(false);
  }
}

}
