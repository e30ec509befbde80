/*
 * Moves oxygen masks between their compartments, the players' fingers and the passengers' faces. A
 * tap on the lid slides it open, lowers the set and discards the mask from its socket; a mask that
 * comes back runs the same steps in reverse. The mask itself keeps lastWearer, which outlasts the
 * wearer's time off screen so that a waiting routine can put it on again. Forget ends that bond,
 * and has to run before another wearer is noted.
 */
#include "locations/airport/cabin_masks.h"

#include <cmath>

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sorting_group.h"
#include "engine/effects/line_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/visibility.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Airport {

static constexpr float slideSeconds = 0.5f;
static constexpr float rowWidth = 1.2f;   // to either side
// Wider than rowWidth, so the mask can be dragged past the sockets it accepts. With the
// compartment at x 3 it takes sockets from 1.8 to 4.2 and can be held from 0.4 to 5.6.
static constexpr float hoseReach = 2.6f;  // also to either side

static Vector2 AtHeight(const Ref<Transform>& part, float y) { return {part->LocalPosition().x, y}; }

// ---- TYCAirportOxygenMaskDoor

void TYCAirportOxygenMaskDoor::OnPointerDown(Sender, Vector2) { StartRoutine(Slide(true)); }
void TYCAirportOxygenMaskDoor::CloseDoor() { StartRoutine(Slide(false)); }

// It folds as it slides.
Routine TYCAirportOxygenMaskDoor::Slide(bool opens) {
  auto collider = GetComponent<Collider>();
  // No tap may start a second slide. An open lid stays without its collider, and only the end of
  // closing brings it back.
  SwitchOff(*collider);
  StartRoutine(ScaleTo(*this, {opens ? 0.5f : 1, Scale().y}, slideSeconds));
  co_await MoveLocalTo(*this, {opens ? doorLeftPos : doorRightPos, LocalPositionY()}, slideSeconds);
  opens ? maskStuff->ReleaseMask() : SwitchOn(*collider);
}

void TYCAirportOxygenMaskDoor::Stand(bool isOpen) {
  SetLocalPositionX(isOpen ? doorLeftPos : doorRightPos);
  SetScale({isOpen ? 0.5f : 1, Scale().y});
  if (isOpen) SwitchOff(*GetComponent<Collider>());
}

// ---- TYCAirportOxygenMask

// Wherever it was when the game was left, the mask tells how it is.
Routine TYCAirportOxygenMask::OnStarted() {
  co_await EndOfStart();
  // An empty socket means the mask is out, so the lid and the set are placed to match, without any
  // slide.
  bool isOut = !Socket()->FirstToy();
  door->Stand(isOut);
  o2Set->SetLocalPosition({AtHeight(o2Set, isOut ? o2SetBotPos : o2SetTopPos), o2Set->LocalPosition().z});
}

void TYCAirportOxygenMask::ReleaseMask() { StartRoutine(DoMaskStuff()); }

Routine TYCAirportOxygenMask::DoMaskStuff() {
  co_await MoveLocalTo(o2Set, AtHeight(o2Set, o2SetBotPos), slideSeconds);
  // The mask is let go only after the set is down, so it falls from the lower place.
  Socket()->DiscardAll();
}

void TYCAirportOxygenMask::OnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  // A quiet receive is part of a restart, where OnStarted places everything.
  if (socket.IsPlayingSoundThisReceive()) StartRoutine(RecoverMask());
}

Routine TYCAirportOxygenMask::RecoverMask() {
  co_await MoveLocalTo(o2Set, AtHeight(o2Set, o2SetTopPos), slideSeconds);
  // The mask may have been pulled out again while the set went up; then the lid stays open.
  if (Socket()->FirstToy()) door->CloseDoor();
}

// ---- TYCAirportOxygenDraggable

void TYCAirportOxygenDraggable::OnStarted() {
  auto mask = Draggable();
  if (!Needs(mask, "a toy")) return;
  mask->socketIgnoreInterogations.Add(*this, &TYCAirportOxygenDraggable::IgnoreSocketInCase);
  if (lastWearer) StartRoutine(PutBackOn());
}

bool TYCAirportOxygenDraggable::IgnoreSocketInCase(TYSocket& socket) {
  return std::abs(socket.WorldPositionX() - ownerSocket->WorldPositionX()) > rowWidth;
}

void TYCAirportOxygenDraggable::SortLine(int order) {
  auto group = backline ? backline->GetComponent<SortingGroup>() : nullptr;
  if (group) group->sortingOrder = order;
}

void TYCAirportOxygenDraggable::OnOverSocketRecieve(TYDraggableObject& mask, TYSocket& socket) {
  if (socket.socketTag.name != "Default\\CharMask") return;
  auto wearer = socket.GetComponentAbove<Extensions::TYECharacterController>();
  auto seat = wearer && wearer->DraggableObject() ? wearer->DraggableObject()->HoldingSocket() : nullptr;
  if (!seat) return socket.Discard(mask);  // only who sits keeps it on
  // This takes the handler off the previous wearer, who could otherwise still pull the mask off
  // the new one.
  Forget();
  lastWearer = wearer;
  wearer->OnBecameInvisible.Add(*this, &TYCAirportOxygenDraggable::CurrentWearerIsOffScreen);
  // One below the order of the place they sit in, so the hose is drawn behind it until the mask is
  // removed.
  SortLine(seat->SortingOrder() - 1);
}

void TYCAirportOxygenDraggable::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  Forget();
  SortLine(lineSortingOrder);
}

void TYCAirportOxygenDraggable::Forget() {
  if (lastWearer) lastWearer->OnBecameInvisible.Remove(*this, &TYCAirportOxygenDraggable::CurrentWearerIsOffScreen);
  lastWearer = nullptr;
}

// The hose belongs to the plane: whoever goes leaves the mask where they sat.
void TYCAirportOxygenDraggable::TakeOff() {
  auto mask = Draggable();
  // This is fetched before the removal, because OnRemovedFromSocket clears lastWearer. Callers
  // make sure that there is a wearer and that the mask is in a socket.
  auto seat = lastWearer->StandIn();
  mask->HoldingSocket()->Remove(mask);
  if (seat) mask->SetWorldPosition(seat->transform.Position());
  mask->Physics()->SetSimulated(true);  // what somebody in the drawer wears isn't
  mask->BeginDrop();
}

void TYCAirportOxygenDraggable::CurrentWearerIsOffScreen() {
  auto wearer = lastWearer;
  TakeOff();
  // Taking the mask off has cleared the wearer, and PutBackOn gives up at once without one.
  lastWearer = wearer;
  StartRoutine(PutBackOn());
}

static bool IsOffScreen(Extensions::TYECharacterController& person) {
  return person.StandIn() || !person.Visibility() || !person.Visibility()->IsObjectVisible();
}

// Unless it has been touched meanwhile, or they wear another one or sit elsewhere.
Routine TYCAirportOxygenDraggable::PutBackOn() {
  // It waits at least one frame. A touch on the mask clears lastWearer, which ends the loop as
  // well.
  do co_await NextFrame();
  while (lastWearer && IsOffScreen(*lastWearer));
  auto mask = Draggable();
  if (!lastWearer || mask->HoldingSocket()) co_return;
  // The claim is given up before the checks, so a mask that can't go back on stays where it is for
  // good. If it does go on, OnOverSocketRecieve notes the wearer again.
  auto wearer = std::exchange(lastWearer, nullptr);
  auto face = wearer->socketData.mask;
  if (!face || face->FirstToy() || IgnoreSocketInCase(*face) || !wearer->DraggableObject()->HoldingSocket()) co_return;
  mask->StopFalling();
  face->Receive(mask, {.playSound = false, .disableAnimation = true});
}

void TYCAirportOxygenDraggable::OnBeforeSave() {
  if (!lastWearer || !Draggable()->HoldingSocket()) return;
  // The mask comes off either way. For a wearer off screen lastWearer stays set, and OnStarted
  // resumes the wait from it; for one in view it is cleared.
  IsOffScreen(*lastWearer) ? CurrentWearerIsOffScreen() : TakeOff();
}

void TYCAirportOxygenDraggable::OnPointerHold(Sender, Vector2) {
  float row = ownerSocket->WorldPositionX();
  SetWorldPositionX(Clamp(WorldPositionX(), row - hoseReach, row + hoseReach));
}

void TYCAirportOxygenDraggable::OnPointerUp(Sender, Vector2) {
  if (WorldPositionY() >= maxPoints->Position().y) StartRoutine(GoHome());
}

Routine TYCAirportOxygenDraggable::GoHome() {
  auto mask = Draggable();
  co_await NextFrame();  // it has been let go, and begins to fall
  // Another socket may have taken the mask in that frame.
  if (!mask || mask->HoldingSocket()) co_return;
  mask->StopFalling();
  float way = std::abs(WorldPositionX() - ownerSocket->WorldPositionX());
  float reach = std::abs(maxPoints->Position().x - ownerSocket->WorldPositionX());
  Vector2 home{ownerSocket->WorldPositionX(), maxPoints->Position().y};
  // The time grows with the sideways distance, up to one second. With a reach of 2, a mask let go
  // 0.5 away glides for 0.25 seconds and one 3 away for 1; a reach of 0 puts it there at once.
  if (!co_await MoveTo(mask, home, reach > 0 ? std::min(way / reach, 1.f) : 0)) co_return;
  ownerSocket->Receive(mask);
}

// ---- TYCAirportOxygenMaskRemover

void TYCAirportOxygenMaskRemover::OnRemovedObject(TYSocket&, TYDraggableObject& passenger) {
  for (auto& mask : passenger.GetComponentsBelow<TYCAirportOxygenDraggable>()) {
    auto toy = mask->GetComponent<TYDraggableObject>();
    if (auto slot = toy ? toy->HoldingSocket() : nullptr) slot->Discard(toy);
  }
}

}
