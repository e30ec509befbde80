/*
 * Waters the seed holes of a field and digs or fills its plots. A tap on the sprinkler starts a
 * routine that makes nearby holes grow until StopWater ends it; isOn tells the next tap which of
 * the two to do. A plot keeps its state in isPlowed, and SetPlowed turns that into what is seen
 * and what the socket accepts.
 */
#include "locations/farm/field.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/garden/sprout.h"

namespace Tillory::Custom::FarmHouse {

// ---- The sprinkler

void TYCFarmHouseWaterSpray::OnStarted() {
  isOn = false;
  seedAreaSockets = seedAreas->GetComponentsBelow<TYSocket>();
}

void TYCFarmHouseWaterSpray::OnPointerDown(Sender, Vector2) {
  if (isOn) return StopWater();
  StartRoutine(StartWater());
}

Routine TYCFarmHouseWaterSpray::StartWater() {
  constexpr float reach = 3, seconds = 5;
  isOn = true;
  rush.Play();
  for (auto& spray : {leftParticle, rightParticle}) {
    if (spray) spray->Play();
  }
  // Each pass covers the sockets, then waits 0.05 seconds, so five seconds give a hole about a
  // hundred Grow calls at most. A hole exactly 3 away stays dry.
  for (double end = Clock::Now() + seconds; Clock::Now() < end; co_await Seconds(0.05f)) {
    for (auto& socket : seedAreaSockets) {
      if (!socket || Distance(socket->WorldPosition(), WorldPosition()) >= reach) continue;
      if (auto hole = socket->GetComponent<Extensions::TYESeedHole>()) hole->Grow();
    }
  }
  StopWater();
}

void TYCFarmHouseWaterSpray::StopWater() {
  isOn = false;
  rush.Stop();
  for (auto& spray : {leftParticle, rightParticle}) {
    if (spray) spray->Stop();
  }
  // This also ends StartWater when that is the caller, so nothing may follow StopWater there.
  StopAllRoutines();
}

// ---- A plot

void TYCFarmHouseSeedArea::OnStarted() {
  clickable->OnPointerDown.Add(*this, &TYCFarmHouseSeedArea::Clickable_OnPointerDown);
  SetPlowed(isPlowed);
}

void TYCFarmHouseSeedArea::Clickable_OnPointerDown() {
  auto socket = GetComponent<TYSocket>();
  auto sprout = GetComponentBelow<Extensions::TYESprout>();
  bool isBeingSown = socket && socket->Count() > 0;
  // Seeds in the socket or a living sprout keep a dug plot as it is; a dead sprout doesn't, and
  // UnPlow clears it away.
  if (isPlowed && (isBeingSown || (sprout && !sprout->isDead))) return;
  isPlowed ? UnPlow() : Plow();
  PlaySound(digHoleSound);
}

void TYCFarmHouseSeedArea::UnPlow() {
  SetPlowed(false);
  if (auto sprout = GetComponentBelow<Extensions::TYESprout>()) sprout->Destroy();
}

void TYCFarmHouseSeedArea::SetPlowed(bool plowed) {
  isPlowed = plowed;
  auto socket = GetComponent<TYSocket>();
  auto dirt = transform.ChildCount() > 0 ? transform.Child(0).GetComponent<SpriteRenderer>() : nullptr;
  if (!Needs(socket, "its socket") || !Needs(dirt, "a cover as its first child")) return;
  socket->maxAcceptedItems = plowed ? 3 : 0;
  dirt->SetEnabled(!plowed);
}

}
