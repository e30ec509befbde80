/*
 * Builds an ice cream on a cone and has it eaten part by part. Spoon scoops and the machine's
 * swirl are food items of their own, turned on and off through Switch, which also decides whether
 * the cone itself can be eaten. Hovering with a spoon adds scoops, hovering at a mouth bites the
 * outermost part, and the trash can empties the cone.
 */
#include "extensions/food/ice_cream.h"

#include "core/reports/logging.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/silverware.h"

namespace Tillory::Extensions {

void TYEIcecreamHandler::OnStarted() {
  auto toy = Draggable();
  scoopRegion = GetComponentBelow<TYHovering>(true);
  if (!HasParts() || !toy || !scoopRegion)
    return TYCDebugLogDisplayer::OwnPrinter("[TYEIcecreamHandler] Not setup properly. Component won't work!");
  if (!std::exchange(hasStarted, true)) Empty();
  // The cone isn't listened to: only scoops and swirl are switched off once eaten.
  scoopsIcecreamFoodItem->OnConsumed.Add(*this, &TYEIcecreamHandler::HandleConsumed);
  spritesIcecreamFoodItem->OnConsumed.Add(*this, &TYEIcecreamHandler::HandleConsumed);
  scoopRegion->OnDraggableHoldHover.Add(*this, &TYEIcecreamHandler::HandleSpoon);
  toy->OnOverHoverHold.Add(*this, &TYEIcecreamHandler::HandleHeldOver);
  toy->OnOverSocketRecieve.Add(*this, &TYEIcecreamHandler::HandleOverSocketReceive);
  toy->OnDestroyEvent.Add(*this, &TYEIcecreamHandler::Empty);
}

void TYEIcecreamHandler::OnDisabled() { UnflipSpoon(); }

// ---- Filling

void TYEIcecreamHandler::FillIcecream(Color color) {
  if (!HasParts() || coneFoodItem->currentState != 1) return;
  TYEFoodItem& swirl = *spritesIcecreamFoodItem;
  if (std::ssize(swirl.foodSprites) < swirl.currentState) return;
  Switch(swirl, true);
  if (auto picture = swirl.GetComponentBelow<SpriteRenderer>(true)) picture->color = color;
  swirl.eatParticleColor = color;
  swirl.currentState = 2;
  swirl.UpdateSprite();
}

void TYEIcecreamHandler::HandleSpoon(Sender, TYDraggableObject& toy, Vector2) {
  auto spoon = toy.GetComponent<TYESilverware>();
  if (!spoon || toy.object.name != "spoon_icecream" || !spoon->foodSprite || spoon->isEmpty()) return;
  // A swirl leaves no room for scoops, and a bitten cone takes none.
  if (!HasParts() || spritesIcecreamFoodItem->IsEnabled() || coneFoodItem->currentState != 1) return;
  if (scoopRegion->GetHoverTime(toy) <= scoopDelay) return;

  TYEFoodItem& scoops = *scoopsIcecreamFoodItem;
  if (!Needs(scoops.foodSceneObjects.size() >= 3, "three scoops")) return;
  if (!scoops.IsEnabled()) {
    Switch(scoops, true);
    // One below the first piece, as the step below counts up before it picks.
    scoops.currentState = -1;
  }
  // States -1, 0 and 1 lead to pieces 0, 1 and 2. At 2 the cone is full and the spoon keeps its
  // scoop.
  if (scoops.currentState <= 1) {
    auto& scoop = scoops.foodSceneObjects[static_cast<size_t>(++scoops.currentState)];
    if (auto picture = scoop ? scoop->GetComponentBelow<SpriteRenderer>(true) : nullptr)
      picture->color = spoon->foodSprite->color;
    scoops.UpdateSprite();
    // The spoon must hover for the whole scoopDelay again before the next scoop.
    if (auto* visit = scoopRegion->GetHoverData(toy)) visit->hoverTime = 0;
    spoon->foodSprite->sprite = nullptr;
  }
  // The spoon that is still flipped blocks a second flip, whose end would otherwise overlap the
  // first.
  if (!flippedSpoon) StartRoutine(YFlipSpoon(toy.GetComponentBelow<SpriteRenderer>()));
}

Routine TYEIcecreamHandler::YFlipSpoon(Ref<SpriteRenderer> picture) {
  if (!picture) co_return;
  flippedSpoon = picture;
  picture->flipY = true;
  co_await Seconds(0.5f);
  UnflipSpoon();
}

void TYEIcecreamHandler::UnflipSpoon() {
  // Clearing the reference first makes repeated calls harmless: the routine's end, disabling and
  // saving all come here.
  if (auto picture = std::exchange(flippedSpoon, nullptr)) picture->flipY = false;
}

// ---- Emptying

void TYEIcecreamHandler::HandleHeldOver(TYDraggableObject& cone, TYHovering& region) {
  if (!HasParts() || !IsMouth(region)) return;
  // The order of this list is the order of eating.
  for (auto& part : {scoopsIcecreamFoodItem, spritesIcecreamFoodItem, coneFoodItem}) {
    if (!part->IsEnabled()) continue;
    // Returns instead of trying the next part, or a cone with a shorter delay could be bitten
    // under its ice cream.
    if (region.GetHoverTime(cone) <= part->consumeDelay) return;
    cone.ResetHoverTime();
    return part->BiteAt(region);
  }
}

void TYEIcecreamHandler::HandleConsumed(TYEFoodItem& part) {
  if (!part.destroyAfterLastState) PlaySound(part.GetFoodSound());  // such a part's last bite is silent
  Switch(part, false);
}

void TYEIcecreamHandler::HandleOverSocketReceive(Sender, TYSocket& socket) {
  if (socket.socketTag.name == trashCanTag) Empty();
}

void TYEIcecreamHandler::Empty() {
  if (!HasParts()) return;
  Switch(*scoopsIcecreamFoodItem, false);
  Switch(*spritesIcecreamFoodItem, false);
}

void TYEIcecreamHandler::Switch(TYEFoodItem& part, bool isOn) {
  part.SetActive(isOn);
  part.SetEnabled(isOn);
  // Worked out anew at each switch: the cone can be bitten only while both scoops and swirl are
  // off.
  if (HasParts())
    coneFoodItem->SetEnabled(!scoopsIcecreamFoodItem->IsEnabled() && !spritesIcecreamFoodItem->IsEnabled());
}

}
