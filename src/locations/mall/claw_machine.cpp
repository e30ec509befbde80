/*
 * Plays out one turn of a claw that fetches a capsule. A press starts Method, which fixes the
 * prize and then alternates between waiting and starting motions that run beside it, so the delays
 * must leave those motions time to end. While currentItem is set, further presses are ignored. A
 * capsule stays in items until Deliver takes it out and draws it a toy from gifts; when the
 * spawner gets it back, the toy returns to gifts. A save brings a running turn to its end at once.
 */
#include "locations/mall/claw_machine.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/toys/ball_with_toy.h"

namespace Tillory::Custom {

static constexpr float clawStepSeconds = 0.5f;

void TYCMallClawMachine::OnStarted() {
  clickable->OnPointerDown.Add(*this, &TYCMallClawMachine::Method);
  spawner->OnDraggableSpawned.Add(*this, &TYCMallClawMachine::Spawner_OnDraggableSpawned);
  spawner->OnDraggableAdded.Add(*this, &TYCMallClawMachine::Spawner_OnDraggableAdded);
}

void TYCMallClawMachine::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& capsule) {
  if (auto surprise = capsule.GetComponent<Extensions::TYEBallWithToy>()) surprise->SetToBall();
  items.push_back(capsule);
  // Without colliders it can't be dragged out of the case; Deliver turns them on again.
  capsule.SetColliders(false);
}

void TYCMallClawMachine::Spawner_OnDraggableAdded(Sender, TYBehaviour& returned) {
  auto capsule = returned.GetComponent<TYDraggableObject>();
  if (!capsule || std::erase(items, capsule)) return;  // one that was never won has drawn no toy
  auto toy = GetToy(*capsule);
  if (!toy || !toy->sprite) return;
  gifts.push_back(toy->sprite);
  TYCDebugLogDisplayer::OwnPrinter(toy->object.name, " ||| ", toy->sprite->name);
}

Routine TYCMallClawMachine::Method() {
  if (currentItem) co_return;
  sounds.Play(sounds.button);
  if (!Needs(claw.body, "body") || !Needs(claw.head, "head") || !Needs(claw.rod, "rod")) co_return;
  currentItem = ClosestBall();
  if (!currentItem) co_return;
  const Vector2 prize = currentItem->WorldPosition();
  // Asked again after the waits, since the capsule may have left the case meanwhile.
  auto isInCase = [this] { return currentItem && std::ranges::count(items, currentItem); };

  co_await Seconds(delays.bodyToBall);
  sounds.Play(sounds.movehorizontal);
  StartRoutine(MoveTo(claw.body, {prize.x, claw.body->Position().y}, clawStepSeconds));

  co_await Seconds(delays.headToBall);
  sounds.Play(sounds.movevertical);
  // The rod is a unit long, so its scale is its length: a distance of 3 with a multiplier of 0.1
  // gives 3.3. The body must have arrived above the prize by now, or the distance is too long.
  float reach = (1 + claw.scaleMultiplier) * Distance(Vector2(claw.rod->Position()), prize);
  StartRoutine(MoveTo(claw.head, prize, clawStepSeconds));
  StartRoutine(ScaleTo(claw.rod, {claw.rodDefaultScale.x, reach}, clawStepSeconds));
  if (auto group = claw.head->GetComponent<SortingGroup>(); group && isInCase()) {
    auto place = currentItem->transform.Parent();
    if (auto row = place ? place->GetComponent<SortingGroup>() : nullptr) group->sortingOrder = row->sortingOrder;
    currentItem->SetSortingOrder(0);
  }

  co_await Seconds(delays.catchBall);
  sounds.Play(sounds.pickup);
  TurnHooks(claw.hookBiteRotation);

  co_await Seconds(delays.headToBody);
  sounds.Play(sounds.movevertical);
  // From here the prize hangs on the head and moves with it.
  if (isInCase()) currentItem->transform.SetParent(claw.head);
  StartRoutine(MoveTo(claw.head, {claw.head->Position().x, claw.headDefaultY}, clawStepSeconds));
  StartRoutine(ScaleTo(claw.rod, claw.rodDefaultScale, clawStepSeconds));

  co_await Seconds(delays.bodyToGate);
  sounds.Play(sounds.movehorizontal);
  StartRoutine(MoveTo(claw.body, claw.dropBallPosition, clawStepSeconds));

  co_await Seconds(delays.throwBall);
  sounds.Play(sounds.drop);
  TurnHooks(claw.hookDefaultRotation);
  if (isInCase()) {
    // Comes before Deliver, or the new prize would be dropped along with the old ones.
    CleanOutput();
    Deliver();
    if (output) StartRoutine(MoveTo(currentItem, output->Position(), clawStepSeconds));
  }

  co_await Seconds(delays.bodyToDefault);
  sounds.Play(sounds.movehorizontal);
  StartRoutine(MoveTo(claw.body, claw.bodyDefaultPosition, 2 * clawStepSeconds));

  co_await Seconds(delays.finish);
  currentItem = nullptr;
}

void TYCMallClawMachine::TurnHooks(float degrees) {
  StartRoutine(TurnTo(claw.leftHook, degrees, clawStepSeconds));
  StartRoutine(TurnTo(claw.rightHook, -degrees, clawStepSeconds));
}

void TYCMallClawMachine::Deliver() {
  // Once out of items it counts as won, which tells Spawner_OnDraggableAdded to take its toy back.
  std::erase(items, currentItem);
  currentItem->transform.SetParent(output);
  currentItem->SetColliders(true);
  auto toy = GetToy(*currentItem);
  // With no toys left in gifts the capsule keeps the picture it has.
  if (!toy || gifts.empty()) return;
  auto drawn = gifts.begin() + PickPlace(gifts);
  if (*drawn) toy->sprite = *drawn;
  gifts.erase(drawn);
}

void TYCMallClawMachine::OnBeforeSave() {
  // The routine that would clear currentItem ends here, so the rest of the turn is settled below
  // without motions.
  StopAllRoutines();
  claw.Reset();
  // One that is still in the chute would fall from up there.
  if (currentItem && output && currentItem->transform.IsBelow(*output)) currentItem->SetLocalPosition({});
  CleanOutput();
  if (currentItem && std::ranges::count(items, currentItem)) {
    Deliver();
    if (output) currentItem->SetLocalPosition({});
  }
  currentItem = nullptr;
}

void TYCMallClawMachine::Claw::Reset() const {
  if (body) body->SetPosition({bodyDefaultPosition, 0});
  // The x is read after the body is back, so a head that hangs on it keeps its place there.
  if (head) head->SetPosition({head->Position().x, headDefaultY, 0});
  if (leftHook) leftHook->SetEulerAngles({0, 0, hookDefaultRotation});
  if (rightHook) rightHook->SetEulerAngles({0, 0, -hookDefaultRotation});
  if (rod) rod->SetLocalScale(rodDefaultScale);
}

void TYCMallClawMachine::CleanOutput() {
  if (!output) return;
  for (auto& prize : output->GetComponentsBelow<TYDraggableObject>()) prize->BeginDrop();
}

Ref<TYDraggableObject> TYCMallClawMachine::ClosestBall() const {
  Ref<TYDraggableObject> highest;
  for (auto& item : items) {
    // Missing ones are passed over; when none is left, the null result makes Method stop before
    // the claw moves.
    if (item && (!highest || item->WorldPositionY() > highest->WorldPositionY())) highest = item;
  }
  return highest;
}

Ref<SpriteRenderer> TYCMallClawMachine::GetToy(const TYDraggableObject& capsule) {
  if (!capsule.Sprites()) return nullptr;
  for (auto& picture : capsule.Sprites()->GetComponentsBelow<SpriteRenderer>(true)) {
    // The toy is known only by its object's name, which must contain "toy" in small letters.
    if (picture->object.name.find("toy") != std::string::npos) return picture;
  }
  return nullptr;
}

}
