#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <set>

#include "tools/bake/cache.h"
#include "tools/bake/content.h"
#include "tools/bake/sound_check.h"
#include "tools/bake/sounds.h"
#include "tools/bake/tunes.h"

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

// Makes the sounds of a file, or those of the names, says how they are heard and leaves them in a folder.
static int HearSounds(const std::string& file, const std::string& out, const std::set<std::string>& names) {
  std::vector<Tillory::BakingError> errors;
  auto sounds = Tillory::ReadSounds(file, fs::path(file).stem(), errors);
  if (!names.empty())
    std::erase_if(sounds, [&](auto& each) { return !names.contains(fs::path(each.path).filename()); });
  std::vector<std::string> heard(sounds.size());
  Tillory::ForEachInParallel(sounds.size(), [&](size_t i) {
    const std::string sound = out + "/" + sounds[i].path + ".ogg";
    fs::create_directories(fs::path(sound).parent_path());
    try {
      std::string made = Tillory::MakeSound(sounds[i], sound + ".part.ogg");
      Tillory::WriteIfChanged(sound, made);
      heard[i] = Tillory::DescribeSound(Tillory::SoundFile::Open({made.begin(), made.end()}).value());
      if (sounds[i].isTune)
        heard[i] += "; " + Tillory::CompareVoices(Tillory::ReadTune(file, sounds[i].recipe, errors));
    } catch (const std::exception& error) {
      heard[i] = error.what();
    }
  });
  for (size_t i = 0; i < sounds.size(); ++i) std::printf("%-30s %s\n", sounds[i].path.c_str(), heard[i].c_str());
  for (auto& error : errors) std::printf("%s:%d: %s\n", error.file.c_str(), error.line, error.text.c_str());
  return sounds.empty() || !errors.empty();
}

// bake OUT FOLDER...: checks and bakes what lies in the folders. OUT.done then bears the time at which it began.
// bake --hear OUT FILE.sounds [NAME...]: only those sounds.
int main(int count, char** arguments) {
  if (count > 3 && std::string_view(arguments[1]) == "--hear")
    return HearSounds(arguments[3], arguments[2], {arguments + 4, arguments + count});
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
