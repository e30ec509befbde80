#include "core/toys/draggable.h"

#include "core/rooms/camera_manager.h"
#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/machines/state_machine.h"

namespace Tillory::Core {

void TYDraggableObject::OnCreated() {
  fsm = GetComponent<StateMachine>();
  if (startSocket == 0) startSocket = FindStartSocket();
  if (startXPos == 0 && startYPos == 0) {
    startXPos = WorldPositionX();
    startYPos = WorldPositionY();
  }
}

int32_t TYDraggableObject::FindStartSocket() {
  auto parent = transform.Parent();
  if (!parent) return -1;
  auto socket = parent->GetComponent<TYSocket>();
  if (!socket && parent->GetComponent<TYSensitiveTargetBase>() && parent->Parent())
    socket = parent->Parent()->GetComponent<TYSocket>();
  if (!socket) return -1;
  dropSoundVolume = 1;
  auto identifier = TYUtilities::GetIdentifier(*socket);
  return identifier && identifier->ID != 0 ? identifier->ID : -1;
}

// One that was saved in mid-air falls on.
void TYDraggableObject::OnStarted() {
  if (Physics() && !Physics()->Kinematic() && IsFree() && !IsFalling() && !HoldingSocket()) StartFalling();
}

void TYDraggableObject::OnEnabled() {
  if (!isMoving) return;
  auto held = TYCameraManager::Instance()->GetCurrentObjects();
  if (std::ranges::any_of(held, [&](auto& each) { return each == *this; })) return;
  // The finger forgot it while it was switched off. It must be found by others, and not hang in the air.
  isMoving = false;
  tapStart = 0;
  pointerOffset = {};
  Physics()->SetSimulated(true);
  if (!transform.ParentPointer()) BeginDrop();
}

void TYDraggableObject::OnDisabled() {
  isAnswered = false;
  plainScale.reset();
  if (auto pictures = Sprites()) {
    pictures->SetScale({1, 1});
    pictures->SetLocalRotation(defaultRotation);
  }
  StopFalling();
}

void TYDraggableObject::StopFalling() {
  StopRoutine(fallingCorutine);
  fallingCorutine = {};
}

Ref<TYPhysics> TYDraggableObject::Physics() const {
  if (!physics) physics = GetComponent<TYPhysics>();
  return physics;
}

Ref<TYSprites> TYDraggableObject::Sprites() const {
  if (!sprites && Exists()) sprites = GetComponentBelow<TYSprites>(true);
  return sprites;
}

bool TYDraggableObject::IsVisibleByCamera() const {
  auto pictures = Sprites();
  auto picture = pictures ? pictures->MainSprite() : nullptr;
  return picture && picture->IsVisible();
}

Ref<TYSocket> TYDraggableObject::HoldingSocket() const {
  for (Transform* above = transform.ParentPointer(); above; above = above->ParentPointer()) {
    for (auto& socket : above->GetComponents<TYSocket>()) {
      if (std::ranges::any_of(socket->Toys(), [&](auto& toy) { return toy == this; })) return socket;
    }
  }
  return nullptr;
}

bool TYDraggableObject::HaveASocketParent() const {
  return currentSocketParent &&
         std::ranges::any_of(currentSocketParent->DraggablesList(), [&](auto& toy) { return toy == this; });
}

float TYDraggableObject::TimeHoverSocket() const {
  return currentSensitive ? currentSensitive->GetHoverTime(*this) : 0;
}

void TYDraggableObject::SetTimeHoverSocket(float seconds) {
  auto* record = currentSensitive ? currentSensitive->GetHoverData(*this) : nullptr;
  if (record) record->hoverTime = seconds;
}

const TYSocketTag* TYDraggableObject::ContainsTagType(std::string_view name) const {
  auto found =
      std::ranges::find(socketTags, name, [](auto& entry) -> std::string_view { return entry.socketTag.name; });
  return found == socketTags.end() ? nullptr : &*found;
}

// Not what somebody rides on: they would go with it.
static bool CanBeDestroyedWithContents(const TYDraggableObject& toy) {
  return std::ranges::all_of(toy.GetComponentsBelow<TYDraggableObject>(true),
                             [](auto& each) { return each->canBeDestroyed; });
}

const TYSocketTag* TYDraggableObject::ContainsSocketTag(const TYTagsDefinitions::SensitiveType& type) const {
  static const TYSocketTag trashCan{{"Miscs\\TrashCan"}};
  if (auto* own = ContainsTagType(type.name)) return own;
  return type == trashCan.socketTag && CanBeDestroyedWithContents(*this) ? &trashCan : nullptr;
}

const TYHoverTag* TYDraggableObject::ContainsHoverTag(const TYTagsDefinitions::SensitiveType& type) const {
  auto found = std::ranges::find(hoverTags, type, &TYHoverTag::hoverTag);
  return found == hoverTags.end() ? nullptr : &*found;
}

void TYDraggableObject::Send(std::string_view event) {
  if (fsm) fsm->Send(event);
}

// ---- Events without a finger

void TYDraggableObject::SimulateOnPointerDown(Toy toy, Sender sender, Vector2 position) {
  if (!toy) return;
  toy->OnPointerDown(sender, position);
  toy->Send("OnPointerDown");
}
void TYDraggableObject::SimulateOnPointerUp(Toy toy, Sender sender, Vector2 position) {
  if (!toy) return;
  toy->OnPointerUp(sender, position);
  toy->Send("OnPointerUp");
}
void TYDraggableObject::SimulateOnPointerHold(Toy toy, Sender sender, Vector2 position) {
  if (toy) toy->OnPointerHold(sender, position);
}
void TYDraggableObject::SimulateOnPointerDrag(Toy toy, Sender sender, Vector2 position) {
  if (toy) toy->OnPointerDrag(sender, position);
}
void TYDraggableObject::SimulateOnTapped(Toy toy, Sender sender, Vector2 position) {
  if (toy) toy->OnTapped(sender, position);
}
void TYDraggableObject::SimulateOnEndRotation(Toy toy, Sender sender) {
  if (toy) toy->OnEndRotation(sender);
}
void TYDraggableObject::SimulateOnEndResetRotation(Toy toy, Sender sender) {
  if (toy) toy->OnEndResetRotation(sender);
}
void TYDraggableObject::SimulateOnAir(Toy toy, Sender sender) {
  if (toy) toy->OnAir(sender);
}
void TYDraggableObject::SimulateOnOverSocketEnter(Toy toy, Sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketEnter(*toy, socket);
}
void TYDraggableObject::SimulateOnOverSocketDrag(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketDrag(sender, socket);
}
void TYDraggableObject::SimulateOnOverSocketHold(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketHold(sender, socket);
}
void TYDraggableObject::SimulateOnOverSocketExit(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketExit(sender, socket);
}
void TYDraggableObject::SimulateOnOverSocketUp(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketUp(sender, socket);
}
void TYDraggableObject::SimulateOnOverSocketRecieve(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnOverSocketRecieve(sender, socket);
}
void TYDraggableObject::SimulateOnRemovedFromSocket(Toy toy, Sender sender, TYSocket& socket) {
  if (toy) toy->OnRemovedFromSocket(sender, socket);
}
void TYDraggableObject::SimulateOnOverHoverEnter(Toy toy, Sender sender, TYHovering& hovering) {
  if (toy) toy->OnOverHoverEnter(sender, hovering);
}
void TYDraggableObject::SimulateOnOverHoverExit(Toy toy, Sender sender, TYHovering& hovering) {
  if (toy) toy->OnOverHoverExit(sender, hovering);
}
void TYDraggableObject::SimulateOnOverHoverHold(Toy toy, Sender sender, TYHovering& hovering) {
  if (toy) toy->OnOverHoverHold(sender, hovering);
}
void TYDraggableObject::SimulateOnOverHoverDrag(Toy toy, Sender sender, TYHovering& hovering) {
  if (toy) toy->OnOverHoverDrag(sender, hovering);
}
void TYDraggableObject::SimulateOnOverHoverUp(Toy toy, Sender sender, TYHovering& hovering) {
  if (toy) toy->OnOverHoverUp(sender, hovering);
}
void TYDraggableObject::SimulateOnGroundDroped(Toy toy, Sender sender, const Contact& contact) {
  if (toy) toy->OnGroundDroped(sender, contact);
}
void TYDraggableObject::SimulateOnGroundPlaced(Toy toy, Sender sender, Collider& collider) {
  if (toy) toy->OnGroundPlaced(sender, collider);
}

}
