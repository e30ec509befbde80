/*
 * Breaks a toy in two steps and makes it whole again. Letting go high above the floor only marks
 * it; the contact with the floor then calls Break, which sees to the pile and the sockets before
 * it swaps the pictures for shards. Broken toys are kept in a list that all breakers share, since
 * their physics is off. Fading and sweeping both end in the toy's DestroyMe, and its
 * OnDestroyEvent leads to Unbreak, which undoes what Break did for the toy's next use.
 */
#include "extensions/household/breaker.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/contact.h"
#include "extensions/food/food_item.h"
#include "extensions/food/liquid_item.h"
#include "extensions/food/plate.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Extensions {

void TYEBreaker::OnEnabled() {
  if (breakColor == Color{0, 0, 0, 0}) breakColor = {1, 1, 1, 1};
  TintShards();
}

void TYEBreaker::OnStarted() {
  if (!Needs(Draggable(), "its toy")) return;
  Draggable()->OnDestroyEvent.Add(*this, &TYEBreaker::Unbreak);
  // Sockets of toys that lie in this one are left out, as they answer to their own toy.
  for (auto& socket : GetComponentsBelow<TYSocket>(true)) {
    if (socket->DraggableParent() == Draggable())
      socket->draggableIgnoreInterogations.Add(*this, &TYEBreaker::IsBroken);
  }
  if (breakObj) breakObj->object.SetActive(false);
  // A toy that starts out broken fades at once, without waiting for destroyTime.
  if (IsBroken()) DestroyItem();
}

// ---- Breaking

void TYEBreaker::OnPointerUp(Sender, Vector2) {
  auto below = Draggable()->Physics()->PlacementHit();
  if (IsBroken() || !below || below->object.Layer() != PhysicsLayer::L_FLOOR()) return;
  // With a breakPoint of 5 and the floor's object at -3, a toy let go at 1.5 stays whole, and one
  // at 2 will break.
  if (WorldPositionY() - below->WorldPositionY() < breakPoint) return;
  status = BreakStatus::WillBreak;
  // The break has its own sound, so the landing is silent. Unbreak sets the volume back to 1.
  Draggable()->dropSoundVolume = 0;
}

void TYEBreaker::OnContactBegan(const Contact& contact) {
  if (status == BreakStatus::WillBreak && contact.other && contact.other->object.Layer() == PhysicsLayer::L_FLOOR())
    Break();
}

// Does nothing without shards to show, or when it is broken already. The pile is taken apart
// first, even if EmptySockets then keeps this toy whole.
void TYEBreaker::Break() {
  auto toy = Draggable();
  if (!breakObj || !toy || IsBroken()) return;
  BreakStackable();
  if (!EmptySockets()) return;

  status = BreakStatus::Broken;
  // Toys that were destroyed leave null references behind, which go whenever another one breaks.
  std::erase(lyingBroken, nullptr);
  lyingBroken.push_back(*this);
  SetStacking(false);
  toy->Physics()->SetKinematic(true);
  toy->Physics()->SetSimulated(false);
  PlaySound(breakSound, 1);
  for (auto& picture : toy->Sprites()->GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(false);
  breakObj->object.SetActive(true);
  TintShards();
  Spill();
  if (auto plate = GetComponentBelow<TYEPlate>(); plate && spawnEmpty && plate->soupInstance) plate->RemoveSoup();
  OnBreak(*this);
  // A listener of OnBreak may have taken the toy out of play, and so made it whole; then no fading
  // may be due.
  if (IsBroken()) CallLater("DestroyItem", destroyTime);
}

void TYEBreaker::BreakStackable() {
  auto pile = GetComponent<TYEStackable>();
  if (!pile || pile->stack.empty()) return;
  // A copy, since UnStack and the breaking of members can change the pile's own list during the
  // loop.
  auto members = pile->stack;
  pile->UnStack(nullptr);
  for (auto& member : members) {
    if (!member) continue;
    auto breaker = member->GetComponent<TYEBreaker>();
    if (breaker) {
      breaker->SetWorldPosition(WorldPosition() + Vector2{Random::Range(-0.3f, 0.3f), Random::Range(-0.2f, -0.1f)});
      breaker->Break();
      if (breaker->IsBroken()) continue;
      breaker->SetWorldPositionY(WorldPositionY() + pile->stackHeightOffset);  // or it would fall from below the floor
    }
    // What has no breaker, or is kept whole by what it holds, falls as an ordinary toy.
    member->Draggable()->BeginDrop();
  }
}

bool TYEBreaker::EmptySockets() {
  if (destroySocketContent) {
    for (auto& held : GetComponentsBelow<TYDraggableObject>()) {
      // Destroying one toy may take along others that lay in it, hence the test for null.
      if (held && held != Draggable()) held->DestroyMe();
    }
    return true;
  }
  auto sockets = GetComponentsBelow<TYSocket>();
  if (!discardSocketContent) return sockets.empty() || !sockets.front()->FirstToy();
  for (auto& socket : sockets) {
    if (!socket || !socket->transform.IsBelow(transform)) continue;  // it fell out with its toy
    // Works from the last to the first on a copy of the list, so it doesn't matter that Discard
    // changes the socket.
    for (auto held = socket->Toys(); !held.empty(); held.pop_back()) {
      if (auto grip = held.back()->Physics()->DraggableCollider()) grip->SetEnabled(true);
      socket->Discard(held.back());
    }
  }
  return true;
}

void TYEBreaker::Spill() {
  auto food = GetComponent<TYEFoodItem>();
  auto liquid = GetComponent<TYELiquidItem>();
  bool hasFood = food && food->currentState > 0;
  // The toy gets its 1 back for its next use even if there is no puddle to show. Only level
  // remembers how much was in it: at 0.5 the puddle is drawn at half its width.
  float level = liquid ? std::exchange(liquid->scale, 1) : 0;
  if (!liquidSprite) return;
  if (!liquid) return liquidSprite->SetEnabled(hasFood);
  for (auto& puddle : liquidSprite->GetComponentsBelow<SpriteRenderer>()) {
    puddle->color = liquid->color;
    // Food hides the liquid's puddle. A toy without a TYELiquidItem shows the picture for its food
    // instead.
    puddle->SetEnabled(!hasFood && level > 0);
  }
  liquidSprite->transform.SetLocalScale({level, 1, 1});
}

void TYEBreaker::TintShards() {
  if (!breakObj) return;
  for (auto& shard : breakObj->GetComponentsBelow<SpriteRenderer>()) {
    // The puddle keeps the colour of what was spilt. The alpha of breakColor is ignored, so shards
    // start out opaque.
    if (shard != liquidSprite) shard->color = {breakColor.r, breakColor.g, breakColor.b, 1};
  }
}

// ---- Coming back

void TYEBreaker::SweepUpAt(Vector2 point) {
  constexpr float scatter = 0.3f;  // so far its shards lie beyond the whole toy
  Ref<TYEBreaker> front;
  auto consider = [&](const Ref<TYEBreaker>& each) {
    if (!front || TYUtilities::IsAInFront(each->Draggable()->SortingGroup(), front->Draggable()->SortingGroup()))
      front = each;
  };
  for (auto& broken : lyingBroken) {
    auto grip = broken ? broken->Draggable()->Physics()->DraggableCollider() : nullptr;
    if (!grip) continue;
    Bounds box = grip->Bounds();
    // A box 1 wide around x = 2 is hit from 1.2 to 2.8, as scatter adds 0.3 on each side.
    if (std::abs(point.x - box.center.x) <= box.size.x / 2 + scatter &&
        std::abs(point.y - box.center.y) <= box.size.y / 2 + scatter)
      consider(broken);
  }
  if (!front) return;
  // Whole toys compete too, so one that stands in front of the shards shields them. With no shards
  // near, this query is spared.
  for (auto& collider : Physics::OverlapPointAll(point, Layers::Mask("L_INTERACTIVE"))) {
    if (auto whole = collider->GetComponent<TYEBreaker>(); whole && whole->Draggable()) consider(whole);
  }
  if (front->IsBroken()) front->Draggable()->DestroyMe();
}

void TYEBreaker::DestroyItem() { StartRoutine(YDestroyItem()); }

Routine TYEBreaker::YDestroyItem() {
  auto sprites = Draggable()->Sprites();
  Color blank{breakColor.r, breakColor.g, breakColor.b, 0};
  co_await Over(1 / 6.f, [&](float share) { sprites->TintColors(Lerp(breakColor, blank, share)); });
  // Has to come last, since Unbreak stops all routines, this one among them.
  Draggable()->DestroyMe();
}

void TYEBreaker::Unbreak() {
  // A toy swept up early still has its fading due, which would otherwise hit it when it is whole
  // again.
  CancelCalls("DestroyItem");
  StopAllRoutines();
  if (!breakObj) return;
  auto toy = Draggable();
  toy->Sprites()->ResetColors();
  // ResetColors went over the liquid's picture as well, so its colour is set anew.
  if (auto liquid = GetComponent<TYELiquidItem>(); liquid && liquid->Controller())
    liquid->Controller()->SetColor(liquid->color);
  for (auto& picture : toy->Sprites()->GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(true);
  breakObj->object.SetActive(false);
  toy->Physics()->SetSimulated(true);
  toy->dropSoundVolume = 1;
  // This runs for toys that never broke, too, and those keep the canStack they have.
  if (IsBroken()) SetStacking(true);
  std::erase(lyingBroken, Ref(*this));
  status = BreakStatus::None;
}

void TYEBreaker::SetStacking(bool canStack) {
  if (auto pile = GetComponent<TYEStackable>()) pile->canStack = canStack;
}

}
