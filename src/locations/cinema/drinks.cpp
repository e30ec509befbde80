/*
 * The dispenser's animator follows the pouring, and the holder counts its spawner's straws anew
 * whenever one is taken or comes back.
 */
#include "locations/cinema/drinks.h"

#include "core/pool/click_spawner.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaWaterFiller::ShowPouring(bool pours) {
  if (anim) anim->Play(pours ? "on" : "off");
}

}

namespace Tillory::Extensions {

void TYCCinemaStrawHolder::OnStarted() {
  if (!Needs(Fill(strawSpawner), "a spawner of straws")) return;
  strawSpawner->OnDraggableSpawned.Add(*this, &TYCCinemaStrawHolder::HandleDraggableSpawned);
  strawSpawner->OnDraggableAdded.Add(*this, &TYCCinemaStrawHolder::HandleDraggableAdded);
  ShowStraws();
}

void TYCCinemaStrawHolder::ShowStraws() {
  strawSpawner->ForceUpdateAvailItemsCount();
  // No more than there are pictures. With 3 straws left for 6 pictures, strawToDisable becomes 2
  // and pictures 0 to 2 show.
  int left = std::min(strawSpawner->AvailItemsCount(), static_cast<int32_t>(strawSprites.size()));
  strawToDisable = static_cast<int16_t>(left - 1);
  for (auto& straw : strawSprites) {
    if (auto picture = straw.GetTarget<SpriteRenderer>()) picture->SetEnabled(left-- > 0);
  }
}

}
