#pragma once
#include "core/behaviour.h"
#include "core/start/general_game_manager.h"

namespace Tillory {
class ParticleSystem;
}

namespace Tillory::Custom {

// Leaves or bubbles that drift through a room while the camera is there, now more of them, now fewer.
class TYCMallBackgroundParticle : public TYBehaviour {
 public:
  TYGeneralGameManager::RoomInformations room;
  Ref<ParticleSystem> ps;      // or else its own, or the first below it
  Vector2 emission{5, 200};    // the fewest and the most in a second
  Vector2 timeChange{15, 60};  // the fewest and the most seconds until that changes
  int32_t maxParticles = 1000;

 private:
  void OnStarted();
  Routine VaryRate();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered);
};

}
