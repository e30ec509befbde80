/*
 * Counts the shovelfuls that were moved between two piles, and draws both piles from that one
 * number. A dropped spade first ends what an earlier one began, then changes the number and starts
 * two routines: one swaps the pictures while the film plays, the other hides the spade and brings
 * it back. Start and save reach a settled state the same way, through Finish.
 */
#include "locations/beach/buried_treasure.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/animation/animator.h"
#include "locations/beach/treasure_chest.h"
#include "save/sharing.h"

namespace Tillory::Custom::Beach {

constexpr float digSeconds = 0.4f, pourSeconds = 1, awaySeconds = 2;
constexpr Vector2 away{999, 999};

void TYCBuriedTreasure::OnStarted() {
  if (rTargetSprites.size() != rDestinationSprites.size()) return ComplainOnce("both piles need as many pictures");
  auto shown =
      std::ranges::find_if(rTargetSprites, [](auto& stage) { return stage.found && stage.found->IsActiveSelf(); });
  // No picture shown means the whole pile is gone: with four of them, none found gives 4.
  moved = static_cast<int>(shown - rTargetSprites.begin());
  for (auto* pile : {&rTargetSandPile, &rDestinationSandPile})
    pile->GetTarget<TYSocket>()->OnDraggableDropOverMe.Add(*this, &TYCBuriedTreasure::ShovelSand);
  Finish();
}

void TYCBuriedTreasure::ShovelSand(TYSocket& pile, TYDraggableObject& spade, Vector2) {
  if (TYSharing::Instance().BeforeSave()) return;  // the game is left with the spade in the hand
  Finish();
  int stages = static_cast<int>(rTargetSprites.size());
  bool isTarget = rTargetSandPile.found == pile;
  // The pile is used up at the last stage, the place beside it at 0.
  if (moved == (isTarget ? stages : 0)) return;
  TYCDebugLogDisplayer::OwnPrinter(isTarget ? "count on target: " : "count on destination: ", count);
  moved += isTarget ? 1 : -1;
  // Digging away the last of four stages leaves 3 here, though moved is 4.
  count = isTarget ? std::min(moved, stages - 1) : std::max(moved - 1, 0);
  PlaySound(diggingSound);
  if (auto digging = rAnim.GetTarget<Animator>())
    digging->Play(isTarget ? "left_treasure_chest_shovel" : "right_treasure_chest_shovel", 0);
  EnableTreasureChest(moved == stages);
  shovelObject = spade;
  StartRoutine(MoveSand(isTarget));
  StartRoutine(OnAnimationEnd());
}

Routine TYCBuriedTreasure::MoveSand(bool isTarget) {
  co_await Seconds(digSeconds);
  // Sand leaves the pile that is dug at 0.4 seconds, and arrives at the other one at 1.
  ShowPile(isTarget);
  co_await Seconds(pourSeconds - digSeconds);
  ShowPile(!isTarget);
}

// A place without sand takes no spade.
void TYCBuriedTreasure::ShowPile(bool isTarget) {
  auto& stages = isTarget ? rTargetSprites : rDestinationSprites;
  // With four pictures and moved at 3, the pile shows index 3 and the place beside it index 2; at
  // 0 the latter gets -1, which shows none.
  int shown = isTarget ? moved : moved - 1;
  for (int i = 0; i < std::ssize(stages); ++i) {
    if (auto& stage = stages[static_cast<size_t>(i)].found) stage->SetActive(i == shown);
  }
  auto& pile = isTarget ? rTargetSandPile : rDestinationSandPile;
  pile.GetTarget<TYSocket>()->SetCollider(shown >= 0 && shown < std::ssize(stages));
}

void TYCBuriedTreasure::EnableTreasureChest(bool state) {
  auto hole = rTreasureSocket.GetTarget<TYSocket>();
  SetWithinReach(hole->object, state);
  if (state) return;
  for (auto& toy : hole->Toys()) {
    if (auto chest = toy->GetComponent<TYCTreasureChest>()) chest->ForceCloseTreasureChest();
  }
}

// The finger lets go of it in this frame; then it is out of sight while the animation shows one.
Routine TYCBuriedTreasure::OnAnimationEnd() {
  co_await EndOfFrame();
  if (!shovelObject) co_return;
  shovelObject->StopFalling();
  shovelObject->Physics()->SetKinematic(true);
  shovelObject->SetWorldPosition(away);
  co_await Seconds(awaySeconds);
  BringShovelBack();
}

void TYCBuriedTreasure::BringShovelBack() {
  // Emptying the field first makes a later call do nothing until the next dig.
  auto spade = std::exchange(shovelObject, nullptr);
  if (!spade) return;
  spade->SetWorldPosition(rTargetSandPile.found->transform.Position() + Vector3{0, 1, 0});
  auto home = rShovelDefaultPosition.GetTarget<TYSocket>();
  bool isSaving = TYSharing::Instance().BeforeSave();
  // If its home won't take it, it falls from one unit above the pile.
  if (!home->Receive(spade, {.playSound = false, .disableAnimation = isSaving})) spade->BeginDrop();
}

// All at once that is still on its way.
void TYCBuriedTreasure::Finish() {
  StopAllRoutines();
  ShowPile(true);
  ShowPile(false);
  EnableTreasureChest(moved == std::ssize(rTargetSprites));
  BringShovelBack();
}

}
