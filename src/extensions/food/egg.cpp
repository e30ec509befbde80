/*
 * Fries an egg, burns it, and lets a fork eat it. Put in a pan's socket with the stove on below,
 * the egg runs Fry, which sets isCooked after three seconds and burns the egg four seconds later.
 * The fork looks for isCooked eggs below a plate and calls ChangeState a second into its visit;
 * the bite it then carries is hidden at a mouth.
 */
#include "extensions/food/egg.h"

#include "core/motions.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/time/timed.h"
#include "extensions/food/eating.h"
#include "extensions/food/frying_pan.h"
#include "extensions/food/stove.h"
#include "extensions/household/fire.h"

namespace Tillory::Extensions {

// ---- TYEEgg

void TYEEgg::OnCreated() {
  TYEFragile::OnCreated();
  // A second run must not take a fried or bitten picture for the fresh one.
  if (freshSprite || !Picture()) return;
  freshSprite = Picture()->sprite;
  freshState = currState;
}

void TYEEgg::Land(float height) {
  if (height > 3) Break(broken, 2, 1);
}

void TYEEgg::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return;
  if (!isCooked) {
    Show(done);
    SetAlpha(0.6f);
  }
  SetCollider(false);
  if (TYEStove::IsOnBelow(socket)) StartCooking();
}

void TYEEgg::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) {
  StopFrying();
  // Vanish has switched the collider off for good, so leaving the socket must not bring it back.
  SetCollider(!IsVanishing());
}

void TYEEgg::StartCooking(bool) {
  if (std::exchange(isFrying, true)) return;
  burningEggSoundAc.Play();
  Timed::Start(Fry(), FryTag());
}

Routine TYEEgg::Fry() {
  // Halfway through the three seconds the alpha is 0.85; an egg that is already cooked stays
  // opaque but waits as long.
  co_await Over(3, [this](float share) { SetAlpha(isCooked ? 1 : Lerp(0.7f, 1, share)); });
  isCooked = true;
  if (fire) fire->FireUp();
  co_await Seconds(4);

  // Kept so that Renew can give this same pan its collider back.
  lockedPan = GetComponentAbove<TYEFryingPan>();
  if (lockedPan) lockedPan->SetCollider(false);
  if (Picture()) Picture()->SetEnabled(false);
  if (fire) fire->StopFire(0.01f);
  Vanish(3, 0);
}

void TYEEgg::StopAllCooking() {
  if (IsVanishing()) return DestroyMe();
  StopFrying();
}

void TYEEgg::StopFrying() {
  // Renew and a removal may both come here; without frying there is nothing to end. An egg taken
  // off before isCooked is set starts its three seconds afresh.
  if (!std::exchange(isFrying, false)) return;
  Timed::Kill(FryTag());
  burningEggSoundAc.Stop();
  if (fire) fire->StopFire(2);  // more than it has
}

void TYEEgg::ChangeState() {
  if (currState < 0) return DestroyMe();
  // With three pictures and currState 2, the bites show 2, 1 and 0, and the fourth destroys the
  // egg.
  if (currState < std::ssize(eatingState)) Show(eatingState[static_cast<size_t>(currState)]);
  --currState;
}

void TYEEgg::Renew() {
  StopFrying();
  if (auto pan = std::exchange(lockedPan, nullptr)) pan->SetCollider(true);
  if (Picture()) Picture()->SetEnabled(true);
  Show(freshSprite);
  currState = freshState;
  isCooked = false;
}

// ---- TYEFork

void TYEFork::OnCreated() {
  TYInteractive::OnCreated();
  isOverMouth = alreadyCalledMouth = isOverPlate = alreadyCalledPlate = false;
  if (auto toy = Draggable()) toy->OnDestroyEvent.Add(*this, &TYEFork::HideBite);
}

static Ref<TYEEgg> FriedEggOn(const Ref<TYSocket>& plate) {
  if (!plate) return nullptr;
  auto eggs = plate->GetComponentsBelow<TYEEgg>();
  auto fried = std::ranges::find_if(eggs, [](auto& each) { return each->isCooked; });
  return fried == eggs.end() ? nullptr : *fried;
}

bool TYEFork::HasBusinessAt(TYSocket& socket) { return socket.HasTag(plateSocket.socketTag) && FriedEggOn(socket); }

void TYEFork::BeginVisit(TYSocket&) {
  isOverPlate = alreadyCalledPlate = true;
  CallLater("EatingEgg", 1);
}

void TYEFork::EndVisit() {
  isOverPlate = alreadyCalledPlate = false;
  // Leaving within the second cancels the pending bite.
  CancelCalls();
}

void TYEFork::EatingEgg() {
  // Looked up again, as the egg may have gone since the visit began.
  auto fried = FriedEggOn(VisitedSocket());
  if (!fried) return;
  egg->object.SetActive(true);
  fried->ChangeState();
}

void TYEFork::OnOverHoverEnter(TYDraggableObject& toy, TYHovering& hovering) { OnOverHoverDrag(toy, hovering); }

void TYEFork::OnOverHoverDrag(TYDraggableObject&, TYHovering& hovering) {
  if (hovering.hoverTag != charMouthHover.hoverTag && hovering.hoverTag != petMouthHover.hoverTag) return;
  isOverMouth = true;
  // One swallow per stay at a mouth; leaving the hover clears the flag.
  if (std::exchange(alreadyCalledMouth, true)) return;
  if (egg && egg->object.IsActiveSelf()) PlaySound(ConsumingClip(GeneralConsumingSound::Default));
  HideBite();
}

void TYEFork::HideBite() {
  if (egg) egg->object.SetActive(false);
}

}
