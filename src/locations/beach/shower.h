#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom::Beach {

// On the socket of who showers: they sparkle, and while the water runs it rinses the foam off them, with their make-up
// and their stickers, and the dirt off a pet. A tap on the head lets it run for a while.
class TYCBeachShower : public TYBehaviour {
 public:
  float removeDuration = 1;  // seconds between two looks at them
  Ref<AudioClip> waterSound;
  [[needed]] RSceneObject showerGo;      // the head, with its water and what is tapped
  Ref<SceneObject> cleanParticlePrefab;  // only stored

 private:
  void OnStarted();
  void HandleOnPointerDown();
  void HandleOnReceivedObject();
  void HandleOnRemovedObject() { CancelCalls(); }
  void RemoveBubbles();
  bool IsRunning() const;
};

}
