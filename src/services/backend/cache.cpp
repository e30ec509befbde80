#include "services/backend/cache.h"

#include <charconv>
#include <filesystem>

#include "core/start/game_manager.h"
#include "engine/files.h"

namespace Tillory::Vessant {

// One by one below the family's folder, where no link is followed.
static bool MakeCacheFolder(const std::string& folder) {
  if (folder.size() > Core::TYGameManager::SharedFolder().size())
    return MakeCacheFolder(Files::FolderOf(folder)) && Files::MakeFolder(folder);
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  return !error;
}

bool BackendCache::Write(const std::string& path, std::string_view content) {
  const std::string& family = Core::TYGameManager::SharedFolder();
  if (family.empty() || !path.starts_with(family + "/")) return false;
  std::string fresh = Files::FreshName(path, Files::replacingEnding);
  if (!MakeCacheFolder(Files::FolderOf(path)) || !Files::WriteUnsynced(fresh, content)) return false;
  if (Files::Rename(fresh, path)) return true;
  Files::Remove(fresh);
  return false;
}

std::vector<std::string> BackendCache::NamesIn(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (std::filesystem::directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
    names.push_back(at->path().filename());
  return names;
}

std::vector<int32_t> BackendCache::NumbersIn(const std::string& folder, std::string_view prefix,
                                             std::string_view ending) {
  std::vector<int32_t> numbers;
  for (const std::string& name : NamesIn(folder)) {
    if (!name.starts_with(prefix)) continue;
    int32_t number = 0;
    std::from_chars(name.data() + prefix.size(), name.data() + name.size(), number);
    if (name == Text(prefix, number, ending)) numbers.push_back(number);
  }
  std::sort(numbers.begin(), numbers.end());
  return numbers;
}

}
