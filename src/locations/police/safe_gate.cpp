/*
 * Ties a sliding gate to a key slot and a handle. The slot's events switch the handle's collider,
 * and whether that collider is enabled is the one record of the lock: the lamps follow it and the
 * drag reads it. A press stores where the finger holds the gate, drags move it from there, and
 * holding brings the object in boxColl and the layer of poly up to date.
 */
#include "locations/police/safe_gate.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"

namespace Tillory::Custom::Police {

static constexpr float nearlyShut = 4.05f;

void TYCPoliceSafeGate::OnStarted() {
  if (auto slot = GetComponentBelow<TYSocket>(); Needs(slot, "its key's slot")) {
    slot->OnReceivedObject.Add(*this, &TYCPoliceSafeGate::KeySocket_OnReceivedObject);
    slot->OnRemovedObject.Add(*this, &TYCPoliceSafeGate::KeySocket_OnRemovedObject);
  }
  dragPoint = GetComponentBelow<TYClickableObject>();
  if (!Needs(dragPoint, "its handle")) return;
  dragPoint->OnPointerDown.Add(*this, &TYCPoliceSafeGate::DragPoint_OnPointerDown);
  dragPoint->OnPointerDrag.Add(*this, &TYCPoliceSafeGate::DragPoint_OnPointerDrag);
  dragPoint->OnPointerHold.Add(*this, &TYCPoliceSafeGate::DragPoint_OnPointerHold);
  dragPoint->OnPointerUp.Add(*this, &TYCPoliceSafeGate::DragPoint_OnPointerUp);
  // The lock itself stays as it is here; the lamps are brought in line with the collider as it
  // stands at the start.
  SetUnlocked(IsUnlocked());
  Follow();
}

bool TYCPoliceSafeGate::IsUnlocked() const {
  auto box = dragPoint->GetComponent<BoxCollider>();
  return box && box->IsEnabled();
}

void TYCPoliceSafeGate::SetUnlocked(bool isUnlocked) {
  auto light = [](const RSceneObject& lamp, bool isLit) {
    auto picture = lamp.Target() ? lamp.Target()->GetComponent<SpriteRenderer>() : nullptr;
    if (picture) picture->SetEnabled(isLit);
  };
  light(greenLight, isUnlocked);
  light(redLight, !isUnlocked);
  if (!dragPoint) return;
  if (auto box = dragPoint->GetComponent<BoxCollider>()) box->SetEnabled(isUnlocked);
}

void TYCPoliceSafeGate::KeySocket_OnReceivedObject(Sender, TYDraggableObject&) { SetUnlocked(true); }

void TYCPoliceSafeGate::KeySocket_OnRemovedObject() {
  // The clamp returns the bound itself, so a gate dragged fully shut compares equal to maxX.
  // Anywhere else the key comes out and the handle stays free.
  if (transform.LocalPosition().x == maxX) SetUnlocked(false);
}

void TYCPoliceSafeGate::DragPoint_OnPointerDown(Sender, Vector2 position) {
  dragPos = position;
  // With the gate at 10 and the finger at 8 this is 2, so a finger moved to 9 puts the gate at 11,
  // before the clamp.
  distance = WorldPosition().x - position.x;
}

void TYCPoliceSafeGate::DragPoint_OnPointerDrag(Sender, Vector2 position) {
  if (!IsUnlocked()) return;  // another finger has taken the key out
  SetWorldPosition({distance + position.x, WorldPosition().y});
  transform.SetLocalPosition({Clamp(transform.LocalPosition().x, minX, maxX), clampY, transform.LocalPosition().z});
  // A finger that moves straight up or down makes no sound, nor does a gate that has reached
  // either end.
  position.x == dragPos.x || IsAtEnd() ? aud.Stop() : aud.KeepPlaying();
  dragPos = position;
}

bool TYCPoliceSafeGate::IsAtEnd() const {
  float place = transform.LocalPosition().x;
  return place == minX || place == maxX;
}

void TYCPoliceSafeGate::DragPoint_OnPointerHold() {
  if (IsAtEnd()) aud.Stop();
  Follow();
}

void TYCPoliceSafeGate::Follow() {
  if (boxColl.Target()) boxColl.Target()->transform.SetPosition(transform.Position());
  if (!poly) return;
  // At 4.05 itself the gate still counts as shut.
  bool isOpen = transform.LocalPosition().x < nearlyShut;
  poly->SetLayer(Layers::Find(isOpen ? "PoliceCar" : "PoliceCarInside"));
  SetWithinReach(*poly, isOpen);
}

}
