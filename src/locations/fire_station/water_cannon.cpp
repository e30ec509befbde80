/*
 * Turns a tap on the lever into one switch that moves the lever, lamp, particles, sound, spray and
 * tank outlet together, and aims the cannon by the direction of a drag.
 */
#include "locations/fire_station/water_cannon.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/water_jet.h"
#include "locations/fire_station/water_tank.h"

namespace Tillory::Custom {

void TYCFireStationWaterCannonLever::OnStarted() {
  lever->OnPointerDown.Add(*this, &TYCFireStationWaterCannonLever::HandleDown);
  Switch(false);
}

// Switching off needs nothing, but switching on needs water in the tank, or no tank at all.
void TYCFireStationWaterCannonLever::HandleDown() { Switch(!isOn && (!waterLever || waterLever->isThereWater)); }

void TYCFireStationWaterCannonLever::Switch(bool on) {
  isOn = on;
  StopRoutine(turning);
  turning = StartRoutine(TurnTo(lever, on ? 70 : 0, 0.1f));
  if (lightOn) lightOn->SetEnabled(on);
  PlayOrStop(particleInstantiate, on);
  on ? ac.KeepPlaying() : ac.Stop();
  // Each switch ends the old spray first, so two never run at once.
  StopRoutine(std::exchange(spraying, {}));
  if (!waterLever) return;
  if (on) {
    waterLever->DrainingWater();
    spraying = StartRoutine(SprayWater(waterBox, waterSize, fireLayer, 0.2f, [](Extensions::TYEPetController& pet) {
      pet.removeShampooPS();
      pet.ResetDirtPatterns();
    }));
  }
  waterLever->SetWater1(on);
}

// Two degrees for each move, however far.
void TYCFireStationMoveCannon::OnPointerDrag(Sender, Vector2 position) {
  if (position.y == currentMousePosY) return;
  // Brings the angle into -180 to 180 before it is limited: 359 becomes -1 and then 1 or 0, not
  // 30.
  float degrees = std::remainder(LocalRotation(), 360.f);
  SetLocalRotation(Clamp(degrees + (position.y > currentMousePosY ? 2 : -2), 0.f, 30.f));
  currentMousePosY = position.y;
}

}
