/*
 * Two kinds of fish swim here, both by a small step in each frame. The tank to look at shows a
 * random choice of its fish and runs one endless Launch for each, with a shared boost after a tap.
 * The fish to carry swims in the box of its socket: StartMove and StopMove guard its single Move,
 * and being gripped, taken out or disabled stops it. Let go outside a socket, it goes through
 * GoHome, and its place is clamped to the water when the tank receives it.
 */
#include "extensions/pets/aquarium.h"

#include "core/pick.h"
#include "core/rewards/gifts.h"
#include "core/rewards/presenting.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

static void WagTail(const Component& fish, bool wags) {
  auto tail = fish.GetComponent<Extensions::TYESpriteAnimation>();
  // Acts only on a change, so a tail that already wags doesn't begin its animation anew.
  if (tail && tail->IsPlaying() != wags) wags ? tail->PlayAnimation() : tail->StopAnimation();
}

static Vector2 SomewhereAround(Vector2 middle, Vector2 leeway) {
  return middle + Vector2(Random::Range(-leeway.x, leeway.x), Random::Range(-leeway.y, leeway.y));
}

// ---- To look at

Routine TYCHomeAquarium::OnStarted() {
  auto hidden = fishes;
  std::erase(hidden, nullptr);
  for (int shown = 0; !hidden.empty(); ++shown) {
    // Drawn afresh in each round. With 2 and 4, two fish are sure to show if there are that many,
    // a fourth has an even chance after the third, and a fifth is impossible.
    if (Random::Range(activeFishCount.x, activeFishCount.y) <= static_cast<float>(shown)) break;
    auto fish = Pick(hidden);
    std::erase(hidden, fish);
    fish->object.SetActive(true);
    WagTail(*fish, true);
    // Orders 11, 12, 13 and so on, so that no two fish share one where they overlap.
    fish->sortingOrder = 11 + shown;
    fish->transform.SetPosition({SomewhereAround(aquarium->transform.Position(), Leeway(*fish)), 0});
    StartRoutine(Launch(fish, Random::Range(speedMin, speedMax)));
    co_await NextFrame();
  }
  for (auto& fish : hidden) {
    fish->object.SetActive(false);
    WagTail(*fish, false);
  }
}

Routine TYCHomeAquarium::Launch(Ref<SpriteRenderer> fish, float speed) {
  while (fish && aquarium) {
    // It turns before each lap, the first one too, and then swims to the wall it faces; flipped
    // means to the right.
    fish->flipX = !fish->flipX;
    Vector3 start = fish->transform.Position();
    float end = aquarium->transform.Position().x + (fish->flipX ? 1 : -1) * Leeway(*fish).x;
    for (float progress = 0; fish && progress < 1;) {
      fish->transform.SetPosition({Lerp(start.x, end, Clamp01(progress)), start.y, start.z});
      // A share of the lap, not a distance: at 0.01 a lap takes about 100 frames, however short it
      // is.
      progress += speed + ExtraStep();
      co_await NextFrame();
    }
  }
}

Vector2 TYCHomeAquarium::Leeway(const SpriteRenderer& fish) const {
  constexpr float gapToGlass = 0.1f;
  // Water 10 wide and a fish 2 wide leave (10 - 2) / 2 - 0.1 = 3.9 to either side of the middle.
  return Vector2(aquarium->Bounds().size - fish.Bounds().size) / 2 - Vector2(gapToGlass, gapToGlass);
}

float TYCHomeAquarium::ExtraStep() {
  if (boost) return Random::Range(boostMin, boostMax);
  // What is left shrinks by a hundredth at each call, and each swimming fish calls once a frame.
  // From 0.02 it takes 69 calls to fall to the limit of 0.01, which is 23 frames with three fish.
  return boostPower > 0.01f ? boostPower *= 0.99f : 0;
}

void TYCHomeAquarium::OnPointerDown(Sender, Vector2) {
  if (!boostEnabled) return;
  boost = true;
  CancelCalls("StopBoost");  // of an earlier tap
  CallLater("StopBoost", boostDuration);
}

void TYCHomeAquarium::StopBoost() {
  boostPower = Random::Range(boostMin, boostMax);
  boost = false;
}

// ---- To carry

void TYCHomeFish::OnCreated() {
  TYInteractive::OnCreated();
  isMoving = false;  // no save holds its swimming
  speed = Random::Range(speedIntervall.x, speedIntervall.y);
  if (auto gift = GetComponent<TYGiftItem>()) gift->onGiftAllocated.Add(*this, &TYCHomeFish::GiftAllocated);
}

void TYCHomeFish::Activate() {
  if (!Active() || !IsSetUp()) return;
  if (auto gift = GetComponent<TYGiftItem>(); gift && !gift->IsWon()) return;  // on show, to be chosen
  WagTail(*this, true);
  if (Draggable()->IsMoving()) return;
  // A fish in the hand was left alone above; one that lies elsewhere or sits in another socket is
  // fetched first.
  Draggable()->HoldingSocket() == aquariumSocket ? StartMove() : GoHome();
}

void TYCHomeFish::Deactivate() {
  WagTail(*this, false);
  StopMove();
}

void TYCHomeFish::OnPointerDown(Sender, Vector2) { StopMove(); }
void TYCHomeFish::OnRemovedFromSocket(TYDraggableObject&, TYSocket&) { StopMove(); }

void TYCHomeFish::OnPointerUp(Sender, Vector2) {
  if (IsSetUp() && !Draggable()->HaveASocketParent()) GoHome();
}

void TYCHomeFish::GoHome() {
  // It has to leave the other socket before the tank can receive it.
  if (auto other = Draggable()->HoldingSocket()) other->Remove(Draggable());
  aquariumSocket->Receive(Draggable());
}

void TYCHomeFish::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (aquariumSocket != socket || !IsSetUp()) return;
  Bounds leeway = Leeway();
  SetWorldPosition({Clamp(WorldPositionX(), leeway.Min().x, leeway.Max().x),
                    Clamp(WorldPositionY(), leeway.Min().y, leeway.Max().y)});
  if (socket.IsPlayingSoundThisReceive()) StartMove();  // after a start it waits until somebody looks
}

void TYCHomeFish::StartMove() {
  // The flag lets just one Move run, as two would double the speed. An inactive fish isn't marked,
  // so it can still start later.
  if (object.IsActive() && !std::exchange(isMoving, true)) StartRoutine(Move());
}

void TYCHomeFish::StopMove() {
  isMoving = false;
  StopAllRoutines();
}

Routine TYCHomeFish::Move() {
  auto picture = GetComponentBelow<SpriteRenderer>();
  while (picture && IsSetUp()) {
    // Measured anew in each frame, so the limits follow a tank that is moved.
    Bounds leeway = Leeway();
    bool toRight = picture->flipX;
    if (toRight ? WorldPositionX() >= leeway.Max().x : WorldPositionX() <= leeway.Min().x) {
      picture->flipX = !toRight;
    } else {
      SetWorldPositionX(WorldPositionX() + (toRight ? speed : -speed));
    }
    co_await NextFrame();
  }
}

void TYCHomeFish::GiftAllocated() {
  constexpr float whereItWasLeft = -0.1f, effectSeconds = 4;
  auto gift = GetComponent<TYGiftItem>();
  if (!gift || !IsSetUp()) return;
  TYCameraManager::Instance()->GoToRoom(gift->RoomTag.RoomName, whereItWasLeft);
  // A gift that already sits in some other socket stays there and is only celebrated.
  if (auto socket = Draggable()->HoldingSocket(); !socket || socket == aquariumSocket) {
    GoHome();
    PutOnLayer(object, SpriteLayer::S_INTERACTIVE);
    Bounds leeway = Leeway();
    transform.SetPosition({SomewhereAround(leeway.center, Vector2(leeway.size) / 2), 0});
  }
  Celebrate(gift->particleSystemPrefab, WorldPosition3(), effectSeconds);
}

bool TYCHomeFish::IsSetUp() {
  return Needs(aquariumSocket && aquariumSocket->Collider(), "an aquariumSocket with a box") &&
         Needs(Draggable() && Draggable()->Physics()->DraggableCollider(), "the toy beside it");
}

Bounds TYCHomeFish::Leeway() {
  Bounds water = aquariumSocket->Collider()->Bounds(), body = Draggable()->Physics()->DraggableCollider()->Bounds();
  Vector3 spare = water.size - body.size;
  // The limits are for the object's position, not for the middle of its collider. With water from
  // 7 to 13, a body 2 wide and its middle 0.5 to the right of the object, x may go from 7.5 to
  // 11.5. A body larger than the water gets no leeway at all instead of a negative one.
  return {water.center + WorldPosition3() - body.center, {std::max(spare.x, 0.f), std::max(spare.y, 0.f), 0}};
}

}
