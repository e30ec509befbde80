#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// A sand cake: a tap turns it into a puff of dust.
class TYCBakerySandTap : public TYInteractive {
 public:
  Ref<AudioClip> tapSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void DestroySpawn();
};

}
