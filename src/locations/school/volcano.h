#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// The crater of a model volcano: a jug that is held over it pours itself out, and after a while the lava comes.
class TYCSchoolVolcano : public TYResponse {
 public:
  RComponent objectAnim;  // a TYEObjectAnimation: what rises in the crater. At its end the volcano erupts
  std::string allowDraggableWithName;
  Ref<Extensions::TYEInstantiateParticleSystem> lavaBurst, lavaBubbles;
  Ref<AudioClip> pouring, volcanoLoop;

 protected:
  void OnDraggableEnterOverMe(TYSocket& crater, TYDraggableObject& jug, Vector2 position) override;
  void OnDraggableHoldOverMe(TYSocket& crater, TYDraggableObject& jug, Vector2 position) override;
  void OnDraggableExitOverMe(TYSocket& crater, TYDraggableObject& jug, Vector2 position) override;

 private:
  void OnStarted();
  bool IgnoreInterogation(TYDraggableObject& toy, Vector2 position);
  void EndPouring();
  void AnimEndReached();
  Routine PlayBubbles();
  void Rest();
  void OnBeforeSave();

  OwnSound errupt{*this, volcanoLoop, {.loop = true}};
  Ref<TYDraggableObject> drag;  // the jug that pours
};

}
