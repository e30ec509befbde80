/*
 * Fills a bucket state by state, then moves it along two curves while its pictures turn it over,
 * and leaves a copy of spawnObject at the halfway point. Taps lead to Spawn and AdvanceState, and
 * IE_Spawn runs the whole movement over many frames. While isTipping is set, filling and a second
 * spawn are refused. A press, a save, a disable or the toy's destroy event ends the movement early
 * through BreakOff, which has to restore what the routine changed.
 */
#include "extensions/toys/fill_and_spawn.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "extensions/toys/water.h"

namespace Tillory::Extensions {

// Null entries are skipped, and an index outside the list hides the whole set.
static void ShowOneOf(const std::vector<Ref<SpriteRenderer>>& pictures, int shown) {
  for (int i = 0; i < std::ssize(pictures); ++i) {
    if (pictures[i]) pictures[i]->object.SetActive(i == shown);
  }
}

void TYEFillAndSpawn::OnStarted() {
  ShowThing(spawnObject, false);
  if (!Needs(Draggable(), "its toy")) return;
  // Besides the relay: a tap counts twice.
  Draggable()->OnTapped.Add(*this, &TYEFillAndSpawn::HandleTap);
  Draggable()->OnDestroyEvent.Add(*this, &TYEFillAndSpawn::HandleDestroy);
}

void TYEFillAndSpawn::HandleTap() {
  auto socket = GetComponentAbove<TYSocket>();
  TYCDebugLogDisplayer::OwnPrinter("state: ", IsFull() ? "False" : "True",
                                   " / falling: ", Draggable()->IsFalling() ? "True" : "False",
                                   " / socket: ", socket ? socket->object.name : "");
  // Spawn comes first, so the call that fills the bucket does not also tip it. With three states,
  // the two calls of one tap lead from 0 to 2, and the next tap can spawn.
  if (spawnBy == ReactionType::Tap) Spawn();
  if (stateChangeBy == ReactionType::Tap) AdvanceState();
}

void TYEFillAndSpawn::AdvanceState() {
  if (isTipping) return;
  state = std::min(state + 1, static_cast<int>(states.size()) - 1);
  SetState(-1);
}

void TYEFillAndSpawn::SetState(int step) {
  if (step != -1) state = step;
  ShowOneOf(states, state);
}

void TYEFillAndSpawn::SetAnimationState(int frame) {
  ShowOneOf(animationStates, Clamp(frame, 0, static_cast<int>(animationStates.size()) - 1));
}

void TYEFillAndSpawn::Spawn() {
  auto toy = Draggable();
  if (isTipping || !IsFull() || !toy || !object.IsActive() || toy->IsFalling() || toy->IsMoving()) return;
  if (GetComponentAbove<TYSocket>() || GetComponentAbove<IWater>()) return;
  coSpawn = StartRoutine(IE_Spawn());
}

Routine TYEFillAndSpawn::IE_Spawn() {
  isTipping = true;
  // This is the point that the curves are added to, and the one that OnBeforeSave goes back to.
  // Physics is switched off next, so that it does not work against the positions set here.
  oPos = WorldPosition();
  EnableDisable(false);
  OnSpawned(*this);

  float timer = 0, frameTimer = 0;
  int frame = 0;
  auto step = [&](int direction) {
    Animate(timer / animationLength);
    timer += Clock::FrameSeconds();
    if (animationStates.empty()) return;
    // Half the length is shared out among the pictures: a length of 1 and five pictures give 0.1
    // seconds each.
    float period = animationLength / static_cast<float>(animationStates.size()) / 2;
    frameTimer += Clock::FrameSeconds();
    if (frameTimer < period) return;
    frameTimer -= period;
    SetAnimationState(frame += direction);
  };
  while (timer < animationLength / 2) {
    step(1);
    co_await NextFrame();
  }

  // The last step may have ended a little before or after the middle. Setting the exact half makes
  // the place of the copy independent of the frame rate.
  Animate(0.5f);
  SetState(0);
  frameTimer = 0;
  // The way there counts one too far: with five pictures it ends at 5, which is shown as 4. This
  // brings the count back to the last picture before it runs down.
  --frame;
  SpawnObject();
  co_await Seconds(spawnPause);
  co_await NextFrame();

  TYCDebugLogDisplayer::OwnPrinter("i'm going back");
  // The timer stood still during the pause, so the way back goes on from the middle. It ends 0.1
  // seconds early, and the drop takes over from there.
  while (timer < animationLength - 0.1f) {
    step(-1);
    co_await NextFrame();
  }
  SetAnimationState(0);
  EnableDisable(true);
  Draggable()->BeginDrop();
  TYCDebugLogDisplayer::OwnPrinter("i finished");
  isTipping = false;
}

void TYEFillAndSpawn::Animate(float share) {
  SetWorldPosition(oPos + Vector2{animationX.At(share), animationY.At(share)} * animationStrength);
}

void TYEFillAndSpawn::SpawnObject() {
  if (!spawnObject) return;
  // The template has been hidden since OnStarted, so the copy is switched on at the end, once it
  // has its place.
  SceneObject& shape = Copy(*spawnObject, transform.ParentPointer());
  shape.SetDoNotSave(neverSaved);
  shape.name = "SAND SHAPE";
  shape.transform.SetPosition(WorldPosition3() + Vector3(offset));
  shape.SetActive(true);

  auto picture = shape.GetComponentBelow<SpriteRenderer>();
  auto sortPicture = [&](int order) {
    if (!picture) return;
    picture->sortingOrder = order;
    picture->SetSortingLayerName("S_INTERACTIVE");
  };
  auto stand = transform.Parent() ? transform.Parent()->GetComponent<TYPlacementCollider>() : nullptr;
  if (stand && (stand->Collider().As<EdgeCollider>() || stand->Collider().As<BoxCollider>())) {
    // On an edge or box stand the order follows the siblings: if the bucket has index 3, the copy
    // takes 3 and is drawn with order 4. Elsewhere the lowest point of its renderers decides.
    shape.transform.SetSiblingIndex(transform.SiblingIndex());
    sortPicture(shape.transform.SiblingIndex() + 1);
    if (auto group = stand->SortingGroup()) group->SetSortingLayerName("S_INTERACTIVE");
    return stand->UpdateOrdering();
  }
  int order = TYUtilities::GetOrderByY(TYUtilities::CalculateBoundsFromRenderers(shape).YMin());
  if (auto group = shape.GetComponent<SortingGroup>()) return TYUtilities::QuickSort(group, order);
  sortPicture(order);
}

void TYEFillAndSpawn::EnableDisable(bool isSimulated) { Draggable()->Physics()->SetSimulated(isSimulated); }

void TYEFillAndSpawn::OnBeforeSave() {
  // This must come before BreakOff, which clears isTipping and leaves the bucket where the curve
  // had brought it.
  if (isTipping) SetWorldPosition(oPos);
  BreakOff();
}

void TYEFillAndSpawn::HandleDestroy() {
  BreakOff();
  SetState(0);
}

void TYEFillAndSpawn::OnDisabled() { BreakOff(); }

void TYEFillAndSpawn::BreakOff() {
  // Clearing the flag here lets several events call this in a row; later calls do nothing. Physics
  // stays off if the toy is moving.
  if (!std::exchange(isTipping, false)) return;
  StopRoutine(coSpawn);
  SetAnimationState(0);
  if (Draggable() && !Draggable()->IsMoving()) EnableDisable(true);
}

}
