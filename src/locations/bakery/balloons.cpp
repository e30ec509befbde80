/*
 * Brings four kinds of balloons to life: one that bursts into a new colour, flat ones that are
 * turned as they are spawned, one that sways, and one that pops and grows back. The bursting and
 * popping ones run their steps in routines and keep a handle or flag, so that a second tap can't
 * start them twice. The popping one is also made whole at every change of room.
 */
#include "locations/bakery/balloons.h"

#include "core/motions.h"
#include "core/pool/constant_spawner.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/toys/refit.h"

namespace Tillory::Custom {

// ---- Of many colours

void TYCBakeryBalloonsChangeColor::OnStarted() {
  SetScale({1, 1});
  SetColor();
}

void TYCBakeryBalloonsChangeColor::OnPointerDown(Sender, Vector2) {
  // A tap during the second of blowing up is ignored, sound included.
  if (inflating.IsRunning()) return;
  _audio.Play();
  inflating = StartRoutine(Inflate());
}

Routine TYCBakeryBalloonsChangeColor::Inflate() {
  co_await ScaleTo(transform, {1.5f, 1.5f}, 1, Ease::easeInBounce);
  auto maker = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (auto puff = maker ? maker->ParticleSystem() : nullptr) {
    // The puff takes the colour of the balloon that bursts, so this must come before SetColor
    // picks the next one.
    puff->main.startColor = GetComponent<SpriteRenderer>()->color;
    puff->Play();
  }
  SetScale({1, 1});
  SetColor();
}

void TYCBakeryBalloonsChangeColor::SetColor() {
  size_t count = colorPool.size();
  auto skin = GetComponent<SpriteRenderer>();
  if (count == 0 || !Needs(skin, "a picture")) return;
  // Any but the last one.
  if (randomColors && count > 1) _colorNum += static_cast<size_t>(Random::Range(1, static_cast<int>(count)));
  // With four colours and _colorNum at 2, a random step of 1 to 3 makes 3, 4 or 5, which the
  // remainder turns into 3, 0 or 1, so 2 can't follow itself.
  skin->color = colorPool[_colorNum % count];
  // Counted up after use, so that going in order begins with the first colour.
  if (!randomColors) ++_colorNum;
}

// ---- Flat ones

void TYCBakeryBallonsRotationRespawn::OnStarted() {
  auto spawner = GetComponent<TYConstantSpawner>();
  if (Needs(spawner, "the spawner beside it"))
    spawner->OnDraggableSpawned.Add(*this, &TYCBakeryBallonsRotationRespawn::Spawner_OnDraggableSpawned);
}

void TYCBakeryBallonsRotationRespawn::Spawner_OnDraggableSpawned(Sender, TYDraggableObject& balloon) {
  if (balloon.Sprites()) balloon.Sprites()->transform.SetLocalEulerAngles({0, 0, -90});
  // Refitted after the turn, since it goes by the pictures as they now hang.
  Extensions::RefitToPictures(balloon);
}

// ---- The monkey

void TYCBakeryMoveMonkeyBalloon::OnStarted() {
  RestsHere(transform);
  MoveBalloon();
}

void TYCBakeryMoveMonkeyBalloon::MoveBalloon() {
  Tween::RotateBy(object, {.z = 0.0416f, .time = 1.5f, .easetype = Ease::linear, .oncomplete = "Repeat"});
}

void TYCBakeryMoveMonkeyBalloon::Repeat() {
  // Twice the first turn, the other way: from 0.0416 on one side to 0.0416 on the other. Twice the
  // time keeps the speed the same, and the ping-pong then repeats this full swing.
  Tween::RotateBy(object, {.z = -0.0832f, .time = 3, .easetype = Ease::linear, .looptype = Loop::pingPong});
}

void TYCBakeryMoveMonkeyBalloon::OnPointerDown(Sender, Vector2) { Tween::Resume(object); }

}

namespace Tillory::Custom::Bakery {

// ---- At the entrance

void TYCBakeryEntranceBallons::OnStarted() {
  MakeWhole();
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCBakeryEntranceBallons::HandleRoomChanged);
}

void TYCBakeryEntranceBallons::OnPointerDown(Sender, Vector2) {
  if (std::exchange(hasPopped, true)) return;
  CancelCalls("Respawn");  // of the last time, if the child has been elsewhere meanwhile
  // After a change of room the balloon can be tapped while it still grows back. That routine would
  // set hasPopped to false and switch the collider on in the middle of the pop.
  StopAllRoutines();
  // The handle lets HandleRoomChanged end the pop before it hides a balloon that has just been
  // made whole.
  popping = StartRoutine(BallonPop());
}

Routine TYCBakeryEntranceBallons::BallonPop() {
  SetCollider(false);
  co_await ScaleTo(transform, {1.5f, 1.5f}, 0.2f);
  if (psInt) psInt->Play();
  PlaySound(popSound);
  GetComponent<SpriteRenderer>()->SetEnabled(false);
  CallLater("Respawn", 25);
}

Routine TYCBakeryEntranceBallons::BallonRespawn() {
  GetComponent<SpriteRenderer>()->SetEnabled(true);
  SetScale({0.3f, 0.3f});
  co_await ScaleTo(transform, {1, 1}, 0.2f);
  // Only a balloon at full size can be tapped again; until here both the flag and the collider
  // keep taps out.
  hasPopped = false;
  SetCollider(true);
}

void TYCBakeryEntranceBallons::HandleRoomChanged() {
  StopRoutine(popping);
  MakeWhole();
}

void TYCBakeryEntranceBallons::MakeWhole() {
  hasPopped = false;
  SetScale({1, 1});
  GetComponent<SpriteRenderer>()->SetEnabled(true);
  SetCollider(true);
}

}
