/*
 * Each tap flips isOpen, slides both doors to match and stops the opposite sound before it plays
 * its own, so quick taps don't overlap.
 */
#include "locations/apartment/balcony_doors.h"

#include "engine/physics/collider.h"

namespace Tillory::Custom {

void TYCApartmentBalconyDoors::OnStarted() {
  // Shut place first, then the open one: the doors part by about 1.78 each.
  leaves.Add(leftDoor, {0.103f, -0.42f}, {-1.68f, -0.42f});
  leaves.Add(rightDoor, {2.01f, -0.42f}, {3.79f, -0.42f});
  if (auto balcony = socketBoxCollider.GetTarget<Collider>(); Needs(balcony, "socketBoxCollider"))
    leaves.AddBehind(balcony);
  leaves.Stand(isOpen);
}

void TYCApartmentBalconyDoors::OnPointerDown(Sender, Vector2) {
  isOpen = !isOpen;
  leaves.Slide(isOpen, {.time = 2, .easetype = Ease::easeInOutSine});
  (isOpen ? closeContr : openContr).Stop();
  (isOpen ? openContr : closeContr).Play();
}

}
