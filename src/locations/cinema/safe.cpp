/*
 * A safe counts taps before it opens, and a chest opens at a single one. Both move through
 * AnimatedOpening and switch a collider along with it: the safe's is on while it is shut, the
 * chest's while it is open.
 */
#include "locations/cinema/safe.h"

#include "core/sockets/socket.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Cinema {

void TYCCinemaSafe::OnStarted() {
  door.Use(anim);
  for (auto& hollow : GetComponentsBelow<TYSocket>(true)) door.AddContents(hollow->object);
  door.Stand(isOpen);
  SetDoorCollider();
}

void TYCCinemaSafe::OnPointerDown(Sender, Vector2) {
  // With clickNr 3, the first two taps raise the count from 1 to 3, and the third opens. The count
  // is then 1 again, so the next tap shuts it.
  if (isOpen == (currentClicks == clickNr)) {
    ++currentClicks;
    return;
  }
  currentClicks = 1;
  door.Move(isOpen = !isOpen);
  PlaySound(isOpen ? openSound : closeSound);
  SetDoorCollider();
}

void TYCCinemaSafe::SetDoorCollider() {
  if (doorBoxCollider) doorBoxCollider->SetEnabled(!isOpen);
}

void TYCCinemaDisbaleCollider::OnStarted() {
  isOpen = bCollider->IsEnabled();
  lid.Use(GetComponent<Animator>());
  lid.AddContents(bCollider->object);
  lid.Stand(isOpen);
}

void TYCCinemaDisbaleCollider::OnPointerDown(Sender, Vector2) {
  if (lid.IsMoving()) return;
  isOpen = !bCollider->IsEnabled();  // whoever else shuts it has switched that off
  lid.Move(isOpen, 1);
  bCollider->SetEnabled(isOpen);
}

}
