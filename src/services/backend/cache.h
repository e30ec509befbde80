#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Tillory::Vessant {

// Files in the family's folder that only spare a request. Any app may have written them, and any may be lost, so
// nobody waits for the disk. Folders are made when something is first put there.
struct BackendCache {
  // Others see the old file or the new one, never a half.
  static bool Write(const std::string& path, std::string_view content);
  static std::vector<std::string> NamesIn(const std::string& folder);
  // The numbers of the files that are called PREFIX, a number, ENDING; upwards.
  static std::vector<int32_t> NumbersIn(const std::string& folder, std::string_view prefix, std::string_view ending);
};

}
