/*
 * Moves each target to its own world position every late frame, writing only where the two differ.
 */
#include "locations/park/follow_me.h"

namespace Tillory::Custom {

void TYCFrosk1FollowMe::OnLateFrame() {
  for (auto& target : targets) {
    auto follower = target.GetTarget<Transform>();
    if (follower && follower->Position() != WorldPosition3()) follower->SetPosition(WorldPosition3());
  }
}

}
