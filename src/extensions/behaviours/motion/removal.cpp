/*
 * Handles how objects leave play. TYEDestroyEffect notes the place when its toy goes and shows the
 * effect once the object is switched off; its timer sends the toy off through Destroy. The other
 * two hang on events: one answers a destroy event on its object by destroying it for real, the
 * other counts down from a landing until the toy is pressed.
 */
#include "extensions/behaviours/motion/removal.h"

#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/content/scenes.h"
#include "engine/drawing/renderer.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/food/food_item.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

namespace Tillory::Extensions {

void TYEDestroyEffect::OnStarted() {
  if (effectGO && effectGO->IsActive()) effectGO->SetActive(false);  // a prefab, which others use too, never is
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEDestroyEffect::HandleLeaving);
}

void TYEDestroyEffect::OnPointerDown(Sender, Vector2) { inHand = true; }

void TYEDestroyEffect::OnPointerUp(Sender, Vector2) {
  timer = Clock::Now();
  inHand = false;
}

void TYEDestroyEffect::OnFrame() {
  if (countdown <= 0 || inHand || Clock::Now() <= timer + countdown) return;
  // Puts off the next try, as a socket may have refused this one: with a countdown of 20, a try at
  // 100 sets a time between 130 and 160, and the next comes between 150 and 180.
  timer = Clock::Now() + Random::Range(30, 60);
  Destroy();
}

void TYEDestroyEffect::Destroy() {
  if (!destroyIfInSocket && GetComponentAbove<TYSocket>()) return;
  auto toy = Draggable();
  toy ? toy->DestroyMe() : DestroyMe();
}

void TYEDestroyEffect::HandleLeaving() {
  lastPlace = WorldPosition3();
  leftAt = Clock::Now();
}

void TYEDestroyEffect::OnDisabled() {
  // Goes on only if the object itself is off, not just this component.
  if (!IsEnabled() || object.IsActive() || dontTrigger || !effectGO) return;
  // Not for what spawners hide as the game begins, nor for all that goes with its room.
  auto game = TYGameManager::Instance();
  if (!game || !game->GameStarted() || TYSharing::Instance().IsLoading() || Scenes::IsEnding()) return;
  EffectSettings settings{.seconds = effectDuration};
  auto food = GetComponent<TYEFoodItem>();
  // White stands for no colour of its own.
  if (food && food->eatParticleColor != Color{1, 1, 1, 1}) settings.color = food->eatParticleColor;
  // The noted place counts only while the clock still shows the moment of leaving; an older one
  // belongs to an earlier departure.
  auto copy = ShowEffect(effectGO, leftAt == Clock::Now() ? lastPlace : WorldPosition3(), settings);
  if (auto toy = Draggable()) {
    for (auto& renderer : copy->GetComponentsBelow<Renderer>(true)) renderer->sortingOrder = toy->SortingOrder();
  }
}

void TYEDestroySceneObject::OnStarted() {
  for (auto& each : GetComponents<TYBehaviour>())
    each->OnDestroyEvent.Add(*this, &TYEDestroySceneObject::HandleDestroy);
}

void TYEDestroySceneObject::HandleDestroy() {
  object.SetDoNotSave(neverSaved);  // a save may come before the frame ends
  Destroy(&object);
}

void TYEDraggableAutoDestroy::OnStarted() {
  if (!Needs(Fill(draggable), "a TYDraggableObject")) return;
  draggable->OnGroundDroped.Add(*this, &TYEDraggableAutoDestroy::HandleLanding);
  draggable->OnGroundPlaced.Add(*this, &TYEDraggableAutoDestroy::HandleLanding);
  draggable->OnPointerDown.Add(*this, &TYEDraggableAutoDestroy::Keep);
}

void TYEDraggableAutoDestroy::HandleLanding() {
  auto item = GetComponent<TYShareItem>();
  if (item && item->IsFromThisGame()) CallLater("DestroyDraggable", destroyDelay);
}

void TYEDraggableAutoDestroy::DestroyDraggable() {
  if (draggable) draggable->DestroyMe();
}

}
