/*
 * Moves toys in and out of a socket and keeps the list of those that it holds. Receive and the
 * taking back of contents both end in Take, which checks room and fit, lists the toy, lets
 * listeners refuse it, hangs it below the socket or a spot, and then seats it at once or starts a
 * glide. Remove, ForceRemove and Discard all go through LetGo, which undoes this. Listeners run in
 * the middle of these steps and may move or destroy toys, so the code asks again after them
 * whether a toy exists and is still held.
 */
#include "core/sockets/socket.h"

#include "core/reports/logging.h"
#include "core/sockets/sensitive_target.h"
#include "core/start/game_manager.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/objects/boundary.h"
#include "engine/objects/passes.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

// The box of a collider if its object stood there at scale 1 without a parent.
static FlatBox BoxAtFullSize(const Collider& collider, Vector2 place, const Quaternion& rotation) {
  Shape shape;
  // The axes have length one, and that is what leaves the object's own scale out.
  collider.BuildShape({rotation * Vector3{1, 0, 0}, rotation * Vector3{0, 1, 0}, place}, shape);
  return shape.Box();
}

std::string TYSocketTag::ToString() const {
  // A backslash parts the halves of a tag's name, so "Default\CharHat" becomes "Default-CharHat".
  std::string text = socketTag.name;
  std::ranges::replace(text, '\\', '-');
  return text;
}

// ---- Beginning

void TYSocket::OnCreated() {
  ISensitive::OnCreated();
  Collider();
}

// Looked up on first use and then kept. While none has been found, each call looks again, so
// callers must expect null.
Ref<Tillory::Collider> TYSocket::Collider() const {
  if (!eventCollider) eventCollider = GetComponent<Tillory::Collider>();
  return eventCollider;
}

void TYSocket::OnStarted() {
  // TakeContentsBack sets this flag too. If it ran first, it may have switched the collider off
  // for a toy, and going on here would switch it on again.
  if (std::exchange(started, true)) return;
  if (ignoreWhenFull) SwitchCollider(true);
  // The number of parents lets the pass call deeper sockets before those around them.
  int depth = 0;
  TYUtilities::IterateParents(transform, [&](Transform&) { ++depth; });
  Passes::CallAfterStart(*this, depth, [](Component& socket) { static_cast<TYSocket&>(socket).TakeContentsBack(); });
}

void TYSocket::TakeContentsBack() {
  // Also ends calls made while the contents are being taken back, as when a listener calls
  // Receive, so the loop below is never entered twice.
  if (contents != Contents::Unknown) return;
  if (!std::exchange(started, true) && ignoreWhenFull) SwitchCollider(true);
  contents = Contents::BeingTakenBack;
  // The list was made beforehand, so a listener may have destroyed a toy by the time its turn
  // comes.
  for (auto& toy : ToysBelow()) {
    if (toy) Guard(this, [&] { TakeBack(*toy); });
  }
  contents = Contents::Listed;
}

// Looks only at direct children, first those of the spots and then the socket's own. What lies
// deeper, such as a toy inside a toy, is left out.
std::vector<Ref<TYDraggableObject>> TYSocket::ToysBelow() const {
  std::vector<Ref<TYDraggableObject>> toys;
  auto addChildren = [&](const Transform& parent) {
    for (Transform* child : parent.Children()) {
      if (auto toy = child->GetComponent<TYDraggableObject>()) toys.push_back(toy);
    }
  };
  for (auto& target : GetComponentsBelow<TYSensitiveTargetBase>(true)) {
    // A spot counts only if this is the nearest socket above it, so those of an inner socket stay
    // with that one. A spot on the socket's own object is skipped because its children are added
    // below and would be listed twice.
    if (&target->object != &object && target->GetComponentAbove<TYSocket>() == *this) addChildren(target->transform);
  }
  addChildren(transform);
  return toys;
}

void TYSocket::TakeBack(TYDraggableObject& toy) {
  // Who heard of an earlier one may have dealt with this one.
  if (Holds(toy) || !std::ranges::count(ToysBelow(), Ref(toy))) return;
  // For a toy without a tag for this socket: no offset, no turn and no flip, so that it is still
  // taken back.
  const TYSocketTag plain{.socketTag = socketTag};
  auto* own = toy.ContainsSocketTag(socketTag);
  // ToysBelow has just found it as somebody's child, so there is a parent. The result is null when
  // that parent is no spot.
  auto target = toy.transform.Parent()->GetComponent<TYSensitiveTargetBase>();
  Take(toy, {.tagData = own ? own : &plain, .playSound = false, .sensitiveTarget = target}, true);
}

// ---- Taking

bool TYSocket::Receive(Ref<TYDraggableObject> draggable, const ReceiveSettings& settings) {
  if (!draggable) return TYCDebugLogDisplayer::OwnPrinter(*this, " passed draggable is null!"), false;
  // Must come first, or toys that already lie here would not count against the room.
  TakeContentsBack();
  return draggable && Take(*draggable, settings, false);
}

// Where it comes to lie, below the socket or its target.
static Vector2 FindPlace(TYSocket& socket, TYDraggableObject& toy, const TYSocketTag& tagData) {
  // Starts from where the toy is now, in its parent's space, so Take must have set the parent
  // before. Each axis is replaced by the anchor only if its flag asks for it; then listeners may
  // change the result, and the push to the inside comes last.
  TYPhysics& physics = *toy.Physics();
  Vector2 anchor = tagData.offset;
  if (socket.CalcFromBase) {
    float lowest = 0;
    bool isMeasured = false;
    for (auto& collider : {physics.DraggableCollider(), physics.SupportCollider()}) {
      if (!collider) continue;
      float bottom = BoxAtFullSize(*collider, {}, Quaternion::Angle(tagData.rotate)).min.y;
      // The first box replaces the starting 0, or a toy whose colliders lie wholly above its pivot
      // would be measured from the pivot. With bottoms at -0.25 and -0.5 the lowest is -0.5, so an
      // offset of 0.5 puts the pivot at 1 and the foot at 0.5.
      lowest = std::exchange(isMeasured, true) ? std::min(lowest, bottom) : bottom;
    }
    anchor.y -= lowest;
  }
  Vector2 place = toy.LocalPosition();
  if (socket.GoToAnchorX) place.x = anchor.x;
  if (socket.GoToAnchorY) place.y = anchor.y;
  socket.OvverideDraggableLocalPosition.Ask(place);
  if (socket.MakeShureIsInsideCollider && !socket.GoToAnchorX && socket.Collider() && physics.DraggableCollider()) {
    const float rotation = toy.LocalRotation();
    // Bounds depend on the pose, so the toy is turned for the measurement and then turned back.
    toy.SetLocalRotation(tagData.rotate);
    Bounds room = socket.Collider()->Bounds(), size = physics.DraggableCollider()->Bounds();
    toy.SetLocalRotation(rotation);
    // Bounds are in the world but the place is local, so in a mirrored socket the push must change
    // its sign.
    float side = socket.transform.Scale().x < 0 ? -1 : 1;
    if (room.size.x < size.size.x) {
      place.x = anchor.x;
    } else {
      // At most one of the two pushes applies, as the toy is no wider than the room. With a room
      // from 0 to 10 and a toy from 9 to 11, the first adds 0 and the second -1.
      place.x += side * std::max(room.Min().x - size.Min().x, 0.f);
      place.x += side * std::min(room.Max().x - size.Max().x, 0.f);
    }
  }
  return place;
}

// Returns true once the toy is seated or its glide has begun. A toy that is taken back skips the
// test of its size, counts as no handover and never glides.
bool TYSocket::Take(TYDraggableObject& toy, const ReceiveSettings& settings, bool isTakenBack) {
  const TYSocketTag* entry = settings.tagData ? settings.tagData : toy.ContainsSocketTag(socketTag);
  if (!entry) return TYCDebugLogDisplayer::OwnPrinter(toy.object.name, " tagData is null!"), false;
  const TYSocketTag tagData = *entry;  // listeners may change the toy's list
  TYPhysics& physics = *toy.Physics();

  RemoveNulls();
  // With DiscardLastItem any toy that is already here is pushed out, even when there is still
  // room.
  bool makesRoom = DiscardLastItem && Count() > 0;
  if (IsFull() && !makesRoom) return false;
  // It must fit in the pose that it will take.
  float rotation = toy.LocalRotation();
  toy.SetLocalRotation(tagData.rotate);
  if (!isTakenBack && !IsFitting(physics)) return toy.SetLocalRotation(rotation), false;
  if (Holds(toy)) return false;
  toy.SetLocalRotation(rotation);
  if (makesRoom) Discard(socketDraggablesList.back());
  // Listeners of the discard may have put something else into the free place.
  if (IsFull()) return false;

  isPlayingSoundThisReceive = settings.playSound;
  auto target = settings.sensitiveTarget ? settings.sensitiveTarget : GetTarget(toy);
  // It is listed before the event so that a listener can refuse it by taking it off the list,
  // which the next check notices.
  socketDraggablesList.push_back(toy);
  if (!isTakenBack) toy.CountHandover();
  OnBeforeReceivedObject(*this, toy);
  if (!Holds(toy)) return false;

  physics.SetKinematic(true);
  // Toys in the same socket may overlap, so their support colliders must not push each other.
  for (auto& other : socketDraggablesList) {
    auto foot = physics.SupportCollider(), otherFoot = other ? other->Physics()->SupportCollider() : nullptr;
    if (foot && otherFoot && foot != otherFoot) IgnoreContacts(*foot, *otherFoot);
  }
  // The toy hears of its socket in its final pose, then gets its old rotation back so that a glide
  // can turn it from there.
  toy.SetLocalRotation(tagData.rotate);
  toy.PreReceivedBySocket(*this, &tagData);
  toy.SetLocalRotation(rotation);
  TYUtilities::SetParent(toy, target ? Ref<Component>(target) : Ref<Component>(*this));

  if (auto sprites = toy.Sprites()) sprites->SetMirror(tagData.flipping);
  const Vector2 place = FindPlace(*this, toy, tagData);

  // It may still be gliding into another socket. That glide must end before a new one begins, and
  // its collider comes on again.
  EndGlide(toy);
  // A spot decides by its own flag, and the socket's flags count only without one. At speed 0 a
  // glide would never arrive, so the toy is seated at once.
  bool glides = (target ? target->animate : MoveAnimation || UpAnimation) && AnimSpeed > 0;
  if (glides && isTakenBack) {
    // It is as after its glide, in the middle of which it may have been saved.
    if (auto collider = physics.DraggableCollider()) collider->SetEnabled(true);
    if (animateScale) toy.SetScale({});
  }
  if (glides && !isTakenBack && object.IsActive() && !settings.disableAnimation) {
    // It goes on while the socket's room is switched off.
    int glide = BeginGlide(toy);
    TYGameManager::Instance()->StartRoutine(YSocketEnterAnimation(toy, place, tagData, settings.playSound, glide));
  } else {
    toy.SetLocalPosition(place);
    toy.SetLocalRotation(tagData.rotate);
    toy.ReceivedBySocket(*this, &tagData, settings.playSound);
    isPlayingSoundThisReceive = settings.playSound;  // a listener may have handed it another toy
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
  // Before the contents are listed the count would be too low, so it counts the toys that really
  // lie here.
  bool hasRoom =
      contents == Contents::Listed ? !IsFull() : AcceptMultipleObjects() || std::ssize(Toys()) < maxAcceptedItems;
  return hasRoom && IsFitting(*draggable.Physics());
}

// However large the socket is drawn, things must fit into its plain size.
bool TYSocket::IsFitting(const Bounds& draggable) {
  if (!Collider()) return true;
  FlatBox box = BoxAtFullSize(*Collider(), WorldPosition(), transform.Rotation());
  return IsFitting(draggable, Bounds::MinMax(box.min, box.max));
}

bool TYSocket::IsFitting(TYPhysics& draggable) {
  auto collider = draggable.DraggableCollider();
  // A toy without a collider counts as a point at its position.
  return IsFitting(collider ? collider->Bounds() : Bounds{draggable.WorldPosition3(), {}});
}

bool TYSocket::IsFitting(const Bounds& draggable, const Bounds& socket) {
  bool isSeat = socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharSitArea);
  if (isSeat && Count() > 0 && objectsSplits >= 2) {
    // A bench 6 wide with 3 splits has seats of 2. Beside someone at 1, a toy at 2.5 is refused,
    // since 1.5 is less than 1.999, and one at 3 is let in.
    float seat = socket.size.x / static_cast<float>(objectsSplits);
    for (auto& other : socketDraggablesList) {
      // Exactly one seat away is far enough, however that was rounded.
      if (other && std::abs(other->WorldPositionX() - draggable.center.x) < seat - 0.001f) return false;
    }
    // Holds even when maxAcceptedItems sets no limit.
    if (Count() >= objectsSplits) return false;
  }
  if (!RemoveIfDraggableIsBigger) return true;
  float middle = draggable.center.x;
  if (RecieveIfMiddleInside && (middle < socket.Min().x || middle > socket.Max().x)) return false;
  // A toy exactly as wide or as high as the socket does not fit.
  return draggable.size.x < socket.size.x && draggable.size.y < socket.size.y;
}

// ---- Letting go

bool TYSocket::LetGo(const Ref<TYDraggableObject>& draggable) {
  if (!draggable) return false;
  TakeContentsBack();
  // A listener may ask for a toy whose turn in TakeContentsBack has yet to come. It is taken in
  // first, so that it can be let go like the others.
  if (draggable && contents == Contents::BeingTakenBack) TakeBack(*draggable);
  if (!draggable || !Holds(*draggable)) return false;
  draggable->CountHandover();
  RemoveOnBeforeRecieveObject(*draggable);
  EndGlide(*draggable);
  draggable->TriggerRemovedFromSocket(*this);
  TYUtilities::FreeTransform(*draggable);
  draggable->SetCurrentSocketParent(nullptr);
  if (auto sprites = draggable->Sprites()) {
    sprites->SetMirror(FlipDirection::None);
    if (IsConcealed(object)) sprites->SetActive(true);  // a finger may have held it before the place was shut
  }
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

// The toy is passed by value because Take hands over the last entry of the list, which Remove
// erases.
void TYSocket::Discard(Ref<TYDraggableObject> draggable) {
  if (!draggable) return;
  OnBeforeDiscardObject(*this, *draggable);
  Remove(draggable);
  // A listener may have put it away meanwhile.
  auto isLoose = [&] { return draggable && !draggable->HaveASocketParent(); };
  // Who sat or slept there stands up first, as when a finger lifts them.
  if (isLoose() && (draggable->GetComponent<IPerson>() || draggable->GetComponent<IPet>()))
    draggable->OnOverSocketExit(*draggable, *this);
  if (isLoose()) draggable->BeginDrop();
  if (draggable) OnDiscardObject(*this, *draggable);
}

// Whatever listeners put back stays.
void TYSocket::RemoveAll() {
  TakeContentsBack();
  RemoveNulls();
  // Goes through a copy, because Remove erases from the list itself.
  for (auto& toy : std::vector(socketDraggablesList)) Remove(toy);
}
void TYSocket::DiscardAll() {
  TakeContentsBack();
  RemoveNulls();
  for (auto& toy : std::vector(socketDraggablesList)) Discard(toy);
}

void TYSocket::RemoveOnBeforeRecieveObject(const TYDraggableObject& draggable) {
  std::erase(socketDraggablesList, draggable);
}

// ---- What it holds

std::vector<Ref<TYDraggableObject>> TYSocket::Toys() const {
  auto toys = socketDraggablesList;
  // During OnBeforeReceivedObject a toy is listed but may not hang below the socket yet, so it is
  // left out here.
  std::erase_if(toys, [&](auto& toy) { return !toy || !toy->transform.IsBelow(transform); });
  if (contents == Contents::Listed) return toys;
  for (auto& toy : ToysBelow()) {
    if (!Holds(*toy)) toys.push_back(toy);
  }
  return toys;
}

Ref<TYDraggableObject> TYSocket::FirstToy() const {
  auto toys = Toys();
  return toys.empty() ? nullptr : toys.front();
}

bool TYSocket::Holds(const TYDraggableObject& draggable) const {
  return std::ranges::count(socketDraggablesList, Ref(draggable)) > 0;
}

Ref<TYDraggableObject> TYSocket::GetDraggableAtIndex(int index) const {
  // Null outside the list, and also for an entry whose toy has been destroyed since the last
  // RemoveNulls.
  return index >= 0 && index < Count() ? socketDraggablesList[static_cast<size_t>(index)] : nullptr;
}

void TYSocket::RemoveNulls() { std::erase(socketDraggablesList, nullptr); }

void TYSocket::UpdateSorting() {
  // The loop uses each entry without a check, so the nulls must go first.
  RemoveNulls();
  if (!SortingGroup().IsEnabled()) return;
  int order = 0;
  for (auto& toy : socketDraggablesList) {
    if (sensitiveTargets.empty()) {
      // Without spots, later toys get higher orders: three of them get 1, 2 and 3. With spots,
      // they share the layer and get no order here.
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
  // Set back on each call, so hover time never builds up for a toy without this socket's tag.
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
