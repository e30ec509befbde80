#include "core/drawer/bottom_menu.h"
#include "core/rooms/standing.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/rising.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/solver.h"
#include "save/sharing.h"

// The motions of a draggable: falling, growing in the hand, shrinking again, gliding back.
namespace Tillory::Core {

// Far below the drawer. Nothing that falls there comes back by itself.
static constexpr float abyss = -10;

// Above all rooms, also with a string below it. Nor does what rises there.
static constexpr float sky = 12;

// A step of those that take a tenth of a second.
static float Advance(float& progress) { return progress = Clamp01(progress + 10 * Clock::FrameSeconds()); }

// The sides of a room are walls to what flies or slides: beyond them it couldn't be seen or taken.
static void BounceOffRoomLimits(TYDraggableObject& toy) {
  constexpr float leastDistance = 0.5f;  // clear of the wall's picture, however small it is
  constexpr float bounce = 0.3f;
  constexpr float reach = 1.5f;  // what drops straight down may come from a hand that reaches into the wall
  if (!TYGeneralGameManager::Instance()) return;
  Vector2 velocity = toy.Physics()->Velocity();
  float x = toy.WorldPositionX(), from = x - velocity.x * Solver::stepSeconds;
  auto& rooms = TYGeneralGameManager::Instance()->rooms;
  auto beyond = [&](auto& each) { return std::max(each.leftLimit - from, from - each.rightLimit); };
  auto room = std::ranges::min_element(rooms, {}, beyond);
  if (room == rooms.end() || beyond(*room) > (velocity.x == 0 ? reach : 0)) return;
  // Also what it carries: a baby on an arm reaches further than its carrier.
  float toLeft = leastDistance, toRight = leastDistance;
  for (auto& each : toy.GetComponentsBelow<TYPhysics>()) {
    auto grip = each->DraggableCollider();
    if (!grip || !grip->IsEnabled()) continue;
    toLeft = std::max(toLeft, x - grip->Bounds().Min().x);
    toRight = std::max(toRight, grip->Bounds().Max().x - x);
  }
  float left = room->leftLimit + toLeft, right = room->rightLimit - toRight;
  if (left > right || (left <= x && x <= right)) return;
  toy.SetWorldPositionX(Clamp(x, left, right));
  if ((x < left) == (velocity.x < 0)) toy.Physics()->SetVelocity({-bounce * velocity.x, velocity.y});
}

// It outlasts the fall, since what has landed slides on. Who stands still stays there, also after a restart: what was
// put into their hand since then may reach into the wall.
static Routine KeepInRoom(Ref<TYDraggableObject> toy) {
  do {
    co_await PhysicsStep();
    if (toy->IsMoving() || toy->HaveASocketParent() || toy->Physics()->Kinematic()) co_return;
    if (toy->Physics()->Velocity().Length() > 0.01f) BounceOffRoomLimits(*toy);
  } while (toy->IsFalling() || std::abs(toy->Physics()->Velocity().x) > 0.01f);
}

void TYDraggableObject::StartFalling() {
  StopFalling();
  Physics()->Rigidbody2D()->Wake();  // or else it wouldn't notice what it lies on already
  fallingCorutine = StartRoutine(YFalling());
  StartRoutine(KeepInRoom(*this));
}

// No hand, no socket and no drawer holds it.
bool TYDraggableObject::IsFree() const {
  return !isMoving && !currentSocketParent && Physics()->Simulated() && !BottomMenu::ContainsObjectSlowCheck(object);
}

// So far above its place a hand may let go: people by their own height, things by a little.
static float AimAbove(const TYDraggableObject& toy) {
  constexpr float little = 0.9f;
  auto grip = toy.Physics()->DraggableCollider();
  return !IsCharacter(toy.object) ? little : grip ? grip->Bounds().size.y : 0;
}

// Who is let go too high above a seat, a bed or a mat lands on it all the same, unless a board is in between. So does a
// thing above its hook or hollow. Who falls past toys lands in no place that stands behind them.
static bool LandsInPlace(TYDraggableObject& somebody, std::optional<float> footOfToys) {
  const Vector2 place = somebody.WorldPosition();
  auto socket = somebody.Physics()->GetSensitiveUnderMe(somebody, place, false, 0.15f).As<TYSocket>();
  auto* entry = socket ? somebody.ContainsSocketTag(socket->socketTag) : nullptr;
  if (!entry || entry->onlyDetectHover || somebody.socketIgnoreInterogations.Ask(*socket)) return false;
  if (footOfToys) {
    constexpr float unevenness = 0.1f;
    auto stand = socket->GetComponentAbove<StandsInRoom>();
    if (!IsCharacter(somebody.object) || !stand || stand->transform.Position().y > *footOfToys + unevenness) return false;
  }
  // Nobody catches a thing, and only a hand throws it away.
  const bool isBin = socket->socketTag.name.ends_with("TrashCan");
  const bool isSomebodys = socket->GetComponentAbove<IPerson>() || socket->GetComponentAbove<IPet>();
  if (!IsCharacter(somebody.object) && (isSomebodys || isBin)) return false;
  if (!socket->DiscardLastItem && !socket->CanRecieve(somebody)) return false;
  const TYSocketTag tag = *entry;
  socket->EnterRegion(somebody, somebody, place);
  const bool isTaken = socket && socket->Receive(somebody, {.tagData = &tag});
  if (isTaken) somebody.RestoreIgnoredCollidersFromInterval();
  if (socket) socket->LeaveRegion(somebody, somebody, place);
  if (socket) socket->DropOverRegion(somebody, somebody, place);
  return isTaken;
}

Routine TYDraggableObject::YFalling() {
  co_await EndOfFrame();
  // What rises passes through the shelves above it.
  if (auto foot = Physics()->SupportCollider(); foot && Rises(*Physics())) foot->SetEnabled(false);
  // A contact stops it when it lands.
  while (IsFree()) {
    const float fallen = positionWhenPointerIsUp.y - WorldPositionY();  // since a hand let it go
    const auto footOfToys = ignoreDropOverDragables ? std::optional(ignoredHeightOverDragables) : std::nullopt;
    if (fallen >= 0 && fallen < AimAbove(*this) && LandsInPlace(*this, footOfToys)) {
      fallingCorutine = {};
      co_return;
    }
    if (Rises(*Physics()) && Physics()->Bottom() > sky) {
      fallingCorutine = {};
      DestroyMe();
      co_return;
    }
    if (ignoredHeightOverDragables > Physics()->Bottom()) ignoreDropOverDragables = false;
    bool leavesGround = Rises(*Physics()) && currentPlacementParent;  // and goes on belonging to that
    if (auto placement = leavesGround ? nullptr : FindPlacementInFall()) {
      StandOver(*placement);
    } else if (auto ground = FindLastGround()) {
      SettleOn(*ground);
      co_return;
    } else if (Physics()->Bottom() < abyss) {
      fallingCorutine = {};
      ResetToInitialPosition(true);
      co_return;
    }
    OnAir(*this);
    co_await PhysicsStep();
  }
  fallingCorutine = {};
}

// What it will land on has it already.
void TYDraggableObject::StandOver(TYPlacementCollider& placement) {
  if (currentPlacementParent != placement) {
    auto before = std::exchange(currentPlacementParent, placement);
    if (before) before->UpdateOrdering();
    placement.UpdateOrdering();
  }
  if (transform.ParentPointer() != &placement.transform) {
    TYUtilities::SetParent(*this, placement);
    placement.UpdateOrdering();
  }
}

// From the middle of its foot down, so that it notices what it has just begun to sink into.
Ref<TYPlacementCollider> TYDraggableObject::FindPlacementInFall() {
  auto support = Physics()->SupportCollider();
  if (!support) return nullptr;
  SolidOnly solidOnly;
  return Physics()->PlacementHit(support->Bounds().size.y / 2, false, collidersListOverDragables);
}

// A rug or a lawn lets pass what falls, but not when there is nothing below it.
Ref<TYPlacementCollider> TYDraggableObject::FindLastGround() {
  if (Physics()->Velocity().y > 0 || Rises(*Physics())) return nullptr;
  auto ground = Physics()->PlacementHit(0, false, collidersListOverDragables);
  return ground && ground->IsRayOriginPointOverlapedCollHit() ? ground : nullptr;
}

// It may slide off what it fell on, and even off the last floor.
void TYDraggableObject::OnContactEnded(const Contact&) {
  if (isMoving || IsFalling() || slidingCorutine.IsRunning() || !object.IsActive()) return;
  slidingCorutine = StartRoutine(YSliding());
  StartRoutine(KeepInRoom(*this));
}

Routine TYDraggableObject::YSliding() {
  for (bool isAtRest = false; !isAtRest;) {
    co_await Seconds(0.5f);
    if (IsFalling() || Physics()->Kinematic() || !IsFree()) co_return;
    isAtRest = Physics()->Velocity() == Vector2{};
    if (auto placement = FindPlacementInFall()) {
      StandOver(*placement);
    } else if (Physics()->Bottom() < abyss) {
      ResetToInitialPosition(true);
    }
  }
}

void TYDraggableObject::PoseSprites(Vector2 scale, float degrees) {
  if (!Sprites()) return;
  Sprites()->SetScale(scale);
  Sprites()->SetLocalRotation(degrees);
}

// Fingers find it where its pictures are at their usual size.
void TYDraggableObject::RefitDragCollider() {
  if (!recalcCollider || !Physics()) return;
  Vector2 scale = Sprites() ? Sprites()->Scale() : Vector2{1, 1};
  if (Sprites()) Sprites()->SetScale({1, 1});
  Physics()->UpdateDragCollider();
  if (Sprites()) Sprites()->SetScale(scale);
}

Routine TYDraggableObject::YScaleAndRotate() {
  float size = 1 + draggableScale * 0.01f, rotation = Sprites() ? Sprites()->LocalRotation() : 0;
  float swollen = CanSwell() ? swelling : 0;  // under the finger, and back to its size in the hand
  for (float progress = 0; progress < 1 && isMoving;) {
    bool isFirst = progress == 0;  // who hears of the press measures it in its own size
    Advance(progress);
    float scale = Lerp(1, size, progress) + (isFirst ? 0 : swollen * (1 - progress * progress));
    PoseSprites({scale, scale}, LerpAngle(rotation, draggableRotation, progress));
    co_await NextFrame();
  }
  if (isMoving) PoseSprites({size, size}, draggableRotation);
  RefitDragCollider();
  OnEndRotation(*this);
  scaleAndRotateCorutine = {};
}

Routine TYDraggableObject::YResetScaleAndRotation() {
  Vector2 scale = Sprites() ? Sprites()->Scale() : Vector2{1, 1};
  float rotation = Sprites() ? Sprites()->LocalRotation() : 0;
  // At once in a socket that holds it, over one that has yet to take it, and for a save.
  for (float progress = HaveASocketParent() || TYSharing::Instance().BeforeSave();
       progress < 1 && (!currentSocketParent || HaveASocketParent());) {
    Advance(progress);
    PoseSprites(Lerp(scale, Vector2{1, 1}, progress), LerpAngle(rotation, defaultRotation, progress));
    co_await NextFrame();
  }
  EndReset();
}

void TYDraggableObject::EndReset() {
  StopRoutine(std::exchange(resetScaleAndRotateCorutine, {}));
  PoseSprites({1, 1}, defaultRotation);
  RefitDragCollider();
  OnEndResetRotation(*this);
}

void TYDraggableObject::BeforeSave() {
  if (resetScaleAndRotateCorutine.IsRunning()) EndReset();
}

Routine TYDraggableObject::YResetOffsetPosition() {
  constexpr float leap = 0.5f;  // a prop has taken it elsewhere
  const int before = handovers;
  Vector2 from = positionWhenPointerIsUp, to = startPositionWhenPointerIsDown, last = WorldPosition();
  for (float progress = 0; progress < 1 && handovers == before && Distance(last, WorldPosition()) < leap;) {
    Advance(progress);
    SetWorldPosition(last = Lerp(from, to, progress));
    co_await NextFrame();
  }
}

}
