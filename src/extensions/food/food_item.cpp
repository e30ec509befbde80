#include "extensions/food/food_item.h"

#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"

namespace Tillory::Extensions {

void TYEFoodItem::OnCreated() {
  TYInteractive::OnCreated();
  if (foodSprites.empty() && Picture()) foodSprites = {Picture()->sprite};
  if (currentState == -1) currentState = StateCount() - 1;
  UpdateSprite();
  if (auto toy = Draggable()) {
    toy->OnDestroyEvent.Add(*this, &TYEFoodItem::HandleDestroy);
    toy->bonusOrderWhenHeld = 200;
  }
}

void TYEFoodItem::OnOverHoverHold(TYDraggableObject& toy, TYHovering& hovering) {
  bool isMouth = hovering.hoverTag.IsEqual(TYTagsDefinitions::DefaultHoverTags::CharMouth);
  if (!isMouth || hovering.GetHoverTime(toy) <= consumeDelay) return;
  toy.ResetHoverTime();
  if (currentState >= 0) ConsumeFood(false);
}

void TYEFoodItem::ConsumeFood(bool silent) {
  if (--currentState >= 0) {
    UpdateSprite();
    OnStateChanged(1 - static_cast<float>(currentState + 1) / static_cast<float>(StateCount()));
    if (!silent) PlaySound(customConsumeSound);
    return;
  }
  OnConsumed(*this);
  if (!destroyAfterLastState) return;
  if (!silent) PlaySound(customConsumeSound);
  Reset(0);
  DestroyMe();
}

void TYEFoodItem::Reset(int bitesTaken) {
  currentState = StateCount() - 1 - bitesTaken;
  UpdateSprite();
}

void TYEFoodItem::UpdateSprite() {
  if (currentState < 0 || currentState >= StateCount() || !Picture()) return;
  Picture()->sprite = foodSprites[StateCount() - 1 - currentState];
}

Ref<SpriteRenderer> TYEFoodItem::Picture() {
  auto sprites = Draggable() ? Draggable()->Sprites() : nullptr;
  return sprites ? sprites->MainSprite() : nullptr;
}

}
