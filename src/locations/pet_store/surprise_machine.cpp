/*
 * Sends a ball from behind the glass down to the hole, and keeps the toys inside varied. Each
 * spawned ball clears the output of older ones, takes the colour of the ball that vanished from
 * the display, draws a toy picture and rolls to its resting place. Pictures move from the
 * available list to the used one when drawn, and back when a ball returns to the spawner.
 * `rolling` marks the ball on its way, for the clearing and for saves.
 */
#include "locations/pet_store/surprise_machine.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/content_display.h"
#include "extensions/toys/ball_with_toy.h"

namespace Tillory::Custom::Petstore {

void TYCPetstoreSurpriseMachine::OnStarted() {
  if (!Needs(Fill(spawner), "the spawner beside it") || !Needs(Fill(display), "the display beside it")) return;
  // The same time is the length of the roll.
  spawner->TimeBetweenSpawnsStart = spawner->TimeBetweenSpawnsEnd = time;
  spawner->OnDraggableSpawned.Add(*this, &TYCPetstoreSurpriseMachine::HandleDraggableSpawned);
  spawner->OnDraggableAdded.Add(*this, &TYCPetstoreSurpriseMachine::HandleDraggableAdded);
}

// ---- A ball comes out

Routine TYCPetstoreSurpriseMachine::HandleDraggableSpawned(Sender, TYDraggableObject& newest) {
  // Fewer free pictures than balls left means that the lists are out of step, as when they are
  // still empty, so they are filled up from the balls below this object, hidden ones included.
  if (std::ssize(availableToySprites) < spawner->AvailItemsCount()) SetupLists();
  if (auto surprise = newest.GetComponent<Extensions::TYEBallWithToy>()) surprise->SetToBall();
  auto ball = rolling = newest.Handle<TYDraggableObject>();
  // Comes after `rolling` is set, since the new ball may already lie in one of the places being
  // cleared and must not be thrown out.
  CleanOutput();
  rumble.Play();
  SetToySprite(newest);

  auto grip = newest.Physics()->DraggableCollider();
  // Its collider stays off while it rolls, and comes back whether or not the ball arrived.
  if (grip) SwitchOff(*grip);
  constexpr Vector2 startWithoutTarget{0.03f, 0.5f};
  target ? newest.transform.SetPosition(target->Position()) : newest.SetLocalPosition(startWithoutTarget);
  bool hasArrived = co_await MoveLocalTo(ball, {newest.LocalPositionX(), distance}, time);
  if (grip) SwitchOn(*grip);
  if (hasArrived) Arrive(*ball);
  // A later ball may have taken over meanwhile, and that one must stay marked.
  if (rolling == ball) rolling = nullptr;
}

void TYCPetstoreSurpriseMachine::CleanOutput() {
  for (auto& place : {spwnPlace, target}) {
    if (!place) continue;
    for (auto& ball : place->GetComponentsBelow<TYDraggableObject>()) {
      // Only balls directly in the place are thrown out, not those deeper in the hierarchy.
      if (ball == rolling || ball->transform.Parent() != place) continue;
      ball->BeginDrop();
      ball->Physics()->AddForce({Random::Range(-200.f, 200.f), 150});
    }
  }
}

void TYCPetstoreSurpriseMachine::Arrive(TYDraggableObject& ball) {
  ball.SetLocalPositionY(distance);
  ball.SetSortingOrder(sortOrderInHole);
}

void TYCPetstoreSurpriseMachine::OnBeforeSave() {
  // The roll doesn't survive a save, so the ball is stored as if it had arrived.
  if (rolling) Arrive(*rolling);
}

// ---- What it looks like

static Ref<SpriteRenderer> PartOf(const TYDraggableObject& ball, int part) {
  auto pictures = ball.Sprites();
  return pictures && part < pictures->NumOfChilds() ? pictures->transform.Child(part).GetComponent<SpriteRenderer>()
                                                    : nullptr;
}

Ref<SpriteRenderer> TYCPetstoreSurpriseMachine::BallBehindGlass(int place) const {
  auto& balls = display->stateObjectsParent;
  bool isThere = balls && place >= 0 && place < balls->ChildCount();
  return isThere ? balls->Child(place).GetComponent<SpriteRenderer>() : nullptr;
}

void TYCPetstoreSurpriseMachine::SetToySprite(TYDraggableObject& ball) {
  // The count no longer includes this ball, so it is also the place that it left: with 4
  // remaining, child 4 is the fifth ball.
  auto shown = BallBehindGlass(spawner->AvailItemsCount());
  if (auto shell = PartOf(ball, 0); shell && shown) shell->color = shown->color;

  auto toy = PartOf(ball, 1);
  if (!toy || availableToySprites.empty()) return;
  auto drawn = availableToySprites.begin() + PickPlace(availableToySprites);
  toy->sprite = *drawn;
  usedToySprites.push_back(*drawn);
  // Erased only after its picture has been copied to the used list, because erasing makes `drawn`
  // invalid.
  availableToySprites.erase(drawn);
}

void TYCPetstoreSurpriseMachine::SetupLists() {
  for (auto& ball : GetComponentsBelow<Extensions::TYEBallWithToy>(true)) TakeToyBack(*ball);
}

// Behind the glass it has its own colour again.
void TYCPetstoreSurpriseMachine::HandleDraggableAdded(Sender, TYBehaviour& ball) {
  TakeToyBack(ball);
  auto draggable = ball.GetComponent<TYDraggableObject>();
  auto shell = draggable ? PartOf(*draggable, 0) : nullptr;
  // Here the ball is counted already, hence one less: with 5 inside, it takes child 4.
  if (auto shown = BallBehindGlass(spawner->AvailItemsCount() - 1); shown && shell) shown->color = shell->color;
}

void TYCPetstoreSurpriseMachine::TakeToyBack(const Component& ball) {
  auto draggable = ball.GetComponent<TYDraggableObject>();
  auto toy = draggable ? PartOf(*draggable, 1) : nullptr;
  if (!toy || !toy->sprite) return;
  auto used = std::ranges::find(usedToySprites, toy->sprite);
  if (used != usedToySprites.end()) usedToySprites.erase(used);
  // Taking back the same ball twice, once by SetupLists and once on its return, must not make its
  // picture twice as likely.
  if (!std::ranges::count(availableToySprites, toy->sprite)) availableToySprites.push_back(toy->sprite);
}

}
