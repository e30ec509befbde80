#pragma once
#include <condition_variable>
#include <deque>
#include <exception>
#include <memory>
#include <mutex>
#include <thread>
#include <type_traits>
#include <utility>

namespace Tillory::Core {

// Does one job after the other, in the order in which they come, while the game goes on. The jobs must not touch what
// lives in the scene.
class ActionQueue {
 public:
  ActionQueue() = default;
  ~ActionQueue();  // jobs that have not begun are dropped
  ActionQueue(const ActionQueue&) = delete;

  template <class F>
  void Add(F action) {
    Add(std::unique_ptr<Job>(std::make_unique<JobOf<F>>(std::move(action))));
  }
  bool IsDone() const;
  // Waits until all are done. When one has failed no other is begun, and its failure is raised here.
  void Join();

 private:
  struct Job {
    virtual ~Job() = default;
    virtual void Do() = 0;
  };
  template <class F>
  struct JobOf : Job {
    explicit JobOf(F&& action) : action(std::move(action)) {}
    void Do() override { action(); }
    F action;
  };
  void Add(std::unique_ptr<Job> job);
  void DoWork();

  mutable std::mutex listLock;
  std::condition_variable changed;
  std::deque<std::unique_ptr<Job>> actions;  // the first stays while it runs
  std::exception_ptr failure;
  bool shouldEnd = false;
  std::thread thread;  // none until there is something to do
};

}
