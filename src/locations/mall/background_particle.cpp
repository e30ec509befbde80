/*
 * Gives a particle system a new rate at random intervals and plays it while the camera is in the
 * named room. The rate loop doesn't look at the room.
 */
#include "locations/mall/background_particle.h"

#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Custom {

void TYCMallBackgroundParticle::OnStarted() {
  if (!ps) ps = GetComponentBelow<ParticleSystem>();
  if (!ps) return;
  ps->main.maxParticles = maxParticles;
  StartRoutine(VaryRate());
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCMallBackgroundParticle::HandleRoomChanged);
}

Routine TYCMallBackgroundParticle::VaryRate() {
  while (ps) {
    // Fractions are cut off: 17.8 becomes 17.
    ps->emission.rateOverTime = std::trunc(Random::Range(emission.x, emission.y));
    co_await Seconds(Random::Range(timeChange.x, timeChange.y));
  }
}

void TYCMallBackgroundParticle::HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered) {
  PlayOrStop(ps, entered.RoomName == room.RoomName);
}

}
