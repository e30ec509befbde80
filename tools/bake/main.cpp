#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>

#include "tools/bake/content.h"

namespace fs = std::filesystem;

// Shared by all checkouts of a user.
static std::string CacheFolder(const std::string& out) {
  for (auto [variable, below] :
       {std::pair{"TILLORY_BAKE_CACHE", ""}, {"XDG_CACHE_HOME", "/tillory/bake"}, {"HOME", "/.cache/tillory/bake"}}) {
    const char* folder = std::getenv(variable);
    if (!folder || !*folder) continue;
    std::error_code error;
    fs::create_directories(std::string(folder) + below, error);
    if (!error) return std::string(folder) + below;
  }
  return out + "-cache";
}

// For the build: every file, and every folder, whose date tells of files that come and go.
static std::string ListSources(const std::string& target, const std::vector<std::string>& folders) {
  std::string list;
  auto add = [&](const fs::path& path) {
    for (char c : fs::absolute(path).string()) {
      if (c == ' ' || c == '#') list += '\\';
      list += c;
    }
  };
  add(target);
  list += ':';
  for (auto& folder : folders) {
    list += ' ', add(folder);
    for (auto& file : fs::recursive_directory_iterator(folder)) list += ' ', add(file);
  }
  return list + '\n';
}

// bake OUT FOLDER...: checks and bakes what lies in the folders. OUT.done then bears the time at which it began.
int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "bake OUT FOLDER...\n");
    return 1;
  }
  try {
    const std::string out = arguments[1], done = out + ".done", begun = out + ".begun";
    const std::vector<std::string> folders(arguments + 2, arguments + count);
    fs::create_directories(out);
    fs::remove(done);
    std::ofstream(begun) << '\n';
    Tillory::WriteIfChanged(out + ".sources", ListSources(done, folders));

    Tillory::BakeCache cache(CacheFolder(out));
    auto errors = Tillory::BakeContent(out, folders, cache);
    for (auto& error : errors) {
      std::fprintf(stderr, "%s:%d: error: %s\n", error.file.c_str(), error.line, error.text.c_str());
    }
    if (!errors.empty()) return 1;
    fs::rename(begun, done);
    cache.ForgetUnused();
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
