#include "engine/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <fstream>

namespace Tillory {

std::optional<std::string> Files::Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return {};
  std::string content;
  char part[16384];
  while (file.read(part, sizeof part) || file.gcount() > 0) content.append(part, static_cast<size_t>(file.gcount()));
  if (file.bad()) return {};  // a folder, for example
  return content;
}

static bool WriteWhole(const std::string& path, std::string_view content) {
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return false;
  while (!content.empty()) {
    ssize_t written = write(file, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) break;
    content.remove_prefix(static_cast<size_t>(written));
  }
  bool isSafe = content.empty() && fsync(file) == 0;
  int error = errno;
  bool isClosed = close(file) == 0;
  if (!isSafe) errno = error;
  return isSafe && isClosed;
}

bool Files::Replace(const std::string& path, std::string_view content) {
  std::string fresh = path + ".new";
  if (!WriteWhole(fresh, content) || std::rename(fresh.c_str(), path.c_str()) != 0) {
    int error = errno;
    std::remove(fresh.c_str());
    errno = error;
    return false;
  }
  // The new name must reach the disk, too.
  if (int folder = open(path.substr(0, path.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); folder >= 0) {
    fsync(folder);
    close(folder);
  }
  return true;
}

}
