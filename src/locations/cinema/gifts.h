#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom::Cinema {

// Beside the pages of a shelf for gifts: whichever arrives finds its page in front. The machine of each gift has a
// number, "socket": 0 and 1 lie on the first page, 2 and 3 on the second one.
class TYCCinemaGiftsManager : public TYBehaviour {
 public:
  std::vector<Ref<TYSocket>> sockets;

 private:
  Routine OnStarted();
  void OnReceivedObject(Sender socket, TYDraggableObject& gift);
  Routine FixSorting(Ref<TYDraggableObject> gift);
  void HandleGiftAllocated(Sender gift);
};

// Beside the lever of the stage: the last gift of the week stands in the dark set, which comes back for it.
class TYCCinemaDay7Gift : public TYBehaviour {
 public:
  RComponent day7gift;

 private:
  void OnStarted();
  void HandleGiftAllocated(Sender effect);
};

}
