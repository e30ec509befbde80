#include "locations/airport/plane_doors.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/tower_screen.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportStartAllParticles

void TYCAirportStartAllParticles::OnStarted() {
  insts = GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>();
}

void TYCAirportStartAllParticles::PlayAllParticles() {
  for (auto& effect : insts) effect->Play();
}

void TYCAirportStartAllParticles::StopAllParticles() {
  for (auto& effect : insts) effect->Stop();
}

// ---- PlaneDoor

void PlaneDoor::OnStarted() {
  Needs(particles, "particles");
  doorColl = GetComponent<BoxCollider>();
  if (!Needs(doorColl, "a box collider") || !transform.ChildCount()) return;
  lever = transform.Child(0).object;
  moveBackPos = LocalPositionX();
  leverAngle = lever->transform.LocalEulerAngles().z;
  RestsHere(transform);
  RestsHere(lever->transform);
  ShowOpen(false);
}

void PlaneDoor::ShowOpen(bool isOpen) {
  for (auto& thing : thingsToActivateWhileOpen) thing->SetActive(isOpen);
  for (auto& thing : thingsToDeactivateWhileOpen) thing->SetActive(!isOpen);
}

void PlaneDoor::ClickedDoor() {
  if (!lever) return;
  SwitchOff(*doorColl);
  StopRoutine(motion);
  opened = !opened;
  motion = StartRoutine(opened ? Open() : Close());
}

Routine PlaneDoor::Open() {
  Core::PlaySound(rotateLever, {.is3D = true, .target = transform});
  StartRoutine(ScaleTo(*this, {0.98f, 0.98f}, 0.2f));
  co_await TurnBy(lever, -720, 1, Ease::easeOutExpo);
  if (particles && IsInAir()) {
    particles->PlayAllParticles();
    wind.SetVolume(volume);
    FadesWind() ? wind.FadeIn(time) : wind.Play();
  }
  Core::PlaySound(openCloseDoor, {.is3D = true, .target = transform});
  ShowOpen(true);
  co_await MoveLocalTo(*this, {movePos, LocalPositionY()}, time, Ease::easeInOutSine);
  SwitchOn(*doorColl);
}

Routine PlaneDoor::Close() {
  Core::PlaySound(openCloseDoor, {.is3D = true, .target = transform});
  if (FadesWind()) wind.FadeOut(time);
  StartRoutine(ScaleTo(*this, {1, 1}, 0.2f));
  co_await MoveLocalTo(*this, {moveBackPos, LocalPositionY()}, time, Ease::easeInOutSine);
  if (particles) particles->StopAllParticles();
  wind.Stop();
  ShowOpen(false);
  Core::PlaySound(rotateLever, {.is3D = true, .target = transform});
  co_await TurnBy(lever, 720, 1, Ease::easeOutExpo);
  lever->transform.SetLocalEulerAngles({0, 0, leverAngle});  // it may have been shut half-way round
  SwitchOn(*doorColl);
}

void PlaneDoor::BlockDoor(float seconds) {
  if (doorColl) StartRoutine(BlockDoorC(seconds));
}

Routine PlaneDoor::BlockDoorC(float seconds) {
  if (opened) ClickedDoor();
  SwitchOff(*doorColl);
  co_await Seconds(seconds);
  SwitchOn(*doorColl);
}

// ---- The two doors

bool TYCAirportEmergencyDoor::IsInAir() {
  auto plane = rSpeedLever.GetTarget<TYCAirportSpeedLever>();
  return plane && plane->inAir;
}

bool TYCAirplaneDoor::IsInAir() {
  auto tower = TYCAirportControlRoomPlaneManager::Instance();
  auto plane = tower ? tower->Plane() : nullptr;
  return plane && plane->inAir;
}

}
