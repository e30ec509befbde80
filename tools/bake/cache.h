#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Tillory {

// Drawn pictures, sounds and cut fonts, by the hash of what they were made from. Any number of bakes may use one folder
// at the same time. Whatever goes wrong with it only means that a thing is made again.
class BakeCache {
 public:
  BakeCache() = default;  // keeps nothing
  explicit BakeCache(std::string folder);

  // Empty when it isn't there, or damaged.
  std::string Find(uint64_t key) const;
  void Keep(uint64_t key, std::string_view content) const;
  // Looks once a day for what nobody has wanted for a month.
  void ForgetUnused() const;

 private:
  std::string folder;
};

// Empty when it can't be read.
std::string ReadWholeFile(const std::string& path);
// Never half a file, whoever reads it meanwhile. Throws when it can't be written.
void WriteIfChanged(const std::string& path, std::string_view content);

}
