#include "extensions/pets/garden/shovels.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "extensions/pets/garden/seed_hole.h"

namespace Tillory::Extensions {

void TYEShovel::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sockTag) || !Needs(moveThis, "moveThis") || std::exchange(alreadyCalled, true)) return;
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
  if (auto hole = soil ? soil->GetComponent<TYESeedHole>() : nullptr) hole->isPlowed ? hole->UnPlow() : hole->Plow();
}

void TYEShovel::OnOverSocketExit(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(sockTag)) StopDigging();
}

void TYEShovel::StopDigging() {
  alreadyCalled = false;
  StopAllRoutines();
  if (moveThis) moveThis->SetLocalPosition({});
}

}
