#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/pouring_place.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// The crater of a model volcano: a jug that is held over it pours itself out, and after a while the lava comes.
class TYCSchoolVolcano : public Extensions::PouringPlace {
 public:
  RComponent objectAnim;  // a TYEObjectAnimation: what rises in the crater. At its end the volcano erupts
  std::string allowDraggableWithName;
  Ref<Extensions::TYEInstantiateParticleSystem> lavaBurst, lavaBubbles;
  Ref<AudioClip> pouring, volcanoLoop;

 protected:
  float TippedDegrees() const override { return 80; }
  bool CanPour() override;
  void BeginPouring(TYDraggableObject& jug) override;

 private:
  void OnStarted();
  bool IgnoreInterogation(TYDraggableObject& toy, Vector2 position);
  void AnimEndReached();
  Routine PlayBubbles();
  void Rest();
  void OnBeforeSave();

  OwnSound errupt{*this, volcanoLoop, {.loop = true}};
};

}
