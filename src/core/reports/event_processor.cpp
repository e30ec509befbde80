/*
 * Holds back actions until the next OnFrame of their component. EventProcessor's queue is locked
 * and emptied in one go; ActionRunner's has no lock and is worked off until nothing is left.
 */
#include "core/reports/event_processor.h"

#include <deque>
#include <mutex>

#include "engine/content/scenes.h"
#include "engine/frame.h"
#include "engine/objects/boundary.h"

namespace Tillory {

static std::mutex queueLock;
static std::vector<QueuedAction> queuedEvents;

void EventProcessor::QueueEvent(QueuedAction action) {
  std::lock_guard lock(queueLock);
  queuedEvents.push_back(std::move(action));
}

void EventProcessor::OnFrame() {
  std::vector<QueuedAction> executing;
  {
    std::lock_guard lock(queueLock);
    // The actions run after the lock is released, so they may call QueueEvent themselves. What
    // they add waits for the next frame.
    executing.swap(queuedEvents);
  }
  for (auto& action : executing) Guard(this, action);
}

static std::deque<QueuedAction> runnerActions;

void ActionRunner::ExecuteOnMainThread(QueuedAction action) { runnerActions.push_back(std::move(action)); }

void ActionRunner::OnFrame() {
  // Asked anew after each action, so one that keeps adding another would hold up the frame.
  while (!runnerActions.empty()) {
    QueuedAction action = std::move(runnerActions.front());
    runnerActions.pop_front();
    Guard(this, action);
  }
}

static void AutoInitialize() {
  SceneObject& runner = SceneObject::Create("ActionRunner");
  runner.AddComponent<ActionRunner>();
  Scenes::Keep(runner);
}
[[maybe_unused]] static const bool hasActionRunner = (AtStart(AutoInitialize), true);

}
