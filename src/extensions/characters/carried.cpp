#include "extensions/characters/carried.h"

#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// ---- Somebody

Carried::Carried(TYDraggableObject& who, std::optional<Vector2> ground) : rider(who.object.AddComponent<TYERider>()) {
  rider->toy = who;
  rider->ground = ground;
  rider->GetOn();
}

Carried::~Carried() {
  if (rider) rider->GetOff();
}

Carried& Carried::operator=(Carried&& other) {
  std::swap(rider, other.rider);
  return *this;
}

void Carried::SetGround(Vector2 place) {
  if (rider) rider->ground = place;
}

void TYERider::GetOn() {
  SetDoNotSave(neverSaved);
  isOn = true;
  handovers = toy->Handovers();
  if (auto person = GetComponent<TYECharacterController>()) {
    couldBeParked = person->addToMenu;
    for (auto& other : GetComponents<TYERider>()) couldBeParked |= other != this && other->isOn && other->couldBeParked;
    person->addToMenu = false;
  }
  TYSharing::Instance().onBeforeSave.Add(*this, &TYERider::RestForSave);
  TYSharing::Instance().onSaved.Add(*this, &TYERider::GoOn);
}

// A finger, a socket or the pool has it now.
bool TYERider::IsTaken() const { return !toy || toy->Handovers() != handovers; }

void TYERider::GetOff() {
  Destroy(this);
  if (!std::exchange(isOn, false)) return;  // a save has set them down
  Park(true);
  if (!isStill || IsTaken()) return;
  toy->Physics()->SetKinematic(wasKinematic);
  if (wasFalling) toy->BeginDrop();
}

// On two rides at once, they can be parked again after the last one.
void TYERider::Park(bool canBe) {
  auto rides = GetComponents<TYERider>();
  if (canBe && std::ranges::any_of(rides, [](auto& ride) { return ride->isOn; })) return;
  auto person = GetComponent<TYECharacterController>();
  if (!person) return;
  person->addToMenu = canBe && couldBeParked;
  if (canBe) person->ResetMarker();  // they may have been out of sight for long
}

// What falls has the floor already, and would leave it for what lies below.
void TYERider::HoldStill() {
  isStill = true;
  wasKinematic = toy->Physics()->Kinematic();
  wasFalling = toy->IsFalling();
  toy->StopFalling();
  toy->Physics()->SetKinematic(true);
}

void TYERider::RestForSave() {
  if (!isOn) return;
  if (auto person = GetComponent<TYECharacterController>()) person->addToMenu = couldBeParked;
  if (IsTaken()) return;
  if (isStill) toy->Physics()->SetKinematic(wasKinematic);
  if (!ground) return;
  isOn = false;
  toy->SetWorldPosition(*ground);
  if (auto socket = toy->HoldingSocket()) {
    socket->Discard(toy);
  } else {
    toy->CountHandover();
    toy->BeginDrop();
  }
}

void TYERider::GoOn() {
  if (!isOn) return;
  Park(false);
  if (isStill && !IsTaken()) toy->Physics()->SetKinematic(true);
}

// ---- A floor

void CarryingFloor::Close(SceneObject& cabin) {
  if (std::exchange(isClosed, true)) return;
  for (auto& placement : cabin.GetComponentsBelow<TYPlacementCollider>()) {
    auto line = placement->Collider();
    if (!line || line->IsTrigger() || placement->GetComponentAbove<TYDraggableObject>()) continue;
    for (Transform* child : placement->transform.Children()) {
      auto toy = child->GetComponent<TYDraggableObject>();
      if (!toy || toy->IsMoving()) continue;
      riders.emplace_back(*toy).rider->HoldStill();
    }
    lines.push_back(line);
  }
  // Also who sits on a chair there.
  for (auto& person : cabin.GetComponentsBelow<TYECharacterController>()) {
    auto toy = person->GetComponent<TYDraggableObject>();
    auto isOnIt = [&](Carried& ride) { return ride.rider->toy == toy; };
    if (toy && !toy->IsMoving() && std::ranges::none_of(riders, isOnIt)) riders.emplace_back(*toy);
  }
  for (auto& line : lines) SwitchOff(*line);
}

void CarryingFloor::Open() {
  if (!std::exchange(isClosed, false)) return;
  for (auto& line : std::exchange(lines, {})) {
    if (line) SwitchOn(*line);
  }
  riders.clear();
}

}
