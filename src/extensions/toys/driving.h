#pragma once
#include "core/sound/own_sound.h"
#include "extensions/toys/drivable_paths.h"

// What both kinds of vehicle do alike. A Vehicle has the settings that they share.
namespace Tillory::Extensions {

inline constexpr float moveSpeedMin = 0.01f;  // units a frame; slower than this it stands

// One step towards the point that the zones allow. Tells how far it went.
template <class Vehicle>
float SteerVehicle(Vehicle& vehicle, const RaycastHit& limit, LayerMask zones, float depth, const Vector3& ownScale,
                   const Vector3& facingRight) {
  Vector3 from = vehicle.WorldPosition3();
  Vector2 to = PolyNavigation::GetSlidedDestinationInPolygon(from, limit, vehicle.normalSpeed, vehicle.slideSpeed,
                                                             PolyNavigation::edgeMargin, zones);
  if (vehicle.turnToDirection && Distance(to, Vector2(from)) >= 0.1f && to.x != from.x) {
    vehicle.transform.SetLocalScale(to.x < from.x ? Vector3{-1, ownScale.y, ownScale.z} : facingRight);
  }
  vehicle.transform.SetPosition({to, depth});
  float way = Distance(from, Vector3{to, depth});
  return way < moveSpeedMin ? 0 : way;
}

// Swells and fades with the finger or with the speed, and is the higher the faster it goes.
template <class Vehicle>
class EngineSound {
 public:
  EngineSound(Vehicle& vehicle, const Ref<AudioClip>& clip)
      : vehicle(vehicle), loop(vehicle, clip, {.loop = true, .is3D = false}) {}

  void Press() {
    PlaySound(vehicle.startSound, vehicle.startSoundVolume);
    if (vehicle.dragSoundWhenIdle) fade = 1;
  }
  void Release() {
    PlaySound(vehicle.endSound, vehicle.endSoundVolume);
    if (vehicle.dragSoundWhenIdle) fade = -1;
  }
  void Stop() { loop.Stop(); }

  void Follow(float moveSpeed) {
    if (!vehicle.dragSound) return;
    bool moves = moveSpeed > moveSpeedMin;
    if (!vehicle.dragSoundWhenIdle && (moves || volume > 0)) fade = moves ? 1 : -1;
    if (fade != 0) {
      volume = Clamp01(volume + Clock::FrameSeconds() * vehicle.dragSoundSpeed * 10 * fade);
      if (volume > vehicle.dragSoundMaxVolume || volume == 0) fade = 0;
      volume = std::min(volume, vehicle.dragSoundMaxVolume);
      loop.SetVolume(volume);
      volume > 0 ? loop.KeepPlaying() : loop.Stop();
    }
    float range = vehicle.normalSpeed - moveSpeedMin;
    if (moves && range != 0) loop.SetPitch(vehicle.dragSoundPitch.At(Clamp01((moveSpeed - moveSpeedMin) / range)));
  }

 private:
  Vehicle& vehicle;
  OwnSound loop;
  float volume = 0;
  float fade = 0;  // 1 louder, -1 softer
};

}
