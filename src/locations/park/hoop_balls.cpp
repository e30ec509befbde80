/*
 * Throws a ball by a flick and brings up the next. A release during a game frees the ball, pushes
 * it and raises onThrow, which all balls share; a listening rack then takes a ball from below
 * itself, resets it to its throwing place and gives it another parent. A ball that falls into the
 * rack becomes its child again and is frozen there.
 */
#include "locations/park/hoop_balls.h"

#include "engine/drawing/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "locations/park/hoops.h"

namespace Tillory::Custom {

// ---- TYCFrosk1Basketball

void TYCFrosk1Basketball::OnCreated() {
  if (!Fill(this_rigidbody2D)) this_rigidbody2D = object.AddComponent<RigidBody>();
}

void TYCFrosk1Basketball::OnStarted() {
  if (!basketballGame) FillFromParent(basketballGame);
}

void TYCFrosk1Basketball::SetCanThrow(bool value) {
  canThrow = value;
  // Being ready to throw means being held in place: true freezes the position, false lets the body
  // move.
  this_rigidbody2D->SetConstraints(value ? BodyConstraints::FreezePosition : BodyConstraints::None);
}

static Vector2 OnScreen(Vector2 place) {
  auto camera = Camera::Main();
  return camera ? camera->WorldToViewport(Vector3(place)) : Vector2();
}

bool TYCFrosk1Basketball::IsGamePlaying() { return basketballGame && basketballGame->IsPlaying(); }

// The finger that starts a game may lie on a ball behind the button.
void TYCFrosk1Basketball::OnPointerPressed(Vector2 place) {
  downPosition = OnScreen(place);
  // Kept from the press, so a finger that was down before the game began cannot throw when it
  // lifts.
  isPressedInGame = IsGamePlaying();
}

void TYCFrosk1Basketball::OnPointerReleased(Vector2 place) {
  if (!canThrow || !isPressedInGame || !IsGamePlaying()) return;
  // The body is freed first, as a frozen position would not yield to the impulse.
  SetCanThrow(false);
  // Measured in shares of the screen, so resolution does not matter: from x 0.25 to 0.75 with a
  // forceMultiplier of 10 gives an impulse of 5.
  this_rigidbody2D->AddForce((OnScreen(place) - downPosition) * forceMultiplier, ForceMode::Impulse);
  PlaySound(throwSound);
  onThrow(*this);
}

void TYCFrosk1Basketball::Reset() {
  SetWorldPosition(defaultPosition);
  SetCanThrow(true);
}

void TYCFrosk1Basketball::Reset(Vector3 moveFrom, float time) {
  SetCanThrow(false);
  this_rigidbody2D->SetConstraints(BodyConstraints::FreezePosition);  // or it would sag on its way
  SetWorldPosition(Vector2(moveFrom));
  // On arrival the tween calls SetCanThrow with true by its name, so renaming the method means
  // changing the string as well.
  Tween::MoveTo(object, {.value = Vector3(defaultPosition),
                         .time = time,
                         .name = "ResetPosition",
                         .oncomplete = "SetCanThrow",
                         .oncompleteparams = true});
}

void TYCFrosk1Basketball::StartGame() {
  if (basketballGame) basketballGame->StartGame();
}

// ---- TYCFrosk1BasketballStack

void TYCFrosk1BasketballStack::OnStarted() {
  TYCFrosk1Basketball::onThrow.Add(*this, &TYCFrosk1BasketballStack::OnThrowBall);
}

void TYCFrosk1BasketballStack::OnThrowBall() {
  auto ball = GetComponentBelow<TYCFrosk1Basketball>(true);
  // With no ball left the throw is remembered, and OnTriggerBegan makes up for it with the next
  // ball that falls in.
  isOwed = !ball;
  if (!ball) return;
  useMoveAnimation ? ball->Reset(moveBallFrom, ballMoveTime) : ball->Reset();
  ball->transform.SetParent(basketballResetParent ? &*basketballResetParent : nullptr);
}

void TYCFrosk1BasketballStack::OnTriggerBegan(Collider& other) {
  auto ball = other.GetComponent<TYCFrosk1Basketball>();
  if (!ball) return;
  ball->transform.SetParent(&transform);
  ball->SetCanThrow(true);
  // Must follow SetParent, because OnThrowBall looks for its ball among the children.
  if (isOwed) OnThrowBall();
}

// ---- TYCFrosk1BasketballTrigger

void TYCFrosk1BasketballTrigger::OnCreated() {
  if (auto ball = transform.Parent()) collisionCollider = ball->GetComponent<Collider>();
  Fill(triggerCollider);
  // The trigger sits on its own ball, and the two should not report each other.
  if (collisionCollider && triggerCollider) IgnoreContacts(*collisionCollider, *triggerCollider);
}

}
