/*
 * Supplies food in three ways: a source that hands out bites or spawned things, a timer that makes
 * food whole, and a tray item that spills when let go. For a spill, HandleReleased starts
 * Disappear, which waits, shows the effect and calls Leave. EndDisappearing undoes that state, and
 * runs both before a new spill and when the toy or its food leaves play.
 */
#include "extensions/food/food_sources.h"

#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/time/timed.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/food/food_item.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- TYEFoodItemNoSprite

void TYEFoodItemNoSprite::OnStarted() { spawner = GetComponentBelow<TYClickSpawner>(); }

bool TYEFoodItemNoSprite::SpawnFood() { return spawner && spawner->GenerateNewItem(); }

Ref<SceneObject> TYEFoodItemNoSprite::GetTemplate() const {
  if (!spawner || !spawner->spawnTarget) return nullptr;
  for (Transform* child : spawner->spawnTarget->Children()) {
    // The pool's own transform may be among the children and is no food; the first other child is
    // taken.
    if (spawner->poolTransform != *child) return child->object;
  }
  return nullptr;
}

// ---- TYEFoodRefiller

void TYEFoodRefiller::OnCreated() {
  auto game = TYGameManager::Instance();
  // Without an interval no refill is registered.
  if (!game || !Needs(refillInterval, "refillInterval")) return;
  game->eventsDispatcher.AddTimedEvent(*this, &TYEFoodRefiller::RefillFoodItem, refillInterval, false);
}

void TYEFoodRefiller::OnDestroyed() {
  // The dispatcher belongs to the game manager and would otherwise keep calling a destroyed
  // object; the manager itself may already be gone.
  if (auto game = TYGameManager::Instance())
    game->eventsDispatcher.RemoveTimedEvent(*this, &TYEFoodRefiller::RefillFoodItem);
}

void TYEFoodRefiller::RefillFoodItem() {
  // A disabled refiller keeps its timer but skips the refill. Reset also makes cooked food raw
  // again.
  if (auto food = GetComponent<TYEFoodItem>(); food && IsEnabled()) food->Reset(0);
}

// ---- TYEFoodItemFromTray

void TYEFoodItemFromTray::OnStarted() {
  if (!Fill(draggable) || !Fill(food)) {
    std::string parent = transform.Parent() ? transform.Parent()->object.name : "";
    // If the toy was found, it is the food that is missing. Returning before any handler is added
    // lets the handlers use both without a check.
    TYCDebugLogDisplayer::OwnPrinterError("<color=brown><b>TYEFoodItemFromTray needs a ",
                                          draggable ? "FoodItem" : "Draggable", " to operate on ", parent, "/",
                                          object.name, "</b></color>");
    return SetEnabled(false);
  }
  draggable->OnPointerDown.Add(*this, &TYEFoodItemFromTray::HandlePickedUp);
  draggable->OnPointerUp.Add(*this, &TYEFoodItemFromTray::HandleReleased);
  // The last sip lets go of it, and so does the bin: it must not leave a second time.
  draggable->OnDestroyEvent.Add(*this, &TYEFoodItemFromTray::EndDisappearing);
  food->OnDestroyEvent.Add(*this, &TYEFoodItemFromTray::EndDisappearing);
  if (draggable->IsMoving()) HandlePickedUp();  // it starts in the finger that takes it off the tray
}

void TYEFoodItemFromTray::HandlePickedUp() { ShowThing(showWhenInAir, true); }

void TYEFoodItemFromTray::HandleReleased() {
  ShowThing(showWhenInAir, false);
  if (!Active() || !isLiquid) return;
  // Switched off before the socket is looked at, so a drink that may stay there can't be picked up
  // again.
  if (auto grip = draggable->Physics()->DraggableCollider()) grip->SetEnabled(false);
  auto socket = draggable->HoldingSocket();
  if (socket && std::ranges::count(allowInSocketTags, socket->socketTag)) return;
  // Ends an earlier spill first; it also clears isDisappearing, so the flag has to be set after
  // it.
  EndDisappearing();
  isDisappearing = true;
  // No time is left to wait when a save is at hand, so it goes at once.
  if (TYSharing::Instance().BeforeSave()) return Leave();
  Timed::Start(Disappear(), Text("trayfood", InstanceId()));
}

Routine TYEFoodItemFromTray::Disappear() {
  co_await Seconds(destroyDelay);
  // With a delay of 1 and a length of 2, an effect of its own shows from second 1 to second 3,
  // while a template is copied at second 3, just before the food goes.
  if (HasOwnEffect()) destroySceneObject->SetActive(true);
  co_await Seconds(destroyLength);
  if (destroySceneObject && !HasOwnEffect()) {
    auto splash = ShowEffect(destroySceneObject, WorldPosition3(), {.color = food->eatParticleColor});
    for (auto& renderer : splash->GetComponentsBelow<Renderer>()) {
      // The splash takes the toy's place in the drawing order.
      renderer->sortingOrder = draggable->SortingOrder();
      renderer->SetSortingLayerID(draggable->SortingLayerID());
    }
  }
  Leave();
}

void TYEFoodItemFromTray::OnBeforeSave() {
  if (isDisappearing) Leave();
}

void TYEFoodItemFromTray::Leave() {
  DestroyMe();
  // The toy's OnDestroyEvent runs EndDisappearing, which clears the flag and the timer.
  draggable->DestroyMe();
}

void TYEFoodItemFromTray::EndDisappearing() {
  isDisappearing = false;
  Timed::Kill(Text("trayfood", InstanceId()));
  // Hidden again so that the item doesn't come back with its effect showing.
  if (HasOwnEffect()) destroySceneObject->SetActive(false);
}

bool TYEFoodItemFromTray::HasOwnEffect() const {
  // A template is only copied from, so it must not be switched on or off itself.
  return destroySceneObject && !TYUtilities::IsTemplate(*destroySceneObject);
}

}
