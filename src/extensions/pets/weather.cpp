/*
 * Switches rain on and off and lets single drops fall into bowls. The weather sets the emission of
 * the rain effects, and draws again by chance when a listed room is entered. The controller keeps
 * a row of drops and releases one per timed call; once the row is used up, it gathers them all and
 * begins again. A falling drop looks for a bowl's socket on its way, fills the bowl a little and
 * hides until the next gathering.
 */
#include "extensions/pets/weather.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/food/bowls.h"
#include "extensions/pets/garden/planting.h"

namespace Tillory::Extensions {

// ---- TYEWeather

void TYEWeather::OnStarted() {
  if (TYCameraManager::Instance()) TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYEWeather::HandleRoomChange);
  SetWeather(weather);
}

void TYEWeather::SetWeather(Weather value) {
  weather = value;
  SetRain(weather == Weather::Rain);
}

void TYEWeather::SetRain(bool rain) {
  // Just the emission is switched, so drops already in the air finish their fall.
  for (auto& effect : rainParticles->GetComponentsBelow<ParticleSystem>(true)) effect->emission.enabled = rain;
}

void TYEWeather::HandleRoomChange(TYGeneralGameManager::RoomInformations& room) {
  if (std::ranges::any_of(rainRoom, [&](auto& each) { return each.RoomName == room.RoomName; })) ChangeWeather();
}

void TYEWeather::ChangeWeather() {
  // With a chance of 0.3 it rains after about three of ten entries. The field weather stays Rain
  // even when the draw says no, so the next entry can draw again.
  if (autoChange && weather == Weather::Rain) SetRain(Random::Range(0.f, 1.f) < chance);
}

// ---- TYERainDrop

static void RaiseWaterIn(TYEBowlFromCave& bowl) {
  auto pictures = bowl.GetComponentBelow<TYSprites>();
  // growThis tells how full the bowl is: from a scale of 1 on, drops add nothing.
  if (!bowl.growThis || bowl.growThis->LocalScale().x >= 1 || !pictures || pictures->NumOfChilds() == 0) return;
  GrowBy(pictures->transform.Child(0), {0.07f, 0.07f, 0});
}

void TYERainDrop::OnAir(TYDraggableObject& drop) {
  if (!initPosition) return;
  // The line runs from the start of the fall to the present place, so a fast drop can't skip a
  // socket between two frames.
  for (auto& hit : Physics::LinecastAll(*initPosition, WorldPosition(), Layers::Mask("L_SOCKET"))) {
    if (hit.collider->object.name != "OldBowlSocketParent_socket") continue;
    if (drop.IsVisibleByCamera()) PlaySoundAt(*hit.collider, dropletSound);
    if (auto bowl = hit.collider->GetComponentBelow<TYEBowlFromCave>()) RaiseWaterIn(*bowl);
    return SetActive(false);
  }
}

// ---- TYERaindropController

Routine TYERaindropController::OnStarted() {
  while (!rainRCompList.front().IsAssigned()) co_await NextFrame();
  for (auto& entry : rainRCompList) {
    auto drop = entry.IsAssigned() ? entry.Target()->GetComponent<TYERainDrop>() : nullptr;
    if (Needs(drop && drop->Draggable(), "a drop")) rainDrops.push_back(drop->Draggable());
  }
  Gather(false);
  RandomTimeDrop();
}

void TYERaindropController::RandomTimeDrop() {
  // Leaves one call pending at most, also when this is called from outside.
  CancelCalls();
  CallLater("DropRain", static_cast<float>(Random::Range(2, 5)));
}

void TYERaindropController::DropRain() {
  // With three drops, three calls release them in turn and the fourth only gathers them. An entry
  // that has gone uses up its call without a drop.
  if (current >= rainDrops.size()) {
    current = 0;
    Gather(false);
  } else if (auto drop = rainDrops[current++]) {
    drop->SetActive(true);
    drop->BeginDrop();
  }
  RandomTimeDrop();
}

void TYERaindropController::Gather(bool areShown) {
  for (auto& drop : rainDrops) {
    if (!drop) continue;
    // The fall is ended and physics taken off before the move, or the drop would not stay at its
    // starting place.
    drop->StopFalling();
    drop->Physics()->SetKinematic(true);
    drop->transform.SetParent(transform);
    drop->transform.SetLocalPosition({});
    drop->UpdateSorting(500, SpriteLayer::S_INTERACTIVE);
    SetTouchable(*drop, false);
    drop->SetActive(areShown);
  }
}

}
