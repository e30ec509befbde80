/*
 * Fills the tank, clears the tester's markers and keeps tools from leaving with a car. A nozzle
 * over the filler opens the flap and starts Fill, which runs until the nozzle leaves or the level
 * reaches 100. A funnel that is put in place takes the marker away. A fitting watches its tool for
 * as long as its socket holds it.
 */
#include "locations/garage/service.h"

#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/garage/car.h"
#include "locations/garage/tester.h"

namespace Tillory::Custom {

// ---- Fuel from the pump

Routine TYCGarageGasFillUp::Fill() {
  // From 0 this takes 50 seconds, with two running together 25. Each checks the level right before
  // its step, so whole numbers end at exactly 100.
  while (gasLvl < 100) {
    ++gasLvl;
    co_await Seconds(0.5f);
  }
}

void TYCGarageGasFillUp::OpenFlap() {
  if (auto hole = GetComponentBelow<TYCGarageTestOpenGasHole>()) hole->Open();
}

void TYCGarageGasFillUp::OnDraggableEnterOverMe(TYSocket&, TYDraggableObject&, Vector2) {
  OpenFlap();
  StartFill();
}

// It turns by its pictures, which are upright again whatever happens to it.
void TYCGarageGasFillUp::OnDraggableHoldOverMe(TYSocket&, TYDraggableObject& nozzle, Vector2) {
  if (nozzle.Sprites()) nozzle.Sprites()->SetLocalRotation(25.5f);
  nozzle.SetWorldPosition(WorldPosition() + Vector2{1.05f, 0});
}

void TYCGarageGasFillUp::OnDraggableExitOverMe(TYSocket&, TYDraggableObject& nozzle, Vector2) {
  StopFill();
  if (nozzle.Sprites()) nozzle.Sprites()->SetLocalRotation(0);
}

// ---- Funnels

static void HideMarker(SceneObject& marker) {
  // Only the picture goes; the object stays.
  if (auto renderer = marker.GetComponent<SpriteRenderer>()) renderer->sprite = nullptr;
}

void TYCGarageGassFunellSocket::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  HideMarker(*col);
  fill->OpenFlap();
}

void TYCGarageOilFunellSocket::OnReceivedObject(TYSocket&, TYDraggableObject&) {
  if (transform.ChildCount() > 0) HideMarker(transform.Child(0).object);
}

// ---- What all of them have in common

void TYCGaragePlace::OnStarted() {
  if (Needs(Socket(), "its socket")) {
    Socket()->draggableIgnoreInterogations.Add(*this, &TYCGaragePlace::DoesNotFit);
  }
}

// True makes the socket pass over the toy.
bool TYCGaragePlace::DoesNotFit(TYDraggableObject& toy, Vector2) { return !Socket()->IsFor(toy); }

void TYCGarageFitting::OnReceivedObject(TYSocket&, TYDraggableObject& tool) {
  StartRoutine(StayBehind(tool.Handle<TYDraggableObject>()));
}

Routine TYCGarageFitting::StayBehind(Ref<TYDraggableObject> tool) {
  // The room at the time of arrival is what later frames are compared with.
  auto room = GetComponentAbove<TYRoom>();
  // Ends by itself once the tool is gone or no longer in this socket.
  while (tool && tool->HoldingSocket() == Socket()) {
    if (GetComponentAbove<TYRoom>() != room) {
      // Taken out of the socket first, so that it is free to go home.
      Socket()->Remove(tool);
      tool->ResetToInitialPosition(true);
      co_return;
    }
    co_await NextFrame();
  }
}

}
