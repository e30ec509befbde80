/*
 * Keeps its places filled with toys from a pool. Once started, each enabling waits for the end of
 * the frame, fills what is free and starts a loop that waits for a toy and a place, rests, and
 * spawns again. GetSpawnTarget decides where a toy goes, GeneratePrefab which one it is, and
 * PopupAnimation lets it grow there. All routes share one loop and one list of running animations,
 * which a save settles first. The saver finds pool and places again after a load.
 */
#include "core/pool/constant_spawner.h"

#include "core/pick.h"
#include "core/pool/identifier.h"
#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "core/wait.h"
#include "save/sharing.h"

namespace Tillory::Core {

void TYConstantSpawner::OnCreated() {
  TYSpawnerBase::OnCreated();
  if (!SetupPooling()) return;
  // One at a time means a pool of one toy; with two or more the spawner reports it and turns
  // itself off.
  if (spawnAfterOldDestroyed && poolChildrens.size() >= 2) {
    TYCDebugLogDisplayer::OwnPrinterError(*this, " Why do i have more childrens in pool(", *poolTransform,
                                          ") if spawnAfterOldDestroyed is set to true?");
    return SetEnabled(false);
  }
  OnHaveItemsAgain.Add(*this, &TYConstantSpawner::HandleItemsAgain);
}

Routine TYConstantSpawner::OnStarted() {
  if (spawnTargets.empty()) {
    TYCDebugLogDisplayer::OwnPrinterError("You must define a spawn target! ", object);
    co_return;
  }
  if (prefabsToSpawn.empty()) {
    TYCDebugLogDisplayer::OwnPrinterError("There are no items to pool from! ", object);
  } else if (lastSpawned == -1) {
    lastSpawned = prefabsToSpawn.front();
  }
  TimeBetweenSpawnsStart = std::min(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd);
  co_await NextFrame();
  HidePool();
  started = true;
  co_await NextFrame();
  // An enabling before started was set had no effect, so it is made up for here.
  OnEnabled();
}

void TYConstantSpawner::OnEnabled() {
  if (started) StartRoutine(SpawnAtEndOfFrame());
}

void TYConstantSpawner::OnDisabled() {
  for (auto& child : poolChildrens) {
    auto toy = child ? child->GetComponent<TYDraggableObject>() : nullptr;
    if (toy) toy->SetScale({1, 1});
  }
}

// ---- When

Routine TYConstantSpawner::SpawnAtEndOfFrame() {
  co_await EndOfFrame();
  // Equal times of -1, or above 9999, leave the places empty at first. The loop isn't started here
  // either, but by HandleItemsAgain once that is called.
  bool beginsEmpty =
      TimeBetweenSpawnsEnd == TimeBetweenSpawnsStart && (TimeBetweenSpawnsEnd == -1 || TimeBetweenSpawnsEnd > 9999);
  if (!beginsEmpty) SpawnAll();
}

void TYConstantSpawner::SpawnAll() {
  // The number of toys at the start limits the rounds, since a socket that accepts any number
  // never runs out of room. With five toys and three single places it ends after three.
  for (size_t left = ItemsInPool().size(); left > 0 && GetSpawnTarget(); --left) {
    if (!GeneratePrefab(WorldPosition())) break;
  }
  RestartLoop();
}

void TYConstantSpawner::HandleItemsAgain() {
  // Drops whatever wait the loop was in, so new toys don't have to sit it out. On an inactive
  // object it stays stopped.
  StopRoutine(std::exchange(loop, {}));
  if (object.IsActive()) RestartLoop();
}

void TYConstantSpawner::RestartLoop() {
  // Two loops side by side would spawn at twice the pace.
  StopRoutine(loop);
  loop = StartRoutine(SpawnLoop());
}

// Ends the longer waits early, as soon as the pool has a toy and a place is free.
bool TYConstantSpawner::ShouldBreakWaiting() {
  return poolTransform && poolTransform->ChildCount() > 0 && GetSpawnTarget();
}

Routine TYConstantSpawner::SpawnLoop() {
  auto shouldBreak = [this] { return ShouldBreakWaiting(); };
  for (;;) {
    // Each round waits at least this one frame, whatever the other waits come to.
    co_await NextFrame();
    if (!poolTransform || poolTransform->ChildCount() == 0) {
      co_await TYWaitForSeconds(HangTime + static_cast<float>(Random::Range(10, 20)), shouldBreak);
    }
    // With a single place, the last toy must be back below the pool before the next one may come.
    while (spawnAfterOldDestroyed && spawnTargets.size() == 1 &&
           (lastSpawned == -1 || !TYPoolManager::GetObjectFromChild(lastSpawned, poolTransform))) {
      co_await TYWaitForSeconds(HangTime, shouldBreak);
    }
    while (ItemsInPool(1).empty()) {
      co_await TYWaitForSeconds(HangTime, shouldBreak);
      if (!GetAvailItems().empty()) break;  // also those that wait elsewhere
    }
    // This rest isn't given shouldBreak, so a place that becomes free doesn't shorten it.
    co_await Seconds(Random::Range(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd));
    // Without this wait a failed try would be repeated after just the short rest.
    if (!GeneratePrefab(WorldPosition())) co_await TYWaitForSeconds(HangTime, shouldBreak);
  }
}

// ---- Where

static bool IsEmpty(const Transform& place) {
  auto socket = place.GetComponent<TYSocket>();
  // Stricter than HasRoom: a socket with one toy of three has room but isn't empty, so only the
  // search in order would choose it.
  return socket ? socket->Toys().empty() : CountToysOn(place) == 0;
}

// One with a socket is taken when that is full, any other by whatever lies there.
static bool HasRoom(const Transform& place) {
  auto socket = place.GetComponent<TYSocket>();
  if (!socket) return CountToysOn(place) == 0;
  return socket->AcceptMultipleObjects() || std::ssize(socket->Toys()) < socket->maxAcceptedItems;
}

Ref<Transform> TYConstantSpawner::GetSpawnTarget() {
  if (randomSpawnTarget) {
    std::vector<Ref<Transform>> empty;
    for (auto& place : spawnTargets) {
      if (place && IsEmpty(*place)) empty.push_back(place);
    }
    // With no empty place this gives none, which callers take as nowhere to spawn.
    return Pick(empty);
  }
  auto count = static_cast<int32_t>(spawnTargets.size());
  // A search that finds nothing leaves the index at the count: with three full places it is 3, and
  // the next call begins at 0 again.
  if (lastSpawnIndex >= count) lastSpawnIndex = 0;
  for (; lastSpawnIndex < count; ++lastSpawnIndex) {
    auto& place = spawnTargets[static_cast<size_t>(lastSpawnIndex)];
    if (place && HasRoom(*place)) return place;
  }
  return nullptr;
}

// ---- What

bool TYConstantSpawner::GenerateNewItem() {
  auto place = GetSpawnTarget();
  return place && GeneratePrefab(place->Position());
}

// The position is ignored; GetSpawnTarget alone decides the place.
bool TYConstantSpawner::GeneratePrefab(Vector2) {
  auto place = GetSpawnTarget();
  if (!place) return false;
  auto items = FindItems(randomItem ? 0 : 1);
  if (items.empty()) return false;
  // After a spawn the search begins at the front again, so the earliest place with room is filled
  // first.
  if (!randomSpawnTarget) lastSpawnIndex = 0;
  int32_t count = static_cast<int32_t>(items.size());
  auto& picked = *items[randomItem ? static_cast<size_t>(Random::Range(0, count)) : 0];
  lastSpawned = picked.GetComponent<TYIdentifier>()->ID;

  TYDraggableObject& item = *picked.GetComponent<TYDraggableObject>();
  PlaceItem(item, place);
  if (place->GetComponent<TYSocket>()) {
    item.SetWorldPosition({item.startXPos, item.startYPos});
    GiveToSocketOf(place, item, false);
  }
  if (!GetComponentAbove<TYSprites>()) item.UpdateSorting(sortOrder, layer);
  SetAvailItemsCount(count - 1);
  item.SetScale({1, 1});
  CallOnDraggableSpawned(item);
  // Read after the listeners have been told, so that a size they give the toy is the one it grows
  // to.
  Vector2 size = item.Scale();
  // Ended animations go first, so a toy that comes out again gets a new one, while one that is
  // still growing doesn't get a second.
  std::erase_if(popupAnimations, [](auto& each) { return !each.animation.IsRunning(); });
  if (!std::ranges::count(popupAnimations, Ref(item), &Popup::item)) {
    popupAnimations.push_back({item, StartRoutine(PopupAnimation(item, size)), size});
  }
  return true;
}

Routine TYConstantSpawner::PopupAnimation(Ref<TYDraggableObject> item, Vector2 size) {
  item->SetScale({});
  // Grows from nothing to 1.2 times the size and then shrinks to it. For each of the two, speed
  // starts at 0 and gains the frame time: frames of 0.1 move the scale by 0.1, then 0.2, then 0.3.
  for (Vector2 peak : {size * 1.2f, size}) {
    for (float speed = 0; item && !item->IsMoving() && item->Scale() != peak;) {
      speed += Clock::FrameSeconds();
      item->SetScale(TYUtilities::MoveTowards(item->Scale(), peak, speed));
      co_await NextFrame();
    }
  }
  if (item) item->SetScale(item->IsMoving() ? Vector2{1, 1} : size);  // a hand may have picked it too early
}

void TYConstantSpawner::OnBeforeSave() {
  for (auto& [item, animation, size] : std::exchange(popupAnimations, {})) {
    bool isGrowing = animation.IsRunning();
    if (!item || (!isGrowing && item->Scale() == size)) continue;  // it lies there as somebody wants it
    // Stopped before the scale is set, or the animation's next step would overwrite it. Otherwise
    // a toy would be saved half grown.
    StopRoutine(animation);
    item->ResetTransScaleAndRotationToDefault();
    // The reset also put back the default scale, so the size it was growing to is set afterwards.
    if (isGrowing) item->SetScale(size);
  }
}

// ---- After a load

void TYConstantSpawnerSaver::OnStarted() {
  constantSpawner = GetComponent<TYConstantSpawner>();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYConstantSpawnerSaver::AfterLoad);
}

void TYConstantSpawnerSaver::OnDestroyed() {
  TYSharing::Instance().onAfterLoad.Remove(*this, &TYConstantSpawnerSaver::AfterLoad);
}

void TYConstantSpawnerSaver::AfterLoad() {
  if (!constantSpawner) return;
  FindAgain(constantSpawner->poolTransform, poolTarget);
  auto& places = constantSpawner->spawnTargets;
  // Paired by place up to the end of the shorter list; places beyond it stay as they are.
  for (size_t i = 0; i < std::min(places.size(), spawnTargets.size()); ++i) FindAgain(places[i], spawnTargets[i]);
}

}
