/*
 * Offers the steps that go with moving a truck: doors, lights, mud, hose or mask, and sockets to
 * empty. OnStarted looks up hose and mask once, and DropLine and ResetLine use what it found,
 * wherever those toys are by then. Discard leaves its sockets shut until Unlock.
 */
#include "locations/fire_station/truck.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/oxygen_mask.h"
#include "locations/fire_station/car_doors.h"
#include "locations/fire_station/car_lights.h"
#include "locations/fire_station/truck_hose.h"

namespace Tillory::Custom {

// In a hand their ends don't lie below the line.
void TYCFireStationFireAmbulanceTruck::OnStarted() {
  if (line) {
    hose = line->GetComponentBelow<TYCFireStationTruckHose>(true);
    mask = line->GetComponentBelow<TYCHospitalMask>(true);
  }
  // Sockets that were shut when the scene begins take toys again.
  Unlock();
}

void TYCFireStationFireAmbulanceTruck::CloseDoors() { StartRoutine(YCloseDoors()); }

Routine TYCFireStationFireAmbulanceTruck::YCloseDoors() {
  for (auto& door : doorsFsm) {
    if (door) door->Send("ev0");
  }
  for (auto& door : door2) {
    if (door) door->CloseDoor();
  }
  for (auto& door : door1) {
    // The areas are off for as long as the wait below, so that a tap on them doesn't turn a door
    // before IsOpen is asked.
    if (auto area = door ? door->GetComponent<Collider>() : Ref<Collider>()) SwitchOffFor(*area, 0.55f);
  }
  co_await Seconds(0.55f);
  for (auto& door : door1) {
    // Asked only after the wait: doors that are shut by then are left alone.
    if (door && door->IsOpen()) door->PlayAnimation(true);
  }
}

void TYCFireStationFireAmbulanceTruck::SetLight(bool on) {
  if (!Needs(lights, "lights")) return;
  // A state machine goes before TYCFireStationCarLights when the object has both; with neither,
  // nothing happens.
  if (auto machine = lights->GetComponent<StateMachine>()) {
    machine->Send(on ? "ev2" : "ev0");
  } else if (auto bar = lights->GetComponent<TYCFireStationCarLights>()) {
    on ? bar->StartLights() : bar->StopLights();
  }
}

void TYCFireStationFireAmbulanceTruck::SetMud(bool isShown) {
  if (!mud) return;
  for (Transform* patch : mud->transform.Children()) patch->object.SetActive(isShown);
}

bool TYCFireStationFireAmbulanceTruck::HasMud() const {
  // The first patch speaks for all, since SetMud switches them together. Without patches the
  // answer is false.
  return mud && mud->transform.ChildCount() > 0 && mud->transform.Child(0).object.IsActiveSelf();
}

void TYCFireStationFireAmbulanceTruck::DropLine() {
  for (auto& toy : {hose ? hose->GetComponent<TYDraggableObject>() : nullptr,
                    mask ? mask->draggable.GetTarget<TYDraggableObject>() : nullptr}) {
    // A toy that nobody moves is left where it is; putting it back is up to ResetLine.
    if (toy && toy->IsMoving()) TYCameraManager::Instance()->DropDraggable(*toy);
  }
}

void TYCFireStationFireAmbulanceTruck::ResetLine() {
  if (hose) hose->GoBack();
  if (mask && !mask->isEquiped) mask->GoBack();
}

void TYCFireStationFireAmbulanceTruck::Discard() {
  for (auto& socket : discardSocket) {
    if (!socket) continue;
    socket->DiscardAll();
    socket->SetCollider(false);
  }
}

void TYCFireStationFireAmbulanceTruck::Unlock() {
  for (auto& socket : discardSocket) {
    if (socket) socket->SetCollider(true);
  }
}

}
