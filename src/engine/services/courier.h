#pragma once
#include <atomic>
#include <memory>

namespace Tillory {

// Something that takes its time and is done in the background.
class Errand {
 public:
  virtual ~Errand() = default;
  // Both are called on the courier's thread. The connection is the network library's: ready to be told what it is to
  // do. False when all is done without it.
  virtual bool Begin(void* connection) = 0;
  // The library's result. True when it goes on, with what the connection was told since.
  virtual bool End(void* connection, int result) = 0;

  std::atomic<bool> isUnwanted = false;
};

// Runs all errands side by side on one thread, without the main loop's help. At exit it drops what is left.
struct Courier {
  static void Take(std::shared_ptr<Errand> errand);
  static void Drop(Errand& errand);
};

}
