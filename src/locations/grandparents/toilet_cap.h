#pragma once
#include "core/interactive.h"

namespace Tillory::Custom::Grandparents {

// The lid of a toilet. A tap opens and shuts it, unless somebody sits there.
class TYCGrandparentsToiletCap : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> sittingSocket;
  [[needed]] std::string open, close;  // states of the animator beside it, which begins shut
  Ref<AudioClip> openSound, closeSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  bool isOpen = false;
};

}
