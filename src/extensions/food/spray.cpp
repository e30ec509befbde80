/*
 * Runs two tools that act while they are held over something. The spray reacts to hover events of
 * its draggable, while the bottle looks for food under its nozzle on each hold or drag. Both keep
 * a flag so that repeated events start the particles only once, and both return to rest on
 * release.
 */
#include "extensions/food/spray.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/food/food_item.h"
#include "extensions/household/tools.h"

namespace Tillory::Extensions {

// ---- TYESpray

void TYESpray::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnOverHoverHold.Add(*this, &TYESpray::HandleOnHoverHold);
  toy->OnOverHoverExit.Add(*this, &TYESpray::StopSpraying);
  toy->OnPointerUp.Add(*this, &TYESpray::StopSpraying);
}

void TYESpray::HandleOnHoverHold(Sender, TYHovering& hovering) {
  if (!hovering.hoverTag.IsEqual(TYTagsDefinitions::DefaultHoverTags::CharMouth)) return;
  // Holds repeat, so only the first one plays; StopSpraying clears the flag for the next visit.
  if (std::exchange(wasStarted, true)) return;
  if (particle) particle->Play();
  ac.Play();
}

void TYESpray::StopSpraying() {
  wasStarted = false;
  if (particle) particle->Stop();
  ac.Stop();
}

// ---- TYEKetchup

void TYEKetchup::OnStarted() {
  if (Needs(FillFromCildren(mySprites), "its pictures")) mySprites->SetLocalPosition({});
}

// To a child a burger is below the bottle also when its lower end has passed it.
void TYEKetchup::OnPointerDrag(Sender, Vector2) {
  Ref<TYEFoodItem> food;
  for (auto& collider : AllUnderTool(*Draggable(), WorldPosition3() + raycastOffset)) {
    auto found = collider->GetComponent<TYEFoodItem>();
    // The first match in the order of AllUnderTool wins; drinks are passed over.
    if (!food && found && found->generalConsumeSound != GeneralConsumingSound::Drink) food = found;
  }
  if (!food) return DefaultState();
  myFoodItem = food;
  // With the food at x 1 and the bottle at 2, the bottle takes offsetRight and rotRight.
  myFoodItem->WorldPositionX() < WorldPositionX() ? NewState(offsetRight, rotRight) : NewState(offsetLeft, rotLeft);
}

void TYEKetchup::OnPointerUp(Sender, Vector2) {
  if (isCalled) DefaultState();
}

void TYEKetchup::NewState(Vector2 newOffset, float newRotation) {
  if (!std::exchange(isCalled, true) && particle) particle->Play();
  Squeezing().KeepPlaying();
  Pose(newOffset, newRotation);
  if (myFoodItem) OnStartSaucing(myFoodItem->object);
}

void TYEKetchup::DefaultState() {
  if (std::exchange(isCalled, false) && particle) particle->Stop();
  Squeezing().Stop();
  Pose({}, 0);
  // myFoodItem is kept when the squirting ends, so a drag away from food raises this again with
  // the last food.
  if (myFoodItem) OnStopSaucing(myFoodItem->object);
}

void TYEKetchup::Pose(Vector2 offset, float degrees) {
  if (!mySprites) return;
  mySprites->SetWorldRotation(degrees);
  mySprites->SetLocalPosition(offset);
}

}
