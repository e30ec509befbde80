#pragma once
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>

#include "engine/files.h"

namespace Tillory::Test {

// A disk that fails at one step, or goes dark from there on, and then forgets what was not synced. It is the folder in
// which the files of a test lie; what has left it is kept in a second one.
class Disk {
 public:
  enum class Aftermath { AllKept, UnsyncedGone, UnsyncedZero, NamesAsSynced };
  static constexpr Aftermath aftermaths[] = {Aftermath::AllKept, Aftermath::UnsyncedGone, Aftermath::UnsyncedZero,
                                             Aftermath::NamesAsSynced};

  explicit Disk(std::string folder) : folder(std::move(folder)) {
    NoteNames(this->folder);
    for (auto& entry : std::filesystem::recursive_directory_iterator(this->folder)) {
      if (entry.is_directory()) NoteNames(entry.path());
    }
    disk = this;
    Files::mayDo = [](Files::Step step, const std::string& path) { return disk->Do(step, path); };
  }
  ~Disk() {
    Files::mayDo = nullptr;
    std::filesystem::remove_all(Kept());
  }
  Disk(const Disk&) = delete;

  int failing = 0;      // which step, from 1; reading goes on in the dark
  bool isLast = false;  // nothing works after it
  int steps = 0;        // that were tried
  bool IsDark() const { return isLast && failing > 0 && steps >= failing; }

  void Restart(Aftermath aftermath) {
    Files::mayDo = nullptr;
    namespace fs = std::filesystem;
    if (aftermath == Aftermath::NamesAsSynced) {
      for (auto& [path, names] : synced) {
        for (auto& entry : fs::directory_iterator(path)) {
          if (entry.is_regular_file()) fs::remove(entry);
        }
        for (auto& [name, file] : names) fs::create_hard_link(Kept() + "/" + std::to_string(file), path + "/" + name);
      }
    }
    if (aftermath == Aftermath::AllKept) return;
    for (auto& entry : fs::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file() || !unsynced.contains(Number(entry.path()))) continue;
      auto size = entry.file_size();
      fs::resize_file(entry, 0);
      if (aftermath == Aftermath::UnsyncedZero) fs::resize_file(entry, size);
    }
  }

 private:
  // The worker of a save and the game itself write at the same time.
  bool Do(Files::Step step, const std::string& path) {
    std::lock_guard guard(lock);
    if (isLast && step == Files::Step::Read) return true;
    ++steps;
    if (steps == failing || IsDark()) return false;
    // What is synced can no longer be lost, whatever is done to it now.
    if (step == Files::Step::Write) unsynced.insert(Number(path));
    if (step == Files::Step::Sync) unsynced.erase(Number(path));
    if (step == Files::Step::SyncFolder) NoteNames(path);
    return true;
  }
  static ino_t Number(const std::string& path) {
    struct stat about {};
    stat(path.c_str(), &about);
    return about.st_ino;
  }
  std::string Kept() const { return folder + "-kept"; }
  void NoteNames(const std::string& path) {
    std::filesystem::create_directories(Kept());
    auto& names = synced[path];
    names.clear();
    for (auto& entry : std::filesystem::directory_iterator(path)) {
      if (!entry.is_regular_file()) continue;
      ino_t file = Number(entry.path());
      names[entry.path().filename()] = file;
      std::error_code isKeptAlready;
      std::filesystem::create_hard_link(entry, Kept() + "/" + std::to_string(file), isKeptAlready);
    }
  }

  static inline Disk* disk = nullptr;
  const std::string folder;
  std::mutex lock;
  std::map<std::string, std::map<std::string, ino_t>> synced;  // folders with their files
  std::set<ino_t> unsynced;
};

}
