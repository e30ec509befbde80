/*
 * A tap flips isOpen and slides both leaves to the matching side, and taps are ignored until they
 * have arrived.
 */
#include "locations/bakery/sliding_doors.h"

#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

void TYCBakerySlidingDoors::OnStarted() {
  auto add = [&](const Ref<SceneObject>& leaf, float way) {
    // With slideAmount 1 the left leaf goes from -0.15 to -1.15 and the right one from -0.15 to
    // 0.85; y stays as placed.
    constexpr float shut = -0.15f;
    float y = leaf->transform.LocalPosition().y;
    leaves.Add(leaf, {shut, y}, {shut + way, y});
  };
  add(leftDoor, -slideAmount);
  add(rightDoor, slideAmount);
  leaves.Stand(isOpen);
}

void TYCBakerySlidingDoors::OnPointerUp(Sender, Vector2) {
  if (leaves.AreSliding()) return;
  isOpen = !isOpen;
  float seconds = isOpen ? 0.9f : 0.7f;
  PlaySound(isOpen ? openSound : closeSound, 1);
  for (auto& area : GetComponentsBelow<BoxCollider>()) {
    // A collider that is off already is left out, so the block touches just those in use.
    if (area->IsEnabled()) SwitchOffFor(*area, seconds);
  }
  leaves.Slide(isOpen, {.time = seconds, .easetype = Ease::linear});
}

}
