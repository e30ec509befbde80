/*
 * Switches a pet's pictures between standing and sitting and between open and closed eyes. A
 * change of posture goes through ShowPetBody, which ends by opening the eyes, so CloseEyes has to
 * come after it.
 */
#include "extensions/pets/pet_parts.h"

#include "core/reports/logging.h"

namespace Tillory::Extensions {

static void ShowPetEyes(PetVisualData& pet, bool areOpen) {
  if (pet.eyesOpenRenderer) pet.eyesOpenRenderer->SetEnabled(areOpen);
  if (pet.eyesCloseRenderer) pet.eyesCloseRenderer->SetEnabled(!areOpen);
}

static void ShowPetBody(PetVisualData& pet, const std::vector<Ref<Sprite>>& sprites, std::string_view name) {
  for (size_t layer = 0; layer < pet.bodyRenderers.size(); ++layer) {
    auto& renderer = pet.bodyRenderers[layer];
    // An empty layer is skipped but keeps its number, so the sprites after it still match.
    if (!renderer) continue;
    renderer->object.SetActive(true);
    if (layer < sprites.size()) {
      renderer->sprite = sprites[layer];
    } else {
      // The renderer stays on with its former picture.
      TYCDebugLogDisplayer::OwnPrinterError("Less ", name, " found than BodyRenderers");
    }
  }
  pet.OpenEyes();
}

void PetVisualData::OpenEyes() { ShowPetEyes(*this, true); }
void PetVisualData::CloseEyes() { ShowPetEyes(*this, false); }
void PetVisualData::ChangeToStand() { ShowPetBody(*this, standSprites, "StandSprites"); }
void PetVisualData::ChangeToSit() { ShowPetBody(*this, sitSprites, "SitSprites"); }

}
