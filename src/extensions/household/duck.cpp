/*
 * Makes a wound duck swim and hides its swimming place when the tub drains. Socket callbacks keep
 * isInWater, and only while that is set does a tap on the key reach Switch, which measures the
 * water and starts the swimming routine. The swimming area follows the events of its tubs and
 * shows or hides its colliders and children together.
 */
#include "extensions/household/duck.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/physics/queries.h"
#include "extensions/household/sink.h"

namespace Tillory::Extensions {

void TYEDuck::OnStarted() { switcher->OnPointerDown.Add(*this, &TYEDuck::HandleSwitcher); }

void TYEDuck::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (socket.HasTag(sock.socketTag)) isInWater = true;
}

void TYEDuck::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!socket.HasTag(sock.socketTag)) return;
  // Leaving the water would end the loop in YMove by itself, but only Switch stops the sound and
  // resets the key.
  if (isOn) Switch(false);
  isInWater = false;
}

void TYEDuck::HandleSwitcher() {
  if (isInWater) return Switch(!isOn);
  if (auto key = switcher->GetComponent<Animator>()) key->Play("Wind");
}

void TYEDuck::Switch(bool on) {
  isOn = on;
  if (auto key = switcher ? switcher->GetComponent<Animator>() : nullptr) key->Play(isOn ? "On" : "Default");
  StopAllRoutines();
  duckSoundAc.Stop();
  if (!isOn) return;

  LayerMask layer = Layers::Mask("Water");
  auto water = Physics::CircleCast(WorldPosition(), 0.4f, {}, Physics::unlimited, layer);
  if (!water) return;
  Bounds bounds = water.collider->Bounds();
  // Both rays start 0.01 outside the bounds and run inwards at the duck's height, so they find the
  // edge of the shape at that height, which may lie well inside its bounds.
  auto leftEdge = Physics::Raycast({bounds.Min().x - 0.01f, WorldPositionY()}, {1, 0}, Physics::unlimited, layer);
  auto rightEdge = Physics::Raycast({bounds.Max().x + 0.01f, WorldPositionY()}, {-1, 0}, Physics::unlimited, layer);
  if (leftEdge && rightEdge) StartRoutine(YMove(leftEdge.point.x, rightEdge.point.x));
}

Routine TYEDuck::YMove(float minX, float maxX) {
  duckSoundAc.Play();
  while (isInWater) {
    float x = WorldPositionX(), direction = Scale().x > 0 ? -1 : 1;
    // With minX at -2, a duck at -1.99 swimming left moves to -2.01, fails the test in the next
    // frame and is mirrored, then swims right from the frame after that.
    if (direction < 0 ? x > minX : x < maxX)
      SetWorldPositionX(x + 0.02f * direction);
    else
      SetScale({direction, 1});
    co_await NextFrame();
  }
}

Routine TYEDuckSwimmingArea::OnStarted() {
  bool hasWater = false;
  for (auto& entry : bathtub) {
    for (auto& tub : entry.GetTargets<TYEGrandparentsSinkController>()) {
      tub->onFull.Add(*this, &TYEDuckSwimmingArea::HandleFull);
      tub->onEmptyingTub.Add(*this, &TYEDuckSwimmingArea::HandleEmptyingTub);
      hasWater |= tub->itsWater;
    }
  }
  co_await EndOfStart();
  Show(hasWater);
}

void TYEDuckSwimmingArea::Show(bool isShown) {
  // On hiding, the socket gives up its toys before the colliders and children go; showing leaves
  // its contents alone.
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket") && !isShown) socket->DiscardAll();
  SetColliders(isShown);
  for (Transform* child : transform.Children()) child->object.SetActive(isShown);
}

}
