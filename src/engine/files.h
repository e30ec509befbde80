#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tillory {

// Small files that must never be lost.
struct Files {
  static std::optional<std::string> Read(const std::string& path);
  // The old file stays whole until the new one is safe on the disk. False when it can't be written; errno says why.
  static bool Replace(const std::string& path, std::string_view content);
};

}
