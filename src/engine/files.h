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

  // Others write into this folder, too. No link below it is followed, or they could lead the game anywhere.
  static inline std::string distrustedFolder;

  static constexpr size_t largestFile = 256 << 20, largestList = 8 << 20;
  // ENOENT when there is none; EINVAL when it is too large, or no plain file: a folder, a pipe, a device, a link.
  static std::optional<std::string> Read(const std::string& path, size_t largest = largestFile);
  // For a file that is the caller's to write: what can never be read is set aside, and then there is none.
  static std::optional<std::string> ReadOwn(const std::string& path, size_t largest = largestFile);
  static bool SetAside(const std::string& path);  // as "NAME.damaged", in place of an earlier file of that name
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
  // In a folder that is there. Whatever else has its name is set aside.
  static bool MakeFolder(const std::string& path);

  // A name beside a file that nobody else comes up with: "NAME.k3v9x0ab.ENDING".
  static std::string FreshName(const std::string& path, std::string_view ending);
  // The path that such a name was made from; empty when it is no such name.
  static std::string_view TargetOf(std::string_view name, std::string_view ending);
  static constexpr std::string_view replacingEnding = ".tmp";  // of the file that Replace is writing

  // Whether a name from outside can be part of a path: the system would end it at a NUL, a list at a line break.
  static bool HasControlCharacter(std::string_view name);
  static std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/')); }
};

}
