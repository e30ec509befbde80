/*
 * Cuts grass down and lets it grow back. canBeCut is false from the cut until YGrowing() ends; the
 * CanBeCut event then has TYCGrandparentsGrassSocket copy it again.
 */
#include "locations/grandparents/grass.h"

#include "core/motions.h"

namespace Tillory::Custom {

static constexpr float cutHeight = 0.01f, growSeconds = 5;

// One that was left cut or growing goes on.
void TYCGrandparentsGrassSprite::OnStarted() {
  if (canBeCut) return;
  // If trimmed still shows, the wait had not ended, and it starts over in full.
  trimmed->IsEnabled() ? CallLater("StartGrowing", delayToGrow) : StartGrowing();
}

bool TYCGrandparentsGrassSprite::CutGrass() {
  if (!canBeCut) return false;
  canBeCut = false;
  growThis->SetLocalScale({1, cutHeight, 1});
  trimmed->SetEnabled(true);
  CallLater("StartGrowing", delayToGrow);
  return canBeCut;
}

void TYCGrandparentsGrassSprite::StartGrowing() { StartRoutine(YGrowing()); }

Routine TYCGrandparentsGrassSprite::YGrowing() {
  trimmed->SetEnabled(false);
  // Share of the growth still to come, which keeps the speed even: a height of 0.505 gives 0.5, so
  // 2.5 seconds.
  float missing = (1 - growThis->LocalScale().y) / (1 - cutHeight);
  co_await ScaleTo(growThis, {1, 1}, growSeconds * missing);
  // Set before the call below, since HandleCanBeCut() reads it.
  canBeCut = true;
  CanBeCut(*this);
}

namespace Grandparents {

void TYCGrandparentsGrassSocket::OnStarted() {
  if (!Needs(grassSprite, "grassSprite")) return;
  grass = grassSprite.found->GetComponent<TYCGrandparentsGrassSprite>();
  if (!Needs(grass, "the grass")) return;
  grass->CanBeCut.Add(*this, &TYCGrandparentsGrassSocket::HandleCanBeCut);
  HandleCanBeCut();
}

void TYCGrandparentsGrassSocket::CutGrass() {
  if (grass && canBeCut) canBeCut = grass->CutGrass();
}

void TYCGrandparentsGrassSocket::HandleCanBeCut() {
  if (grass) canBeCut = grass->canBeCut;
}

}

}
