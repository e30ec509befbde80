/*
 * Hands out pooled toys, on a press or when other code asks. A press must first pass the rest time
 * and the one-at-a-time test; GeneratePrefab then picks a toy, places it, sets its sorting, may
 * give it to the finger, and tells listeners last. A socket on the same object takes toys with the
 * spawner's own IDs and passes them to DestroyMe. After a load the saver looks up the pool and the
 * target again.
 */
#include "core/pool/click_spawner.h"

#include "core/pool/identifier.h"
#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "save/sharing.h"

namespace Tillory::Core {

void TYClickSpawner::OnCreated() {
  if (!spawnTarget) spawnTarget = transform;
  TYSpawnerBase::OnCreated();
  clickableObject = GetComponent<TYClickableObject>();
  SetupPooling();
}

void TYClickSpawner::OnStarted() {
  if (clickableObject) clickableObject->OnPointerDown.Add(*this, &TYClickSpawner::OnPointerDown);
  if (prefabsToSpawn.empty()) {
    TYCDebugLogDisplayer::OwnPrinterError("There are no items to pool from! ", object);
  } else if (lastSpawned == -1) {
    // Gives the one-at-a-time test an ID to look for on the very first press.
    lastSpawned = prefabsToSpawn.front();
  }
  // Keeps the range in order: a start of 3 with an end of 1 becomes 1 to 1.
  TimeBetweenSpawnsStart = std::min(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd);
  HidePool();
  placeBackSocket = GetComponent<TYSocket>();
  if (!placeBackSocket) return;
  placeBackSocket->draggableIgnoreInterogations.Add(*this, &TYClickSpawner::IgnoreDraggable);
  placeBackSocket->OnReceivedObject.Add(*this, &TYClickSpawner::DraggableReceived);
}

void TYClickSpawner::OnDestroyed() {
  TYSpawnerBase::OnDestroyed();
  if (clickableObject) clickableObject->OnPointerDown.Remove(*this, &TYClickSpawner::OnPointerDown);
}

// ---- Handing out

void TYClickSpawner::OnPointerDown(Sender, Vector2 position) {
  if (Clock::Now() < oldTime) return;
  if (spawnAfterOldDestroyed && !TYPoolManager::Instance()->GetObject(lastSpawned)) return;
  if (!GeneratePrefab(position)) return;
  // Reached only after a toy came out, so a press that yields nothing may be repeated at once. A
  // press at 10 with a rest of 0.5 blocks others until 10.5.
  oldTime = Clock::Now() + Random::Range(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd);
}

bool TYClickSpawner::GeneratePrefab(Vector2 position) {
  if (!canSpawn || itemsLeft == 0) return false;
  auto items = FindItems();
  if (items.empty()) return false;
  int32_t count = static_cast<int32_t>(items.size());
  auto& picked = *items[randomItem ? static_cast<size_t>(Random::Range(0, count)) : 0];
  spawnedDraggable = picked.GetComponent<TYDraggableObject>();
  lastSpawned = picked.GetComponent<TYIdentifier>()->ID;

  TYDraggableObject& item = *spawnedDraggable;
  PlaceItem(item, spawnTarget);
  // Its own socket is where toys are put back, so a toy handed out at its own place isn't offered
  // to it.
  if (spawnTarget != transform) GiveToSocketOf(spawnTarget, item, true);
  if (!GetComponentAbove<TYSprites>()) item.UpdateSorting(sortOrder, layer);
  if (generateInPointer) {
    item.IgnoreThisTap();
    TYCameraManager::Instance()->SetDraggable(clickableObject, item, position);
  }
  // Only a positive number counts down: 3 becomes 2, while -1 stays and goes on meaning no limit.
  if (itemsLeft > 0) --itemsLeft;
  SetAvailItemsCount(count - 1);
  CallOnDraggableSpawned(item);
  return true;
}

bool TYClickSpawner::GenerateNewItemOffseted(float offsetX, float offsetY) {
  return GeneratePrefab(WorldPosition() + Vector2{offsetX, offsetY});
}

bool TYClickSpawner::GenerateNewItemOffsetedAndDrop(float offsetX, float offsetY) {
  // Switched off for this one call, or the finger would hold the toy that is meant to fall. The
  // old setting returns even when nothing came out.
  bool before = std::exchange(generateInPointer, false);
  bool isOut = GenerateNewItemOffseted(offsetX, offsetY);
  generateInPointer = before;
  // A toy that the target's socket has taken stays there.
  if (isOut && !spawnedDraggable->HaveASocketParent()) spawnedDraggable->BeginDrop();
  return isOut;
}

void TYClickSpawner::Refill(int32_t bonus) {
  itemsLeft = std::max<int16_t>(static_cast<int16_t>(itemsLeft + bonus), -1);
}

// ---- Putting back

bool TYClickSpawner::IgnoreDraggable(TYDraggableObject& draggable, Vector2) {
  auto identifier = draggable.GetComponent<TYIdentifier>();
  // True turns the toy away: it has no identifier, or its ID isn't one that this spawner hands
  // out.
  return !identifier || !std::ranges::count(prefabsToSpawn, identifier->ID);
}

void TYClickSpawner::DraggableReceived(Sender, TYDraggableObject& draggable) { draggable.DestroyMe(); }

// ---- After a load

void TYClickSpawnerSaver::OnStarted() {
  clickSpawner = GetComponent<TYClickSpawner>();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYClickSpawnerSaver::AfterLoad);
}

void TYClickSpawnerSaver::OnDestroyed() {
  TYSharing::Instance().onAfterLoad.Remove(*this, &TYClickSpawnerSaver::AfterLoad);
}

void TYClickSpawnerSaver::AfterLoad() {
  if (!clickSpawner) return;
  FindAgain(clickSpawner->poolTransform, poolTarget);
  FindAgain(clickSpawner->spawnTarget, spawnTarget);
}

}
