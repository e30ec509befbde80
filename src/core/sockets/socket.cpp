#include "core/sockets/socket.h"

#include "core/reports/logging.h"
#include "core/sockets/sensitive_target.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

// The box of a collider if its object stood there at scale 1 without a parent.
static FlatBox BoxAtFullSize(const Collider& collider, Vector2 place, const Quaternion& rotation) {
  Shape shape;
  collider.BuildShape({rotation * Vector3{1, 0, 0}, rotation * Vector3{0, 1, 0}, place}, shape);
  return shape.Box();
}

std::string TYSocketTag::ToString() const {
  std::string text = socketTag.name;
  std::ranges::replace(text, '\\', '-');
  return text;
}

// ---- Beginning

void TYSocket::OnCreated() {
  ISensitive::OnCreated();
  Collider();
}

Ref<Tillory::Collider> TYSocket::Collider() const {
  if (!eventCollider) eventCollider = GetComponent<Tillory::Collider>();
  return eventCollider;
}

void TYSocket::OnStarted() {
  if (std::exchange(started, true)) return;
  if (ignoreWhenFull) SwitchCollider(true);
  // What lies in it from the beginning, or again after a load.
  for (auto& target : GetComponentsBelow<TYSensitiveTargetBase>()) {
    if (target && target->GetComponentAbove<TYSocket>() == *this) Adopt(target->transform, target);
  }
  Adopt(transform, {});
}

void TYSocket::Adopt(Transform& parent, const Ref<TYSensitiveTargetBase>& target) {
  std::vector<Ref<TYDraggableObject>> toys;
  for (Transform* child : parent.Children()) {
    if (auto toy = child->GetComponent<TYDraggableObject>()) toys.push_back(toy);
  }
  for (auto& toy : toys) {
    if (!toy || Holds(*toy)) continue;
    const TYSocketTag plain{.socketTag = socketTag};
    auto* own = toy->ContainsSocketTag(socketTag);
    Receive(toy, {.tagData = own ? own : &plain, .playSound = false, .sensitiveTarget = target});
  }
}

// ---- Taking

bool TYSocket::Receive(Ref<TYDraggableObject> draggable, const ReceiveSettings& settings) {
  if (!draggable) return TYCDebugLogDisplayer::OwnPrinter(*this, " passed draggable is null!"), false;
  TYDraggableObject& toy = *draggable;
  const TYSocketTag* entry = settings.tagData ? settings.tagData : toy.ContainsSocketTag(socketTag);
  if (!entry) return TYCDebugLogDisplayer::OwnPrinter(toy.object.name, " tagData is null!"), false;
  const TYSocketTag tagData = *entry;  // listeners may change the toy's list
  TYPhysics& physics = *toy.Physics();

  RemoveNulls();
  bool makesRoom = DiscardLastItem && Count() > 0;
  if (IsFull() && !makesRoom) return false;
  // It must fit in the pose that it will take.
  float rotation = toy.LocalRotation();
  toy.SetLocalRotation(tagData.rotate);
  if (!IsFitting(physics)) return toy.SetLocalRotation(rotation), false;
  if (Holds(toy)) return false;
  toy.SetLocalRotation(rotation);
  if (makesRoom) Discard(socketDraggablesList.back());
  if (IsFull()) return false;

  isPlayingSoundThisReceive = settings.playSound;
  auto target = settings.sensitiveTarget ? settings.sensitiveTarget : GetTarget(toy);
  socketDraggablesList.push_back(toy);
  OnBeforeReceivedObject(*this, toy);
  if (!Holds(toy)) return false;

  physics.SetKinematic(true);
  for (auto& other : socketDraggablesList) {
    auto foot = physics.SupportCollider(), otherFoot = other ? other->Physics()->SupportCollider() : nullptr;
    if (foot && otherFoot && foot != otherFoot) IgnoreContacts(*foot, *otherFoot);
  }
  toy.SetLocalRotation(tagData.rotate);
  toy.PreReceivedBySocket(*this, &tagData);
  toy.SetLocalRotation(rotation);
  TYUtilities::SetParent(toy, target ? Ref<Component>(target) : Ref<Component>(*this));

  Vector2 anchor = tagData.offset;
  if (CalcFromBase) {
    float lowest = 0;
    bool isMeasured = false;
    for (auto& collider : {physics.DraggableCollider(), physics.SupportCollider()}) {
      if (!collider) continue;
      float bottom = BoxAtFullSize(*collider, {}, Quaternion::Angle(tagData.rotate)).min.y;
      lowest = std::exchange(isMeasured, true) ? std::min(lowest, bottom) : bottom;
    }
    anchor.y -= lowest;
  }
  if (auto sprites = toy.Sprites()) sprites->SetMirror(tagData.flipping);

  Vector2 place = toy.LocalPosition();
  if (GoToAnchorX) place.x = anchor.x;
  if (GoToAnchorY) place.y = anchor.y;
  OvverideDraggableLocalPosition.Ask(place);
  if (MakeShureIsInsideCollider && !GoToAnchorX && Collider() && physics.DraggableCollider()) {
    toy.SetLocalRotation(tagData.rotate);
    Bounds room = Collider()->Bounds(), size = physics.DraggableCollider()->Bounds();
    toy.SetLocalRotation(rotation);
    float side = transform.Scale().x < 0 ? -1 : 1;
    if (room.size.x < size.size.x) {
      place.x = anchor.x;
    } else {
      place.x += side * std::max(room.Min().x - size.Min().x, 0.f);
      place.x += side * std::min(room.Max().x - size.Max().x, 0.f);
    }
  }

  EndGlide(toy);
  bool glides = target ? target->animate : MoveAnimation || UpAnimation;
  if (glides && AnimSpeed > 0 && object.IsActive() && !settings.disableAnimation) {
    // It goes on while the socket's room is switched off.
    int glide = BeginGlide(toy);
    TYGameManager::Instance()->StartRoutine(YSocketEnterAnimation(toy, place, tagData, settings.playSound, glide));
  } else {
    toy.SetLocalPosition(place);
    toy.SetLocalRotation(tagData.rotate);
    toy.ReceivedBySocket(*this, &tagData, settings.playSound);
    OnReceivedObject(*this, toy);
    UpdateSorting();
    if (settings.playSound) PlayReceiveSound(toy, tagData);
  }
  // Unless a listener has sent it on: nothing would ever switch the collider on again.
  if (ignoreWhenFull && !AcceptMultipleObjects() && Holds(toy)) SwitchCollider(false);
  return true;
}

bool TYSocket::CanRecieve(TYDraggableObject& draggable) {
  RemoveNulls();
  return IsFitting(*draggable.Physics()) && !IsFull();
}

// However large the socket is drawn, things must fit into its plain size.
bool TYSocket::IsFitting(const Bounds& draggable) {
  if (!Collider()) return true;
  FlatBox box = BoxAtFullSize(*Collider(), WorldPosition(), transform.Rotation());
  return IsFitting(draggable, Bounds::MinMax(box.min, box.max));
}

bool TYSocket::IsFitting(TYPhysics& draggable) {
  auto collider = draggable.DraggableCollider();
  return IsFitting(collider ? collider->Bounds() : Bounds{draggable.WorldPosition3(), {}});
}

bool TYSocket::IsFitting(const Bounds& draggable, const Bounds& socket) {
  bool isSeat = socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharSitArea);
  if (isSeat && Count() > 0 && objectsSplits >= 2) {
    float seat = socket.size.x / static_cast<float>(objectsSplits);
    for (auto& other : socketDraggablesList) {
      if (other && std::abs(other->WorldPositionX() - draggable.center.x) < seat) return false;
    }
    if (Count() >= objectsSplits) return false;
  }
  if (!RemoveIfDraggableIsBigger) return true;
  float middle = draggable.center.x;
  if (RecieveIfMiddleInside && (middle < socket.Min().x || middle > socket.Max().x)) return false;
  return draggable.size.x < socket.size.x && draggable.size.y < socket.size.y;
}

// ---- Letting go

bool TYSocket::LetGo(const Ref<TYDraggableObject>& draggable) {
  if (!draggable) return false;
  OnStarted();  // or else it doesn't know yet what lies in it
  if (!Holds(*draggable)) return false;
  RemoveOnBeforeRecieveObject(*draggable);
  EndGlide(*draggable);
  draggable->TriggerRemovedFromSocket(*this);
  TYUtilities::FreeTransform(*draggable);
  draggable->SetCurrentSocketParent(nullptr);
  if (auto sprites = draggable->Sprites()) sprites->SetMirror(FlipDirection::None);
  draggable->SetLocalRotation(0);
  return true;
}

bool TYSocket::Remove(Ref<TYDraggableObject> draggable) {
  if (!LetGo(draggable)) return false;
  draggable->ResetTransScaleAndRotationToDefault();
  UpdateSorting();
  Guard(this, [&] { OnRemovedObject(*this, *draggable); });
  if (ignoreWhenFull && !AcceptMultipleObjects()) SwitchCollider(true);
  return true;
}

bool TYSocket::ForceRemove(Ref<TYDraggableObject> draggable) {
  if (!LetGo(draggable)) return false;
  UpdateSorting();
  if (ignoreWhenFull && !AcceptMultipleObjects()) SwitchCollider(true);
  return true;
}

void TYSocket::Discard(Ref<TYDraggableObject> draggable) {
  if (!draggable) return;
  OnBeforeDiscardObject(*this, *draggable);
  Remove(draggable);
  // A listener may have put it away meanwhile.
  if (draggable && !draggable->HaveASocketParent()) draggable->BeginDrop();
  if (draggable) OnDiscardObject(*this, *draggable);
}

// Whatever listeners put back stays.
void TYSocket::RemoveAll() {
  for (auto& toy : std::vector(socketDraggablesList)) Remove(toy);
}
void TYSocket::DiscardAll() {
  for (auto& toy : std::vector(socketDraggablesList)) Discard(toy);
}

void TYSocket::RemoveOnBeforeRecieveObject(const TYDraggableObject& draggable) {
  std::erase(socketDraggablesList, draggable);
}

// ---- What it holds

bool TYSocket::Holds(const TYDraggableObject& draggable) const {
  return std::ranges::count(socketDraggablesList, Ref(draggable)) > 0;
}

Ref<TYDraggableObject> TYSocket::GetDraggableAtIndex(int index) const {
  return index >= 0 && index < Count() ? socketDraggablesList[static_cast<size_t>(index)] : nullptr;
}

void TYSocket::RemoveNulls() { std::erase(socketDraggablesList, nullptr); }

void TYSocket::UpdateSorting() {
  RemoveNulls();
  if (!SortingGroup().IsEnabled()) return;
  int order = 0;
  for (auto& toy : socketDraggablesList) {
    if (sensitiveTargets.empty()) {
      toy->UpdateSorting(++order, SortingLayerID());
    } else {
      toy->SetLocalPositionZ(0);
      toy->SetSortingLayerID(SortingLayerID());
    }
  }
}

Ref<TYDraggableObject> TYSocket::DraggableParent() const { return GetComponentAbove<TYDraggableObject>(); }

void TYSocket::SwitchCollider(bool enabled) {
  if (Collider()) eventCollider->SetEnabled(enabled);
}

// ---- What is held over it

void TYSocket::DragOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::DragOverRegion(sender, draggable, position);
  OnDraggableDragOverMe(*this, draggable, position);
}
void TYSocket::HoldOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::HoldOverRegion(sender, draggable, position);
  OnDraggableHoldOverMe(*this, draggable, position);
  HoveringData* data = GetHoverData(draggable);
  if (data && !IsFor(draggable)) data->hoverTime = 0;
}
void TYSocket::DropOverRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::DropOverRegion(sender, draggable, position);
  OnDraggableDropOverMe(*this, draggable, position);
}
void TYSocket::EnterRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::EnterRegion(sender, draggable, position);
  OnDraggableEnterOverMe(*this, draggable, position);
}
void TYSocket::LeaveRegion(Sender sender, TYDraggableObject& draggable, Vector2 position) {
  ISensitive::LeaveRegion(sender, draggable, position);
  OnDraggableExitOverMe(*this, draggable, position);
}

bool TYSocket::IsFor(const TYDraggableObject& draggable) const { return draggable.ContainsSocketTag(socketTag); }

}
