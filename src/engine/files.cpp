#include "engine/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <fstream>

namespace Tillory {

static bool MayDo(Files::Step step, const std::string& path) {
  if (!Files::mayDo || Files::mayDo(step, path)) return true;
  errno = step == Files::Step::Read ? EIO : ENOSPC;
  return false;
}

std::optional<std::string> Files::Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file || !MayDo(Step::Read, path)) return {};
  std::string content;
  char part[16384];
  while (file.read(part, sizeof part) || file.gcount() > 0) content.append(part, static_cast<size_t>(file.gcount()));
  if (file.bad()) return {};  // a folder, for example
  return content;
}

static bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    ssize_t written = write(file, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    content.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

bool Files::WriteUnsynced(const std::string& path, std::string_view content) {
  int file = MayDo(Step::Create, path) ? open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600) : -1;
  if (file < 0) return false;
  bool isWhole = MayDo(Step::Write, path) && WriteAll(file, content);
  int error = errno;
  if (isWhole) sync_file_range(file, 0, 0, SYNC_FILE_RANGE_WRITE);  // the disk may begin, for a sync that follows
  if (close(file) == 0 && isWhole) return true;
  if (isWhole) error = errno;
  Remove(path);
  errno = error;
  return false;
}

static bool SyncAt(const std::string& path, int flags) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | flags);
  if (file < 0) return false;
  bool isSafe = fsync(file) == 0 || errno == EINVAL;  // not all can be synced
  int error = errno;
  close(file);
  errno = error;
  return isSafe;
}

bool Files::Sync(const std::string& path) { return MayDo(Step::Sync, path) && SyncAt(path, 0); }
bool Files::SyncFolder(const std::string& folder) {
  return MayDo(Step::SyncFolder, folder) && SyncAt(folder, O_DIRECTORY);
}

bool Files::Write(const std::string& path, std::string_view content) {
  if (!WriteUnsynced(path, content)) return false;
  if (Sync(path)) return true;
  int error = errno;
  Remove(path);
  errno = error;
  return false;
}

bool Files::Rename(const std::string& from, const std::string& to) {
  return MayDo(Step::Rename, to) && std::rename(from.c_str(), to.c_str()) == 0;
}

bool Files::Remove(const std::string& path) {
  return MayDo(Step::Remove, path) && (unlink(path.c_str()) == 0 || errno == ENOENT);
}

bool Files::Replace(const std::string& path, std::string_view content) {
  std::string fresh = path + ".new";
  if (!Write(fresh, content)) return false;
  if (!Rename(fresh, path)) {
    int error = errno;
    Remove(fresh);
    errno = error;
    return false;
  }
  return SyncFolder(FolderOf(path));  // the new name must reach the disk, too
}

}
