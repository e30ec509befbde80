#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tillory {

// Files that must never be lost. What fails answers false, and errno says why.
struct Files {
  // All that is done to the disk.
  enum class Step { Read, Create, Write, Sync, Rename, SyncFolder, Remove };
  // Asked before each step, on whatever thread it is: one that answers false lets it fail. So tests fill the disk, or
  // cut the power.
  static inline bool (*mayDo)(Step step, const std::string& path) = nullptr;

  static std::optional<std::string> Read(const std::string& path);  // ENOENT when there is none
  // The content is safe on the disk; its name is once its folder is synced, too. What fails leaves no half file.
  static bool Write(const std::string& path, std::string_view content);
  // For several files at once: all are written before the first is synced.
  static bool WriteUnsynced(const std::string& path, std::string_view content);
  static bool Sync(const std::string& path);
  static bool Rename(const std::string& from, const std::string& to);  // in place of what has that name
  static bool SyncFolder(const std::string& folder);
  static bool Remove(const std::string& path);
  // The old file stays whole until the new one is safe on the disk.
  static bool Replace(const std::string& path, std::string_view content);

  static std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/')); }
};

}
