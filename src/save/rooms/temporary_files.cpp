#include "save/rooms/temporary_files.h"

#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <random>
#include <set>
#include <sstream>
#include <system_error>

#include "engine/files.h"
#include "save/rooms/worker.h"
#include "save/stream/writer.h"

namespace Tillory::Core {

namespace {

// What a temporary file has behind the name of its target: ".k3v9x0ab.new".
constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyz0123456789", ending = ".new";
constexpr size_t letterCount = 8, suffixLength = 1 + letterCount + ending.size();

std::string RandomSuffix() {
  static std::mutex lock;
  static std::random_device random;  // not the game's own numbers, which a script can repeat
  std::lock_guard guard(lock);
  std::string suffix = ".";
  for (size_t i = 0; i < letterCount; ++i) suffix += letters[random() % letters.size()];
  return suffix.append(ending);
}

bool IsTemporary(std::string_view name) {
  if (name.size() <= suffixLength || !name.ends_with(ending)) return false;
  std::string_view suffix = name.substr(name.size() - suffixLength, 1 + letterCount);
  return suffix[0] == '.' && suffix.find_first_not_of(letters, 1) == suffix.npos;
}

// Lists the temporary files that are to be moved, each by its path below the folder. Once it is there they will be,
// even if the power goes.
constexpr std::string_view listName = "/Moving.txt";

// Anybody may have written the list: it can rename nothing but temporary files below the folder.
bool IsSafe(const std::string& path) {
  return IsTemporary(path) && path[0] != '/' && ("/" + path).find("/../") == std::string::npos;
}

bool MoveIfThere(const std::string& file) {
  std::string target = file.substr(0, file.size() - suffixLength);
  if (Files::Rename(file, target) || errno == ENOENT) return true;
  LogError("Can't replace ", target, ": ", std::strerror(errno));
  return errno == EISDIR && Files::Remove(file);  // it never will be
}

void Require(bool isDone, const std::string& path) {
  if (!isDone) throw std::system_error(errno, std::generic_category(), path);
}

}

TempFileHolder::~TempFileHolder() {
  for (auto& file : buffer) Files::Remove(file.tempFile);
}

std::string TempFileHolder::AddFile(const std::string& file) {
  std::lock_guard guard(lock);
  buffer.push_back({file + RandomSuffix(), file});
  return buffer.back().tempFile;
}

std::vector<TempFileHolder::TempFileData> TempFileHolder::GetBuffer() const {
  std::lock_guard guard(lock);
  return buffer;
}

void TempFileHolder::Write(const std::string& file, std::string_view content) {
  if (Files::Read(file) == content) return;
  std::string fresh = AddFile(file);
  Require(Files::WriteUnsynced(fresh, content), fresh);
}

void TempFileHolder::Write(const std::string& file, FastSerializer::SerializationWriter&& content, ActionQueue& queue) {
  queue.Add([this, file, content = std::move(content)] { Write(file, content.Bytes()); });
}

void TempFileHolder::Move() {
  std::string list;
  std::vector<std::string> files;
  for (auto& [file, target] : GetBuffer()) {
    if (access(file.c_str(), F_OK) != 0) continue;
    files.push_back(file);
    list += std::filesystem::path(file).lexically_relative(directory).string() + "\n";
  }
  if (files.empty()) return;
  // All are written before the first is synced, and the list with them: so the disk has to settle only twice.
  std::string listFile = directory + std::string(listName), freshList = AddFile(listFile);
  Require(Files::WriteUnsynced(freshList, list), freshList);
  std::set<std::string> folders;
  for (auto& file : files) {
    Require(Files::Sync(file), file);
    folders.insert(Files::FolderOf(file));
  }
  Require(Files::Sync(freshList), freshList);
  for (auto& folder : folders) Require(Files::SyncFolder(folder), folder);
  Require(Files::Rename(freshList, listFile), listFile);
  if (!Files::SyncFolder(directory)) {
    int error = errno;
    Files::Remove(listFile);  // or some of the files would be moved, if the power went now
    errno = error;
    Require(false, listFile);
  }

  std::lock_guard guard(lock);
  buffer.clear();
  for (auto& file : files) MoveIfThere(file);  // what fails is tried again by the next who needs the files
}

bool TempFileHolder::FinishMove(const std::string& directory) {
  std::string path = directory + std::string(listName);
  auto list = Files::Read(path);
  if (!list) return access(path.c_str(), F_OK) != 0;
  std::istringstream lines(*list);
  std::set<std::string> folders;
  bool isFinished = true;
  for (std::string file; std::getline(lines, file);) {
    if (!IsSafe(file)) continue;
    isFinished = MoveIfThere(directory + "/" + file) && isFinished;
    folders.insert(Files::FolderOf(directory + "/" + file));
  }
  // Only when the new names are on the disk is the list no longer needed.
  for (auto& folder : folders) isFinished = (Files::SyncFolder(folder) || errno == ENOENT) && isFinished;
  return isFinished && Files::Remove(path);
}

void TempFileHolder::DeleteLeftovers(const std::string& folder) {
  std::vector<std::string> found;
  std::error_code error;
  for (std::filesystem::recursive_directory_iterator at(folder, error), end; at != end; at.increment(error)) {
    if (IsTemporary(at->path().filename().string())) found.push_back(at->path());
  }
  for (auto& file : found) Files::Remove(file);
}

}
