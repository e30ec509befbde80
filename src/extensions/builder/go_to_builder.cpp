/*
 * Saves the game when the button beside it is clicked, then loads the builder's scene in the
 * background.
 */
#include "extensions/builder/go_to_builder.h"

#include <algorithm>

#include "core/reports/logging.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYGoToCharacterBuilder::OnCreated() {
  button = GetComponent<Button>();
  if (button) button->OnClicked.Add(*this, &TYGoToCharacterBuilder::Clicked);
}

void TYGoToCharacterBuilder::Clicked() {
  constexpr std::string_view scene = "CharacterBuilder";
  // Unhooked first, so that another click during the load doesn't save and load again.
  if (button) button->OnClicked.Remove(*this, &TYGoToCharacterBuilder::Clicked);
  Core::TYSharing::Instance().Save();
  if (!Scenes::App() || std::ranges::count(Scenes::App()->scenes, scene) == 0)
    return TYCDebugLogDisplayer::OwnPrinterError("Scene not found", *this);
  loading = Scenes::LoadInBackground(scene);
}

}
