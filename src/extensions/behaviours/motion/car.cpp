/*
 * Drives a tapped car along its parent's collider, frame by frame. Tap ends an earlier drive
 * before it starts YMoveCar, so that one routine at a time moves the car, and CanGoOn is asked
 * before each step. Only a drive that meets a limit raises OnStopped; one that runs out of speed
 * or changes hands ends through Stop, without it.
 */
#include "extensions/behaviours/motion/car.h"

#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Extensions {

void TYECar::OnStarted() {
  auto sprites = Draggable() ? Draggable()->Sprites() : nullptr;
  if (sprites && sprites->MainSprite()) extents = sprites->MainSprite()->Bounds().size / 2;
  _audio.SetLoop(loop);
  Stop();  // it may have been saved on its way
}

void TYECar::OnDisabled() {
  isMoving = false;
  if (auto animation = GetComponentBelow<TYESpriteAnimation>(true)) animation->StopAnimation();
}

void TYECar::Tap() {
  Stop();
  auto surface = transform.Parent() ? transform.Parent()->GetComponent<Collider>() : nullptr;
  if (surface && Draggable()) StartRoutine(YMoveCar(surface));
  PlayAnimation();
}

Routine TYECar::YMoveCar(Ref<Collider> surface) {
  // The scale gives the direction and also counts for the pace: speed 3 at scale -1 drives at -3.
  float velocity = speed * (randomDirection ? (Random::Range(0, 2) == 0 ? -1 : 1) : Scale().x);
  float direction = velocity < 0 ? -1 : 1;
  if (randomDirection && velocity != 0) SetScale({direction, 1});
  int handovers = Draggable()->Handovers();
  isMoving = true;
  OnDriveStarted(*this);
  _audio.KeepPlaying();

  while (CanGoOn(surface, direction)) {
    SetWorldPositionX(WorldPositionX() + velocity * Clock::FrameSeconds());
    for (auto& wheel : wheels) {
      if (!wheel) continue;
      Transform& axle = wheel->transform;
      // A wheel at scale 1 turns by 6 a frame, one at 0.5 by 9, so smaller ones spin faster.
      axle.SetLocalAngle(axle.LocalAngle() - 6 * (2 - axle.LocalScale().x));
    }
    // Works against the direction, so -3 rises towards 0. At or past 0 the drive ends, or the car
    // would roll back.
    velocity -= direction * damp * Clock::FrameSeconds();
    if (velocity * direction <= 0) co_return Stop();
    co_await NextFrame();
    if (Draggable()->Handovers() != handovers) co_return Stop();
  }
  isMoving = false;
  _audio.Stop();
  StopAnimation();
  OnStopped(*this);
}

bool TYECar::CanGoOn(const Ref<Collider>& surface, float direction) {
  auto [x, y] = WorldPosition();
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  auto box = GetComponent<BoxCollider>();
  if (room && box && room->rightLimit <= x + box->Bounds().size.x / 2) return false;
  if (x - extents.x <= GetCameraLeft() || x + extents.x >= GetCameraRight()) return false;
  // The front lower corner has to lie inside: centre 4, 2 with extents 1, 0.5 going left asks for
  // 3, 1.5.
  if (surface.As<PolygonCollider>()) return surface->Contains({x + direction * extents.x, y - extents.y});
  // On an edge 10 wide around 0, with an offset of 1, it goes right while x is below 4. On any
  // other kind of collider it doesn't move.
  return surface.As<EdgeCollider>() &&
         direction * (x - surface->transform.Position().x) + stoppingOffset < surface->Bounds().size.x / 2;
}

void TYECar::Stop() {
  isMoving = false;
  _audio.Stop();
  StopAnimation();
  StopAllRoutines();
}

void TYECar::PlayAnimation() {
  auto animation = GetComponentBelow<TYESpriteAnimation>(true);
  if (!animation) return;
  // StopAnimation leaves it switched off.
  animation->SetActive(true);
  animation->PlayAnimation();
}

void TYECar::StopAnimation() {
  auto animation = GetComponentBelow<TYESpriteAnimation>(true);
  if (!animation) return;
  animation->StopAnimation();
  animation->SetActive(false);
}

float TYECar::GetCameraLeft() const { return TYCameraManager::Instance()->GameCamera().View().Min().x; }
float TYECar::GetCameraRight() const { return TYCameraManager::Instance()->GameCamera().View().Max().x; }

}
