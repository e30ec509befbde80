#include "save/rooms/worker.h"

namespace Tillory::Core {

ActionQueue::~ActionQueue() {
  {
    std::lock_guard lock(listLock);
    shouldEnd = true;
  }
  changed.notify_all();
  if (thread.joinable()) thread.join();
}

void ActionQueue::Add(std::unique_ptr<Job> job) {
  {
    std::lock_guard lock(listLock);
    if (failure) return;
    actions.push_back(std::move(job));
  }
  if (!thread.joinable()) thread = std::thread([this] { DoWork(); });
  changed.notify_all();
}

bool ActionQueue::IsDone() const {
  std::lock_guard lock(listLock);
  return actions.empty();
}

void ActionQueue::Join() {
  std::unique_lock lock(listLock);
  changed.wait(lock, [this] { return actions.empty(); });
  if (failure) std::rethrow_exception(failure);
}

void ActionQueue::DoWork() {
  std::unique_lock lock(listLock);
  while (true) {
    changed.wait(lock, [this] { return shouldEnd || !actions.empty(); });
    if (shouldEnd) return;
    Job& job = *actions.front();
    std::exception_ptr raised;
    lock.unlock();
    try {
      job.Do();
    } catch (...) {
      raised = std::current_exception();
    }
    lock.lock();
    actions.pop_front();
    if (raised) {
      failure = raised;
      actions.clear();
    }
    changed.notify_all();
  }
}

}
