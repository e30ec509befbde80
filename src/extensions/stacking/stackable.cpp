/*
 * Keeps piles as flat lists: a root holds its members as children of one holder, and a toy that
 * joins with a pile of its own hands its members over. Hovering or falling picks a root into
 * stackParent, CheckStackability judges it, and Join moves the toys. Parent_RefreshStack then
 * rebuilds the list from the holder's children and lays it out at the end of the frame. Leaving
 * runs through TakeOff and another refresh. Until isMember is set, stackParent is just a
 * candidate. Routines run on the game manager, so they check that this toy still exists after
 * waiting.
 */
#include "extensions/stacking/stackable.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

// ---- Beginning

void TYEStackable::OnCreated() {
  TYInteractive::OnCreated();
  // Giving up happens before draggable is set, and that null is what later makes the other methods
  // return early.
  auto giveUp = [&](auto... message) {
    TYCDebugLogDisplayer::OwnPrinterError(message...);
    SetEnabled(false);
  };
  if (ID.empty()) {
    return giveUp("<b><color=red>You need to give your stackable a unique ID string: ", object.name, "</color></b>");
  }
  if (!Draggable()) {
    return giveUp("<b><color=red>You need to have a TYDraggableObject on your item to mark it as stackable : ",
                  object.name, "</color></b>");
  }
  stackCheckDistance = std::max(stackCheckDistance, 0.1f);
  auto pictures = GetComponentBelow<TYSprites>(true);
  if (!pictures) return giveUp("TYEStackable missing TYSprites on ", object.name);

  draggable = Draggable();
  draggable->socketIgnoreInterogations.Add(*this, &TYEStackable::ShouldIgnoreSocket);
  draggable->OnDestroyEvent.Add(*this, &TYEStackable::OnDraggableDestroy);
  MakeHolder(pictures->transform);
}

void TYEStackable::MakeHolder(Transform& pictures) {
  // A holder that is already there is used again, with whatever body, collider and clickable it
  // has; what it lacks is added.
  stackHolder = pictures.Find("Stack");
  if (!stackHolder) {
    stackHolder = SceneObject::Create("Stack", &pictures).transform;
    stackHolder->SetLocalPosition({0, 0, -0.1f});
    stackHolder->object.SetLayer(PhysicsLayer::L_INTERACTIVE());
  }
  SceneObject& holder = stackHolder->object;
  if (!TYUtilities::Fill(holder, unstackRigidBody)) {
    unstackRigidBody = holder.AddComponent<RigidBody>();
    unstackRigidBody->SetType(BodyType::Kinematic);
    unstackRigidBody->SetSimulated(false);
  }
  if (!TYUtilities::Fill(holder, unstackCollider)) {
    unstackCollider = holder.AddComponent<BoxCollider>();
    unstackCollider->SetTrigger(true);
    unstackCollider->SetSize({0.2f, 0.2f});
  }
  auto unstacker = holder.GetComponent<TYClickableObject>();
  if (!unstacker) unstacker = holder.AddComponent<TYClickableObject>();
  unstacker->actAsBackground = false;
  unstacker->pointerDownSound = stackingSound ? stackingSound : draggable->pointerDown.sound;
  // The highest order that a signed 16-bit number holds, far above the 1000, 1010, 1020 that
  // members get with the default depth offset.
  unstacker->UpdateSorting(32767, SpriteLayer::S_INTERACTIVE);
  unstacker->OnPointerDown.Add(*this, &TYEStackable::Hop);
  unstacker->OnPointerDrag.Add(*this, &TYEStackable::OnUnstackDown);
}

void TYEStackable::OnStarted() {
  if (!draggable || stack.empty()) return;
  // Walks a copy, because Join raises events, and a listener that refreshes the pile would rebuild
  // the list under the loop.
  for (auto& member : std::vector(stack)) {
    // A toy that two roots name stays with the one that took it first.
    if (!member || !member->draggable || member == *this || member->stackParent) continue;
    // Without a refresh for each toy; one after the loop lays out the whole pile.
    member->Join(*this, false, false);
    member->draggable->Physics()->SetKinematic(true);  // or it would begin to fall when it starts
  }
  Parent_RefreshStack();
  CallLater("SetStackParentDyanmic", 0.5f);
}

// Only what is solid would stop it: from a room's ground it would slip to the floor line.
void TYEStackable::SetStackParentDyanmic() {
  if (stack.empty() || draggable->IsMoving() || GetComponentAbove<TYSocket>()) return;
  auto ground = GetComponentAbove<TYPlacementCollider>();
  if (ground && ground->Collider() && !ground->Collider()->IsTrigger() && draggable->Physics()->Kinematic()) {
    draggable->Physics()->SetKinematic(false);
  }
}

// ---- Looking for a pile

void TYEStackable::OnPointerDown(Sender, Vector2) {
  Deselect();
  Leave();
}

void TYEStackable::OnPointerHold(Sender, Vector2) {
  Deselect();
  // Chosen afresh on each hold, so that a pile it has been moved away from is forgotten before the
  // release.
  stackParent = nullptr;
  if (!StackablesTouching()) return;
  Select();
  draggable->IgnoreSamePositionCheck();  // it would glide away from its place on the pile
}

void TYEStackable::OnPointerUp(Sender, Vector2) {
  Deselect();
  auto game = TYGameManager::Instance();
  if (!game || !object.IsActive()) return;
  // A second release within the wait replaces the first, so the toy can't join twice.
  game->StopRoutine(joining);
  joining = game->StartRoutine(IE_OnPointerUp());
}

// After a load all that lies on a shelf counts as falling for a moment, but doesn't move.
void TYEStackable::OnAir(TYDraggableObject& toy) {
  bool moves = toy.Physics()->Rigidbody2D()->Velocity().Length() > 0.1f;
  if (moves && StackablesTouching()) AddToStack(true, true);
}

bool TYEStackable::StackablesTouching() {
  if (!draggable || !canStack || !IsEnabled()) return false;
  if (!draggable->Sprites()->Active()) return false;  // the pool hides it, and it would leave a gap in the pile
  auto input = draggable->Physics()->IsOverIInput(WorldPosition());
  auto touched = input.As<TYDraggableObject>();
  // The clickable sits on the holder, which hangs below the pictures, which hang below the toy:
  // two parents up is the root.
  if (auto unstacker = input.As<TYClickableObject>()) {
    auto pictures = unstacker->transform.Parent();
    if (pictures && pictures->Parent()) touched = pictures->Parent()->GetComponent<TYDraggableObject>();
  }
  auto other = touched ? touched->GetComponent<TYEStackable>() : nullptr;
  // Measured from the toy that is touched, not from the root: with 0.1, a toy 0.08 to the side may
  // join and one at 0.12 may not.
  if (!other || other->ID != ID || std::abs(other->WorldPositionX() - WorldPositionX()) > stackCheckDistance) {
    return false;
  }
  auto target = other->stackParent ? other->stackParent : other;
  if (!CheckStackability(*target, nullptr)) return false;
  stackParent = target;
  return true;
}

Ref<TYEStackable> TYEStackable::GetLastMember() { return stack.empty() ? Ref(*this) : stack.back(); }

bool TYEStackable::CheckStackLimit(int count) const {
  // The 2 stands for the root and the newcomer. With a limit of 3 and one member, a toy that
  // carries none gives 0 + 1 + 2 = 3 and may join; with two members it gives 4 and may not.
  return canStack && (stackLimit < 0 || stackLimit >= count + std::ssize(stack) + 2);
}

bool TYEStackable::CheckStackability(TYEStackable& target, const Ref<TYSocket>& socket) {
  if (!draggable || !target.draggable || target.ID != ID || !target.IsEnabled()) return false;
  // A toy can't join what hangs below itself, or the parents would form a circle.
  if (target.transform.IsBelow(transform)) return false;
  if (auto top = target.GetLastMember(); top && top->draggable) {
    if (!top->canStackOnTopOfThis || top->draggable->Sprites()->GetComponentBelow<TYDraggableObject>()) return false;
  }
  return CheckIfFitsIntoSocket(target, socket) && target.CheckStackLimit(static_cast<int>(stack.size())) &&
         !target.draggable->IsMoving() && !target.draggable->IsFalling();
}

bool TYEStackable::CheckIfFitsIntoSocket(TYEStackable& stackable, Ref<TYSocket> socket) {
  // Without a socket given, the one that holds the target counts; a pile in none fits anywhere.
  if (!socket) socket = stackable.draggable->CurrentSocketParent();
  if (!socket || !socket->RemoveIfDraggableIsBigger) return true;
  Rectangle pile = TYUtilities::CalculateBoundsFromRenderers(stackable.object);
  // A newcomer adds its height less the overlap: a pile of 1.0 and a toy of 0.5 with an offset of
  // 0.3 make 1.2. When asked about itself, it measures just its own pile.
  if (&stackable != this) pile.height += TYUtilities::CalculateBoundsFromRenderers(object).height - stackHeightOffset;
  return socket->IsFitting(Bounds{pile.Center(), {pile.width, pile.height}});
}

// The hollow of another plate would hide the rack in which that lies.
bool TYEStackable::ShouldIgnoreSocket(TYSocket& socket) {
  return stackParent || !draggable->ContainsSocketTag(socket.socketTag) || !CheckIfFitsIntoSocket(*this, socket);
}

// Itself and its members, but not what lies on them.
void TYEStackable::Select() {
  for (auto& renderer : GetComponentsBelow<SpriteRenderer>()) {
    auto owner = renderer->GetComponentAbove<TYDraggableObject>()->GetComponent<TYEStackable>();
    if (owner == *this || (owner && owner->stackParent == *this)) {
      tinted.emplace_back(renderer, std::exchange(renderer->color, selectedColor));
    }
  }
}

void TYEStackable::Deselect() {
  for (auto& [renderer, color] : tinted) {
    // A colour that something else has set in the meantime is left alone.
    if (renderer && renderer->color == selectedColor) renderer->color = color;
  }
  tinted.clear();
}

// ---- Joining

Routine TYEStackable::IE_OnPointerUp() {
  // Waits a frame, so that a socket that has taken the toy by then wins over the pile.
  co_await NextFrame();
  if (!Exists() || !stackParent || isMember || draggable->IsMoving()) co_return;
  // Another finger may have changed the pile since it was chosen.
  auto target = std::exchange(stackParent, nullptr);
  // The chosen root may have joined another pile during the wait; its own root is then the one to
  // join.
  if (target->isMember && target->stackParent) target = target->stackParent;
  if (!draggable->HaveASocketParent() && CheckStackability(*target, nullptr)) Join(*target, true, true);
}

Ref<TYEStackable> TYEStackable::AddToStackParent(const Ref<TYEStackable>& parent, const Ref<TYSocket>& socket) {
  auto target = parent && parent->stackParent ? parent->stackParent : parent;
  // Asked before leaving, so that a refusal keeps the toy in its present pile. Leave clears
  // stackParent, which is why the new root is set after it.
  if (!target || !CheckStackability(*target, socket)) return nullptr;
  Leave();
  stackParent = target;
  return AddToStack(true, false);
}

Ref<TYEStackable> TYEStackable::AddToStack(bool refresh, bool playSound) {
  Deselect();
  // Neither kind nor limit is asked again here: whoever sets stackParent must have checked them.
  auto root = stackParent;
  if (!draggable || !root || !root->draggable || root->draggable->IsMoving() || root->draggable->IsFalling()) {
    return nullptr;
  }
  Join(*root, refresh, playSound);
  return root;
}

void TYEStackable::Join(TYEStackable& root, bool refresh, bool playSound) {
  // The toy goes first and those it carries follow, so A with B and C joins a root as A, B, C. It
  // is a copy, since the refresh below rebuilds stack.
  auto newcomers = stack;
  newcomers.insert(newcomers.begin(), *this);
  for (auto& each : newcomers) {
    if (!each || !each->draggable) continue;
    each->transform.SetParent(root.stackHolder);
    each->stackParent = root;
    each->isMember = true;
    each->draggable->StopFalling();
    each->draggable->SetCurrentPlacementParent(nullptr);
    each->draggable->SetCurrentSocketParent(nullptr);
    each->SetAsChild(true, false, false);  // at once, or the floor would claim it in the next step
  }
  // Its members now hang below the other root, so this refresh finds none, empties the list and
  // leaves its own holder switched off.
  if (!stack.empty()) Parent_RefreshStack();
  root.Parent_AddToStack(*this, refresh);
  if (!playSound) return;
  if (stackingSound) {
    PlaySound(stackingSound, {.volume = 1, .is3D = true, .target = transform});
  } else if (TYSoundManager::Instance()) {
    TYSoundManager::Instance()->Play(draggable->dropSound, {.volume = 1});
  }
}

void TYEStackable::Parent_AddToStack(TYEStackable& stackable, bool refresh) {
  if (refresh) Parent_RefreshStack();
  OnStack(stackable);
  OnStackParent(*this);
}

// ---- Laying a pile out

void TYEStackable::FindMembers() {
  stack.clear();
  // The order of the children is the order of the pile, lowest first; inactive ones don't count.
  for (Transform* child : stackHolder->Children()) {
    auto member = child->object.IsActiveSelf() ? child->GetComponent<TYEStackable>() : nullptr;
    if (member) stack.push_back(member);
  }
}

void TYEStackable::Parent_RefreshStack() {
  if (!draggable) return;
  FindMembers();
  // Pulling at the top stays off until the layout turns it on again, so it remains off when no
  // member is left.
  unstackRigidBody->SetSimulated(false);
  unstackCollider->SetEnabled(false);
  draggable->ResetTransScaleAndRotationToDefault();
  SetSubRigidBodies(stack.empty());
  auto game = TYGameManager::Instance();
  if (!game) return;
  // Several refreshes within one frame end in one layout.
  game->StopRoutine(placing);
  if (!stack.empty() && IsEnabled()) placing = game->StartRoutine(CR_Parent_RefreshStack());
}

Routine TYEStackable::CR_Parent_RefreshStack() {
  co_await EndOfFrame();
  if (!Exists()) co_return;
  // Members may have gone since the list was built.
  std::erase_if(stack, [](auto& member) { return !member || !member->draggable; });
  if (stack.empty()) co_return;
  SetAsChild(false, true, true);
  for (size_t i = 0; i < stack.size(); ++i) {
    TYEStackable& member = *stack[i];
    member.stack.clear();
    member.transform.SetLocalPosition(PlaceOf(i));
    int order = static_cast<int>(std::floor(stackDepthOffset * static_cast<float>(i) * -1000)) + 1000;
    member.draggable->UpdateSorting(order, SpriteLayer::S_INTERACTIVE);
    member.draggable->ResetTransScaleAndRotationToDefault();
    member.SetAsChild(true, false, false);
    // Sockets stay awake on the top toy and sleep on those that are covered.
    member.SetSubRigidBodies(i + 1 == stack.size());
  }
  // The area to pull at takes the top toy's box; a top without a box collider leaves the former
  // area.
  if (auto top = stack.back()->GetComponent<BoxCollider>()) {
    unstackCollider->SetOffset(stack.back()->LocalPosition() + top->Offset());
    unstackCollider->SetSize(top->Size());
  }
}

Vector3 TYEStackable::PlaceOf(size_t index) {
  // With the default offsets the first member lies 0.3 up and 0.01 deep, the third 0.9 up and 0.03
  // deep.
  float steps = static_cast<float>(index + 1);
  if (!precisePlacement) return {0, stackHeightOffset * steps, stackDepthOffset * steps};
  // Measures the toy below where it lies now, so places must be given from the bottom upwards.
  TYPhysics& below = *(index == 0 ? draggable : stack[index - 1]->draggable)->Physics();
  TYPhysics& member = *stack[index]->draggable->Physics();
  float height = below.DraggableCollider() ? below.DraggableCollider()->Bounds().size.y : 0;
  float aboveFoot = member.WorldPositionY() - member.getLowestPoint().y;
  // A foot below at 0, a height of 0.5, an origin 0.2 above its own foot and a gap of 0.05 give
  // 0.75.
  return {0, transform.ToLocal(below.getLowestPoint()).y + aboveFoot + height + stack[index]->stackHeightOffset, 0};
}

void TYEStackable::CustomMoveToPlace() {
  if (!stackParent) return;
  auto& members = stackParent->stack;
  auto own = std::ranges::find(members, Ref(*this));
  // Needs a list that already contains this toy, as after a refresh; otherwise it stays where it
  // is.
  if (own != members.end())
    transform.SetLocalPosition(stackParent->PlaceOf(static_cast<size_t>(own - members.begin())));
}

void TYEStackable::SetAsChild(bool active, bool enableUnstack, bool checkParentForKinematic) {
  if (!draggable) return;
  // A finger or a fall knows better what the body has to be.
  if (active || (!draggable->IsMoving() && !draggable->IsFalling())) {
    TYPhysics& physics = *draggable->Physics();
    // Read before the body changes. A root that was still, or lies in a placement or socket, stays
    // still; a toy taken off passes false and is free to fall.
    bool rests = physics.Kinematic() || GetComponentAbove<TYPlacementCollider>() || GetComponentAbove<TYSocket>();
    physics.SetSimulated(!active);
    physics.SetKinematic(checkParentForKinematic && rests);
  }
  unstackCollider->SetEnabled(enableUnstack);
  unstackRigidBody->SetSimulated(!active);
}

// Its members see to their own.
void TYEStackable::SetSubRigidBodies(bool enable) {
  if (enable) {
    for (auto& body : std::exchange(disabledList, {})) {
      if (body) body->SetSimulated(true);
    }
    return;
  }
  for (auto& socket : GetComponentsBelow<TYSocket>(true)) {
    auto body = socket->GetComponent<RigidBody>();
    // Bodies that were already off aren't listed, so uncovering doesn't wake them, and a second
    // call lists none twice.
    if (!body || !body->IsSimulated() || (stackHolder && body->transform.IsBelow(*stackHolder))) continue;
    body->SetSimulated(false);
    disabledList.push_back(body);
  }
}

// ---- Leaving

// A tap is seen as well as heard.
void TYEStackable::Hop() {
  if (!stack.empty() && stack.back()) return stack.back()->Hop();
  // Puts the pictures back first, or a quick second tap would take a point in the air for their
  // resting place.
  EndHop();
  if (draggable && TYGameManager::Instance()) hopping = TYGameManager::Instance()->StartRoutine(IE_Hop());
}

Routine TYEStackable::IE_Hop() {
  constexpr float height = 0.16f, seconds = 0.24f;
  hopsFrom = draggable->Sprites()->LocalPosition();
  // Begins a quarter of the way, at 4 * 0.16 * 0.25 * 0.75 = 0.12, so the first frame already
  // shows it; the peak is 0.16 at one half.
  for (float share = 0.25f; share < 1; share += Clock::FrameSeconds() / seconds) {
    draggable->Sprites()->SetLocalPosition(*hopsFrom + Vector3{0, 4 * height * share * (1 - share), 0});
    co_await NextFrame();
    if (!Exists()) co_return;
  }
  EndHop();
}

void TYEStackable::EndHop() {
  if (auto game = TYGameManager::Instance()) game->StopRoutine(std::exchange(hopping, {}));
  if (hopsFrom && draggable) draggable->Sprites()->SetLocalPosition(*hopsFrom);
  hopsFrom.reset();
}

void TYEStackable::OnUnstackDown(Sender sender, Vector2 position) {
  auto top = stack.empty() ? nullptr : stack.back();
  if (!top || !top->draggable) return Parent_RefreshStack();
  top->SetActive(true);
  // Freed from the pile before the finger gets it, so that what is carried is no longer a member.
  UnStack(top);
  top->draggable->IgnoreThisTap();
  TYCameraManager::Instance()->SetDraggable(sender.As<TYClickableObject>().As<IInput>(), *top->draggable, position);
  if (top && overrideReparenting) top->transform.SetParent(transform.Parent());
}

void TYEStackable::OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) {
  Leave();
  // After Leave, which can make the body of a former member dynamic.
  draggable->Physics()->SetKinematic(true);
}

void TYEStackable::OnDraggableDestroy() {
  Leave();
  if (!unstackWhenDestroyed) return;
  // Walks a copy: a member that is destroyed leaves the pile, and that rebuilds the list.
  for (auto& member : std::vector(stack)) {
    if (member && member->draggable) member->draggable->DestroyMe();
  }
}

// Whoever has taken it has given it the parent that it is to have.
void TYEStackable::Leave() {
  auto root = std::exchange(stackParent, nullptr);
  // A toy that merely hovered has nothing to undo beyond the cleared stackParent. Both fields are
  // cleared first, so a nested call ends here.
  if (!std::exchange(isMember, false) || !root) return;
  if (transform.Parent() == root->stackHolder) return root->UnStack(*this);
  root->TakeOff(*this, transform.Parent());
  root->OnUnstackParent(*root);
  root->Parent_RefreshStack();
}

void TYEStackable::UnStack(const Ref<TYEStackable>& stackable) {
  if (isMember && stackParent) return stackParent->UnStack(stackable);
  if (!draggable) return;
  FindMembers();
  // The choice yields a copy in either case, so listeners may change the pile during the loop.
  for (auto& member : stackable ? std::vector{stackable} : stack) {
    if (member) TakeOff(*member, transform.Parent());
  }
  OnUnstackParent(*this);
  Parent_RefreshStack();
}

void TYEStackable::TakeOff(TYEStackable& member, const Ref<Transform>& parent) {
  member.stackParent = nullptr;
  member.isMember = false;
  member.transform.SetParent(parent);
  member.SetAsChild(false, false, false);
  // Its list is empty now, so this wakes the sockets that slept while it was covered.
  member.Parent_RefreshStack();
  OnUnstack(member);
}

}
