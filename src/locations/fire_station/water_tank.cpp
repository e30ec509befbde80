/*
 * Keeps the tank's level in the height of the water's picture and moves it with two routines, one
 * that drains and one that fills. Drawing water stops the filling, and opening the switch tells
 * hose and cannon to stop before it fills. The cannon answers through SetWater1, which closes its
 * outlet; with both outlets closed the draining can end.
 */
#include "locations/fire_station/water_tank.h"

#include "core/motions.h"
#include "engine/physics/body.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/fire_station/truck_hose.h"
#include "locations/fire_station/water_cannon.h"

namespace Tillory::Custom {

// A drained tank stops at or just below the first, and the filling goes on past 1 until it reaches
// the second.
static constexpr float dry = 0.02f, full = 1.05f;

void TYCFireStationTruckWaterLevel::OnStarted() {
  if (transform.ChildCount() > 0) waterSprite = transform.Child(0).GetComponent<SpriteRenderer>();
  if (!Needs(waterSprite, "its water, the first object below it,")) return;
  if (anim) {
    anim->onEndAnimReached.Add(*this, &TYCFireStationTruckWaterLevel::HandleFill);
    anim->onStartAnimReached.Add(*this, &TYCFireStationTruckWaterLevel::HandleStopFill);
  }
  ApplyOutlets();
  // It was left while it was filled.
  if ((anim && anim->IsOpen()) || (!isThereWater && Level() > dry)) FillTank();
}

float TYCFireStationTruckWaterLevel::Level() const { return waterSprite ? waterSprite->transform.LocalScale().y : 0; }

// ---- Out of it

void TYCFireStationTruckWaterLevel::SetWater1(bool on) {
  water1 = on;
  ApplyOutlets();
}

void TYCFireStationTruckWaterLevel::SetWater2(bool on) {
  water2 = on;
  ApplyOutlets();
}

void TYCFireStationTruckWaterLevel::ApplyOutlets() {
  const bool runs = water1 || water2;
  if (!runs) StopDraining();
  // Looks at the level only when called, which is why the end of the filling calls it again.
  if (auto body = rg.GetTarget<RigidBody>()) body->SetSimulated(!runs && Level() < 1);
}

void TYCFireStationTruckWaterLevel::DrainingWater() {
  StopFilling();
  // A second call leaves the running routine alone, so two outlets empty the tank no faster than
  // one.
  if (!draining.IsRunning()) draining = StartRoutine(StartDraining());
}

void TYCFireStationTruckWaterLevel::StopDraining() {
  if (!waterCannonOn && !waterPipeOn) StopRoutine(std::exchange(draining, {}));
}

Routine TYCFireStationTruckWaterLevel::StartDraining() {
  constexpr float shareInASecond = 0.03f;
  while (Level() > dry) {
    co_await NextFrame();
    if (!waterSprite) co_return;
    Vector3 size = waterSprite->transform.LocalScale();
    // Goes by time, not by frames: from 1 down to 0.02 it takes 0.98 / 0.03, about 33 seconds.
    size.y -= shareInASecond * Clock::FrameSeconds();
    waterSprite->transform.SetLocalScale(size);
  }
  RunDry();
}

void TYCFireStationTruckWaterLevel::RunDry() {
  isThereWater = false;
  if (waterPipe) waterPipe->StopWater();
  if (waterCannon) waterCannon->StopWater();
}

// ---- Into it

void TYCFireStationTruckWaterLevel::HandleFill() {
  RunDry();  // nothing runs as long as the switch is open
  FillTank();
}

void TYCFireStationTruckWaterLevel::HandleStopFill() {
  isThereWater = true;
  StopFilling();
}

void TYCFireStationTruckWaterLevel::FillTank() {
  if (!filling.IsRunning()) filling = StartRoutine(FillUpWaterTank());
}

void TYCFireStationTruckWaterLevel::StopFilling() {
  StopRoutine(std::exchange(filling, {}));
  ac.Stop();
}

Routine TYCFireStationTruckWaterLevel::FillUpWaterTank() {
  co_await Seconds(0.2f);
  if (Level() < full) ac.Play();
  while (waterSprite && Level() < full) {
    // Adds a tenth each second, pause included: from 0.02 ten steps lead to 1.02, still below
    // full, and the eleventh to 1.12.
    co_await ScaleTo(waterSprite, {waterSprite->transform.LocalScale().x, Level() + 0.1f}, 0.8f);
    co_await Seconds(0.2f);
  }
  ac.Stop();
  isThereWater = true;
  ApplyOutlets();
  if (anim && anim->IsOpen()) anim->PlayAnimation();
}

void RefillControl::OnPointerDown(Sender, Vector2) {
  if (waterLever->Level() <= most) waterLever->FillTank();
}

}
