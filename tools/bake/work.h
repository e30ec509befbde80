#pragma once
#include <atomic>
#include <exception>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/content/baked.h"

// What all kinds of baking share.
namespace Tillory {

struct BakingError {
  std::string file;
  int line = 0;
  std::string text;
};

// Calls `work` with 0 to count - 1, on all cores, in any order.
template <class Work>
void ForEachInParallel(size_t count, Work work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr failure;
  std::mutex failing;
  auto run = [&] {
    try {
      for (size_t i; (i = next++) < count;) work(i);
    } catch (...) {
      std::lock_guard lock(failing);
      failure = std::current_exception();
      next = count;
    }
  };
  std::vector<std::thread> helpers;
  for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i) helpers.emplace_back(run);
  run();
  for (auto& helper : helpers) helper.join();
  if (failure) std::rethrow_exception(failure);
}

// Tells contents apart; what was made from equal ones is used again.
inline uint64_t ContentHash(std::string_view content, uint64_t seed = 0) {
  const uint64_t parts[] = {seed, content.size(), MarkOf(content)};
  return MarkOf({reinterpret_cast<const char*>(parts), sizeof parts});
}

}
