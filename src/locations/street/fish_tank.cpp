/*
 * Swims fish between the sides of a box and lets a tank start, stop and frighten them. A fish runs
 * one endless routine, which picks a mood and awaits an action built on Move. Fright travels
 * through a flag: Move breaks off when it is up, the loop then chooses the dart, and the dart
 * takes it down.
 */
#include "locations/street/fish_tank.h"

#include "core/pick.h"
#include "core/random_numbers.h"
#include "core/rooms/camera_manager.h"
#include "engine/physics/collider.h"
#include "locations/street/sprite_animation.h"

namespace Tillory::Custom::Street {

// ---- A fish

void TYCStreetFishInTank::OnStarted() {
  Fill(bounds);
  Fill(anim);
}

void TYCStreetFishInTank::StartFish() {
  // Stopping first means that a repeated call leaves one loop running, not two.
  StopFish();
  if (Needs(bounds, "its collider") && Needs(anim, "its animation")) routineID = StartRoutine(DoStuff());
}

void TYCStreetFishInTank::StopFish() {
  StopRoutine(routineID);
  if (anim) anim->Stop();
}

Routine TYCStreetFishInTank::DoStuff() {
  while (true) {
    // A scared fish gets 1, which fails both tests below and so darts. A calm one idles in 40 % of
    // the cases, swims in 55 % and darts in 5 %.
    float mood = panic ? 1 : Random::Range(0.f, 1.f);
    if (mood < 0.4f)
      co_await Idle();
    else if (mood < 0.95f)
      co_await Swim();
    else
      co_await SwimFast();
    // Move may return without having waited, as at a side, so the pause between two rounds has to
    // be here.
    co_await NextFrame();
  }
}

Routine TYCStreetFishInTank::Idle() { co_await Move(Random::Range(0.25f, 1.f), 0.5f, false); }

Routine TYCStreetFishInTank::Swim() {
  anim->Play();
  co_await Move(Random::Range(0.5f, 1.f), 1, false);
  anim->Stop();
}

Routine TYCStreetFishInTank::SwimFast() {
  // The flag must be down before Move, whose loop ends while it is up. A scared dart takes 2.25 to
  // 2.5 seconds, a calm one 0.25 to 0.5.
  float flight = std::exchange(panic, false) ? 2 : 0;
  anim->Play();
  co_await Move(flight + Random::Range(0.25f, 0.5f), 4, true);
  anim->Stop();
}

// Until it is scared, or comes to a side: there a dart goes on the other way.
Routine TYCStreetFishInTank::Move(float seconds, float pace, bool bounces) {
  for (double end = Clock::Now() + seconds; Clock::Now() < end && !panic;) {
    float step = speed * pace * Clock::FrameSeconds();
    if (!IsInside(bounces ? step : 0)) {
      Turn();
      if (!bounces) co_return;
    }
    SetWorldPosition(WorldPosition() + Vector2(Heading() * step, 0));
    co_await NextFrame();
  }
}

bool TYCStreetFishInTank::IsInside(float step) const {
  // The nose is half a length ahead of the middle: a fish of length 1 at x = 2 that heads right
  // has it at 2.5.
  float nose = WorldPosition().x + Heading() * (bounds->Bounds().size.x / 2 + step);
  auto water = border->Bounds();
  return nose > water.Min().x && nose < water.Max().x;
}

void TYCStreetFishInTank::Turn() { SetMirrorAngle(MirrorAngle() + 180); }

void TYCStreetFishInTank::FleeFrom(Vector2 finger) {
  // Away from the finger is right for a fish at 3 and a finger at 2, so it turns only if it heads
  // left.
  if ((WorldPosition().x >= finger.x) != (Heading() > 0)) Turn();
  Scare();
}

// ---- The tank

Routine TYCStreetFishManager::OnStarted() {
  auto camera = TYCameraManager::Instance();
  camera->onRoomChanged.Add(*this, &TYCStreetFishManager::HandleOnRoomChanged);
  co_await EndOfStart();
  // After a restart the camera is here already.
  if (auto* room = camera ? camera->CurrentRoom() : nullptr) HandleOnRoomChanged(*room);
}

void TYCStreetFishManager::HandleOnRoomChanged(RoomInformations& room) {
  for (auto& fish : fishes) {
    if (fish) room.RoomName == activeRoom.RoomName ? fish->StartFish() : fish->StopFish();
  }
}

void TYCStreetFishManager::OnPointerDown(Sender, Vector2 position) {
  PlaySettings fromHere{.volume = 1.f, .is3D = true, .target = transform};
  PlaySound(tapGlass, fromHere);
  bool isAnyoneNear = false;
  for (auto& fish : fishes) {
    if (!fish || Distance(position, fish->WorldPosition()) >= 1) continue;
    fish->FleeFrom(position);
    isAnyoneNear = true;
  }
  if (isAnyoneNear) PlaySound(Pick(sounds), fromHere);
}

}
