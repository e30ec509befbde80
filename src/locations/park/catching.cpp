/*
 * Holds two separate games of catching what falls. In the first, a spawner drops copies of its
 * items, and an item that meets the bucket from above reports its prizes to the game above it,
 * which adds the sound. The second is one object that others reach through Instance: it spawns
 * candy and coal in a routine, moves the boot after the pointer in another, and counts catches
 * until the goal is reached. Its pointer listeners are set at the start and taken off at the end.
 */
#include "locations/park/catching.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// ---- TYCFrosk1FruitGame

void TYCFrosk1FruitGame::StartGame() {
  // A call during a game changes nothing. The second check starts the spawner only if the base
  // class really began a game.
  if (IsPlaying()) return;
  TYCFrosk1Game::StartGame();
  if (IsPlaying()) spawner->StartSpawnLoop();
}

void TYCFrosk1FruitGame::StopGame() {
  TYCFrosk1Game::StopGame();
  spawner->StopSpawnLoop();
}

void TYCFrosk1FruitGame::AddPoint(int32_t value) {
  TYCFrosk1Game::AddPoint(value);
  PlayFruitSound();
}
void TYCFrosk1FruitGame::AddPoint(int32_t value, Vector3 moveFrom) {
  TYCFrosk1Game::AddPoint(value, moveFrom);
  PlayFruitSound();
}
void TYCFrosk1FruitGame::AddTime(int32_t value) {
  TYCFrosk1Game::AddTime(value);
  PlayTimeBonusSoundByValue(value);
}
void TYCFrosk1FruitGame::AddTime(int32_t value, Vector3 moveFrom) {
  TYCFrosk1Game::AddTime(value, moveFrom);
  PlayTimeBonusSoundByValue(value);
}

void TYCFrosk1FruitGame::PlayFruitSound() {
  // The streak chooses the sound, and a long one stays at the last: with five sounds, place 7
  // plays index 4. The streak counts on even when there are no sounds.
  auto place = static_cast<size_t>(streak.Add(streakTime));
  if (!fruitSounds.empty()) PlaySound(fruitSounds[std::min(place, fruitSounds.size() - 1)]);
}

// ---- TYCFrosk1FruitGameSpawner

void TYCFrosk1FruitGameSpawner::StartSpawnLoop() {
  // An earlier loop is ended first, or two would drop items side by side.
  StopRoutine(loop);
  if (Needs(!items.empty(), "items")) loop = StartRoutine(SpawnLoop());
}

Routine TYCFrosk1FruitGameSpawner::SpawnLoop() {
  while (true) {
    // The wait comes before the item, so a game begins with an empty sky.
    co_await Seconds(Random::Range(spawnIntervall.x, spawnIntervall.y));
    Spawn();
  }
}

void TYCFrosk1FruitGameSpawner::Spawn() {
  auto item = Pick(items);
  if (!item) return;
  float x = Random::Range(limitLeft->Position().x, limitRight->Position().x);
  Copy(item->object, {x, transform.Position().y, 0}, Quaternion::Angle(Random::Range(0.f, 360.f)),
       parent ? &*parent : nullptr)
      .SetActive(true);
}

// ---- TYCFrosk1FruitGameItem

void TYCFrosk1FruitGameItem::OnTriggerBegan(Collider& other) {
  // A caught item still touches things as it moves with the bucket; without this it could score
  // again or be destroyed too soon.
  if (isInBucket) return;
  if (other.object.name == "Disable") {
    // With its colliders off, a missed item can no longer be caught during the second it has left.
    for (auto& collider : GetComponentsBelow<Collider>()) collider->SetEnabled(false);
    if (auto group = GetComponent<SortingGroup>()) group->sortingOrder = 200;
    return GoSoon();
  }
  if (!other.GetComponentAbove<TYCFrosk1FruitGameBucket>()) return Destroy(&object);
  if (other.transform.Position().y >= transform.Position().y) return;  // it touches the bucket from below
  isInBucket = true;
  // The prize is given before the item changes its parent, because AddPoint looks for the game
  // among the objects above it.
  AddPoint();
  transform.SetParent(&other.transform);
  if (auto body = GetComponentBelow<RigidBody>(true)) body->AddForce({0, -1}, ForceMode::Impulse);
  GoSoon();
}

void TYCFrosk1FruitGameItem::GoSoon() { Destroy(&object, 1); }

void TYCFrosk1FruitGameItem::AddPoint() {
  auto game = GetComponentAbove<TYCFrosk1FruitGame>();
  if (!game) return;
  Vector3 place = transform.Position();
  // A prize of 0 is skipped, since even a call with 0 would lengthen the streak and play a sound.
  if (pointPrize != 0) game->AddPoint(pointPrize, place);
  if (timePrize != 0) game->AddTime(timePrize, place);
}

// ---- TYCFrosk1FruitGameBucket

void TYCFrosk1FruitGameBucket::OnPointerHold(Sender sender, Vector2 position) {
  TYInteractive::OnPointerHold(sender, position);
  auto picture = GetComponentBelow<SpriteRenderer>();
  float half = picture ? picture->Bounds().size.x / 2 : 0;
  // Half the picture's width keeps the bucket's edges inside: limits of -4 and 4 and a width of 2
  // give -3 to 3. If the limits are too close, right is raised to left, as std::clamp needs a
  // lower bound that is not above the upper one.
  float left = limitLeft->Position().x + half, right = std::max(limitRight->Position().x - half, left);
  moveTarget->SetPosition({std::clamp(position.x, left, right), moveTarget->Position().y, 0});
}

void TYCFrosk1FruitGameBucket::OnContactBegan(const Contact& contact) {
  if (contact.otherObject && contact.otherObject->GetComponentBelow<TYCFrosk1FruitGameItem>(true))
    PlaySound(Pick(collisionSounds));
}

// ---- FruitGameFruit

void FruitGameFruit::OnStarted() { Destroy(&object, 5); }

void FruitGameFruit::OnTriggerBegan(Collider&) {
  // Whatever it touches counts as a catch: candy adds one and any other type takes one away.
  if (auto game = FruitGame::Instance()) game->HandleCaught(type == Type::Candy ? 1 : -1);
  Destroy(&object);
}

// ---- FruitGame

static Ref<FruitGame> instance;
Ref<FruitGame> FruitGame::Instance() { return instance; }
// The game created last is the one that Instance returns.
void FruitGame::OnCreated() { instance = *this; }

void FruitGame::OnStarted() {
  SetListeners(true);
  StartRoutine(YCandySpawner());
}

void FruitGame::SetListeners(bool value) {
  auto cameras = TYCameraManager::Instance();
  // Removing comes first in both cases, so calling this twice with true does not make a press
  // count double.
  cameras->onPointerDown.Remove(*this, &FruitGame::HandleMouseDown);
  cameras->onPointerUp.Remove(*this, &FruitGame::HandleMouseUp);
  if (!value) return;
  cameras->onPointerDown.Add(*this, &FruitGame::HandleMouseDown);
  cameras->onPointerUp.Add(*this, &FruitGame::HandleMouseUp);
}

// Nobody plays on from another room.
bool FruitGame::IsSeen() const {
  auto room = GetComponentAbove<TYRoom>();
  return !room || room->IsInThisRoom();
}

void FruitGame::HandleMouseDown() {
  // A new press replaces the routine of the one before, so a single one moves the boot.
  StopRoutine(bootRoutine);
  bootRoutine = StartRoutine(YFollowMouse());
}

Routine FruitGame::YFollowMouse() {
  // Leaving the room ends the routine for good; on coming back it takes a new press to move the
  // boot.
  while (boot && IsSeen()) {
    float x = TYCameraManager::Instance()->GameCamera().ScreenToWorld(Touches::Pointer()).x;
    boot->SetPosition({std::clamp(x, -xSpawnLimit, xSpawnLimit), boot->Position().y, 0});
    co_await NextFrame();
  }
}

Routine FruitGame::YCandySpawner() {
  // Each call takes a new number. An older loop that wakes up finds that round has moved on and
  // ends, so one spawner is left.
  int mine = ++round;
  while (isPlaying && round == mine && Needs(candySpawnRate, "candySpawnRate")) {
    bool isCoal = Random::Range(0, 100) < chanceToSpawnCoal;
    // In another room the loop keeps its rhythm but drops nothing.
    if (IsSeen()) SpawnItem(isCoal ? *coal : *candy, isCoal);
    co_await Seconds(candySpawnRate);
  }
}

void FruitGame::SpawnItem(SceneObject& item, bool spawnCoal) {
  float x = Random::Range(-xSpawnLimit, xSpawnLimit);
  auto& falling = Copy(item, {x, candySpawnHeight, 0}, item.transform.Rotation(), &transform);
  // Coal keeps the picture it was copied with, and so does candy if there are no sprites to pick
  // from.
  if (auto picture = falling.GetComponentBelow<SpriteRenderer>(true); !spawnCoal && picture && !candySprites.empty())
    picture->sprite = Pick(candySprites);
  falling.SetActive(true);
}

void FruitGame::HandleCaught(int32_t value) {
  candiesCollected += value;
  if (boot) Tween::PunchScale(boot->object, {.value = Vector3{0.1f, 0.1f, 0.1f}, .time = 0.6f});
  // Fruits change the count by one at a time, so it can't jump past the goal. Coal may bring it
  // below zero, and then more candy is needed.
  if (candiesCollected == candiesToCollect) HandleGameOver();
}

void FruitGame::HandleGameOver() {
  SetListeners(false);
  // This ends both the spawner and the boot's routine; fruits already falling are left alone.
  StopAllRoutines();
  isPlaying = false;
  TYCDebugLogDisplayer::OwnPrinter("GAME 6 OVER");
}

}
