/*
 * Two held tools that act through the sockets below them. One digs in a timed routine and then
 * opens or fills the seed hole there; the other carries a single heap of sand from a hover region
 * to a bucket.
 */
#include "extensions/pets/garden/shovels.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/toys/fill_and_spawn.h"

namespace Tillory::Extensions {

// ---- TYEShovel

void TYEShovel::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  // The tag is tested first, so that a foreign socket does not use up the one dig of this stay.
  if (!socket.HasTag(sockTag) || std::exchange(alreadyCalled, true)) return;
  StartRoutine(ShovelAnimationDown(socket));
}

Routine TYEShovel::ShovelAnimationDown(Ref<TYSocket> soil) {
  co_await Seconds(0.5f);
  for (int dig = 0; dig < 3; ++dig) {
    co_await MoveLocalTo(moveThis, {-0.3f, 0}, 0.5f);
    if (partInst) partInst->Play();
    PlaySound(digSound, 1);
    co_await MoveLocalTo(moveThis, {}, 0.5f);
  }
  // Reached after 0.5 seconds and three digs of 1 second, so 3.5 in all; leaving sooner changes
  // nothing. isPlowed is read only now, and a tap made meanwhile counts.
  if (auto hole = soil ? soil->GetComponent<TYESeedHole>() : nullptr) hole->isPlowed ? hole->UnPlow() : hole->Plow();
}

void TYEShovel::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(sockTag)) StopDigging();
}

void TYEShovel::StopDigging() {
  alreadyCalled = false;
  StopAllRoutines();
  // The routine may have been stopped in mid-stroke.
  if (moveThis) moveThis->SetLocalPosition({});
}

// ---- TYESandShovel

void TYESandShovel::OnStarted() {
  auto toy = GetComponent<TYDraggableObject>();
  if (!Needs(toy, "its toy")) return;
  toy->OnOverHoverEnter.Add(*this, &TYESandShovel::HandleOnOverHoverEnter);
  toy->OnOverSocketHold.Add(*this, &TYESandShovel::HandleOnOverSocketHold);
}

void TYESandShovel::HandleOnOverHoverEnter() {
  if (sand->IsActive()) return;
  sand->SetActive(true);
  PlaySoundAt(*this, sandSound);
}

void TYESandShovel::HandleOnOverSocketHold(Sender, TYSocket& socket) {
  if (socket.socketTag.name != "Miscs\\FillBucketArea" || !sand->IsActive()) return;
  auto bucket = socket.GetComponentAbove<TYEFillAndSpawn>();
  // States 0 and 1 take sand; from 2 on it stays on the blade.
  if (!bucket || bucket->state > 1) return;
  sand->SetActive(false);
  PlaySoundAt(*this, sandSound);
  bucket->AdvanceState();
}

}
