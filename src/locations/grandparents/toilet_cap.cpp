/*
 * Flips the lid at a press and plays the state and sound that belong to its new position.
 */
#include "locations/grandparents/toilet_cap.h"

#include "core/sockets/socket.h"
#include "engine/animation/animator.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsToiletCap::OnPointerDown(Sender, Vector2) {
  auto animator = GetComponent<Animator>();
  if (!Needs(animator, "its animator") || !sittingSocket->Toys().empty()) return;
  isOpen = !isOpen;
  // isOpen has changed already, so it names the position to reach.
  animator->Play(isOpen ? open : close);
  PlaySound(isOpen ? openSound : closeSound);
}

}
