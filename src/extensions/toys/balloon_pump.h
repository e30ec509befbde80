#pragma once
#include <deque>

#include "core/response.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickSpawner;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Beside the socket of a pump, or of a tank of gas: the balloon that is put there swells, and a full one of its colour
// comes out of a spawner. The flat one goes back to where it began.
class TYCPetstoreBalloonSpawnerController : public TYResponse {
 public:
  [[needed]] Ref<TYClickSpawner> spwner;
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> onSpwnPs;  // the puff, and where both sounds come from
  Ref<AudioClip> inflateSound, spwnedSound;
  bool limitSpawns = false;  // flat ones are away for a while
  int32_t limit = 10;        // so many at most: one more stays on the nozzle
  float respawnDelay = 0;    // seconds

 protected:
  void OnReceivedObject(TYSocket& nozzle, TYDraggableObject& balloon) override;

 private:
  void OnStarted();
  void OnBeforeSave();
  Routine Inflate(Ref<TYDraggableObject> balloon);
  void PutAway(TYDraggableObject& balloon);
  void RespawnNextBalloon();
  void HandleSpawned(Sender spawner, TYDraggableObject& balloon);

  std::deque<Ref<TYDraggableObject>> balloons;  // away, oldest first
  Color balloonColor{0, 0, 0, 0};               // of the last one; none yet
};

}
