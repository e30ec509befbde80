/*
 * Lets the curtain slide as usual, and thins the darkness after each drag or release.
 */
#include "locations/haunted_house/curtain_darkness.h"

namespace Tillory::Custom {

void TYCHomeCurtainDarkness::OnPointerDrag(Sender sender, Vector2 position) {
  TYECurtainSliding::OnPointerDrag(sender, position);
  LiftGloom();
}

void TYCHomeCurtainDarkness::OnPointerUp(Sender sender, Vector2 position) {
  TYECurtainSliding::OnPointerUp(sender, position);
  LiftGloom();
}

void TYCHomeCurtainDarkness::LiftGloom() {
  auto gloom = darkness ? darkness->MainSprite() : nullptr;
  // From an alpha of 1, a scale of 0.04 leaves 0.6, and 0.1 or more leaves 0.
  if (Needs(gloom, "darkness")) darkness->TintColors({1, 1, 1, std::max(gloom->color.a - 10 * Scale().x, 0.f)});
}

}
