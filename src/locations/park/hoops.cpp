/*
 * Plays the hoops' game: nets slide and swing, a clock offers extra time, and zones decide which
 * parts of a net a ball can touch. The game sets nets and clock going with its round and halts
 * them after it; they report hits back by AddPoint and AddTime. Nets, clock and zones know a ball
 * by its TYCFrosk1BasketballTrigger. Tweens and delayed calls reach the next step by a method's
 * name in a string, so a renamed method needs its string changed too.
 */
#include "locations/park/hoops.h"

#include "core/pick.h"
#include "core/rooms/camera_manager.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "locations/park/appearing.h"
#include "locations/park/hoop_balls.h"

namespace Tillory::Custom {

// ---- TYCFrosk1BasketballGame

void TYCFrosk1BasketballGame::OnStarted() {
  TYCFrosk1Game::OnStarted();
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCFrosk1BasketballGame::HandleRoomChanged);
}

void TYCFrosk1BasketballGame::HandleRoomChanged() {
  // Every room change ends a round here, even one that names the game's own room, which the base
  // alone would let go on.
  if (IsPlaying()) StopGame();
}

void TYCFrosk1BasketballGame::StartGame() {
  // The base asks this too, but without it here a second start would send the clock back to its
  // waiting time in mid-game.
  if (IsPlaying()) return;
  SetNetsMove(true);
  TYCFrosk1Game::StartGame();
  SetClockActive(true);
}

void TYCFrosk1BasketballGame::StopGame() {
  TYCFrosk1Game::StopGame();
  SetNetsMove(false);
  SetClockActive(false);
}

void TYCFrosk1BasketballGame::AddPoint(int32_t value, Vector3 moveFrom) {
  TYCFrosk1Game::AddPoint(value, moveFrom);
  int streak = scoreStreak.Add(streakTime);
  // The first hit of a streak adds no sound, the second plays scoreMoreSound, the third and later
  // ones scoreTwoSound.
  if (streak > 1) PlaySound(streak == 2 ? scoreMoreSound : scoreTwoSound);
}

void TYCFrosk1BasketballGame::SetNetsMove(bool value) {
  for (auto& net : nets) {
    if (net) value ? net->MoveRight() : net->StopMove();
  }
}

void TYCFrosk1BasketballGame::SetClockActive(bool value) {
  // Ending only makes the clock unhittable. A pending Show or Hide still comes, finds no game and
  // does not plan another, so the cycle runs out by itself.
  if (clock) value ? clock->ShowInvoke() : clock->SetSelfActive(false);
}

// ---- TYCFrosk1BasketballClock

void TYCFrosk1BasketballClock::OnStarted() {
  if (!game) FillFromParent(game);
  if (colliders2D.empty()) colliders2D = GetComponentsBelow<Collider>(true);
  if (!spawnAnimation) FillFromCildren(spawnAnimation);
  SetSelfActive(false);
  if (spawnAnimation) spawnAnimation->onScaled.Add(*this, &TYCFrosk1BasketballClock::OnScaled);
}

bool TYCFrosk1BasketballClock::IsGamePlaying() { return game && game->IsPlaying(); }

void TYCFrosk1BasketballClock::SetSelfActive(bool value) {
  canBeHit = value;
  // A new place is drawn only when it turns active, so the clock does not jump while it shrinks
  // away.
  if (value) transform.SetPosition({Random::Range(limitsX.x, limitsX.y), Random::Range(limitsY.x, limitsY.y), 0});
  for (auto& collider : colliders2D) {
    if (collider) collider->SetEnabled(value);
  }
}

void TYCFrosk1BasketballClock::ShowInvoke() {
  // Show and Hide call each other in turn, and cancelling first keeps one call pending at a time.
  // With a showDelay of 3 and a hideDelay of 5, a clock that nobody hits shows at 3, hides at 8
  // and shows again at 11.
  CancelCalls();
  if (setActive) PlayHideAnimation();  // it still showed when the last game ended
  SetSelfActive(false);
  CallLater("Show", showDelay);
}

void TYCFrosk1BasketballClock::Show() {
  SetSelfActive(IsGamePlaying());
  // The game may have ended during the delay; then the clock stays off and nothing more is
  // planned.
  if (!IsGamePlaying()) return CancelCalls();
  PlaySpawnAnimation();
  HideInvoke();
}

void TYCFrosk1BasketballClock::HideInvoke() {
  CancelCalls();
  CallLater("Hide", hideDelay);
}

void TYCFrosk1BasketballClock::Hide() {
  PlayHideAnimation();
  if (IsGamePlaying()) ShowInvoke();
}

void TYCFrosk1BasketballClock::PlaySpawnAnimation() {
  if (!spawnAnimation) return;
  setActive = true;
  spawnAnimation->PlayAnimationScale();
}

void TYCFrosk1BasketballClock::PlayHideAnimation() {
  if (!spawnAnimation) return;
  setActive = false;
  spawnAnimation->PlayAnimationScaleReverse();
}

void TYCFrosk1BasketballClock::OnScaled() {
  // setActive tells which way the scaling went: after growing, the clock has to stay hittable.
  if (!setActive) SetSelfActive(false);
}

void TYCFrosk1BasketballClock::OnTriggerBegan(Collider& other) {
  if (!canBeHit || !other.GetComponent<TYCFrosk1BasketballTrigger>()) return;  // two balls may hit it at once
  if (game) game->AddTime(timeBonus, WorldPosition3());
  PlaySound(hitSound);
  // During a game this leads through ShowInvoke to SetSelfActive(false), so canBeHit is already
  // false when a second ball's event arrives.
  Hide();
}

// ---- TYCFrosk1BasketballNet

static constexpr const char* slideName = "TYCFrosk1BasketballNet_MoveTo";

void TYCFrosk1BasketballNet::OnStarted() {
  if (!game) FillFromParent(game);
  if (moveFromStart) MoveRight();
}

void TYCFrosk1BasketballNet::Slide(const Vector3& end, std::string_view next) {
  if (!Needs(speed, "speed")) return;
  // On arrival the tween calls the method named by next, which can begin the following slide.
  Tween::MoveTo(
      object, {.value = end, .speed = speed, .easetype = easyType, .name = slideName, .oncomplete = std::string(next)});
}

// Stops by name, so that only the slide ends, not a punch or a swing.
void TYCFrosk1BasketballNet::StopMove() { Tween::Stop(object, {.name = slideName}); }

void TYCFrosk1BasketballNet::StartMove(bool moveFromRandomPosition) {
  if (moveFromRandomPosition) transform.SetPosition(GetRandomPosition());
  MoveRight();
}

Vector3 TYCFrosk1BasketballNet::GetRandomPosition() const {
  // Each axis is drawn by itself, so limits that differ in both x and y span a box, not just the
  // line between them.
  return {Random::Range(limitLeft.x, limitRight.x), Random::Range(limitLeft.y, limitRight.y),
          Random::Range(limitLeft.z, limitRight.z)};
}

void TYCFrosk1BasketballNet::OnTriggerBegan(Collider& other) {
  if (!other.GetComponent<TYCFrosk1BasketballTrigger>()) return;
  // The game drops points outside a round, yet the net still plays its animation.
  if (game) game->AddPoint(pointValue, WorldPosition3());
  PlayScoreAnimation();
}

void TYCFrosk1BasketballNet::OnContactBegan(const Contact& contact) {
  // The sum of both parts, not the length: a velocity of (3, -4) gives a force of 7.
  PlayHitAnimation(std::abs(contact.relativeVelocity.x) + std::abs(contact.relativeVelocity.y));
  PlayBounceSound();
}

void TYCFrosk1BasketballNet::PlayScoreAnimation() {
  // A hit during a running punch is left without one of its own. The end is reported to this
  // object, since the target need not have this component.
  if (scoreAnimation.isPlaying || !scoreAnimation.target) return;
  scoreAnimation.isPlaying = true;
  Tween::PunchScale(*scoreAnimation.target, {.value = scoreAnimation.scaleAmount,
                                             .time = scoreAnimation.time,
                                             .name = "ScoreAnimation",
                                             .oncomplete = "FinishScoreAnimation",
                                             .oncompletetarget = object});
}

void TYCFrosk1BasketballNet::PlayHitAnimation(float force) {
  if (hitAnimation.isPlaying || !hitAnimation.target) return;
  // Set before the first swing, because Swing clears it again at once if the hit is too weak.
  hitAnimation.isPlaying = true;
  // Begins at the pong end, so that the first ping has the whole way to go.
  hitAnimation.target->transform.SetLocalEulerAngles(hitAnimation.rotation_pong);
  RotatePing(hitAnimation.forceMultiplier * force);
}

void TYCFrosk1BasketballNet::RotatePing(float swingSpeed) {
  Swing(hitAnimation.rotation_ping, swingSpeed, hitAnimation.minForceToAnimate, "RotatePong");
}
void TYCFrosk1BasketballNet::RotatePong(float swingSpeed) {
  // The way back has a fixed limit of 0.5, while the way out stops at minForceToAnimate.
  Swing(hitAnimation.rotation_pong, swingSpeed, 0.5f, "RotatePing");
}

void TYCFrosk1BasketballNet::Swing(const Vector3& end, float swingSpeed, float leastSpeed, std::string_view next) {
  if (!hitAnimation.target) return;
  // Each swing hands a smaller speed to the next. With forceDecrementInPercent at 50 and
  // minForceToAnimate at 8, a start of 40 goes 40, 20, 10, 5, and the next ping, at 2.5, ends it
  // in the default rotation. The decrement must be above 0, or the speed never falls to the limit.
  if (swingSpeed <= leastSpeed) {
    hitAnimation.isPlaying = false;
    return hitAnimation.target->transform.SetLocalEulerAngles(hitAnimation.defaultRotation);
  }
  Tween::RotateTo(*hitAnimation.target,
                  {.value = end,
                   .speed = swingSpeed,
                   .easetype = hitAnimation.easeType,
                   .islocal = true,
                   .name = "Rotate",
                   .oncomplete = std::string(next),
                   .oncompletetarget = object,
                   .oncompleteparams = (100 - hitAnimation.forceDecrementInPercent) * 0.01f * swingSpeed});
}

void TYCFrosk1BasketballNet::PlayBounceSound() {
  if (bounceSounds.empty() || Clock::Now() < nextBounceSound) return;
  // With a cooldown of 0.2, a bounce at second 10 sounds, one at 10.1 is silent, and one at 10.3
  // sounds again.
  nextBounceSound = Clock::Now() + static_cast<double>(bounceSoundsCooldown);
  PlaySound(Pick(bounceSounds));
}

// ---- TYCFrosk1BasketballLevel

static void SetLayer(const Ref<SceneObject>& netPart, const std::string& layer) {
  // A missing part or a layer number below 0 changes nothing, so the net keeps the layer it had.
  if (int number = netPart ? Layers::Find(layer) : -1; number >= 0) netPart->SetLayer(number);
}

void TYCFrosk1BasketballLevel::OnTriggerBegan(Collider& other) {
  auto ball = other.GetComponent<TYCFrosk1BasketballTrigger>();
  if (!ball) return;
  auto body = ball->CollisionCollider();
  if (auto group = body ? body->GetComponent<SortingGroup>() : nullptr) group->sortingOrder = sortingOrder;
  // The layers change on the net itself and so apply to whatever meets it, whereas the contacts
  // below are set for this ball alone.
  SetLayer(addNet, collisionLayerMask);
  SetLayer(ignoreNet, ignoreLayerMask);
  // Both of the ball's colliders are switched, its trigger as well as its body, so that scoring
  // and bouncing follow the same zone.
  for (auto& part : {ball->TriggerCollider(), body}) {
    if (!part) continue;
    for (auto& collider : addColliders) {
      // The false makes the pair touch again, which undoes an earlier zone. A collider in both
      // lists ends up ignored, since that loop comes last.
      if (collider) IgnoreContacts(*part, *collider, false);
    }
    for (auto& collider : ignoreColliders) {
      if (collider) IgnoreContacts(*part, *collider);
    }
  }
}

}
