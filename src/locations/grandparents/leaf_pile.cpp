/*
 * Moves a pile of leaves one sprite at a time, down while it is blown and up otherwise, with one
 * routine at work for either direction.
 */
#include "locations/grandparents/leaf_pile.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsLeafPile::OnStarted() {
  if (!spriteRenderer && !Needs(Fill(spriteRenderer), "its picture")) return;
  OnBoolChanged.Add(*this, &TYCGrandparentsLeafPile::BlowLeaves);
  BlowLeaves();
}

void TYCGrandparentsLeafPile::SetIsBeingBlown(bool value) {
  isBeingBlown = value;
  OnBoolChanged();
}

void TYCGrandparentsLeafPile::BlowLeaves() {
  // Setting the same value again also restarts the wait, so calls that come faster than
  // blowingRate keep the pile from shrinking.
  StopAllRoutines();
  StartRoutine(isBeingBlown ? DecreaseLeaves() : IncreaseLeaves());
}

Routine TYCGrandparentsLeafPile::IncreaseLeaves() {
  do {
    co_await Seconds(regenerationRate);
    Show(currentState + 1);
  } while (currentState < Full());
}

Routine TYCGrandparentsLeafPile::DecreaseLeaves() {
  do {
    co_await Seconds(blowingRate);
    Show(currentState - 1);
  } while (currentState > 0);
}

void TYCGrandparentsLeafPile::Show(int32_t stage) {
  // With three sprites a full pile stays at 2, as 3 is clamped.
  currentState = std::clamp(stage, 0, Full());
  spriteRenderer->sprite = leaves[static_cast<size_t>(currentState)];
}

}
