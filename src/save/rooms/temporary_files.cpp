#include "save/rooms/temporary_files.h"

#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <set>
#include <sstream>
#include <system_error>

#include "engine/files.h"
#include "save/rooms/worker.h"
#include "save/stream/writer.h"

namespace Tillory::Core {

namespace {

// A temporary file is called after its target: "Kitchen.roominfo.k3v9x0ab.new".
constexpr std::string_view ending = ".new";

bool IsTemporary(std::string_view name) { return !Files::TargetOf(name, ending).empty(); }

// Lists the temporary files that are to be moved, each by its path below the folder. Once it is there they will be,
// even if the power goes.
constexpr std::string_view listName = "/Moving.txt";

// Anybody may have written the list: it can rename nothing but temporary files below the folder.
bool IsSafe(const std::string& path) {
  return IsTemporary(path) && path[0] != '/' && ("/" + path).find("/../") == std::string::npos &&
         !Files::HasControlCharacter(path);
}

// The fault lies in the path, and not in the disk: another try would end the same.
bool IsHopeless(int error) {
  return std::set{ENOENT, ENOTDIR, EISDIR, ENAMETOOLONG, ELOOP, ENOTEMPTY, EEXIST, EINVAL}.contains(error);
}

// False when it is worth trying again.
bool MoveIfThere(const std::string& file) {
  if (access(file.c_str(), F_OK) != 0 && errno == ENOENT) return true;  // also on a disk that only reads
  std::string target(Files::TargetOf(file, ending));
  if (Files::Rename(file, target) || errno == ENOENT) return true;
  int error = errno;
  // A folder in place of a file would keep all others out for good. Those of the apps have no such names.
  std::error_code ignored;
  bool isInTheWay = std::filesystem::path(target).has_extension() &&
                    std::filesystem::is_directory(std::filesystem::symlink_status(target, ignored));
  if (isInTheWay && Files::SetAside(target) && Files::Rename(file, target)) return true;
  LogError("Can't replace ", target, ": ", std::strerror(error));
  return IsHopeless(error);  // then it is a leftover like any other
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
  buffer.push_back({Files::FreshName(file, ending), file});
  return buffer.back().tempFile;
}

std::vector<TempFileHolder::TempFileData> TempFileHolder::GetBuffer() const {
  std::lock_guard guard(lock);
  return buffer;
}

void TempFileHolder::Write(const std::string& file, std::string_view content) {
  if (Files::Read(file, content.size()) == content) return;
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
  auto list = Files::ReadOwn(path, Files::largestList);
  if (!list) return errno == ENOENT;
  std::istringstream lines(*list);
  std::set<std::string> folders;
  bool isFinished = true;
  for (std::string file; std::getline(lines, file);) {
    if (!IsSafe(file)) continue;
    isFinished = MoveIfThere(directory + "/" + file) && isFinished;
    folders.insert(Files::FolderOf(directory + "/" + file));
  }
  // Only when the new names are on the disk is the list no longer needed.
  for (auto& folder : folders) isFinished = (Files::SyncFolder(folder) || IsHopeless(errno)) && isFinished;
  if (isFinished) Files::Remove(path);  // if it stays, it lists nothing that is there
  return isFinished;
}

void TempFileHolder::DeleteLeftovers(const std::string& folder) {
  std::vector<std::string> found;
  std::error_code error;
  for (std::filesystem::recursive_directory_iterator at(folder, error), end; at != end; at.increment(error)) {
    std::string name = at->path().filename();
    // An app replaces files of its own without the lock: only an old one is surely given up.
    bool isGivenUp = !Files::TargetOf(name, Files::replacingEnding).empty() &&
                     at->last_write_time(error) < std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    if (isGivenUp || IsTemporary(name)) found.push_back(at->path());
  }
  for (auto& file : found) Files::Remove(file);
}

}
