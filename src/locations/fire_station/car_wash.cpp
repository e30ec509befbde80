/*
 * Washes the mud off a vehicle with tools that are recognised by a number. One class counts the
 * tools being held and keeps the vehicle's collider on while there is at least one. The other
 * hears a tool enter and leave its region, and three seconds after an entry all such regions in
 * the scene check whether a tool is inside.
 */
#include "locations/fire_station/car_wash.h"

#include "core/sockets/hovering.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "engine/objects/scene.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/household/washable.h"

namespace Tillory::Custom {

using Extensions::TYEDataHolder;

void TYCCarWash::OnStarted() {
  for (auto& number : Scene::Current().FindAll<TYEDataHolder>()) {
    auto tool = number->GetComponent<TYDraggableObject>();
    // Only toys whose number stands in washID are counted, and only those found in the scene at
    // this moment.
    if (!tool || std::ranges::count(washID, number->ints) == 0) continue;
    washers.push_back(tool);
    tool->OnPointerDown.Add(*this, &TYCCarWash::CountHeld);
    tool->OnPointerUp.Add(*this, &TYCCarWash::CountHeld);
  }
  // Sets the collider for the start too, before any tool has been pressed or let go.
  CountHeld();
}

void TYCCarWash::CountHeld() {
  auto isHeld = [](const Ref<TYDraggableObject>& tool) { return tool && tool->IsMoving(); };
  washerNum = static_cast<int32_t>(std::ranges::count_if(washers, isHeld));
  carCol->SetEnabled(washerNum > 0);
}

void TYCFireStationHover::OnStarted() {
  auto hover = GetComponent<TYHovering>();
  if (!Needs(hover, "its region")) return;
  if (auto vehicle = transform.Parent()) pol = vehicle->GetComponentBelow<Extensions::TYEPolygon>(true);
  hover->OnDraggableEnterRegion.Add(*this, &TYCFireStationHover::Hover_OnDraggableEnterRegion);
  hover->OnDraggableLeaveRegion.Add(*this, &TYCFireStationHover::Hover_OnDraggableLeaveRegion);
}

bool TYCFireStationHover::IsTool(const TYDraggableObject& toy) const {
  auto number = toy.GetComponent<TYEDataHolder>();
  return number && number->ints == id;
}

void TYCFireStationHover::Hover_OnDraggableEnterRegion(Sender, TYDraggableObject& tool, Vector2) {
  if (!IsTool(tool)) return;
  if (auto foam = tool.GetComponentBelow<ParticleSystem>()) foam->Play();
  isInHover = true;
  ac.Play();
  // While a check is pending, further entries start no second one. Without pol there is nothing to
  // wash.
  if (!pol || isCalled) return;
  isCalled = true;
  CallLater("CheckAll", 3);
}

void TYCFireStationHover::Hover_OnDraggableLeaveRegion(Sender, TYDraggableObject& tool, Vector2) {
  if (!IsTool(tool)) return;
  if (auto foam = tool.GetComponentBelow<ParticleSystem>()) foam->Stop();
  isInHover = false;
  ac.Stop();
}

// Two brushes are done at the same time.
void TYCFireStationHover::CheckAll() {
  for (auto& each : Scene::Current().FindAll<TYCFireStationHover>()) each->CheckIsInside();
}

void TYCFireStationHover::CheckIsInside() {
  // Cleared even if the tool has gone, so that the next entry can start a new wait.
  isCalled = false;
  if (isInHover && pol) pol->ShowCleanParticle();  // the mud goes with it
}

}
