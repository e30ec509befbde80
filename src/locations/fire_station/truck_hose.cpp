/*
 * Lets a finger take the nozzle from its holder, spray with it and let it return. A press starts
 * sound, jet and SprayWater if waterLevel has water, each drag keeps the nozzle between limitMin
 * and limitMax, and letting go stops the water and calls GoBack. waterLevel is told when the pipe
 * runs and when it stops.
 */
#include "locations/fire_station/truck_hose.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sorting_group.h"
#include "engine/effects/line_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/truck.h"
#include "locations/fire_station/water_jet.h"
#include "locations/fire_station/water_tank.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;

Ref<TYSocket> TYCFireStationTruckHose::hoseSocket() const { return HoseSocket.GetTarget<TYSocket>(); }

void TYCFireStationTruckHose::OnStarted() {
  nozzle = GetComponent<TYDraggableObject>();
  // Without these no handler is added, which is why the handlers use nozzle and hoseSocket()
  // unasked.
  if (!Needs(nozzle, "its draggable") || !Needs(hoseSocket(), "HoseSocket")) return;
  isWaterPipe = true;
  GoBack();
  for (auto& line : startLine->GetComponentsBelow<LineRenderer>()) {
    line->SetWidths(width, width);
    if (material) line->sharedMaterials = {material};
  }
  // The tube ends at the nozzle itself if nothing lies below it. Its limits are given in
  // startLine's own space, while HandleDrag uses the same corners in the world.
  HangTube(*startLine, transform.ChildCount() ? transform.Child(0) : transform,
           {.length = 1.2f,
            .links = 20,
            .unrolls = true,
            .least = startLine->ToLocal(limitMin->Position()),
            .most = startLine->ToLocal(limitMax->Position())});
  nozzle->OnPointerDown.Add(*this, &TYCFireStationTruckHose::HandleOnPointerDown);
  nozzle->OnPointerHold.Add(*this, &TYCFireStationTruckHose::HandleDrag);
  nozzle->OnPointerUp.Add(*this, &TYCFireStationTruckHose::HandleOnPointerUp);
}

void TYCFireStationTruckHose::HandleOnPointerDown() {
  pickedUpAt = hoseSocket()->WorldPosition();
  // Ends a spray that may still run before a new one takes its place in spraying, and leaves all
  // off if there is no water.
  StopWater();
  if (!isWaterPipe || !waterLevel->isThereWater) return;
  waterLevel->waterPipeOn = true;
  waterLevel->SetWater2(true);
  waterLevel->DrainingWater();
  water.Play();
  if (auto jet = GetComponentBelow<TYEInstantiateParticleSystem>()) jet->Play();
  spraying = StartRoutine(SprayWater(waterBox, waterSize, fireLayer, 0.3f, [](Extensions::TYEPetController& pet) {
    pet.ResetPatterns();
    pet.ResetDirtPatterns();
  }));
}

void TYCFireStationTruckHose::HandleDrag(Sender, Vector2 position) {
  Vector2 holder = hoseSocket()->WorldPosition();
  if (Distance(holder, pickedUpAt) > 0.1f) return GoBack();  // the truck drives off
  Vector2 least = limitMin->Position(), most = limitMax->Position();
  // The nozzle is mirrored to the right of its holder: with the holder at x = 2, a finger at 3
  // gives -1, and one at 2 or less gives 1.
  nozzle->SetScale({position.x > holder.x ? -1.f : 1.f, 1});
  nozzle->SetWorldPosition({Clamp(position.x, least.x, most.x), Clamp(position.y, least.y, most.y)});
  // It lies before the truck, as its hose does.
  auto truck = hoseSocket()->GetComponentAbove<TYCFireStationFireAmbulanceTruck>();
  if (auto group = truck ? truck->GetComponent<SortingGroup>() : nullptr)
    nozzle->UpdateSorting(group->sortingOrder + 1, group->SortingLayerID());
}

void TYCFireStationTruckHose::HandleOnPointerUp() {
  StopWater();
  GoBack();
}

void TYCFireStationTruckHose::StopWater() {
  // spraying is emptied as its routine is stopped, so StopWater can be called again when nothing
  // runs.
  StopRoutine(std::exchange(spraying, {}));
  if (auto jet = GetComponentBelow<TYEInstantiateParticleSystem>()) jet->Stop();
  water.Stop();
  waterLevel->waterPipeOn = false;
  waterLevel->SetWater2(false);
}

void TYCFireStationTruckHose::GoBack() {
  auto holder = hoseSocket();
  if (!nozzle || !holder) return;
  // The drop leads to HandleOnPointerUp, which stops the water and calls GoBack once more. By then
  // the nozzle no longer moves, and the lines below put it away.
  if (nozzle->IsMoving()) return TYCameraManager::Instance()->DropDraggable(*nozzle);  // and hears of that
  nozzle->SetScale({1, 1});
  // A nozzle that already hangs there isn't received a second time.
  if (holder->Count() == 0) holder->Receive(nozzle);
}

}
