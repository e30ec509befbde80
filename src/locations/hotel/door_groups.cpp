/*
 * Two ways to let doors shut together. The first waits until the leading door has had its time to
 * close and then closes those that are still open; the second compares the frames of two animated
 * doors and either plays the other one or rewinds it.
 */
#include "locations/hotel/door_groups.h"

#include "core/touch/clickable.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/door.h"

namespace Tillory::Custom {

void TYCCloseDoors::OnStarted() {
  auto leading = door.GetTarget<TYEDoor>();
  if (Needs(leading, "its leading door")) leading->onClosing.Add(*this, &TYCCloseDoors::HandleClosing);
}

void TYCCloseDoors::HandleClosing() { CallLater("CloseDoors", door.GetTarget<TYEDoor>()->CloseTime()); }

void TYCCloseDoors::CloseDoors() {
  for (auto& each : doors) {
    if (auto follower = each.GetTarget<TYEDoor>(); follower && follower->isOpen()) follower->Close(true);
  }
}

}

namespace Tillory::Custom::Hotel {

void TYCCloseOtherDoor::OnStarted() {
  anim1 = GetComponent<TYEClickObjectAnimation>();
  anim2 = otherDoor->GetComponent<TYEClickObjectAnimation>();
  if (!Needs(anim1 && anim2, "two doors with frames")) return;
  anim1->onStartAnimReached.Add(*this, &TYCCloseOtherDoor::SnapShut);
}

void TYCCloseOtherDoor::OnPointerDown(Sender, Vector2) {
  if (!anim1 || !anim2 || !anim1->inverse || anim2->index == 0) return;  // it opens, or the other one is shut
  // With five frames the last is 4: there the other door plays its way shut, while at frame 2 it
  // is rewound at once.
  int last = static_cast<int>(anim2->objects.size()) - 1;
  anim2->index == last ? anim2->PlayAnimation() : SnapShut();
}

void TYCCloseOtherDoor::SnapShut() { Rewind(anim2); }

}
