/*
 * Steps a door through its pictures, a tenth of a second for each, and lets the shelf be reached
 * according to where the door is heading, not to the picture shown.
 */
#include "locations/bakery/frame_door.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"

namespace Tillory::Custom {

void FrameDoor::Hang(std::vector<Ref<SceneObject>> itsPictures, const Ref<TYSocket>& itsShelf, bool isOpen) {
  pictures = std::move(itsPictures);
  shelf = itsShelf;
  opening = isOpen;
  Settle();
}

void FrameDoor::Move(bool opens) {
  opening = opens;
  machine.StopRoutine(motion);
  // Counts from the picture now shown, so a door can turn round half way. Opening five pictures
  // from number 1 takes 3 steps in 0.3 seconds; at half time, ceil(1.5) = 2 gives number 3.
  auto steps = static_cast<float>(opens ? End() - shown : shown);
  motion = machine.StartRoutine(Over(0.1f * steps, [this, steps, from = shown](float share) {
    auto gone = static_cast<size_t>(std::ceil(steps * share));
    Show(opening ? from + gone : from - gone);
  }));
}

void FrameDoor::Settle() {
  machine.StopRoutine(motion);
  Show(End());
}

void FrameDoor::Show(size_t picture) {
  shown = picture;
  for (size_t i = 0; i < pictures.size(); ++i) {
    if (pictures[i]) pictures[i]->SetActive(i == shown);
  }
  if (shelf) SetWithinReach(shelf->object, opening);
}

}
