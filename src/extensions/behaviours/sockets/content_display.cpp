/*
 * Turns the number of things left in a spawner into a level, each level being a child object that
 * is switched on or off. Both displays refresh when a thing goes out or comes back, and share the
 * same sum. The first also holds back what has just returned until its delay is over, and decides
 * whether the spawner may hand anything out; the second only shows.
 */
#include "extensions/behaviours/sockets/content_display.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"

namespace Tillory::Extensions {

// One that isn't says so, and switches itself off.
static bool IsDisplaySetUp(TYBehaviour& display, bool hasSpawner, bool hasLevels) {
  if (hasSpawner && hasLevels) return true;
  auto parent = display.transform.Parent();
  TYCDebugLogDisplayer::OwnPrinterError("<color=brown><b>",
                                        hasSpawner
                                            ? "stateObjectsParent is null in TYESpawnerContentDisplay on "
                                            : "TYESpawnerContentDisplay needs a Spawner extension to operate on ",
                                        parent ? parent->object.name : "", "/", display.object.name, "</b></color>");
  display.SetEnabled(false);
  return false;
}

// Rounded up: the last thing left is still seen.
static void ShowSpawnerLevel(const TYSpawnerBase& spawner, int left, Transform& levels, const Ref<SceneObject>& empty,
                             bool withLower) {
  int all = static_cast<int>(spawner.prefabsToSpawn.size());
  // With 3 levels and 10 things, 10 left give (30 + 9) / 10 - 1 = 2, the top level; 1 left gives
  // 0, the lowest; 0 left gives -1, which shows the empty state, as does a spawner without
  // prefabs.
  int level = all ? (levels.ChildCount() * std::clamp(left, 0, all) + all - 1) / all - 1 : -1;
  for (int i = 0; i < levels.ChildCount(); ++i) levels.Child(i).object.SetActive(withLower ? i <= level : i == level);
  ShowThing(empty, level < 0);
}

Ref<TYClickSpawner> TYESpawnerContentDisplay::Spawner() const {
  if (!spawner) Fill(spawner);
  return spawner;
}

void TYESpawnerContentDisplay::OnEnabled() {
  // Before the start it is too early to count; OnStarted makes the first refresh.
  if (started) Refresh();
}

Routine TYESpawnerContentDisplay::OnStarted() {
  started = true;
  if (Spawner()) {
    spawner->OnDraggableSpawned.Add(*this, &TYESpawnerContentDisplay::Refresh);
    spawner->OnDraggableAdded.Add(*this, &TYESpawnerContentDisplay::OnAdded);
  }
  if (!IsDisplaySetUp(*this, static_cast<bool>(spawner), static_cast<bool>(stateObjectsParent))) co_return;
  co_await NextFrame();  // the spawner has hidden its pool
  Refresh();
}

void TYESpawnerContentDisplay::OnAdded() {
  delays.push_back(Clock::Now() + delay);
  // The extra 0.1 seconds let the wait run out before Refresh counts.
  CallLater("Refresh", delay + 0.1f);
}

int TYESpawnerContentDisplay::GetWaitingItems() {
  std::erase_if(delays, [](double until) { return until <= Clock::Now(); });
  return static_cast<int>(delays.size());
}

void TYESpawnerContentDisplay::Refresh() {
  if (!stateObjectsParent || !Spawner()) return;
  int left = spawner->AvailItemsCount() - GetWaitingItems();
  spawner->canSpawn = left > 0;
  // This cap comes after canSpawn is set, so it changes only what is shown; -1 means no cap.
  if (spawner->itemsLeft != -1) left = std::min<int>(left, spawner->itemsLeft);
  ShowSpawnerLevel(*spawner, left, *stateObjectsParent, emptyState ? Ref(emptyState->object) : nullptr, useIncremental);
}

void TYESpawnerContentDisplayOptimized::OnStarted() {
  if (!IsDisplaySetUp(*this, Fill(spawner), stateObjectsGO.IsAssigned())) return;
  spawner->OnDraggableSpawned.Add(*this, &TYESpawnerContentDisplayOptimized::Refresh);
  spawner->OnDraggableAdded.Add(*this, &TYESpawnerContentDisplayOptimized::Refresh);
}

void TYESpawnerContentDisplayOptimized::Refresh() {
  if (!spawner || !stateObjectsGO.IsAssigned()) return;
  ShowSpawnerLevel(*spawner, spawner->AvailItemsCount(), stateObjectsGO.Target()->transform, emptyStateGO,
                   useIncremental);
}

}
