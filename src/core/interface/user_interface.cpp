/*
 * Switches the registered interfaces off and on again. HideAll returns just those it has changed,
 * and the caller hands that list to Show, so what was hidden before stays hidden.
 */
#include "core/interface/user_interface.h"

#include "engine/interface/canvas.h"

namespace Tillory::Core {

static void SwitchCanvas(Canvas& canvas, bool enabled) {
  canvas.SetEnabled(enabled);
  if (auto caster = canvas.GetComponent<GraphicRaycaster>()) caster->SetEnabled(enabled);
}

std::vector<Ref<TYUserInterface>> TYUserInterface::HideAll(const TYUserInterface* but) {
  std::vector<Ref<TYUserInterface>> hidden;
  // Walks a copy, since switching an interface off may create or destroy others, which changes the
  // list.
  for (auto& root : std::vector(interfaces)) {
    if (!root || root == but) continue;
    auto canvas = root->GetComponent<Canvas>();
    if (canvas ? !canvas->IsEnabled() : !root->Active()) continue;
    canvas ? SwitchCanvas(*canvas, false) : root->SetActive(false);
    hidden.push_back(root);
  }
  return hidden;
}

void TYUserInterface::Show(const std::vector<Ref<TYUserInterface>>& hidden) {
  for (auto& root : hidden) {
    // It may have been destroyed since it was hidden.
    if (!root) continue;
    auto canvas = root->GetComponent<Canvas>();
    canvas ? SwitchCanvas(*canvas, true) : root->SetActive(true);
  }
}

}
