#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// A sand cake: a tap turns it into a puff of dust.
class TYCBakerySandTap : public TYBehaviour {
 public:
  Ref<AudioClip> tapSound;

 private:
  void OnStarted();
  void HandlePointerDown();
  void DestroySpawn();
};

}
