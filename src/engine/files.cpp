/*
 * Reads and writes files so that a failure halfway doesn't cost the old content. Paths go through
 * PlaceOnDisk, which opens the folder first and then works on a name within it, and most steps ask
 * MayDo() before they touch the disk. Replace() joins the pieces: it writes a fresh file, syncs
 * it, renames it over the old one and syncs the folder, in that order. Callers read errno after a
 * failure, so what cleans up must put it back.
 */
#include "engine/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <mutex>
#include <random>

#include "engine/log.h"

namespace Tillory {

static bool MayDo(Files::Step step, const std::string& path) {
  if (!Files::mayDo || Files::mayDo(step, path)) return true;
  // A refused step looks like a real failure: a read error, or a full disk for all others.
  errno = step == Files::Step::Read ? EIO : ENOSPC;
  return false;
}

namespace {

// Closes a file, and leaves errno as it is.
struct OpenFile {
  int number;

  explicit OpenFile(int number) : number(number) {}
  OpenFile(const OpenFile&) = delete;
  ~OpenFile() {
    int error = errno;
    // AT_FDCWD is negative, too, so the current folder is never closed by this.
    if (number >= 0) close(number);
    errno = error;
  }
};

// A name in a folder. Below the distrusted one that folder is reached step by step and kept open, so that no link can
// be slipped in between.
struct PlaceOnDisk {
  OpenFile folder{AT_FDCWD};
  std::string name;
  int noLinks = 0;

  // With "/data" distrusted, "/data/a/b.txt" opens "/data", then "a" from there, and leaves
  // "b.txt" as the name. Other paths stay whole and start at the current folder. The distrusted
  // folder itself may be a link.
  explicit PlaceOnDisk(const std::string& path) : name(path) {
    const std::string& top = Files::distrustedFolder;
    if (top.empty() || !path.starts_with(top + "/")) return;
    noLinks = O_NOFOLLOW;
    folder.number = open(top.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
    size_t begin = top.size() + 1;
    for (size_t end; *this && (end = path.find('/', begin)) != path.npos; begin = end + 1) {
      if (end == begin) continue;
      // Takes over the folder reached so far and closes it at the end of the round, once the next
      // one is open.
      OpenFile above(folder.number);
      std::string step = path.substr(begin, end - begin);
      folder.number = openat(above.number, step.c_str(), O_PATH | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    }
    name = path.substr(begin);
  }
  explicit operator bool() const { return folder.number != -1; }
  // Never waits, as a pipe would have it.
  int Open(int flags) const {
    return *this ? openat(folder.number, name.c_str(), flags | noLinks | O_NONBLOCK | O_CLOEXEC, 0600) : -1;
  }
  // Below the distrusted folder a link is described itself, not what it leads to, so Read() takes
  // it for no regular file.
  bool Look(struct stat& about) const {
    return *this && fstatat(folder.number, name.c_str(), &about, noLinks ? AT_SYMLINK_NOFOLLOW : 0) == 0;
  }
  bool Remove() const { return *this && unlinkat(folder.number, name.c_str(), 0) == 0; }
};

}

// ---- Reading

std::optional<std::string> Files::Read(const std::string& path, size_t largest) {
  PlaceOnDisk place(path);
  struct stat about;
  if (!place.Look(about)) return {};
  // Checked before opening, as opening a device can already have effects.
  if (!S_ISREG(about.st_mode) || static_cast<uint64_t>(about.st_size) > largest) {
    errno = EINVAL;
    return {};
  }
  OpenFile file(place.Open(O_RDONLY));
  if (file.number < 0 || !MayDo(Step::Read, path)) return {};
  std::string content;
  content.reserve(static_cast<size_t>(about.st_size));
  // It may have been replaced since the look at it.
  for (char part[16384]; content.size() <= largest;) {
    ssize_t count = read(file.number, part, sizeof part);
    // Only the end of the file counts as success. The loop also runs at exactly the largest size,
    // so that a file of that size still meets its end here, while one that grew beyond it falls
    // out with EINVAL.
    if (count == 0) return content;
    if (count < 0 && errno != EINTR) return {};
    if (count > 0) content.append(part, static_cast<size_t>(count));
  }
  errno = EINVAL;
  return {};
}

std::optional<std::string> Files::ReadOwn(const std::string& path, size_t largest) {
  auto content = Read(path, largest);
  // Other errors, such as a failing disk, may pass, so they leave the file where it is.
  if (content || errno != EINVAL) return content;
  LogError("Put aside ", path, ": it is no file that can be read");
  if (SetAside(path)) errno = ENOENT;
  return {};
}

bool Files::SetAside(const std::string& path) {
  std::string aside = path + ".damaged";
  if (Rename(path, aside)) return true;
  // These errors mean that a folder is in the way, or is what shall be moved.
  if (errno != EISDIR && errno != ENOTDIR && errno != ENOTEMPTY && errno != EEXIST) return false;
  // A folder neither takes a file's place nor gives up its own.
  return Rename(path, FreshName(path, ".damaged"));
}

// ---- Writing

static bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    // The system may take only a part; the rest goes in the next round.
    ssize_t written = write(file, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    content.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

bool Files::WriteUnsynced(const std::string& path, std::string_view content) {
  if (!MayDo(Step::Create, path)) return false;
  // Always a new file: what has the name now may be a link or a pipe.
  PlaceOnDisk place(path);
  // May fail, mostly because there is nothing to remove. If something does stay, O_EXCL makes the
  // opening fail instead of writing into it.
  place.Remove();
  int file = place.Open(O_WRONLY | O_CREAT | O_EXCL);
  if (file < 0) return false;
  bool isWhole = MayDo(Step::Write, path) && WriteAll(file, content);
  int error = errno;
  if (isWhole) sync_file_range(file, 0, 0, SYNC_FILE_RANGE_WRITE);  // the disk may begin, for a sync that follows
  // Closing can report a write that failed late, so the file counts as whole only after it. Then
  // the first error is kept, as Remove() may set another.
  if (close(file) == 0 && isWhole) return true;
  if (isWhole) error = errno;
  Remove(path);
  errno = error;
  return false;
}

static bool SyncAt(const std::string& path, int flags) {
  OpenFile file(PlaceOnDisk(path).Open(O_RDONLY | flags));
  return file.number >= 0 && (fsync(file.number) == 0 || errno == EINVAL);  // not all can be synced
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

// Both folders stay open until the rename is done. MayDo() hears only the new name.
bool Files::Rename(const std::string& from, const std::string& to) {
  if (!MayDo(Step::Rename, to)) return false;
  PlaceOnDisk source(from);
  if (!source) return false;
  PlaceOnDisk target(to);
  return target && renameat(source.folder.number, source.name.c_str(), target.folder.number, target.name.c_str()) == 0;
}

bool Files::Remove(const std::string& path) {
  // A file that isn't there is as good as removed.
  return MayDo(Step::Remove, path) && (PlaceOnDisk(path).Remove() || errno == ENOENT);
}

bool Files::Replace(const std::string& path, std::string_view content) {
  std::string fresh = FreshName(path, replacingEnding);  // another process may be replacing it, too
  if (!Write(fresh, content)) return false;
  if (!Rename(fresh, path)) {
    int error = errno;
    Remove(fresh);
    errno = error;
    return false;
  }
  // When this fails the answer is false, though the new content already has the name.
  return SyncFolder(FolderOf(path));  // the new name must reach the disk, too
}

bool Files::MakeFolder(const std::string& path) {
  PlaceOnDisk place(path);
  if (struct stat about; place.Look(about)) {
    if (S_ISDIR(about.st_mode)) return true;
    LogError("Put aside ", path, ": it is no folder");
    if (!SetAside(path)) return false;
  }
  // EEXIST is no failure: another process may have made it since the look.
  return place && (mkdirat(place.folder.number, place.name.c_str(), 0777) == 0 || errno == EEXIST);
}

// ---- Names

static constexpr std::string_view freshLetters = "abcdefghijklmnopqrstuvwxyz0123456789";
static constexpr size_t freshLetterCount = 8;

std::string Files::FreshName(const std::string& path, std::string_view ending) {
  static std::mutex lock;
  static std::random_device random;  // not the game's own numbers, which a script can repeat
  // Callers may be on several threads, and they share the one source of numbers.
  std::lock_guard guard(lock);
  std::string name = path + ".";
  for (size_t i = 0; i < freshLetterCount; ++i) name += freshLetters[random() % freshLetters.size()];
  return name.append(ending);
}

// With ".tmp", "save.k3v9x0ab.tmp" loses 1 + 8 + 4 = 13 letters and gives "save". The answer
// points into the name passed in, and is valid only as long as that is.
std::string_view Files::TargetOf(std::string_view name, std::string_view ending) {
  size_t added = 1 + freshLetterCount + ending.size();
  if (name.size() <= added || !name.ends_with(ending)) return {};
  std::string_view target = name.substr(0, name.size() - added),
                   mark = name.substr(target.size(), 1 + freshLetterCount);
  return mark[0] == '.' && mark.find_first_not_of(freshLetters, 1) == mark.npos ? target : std::string_view();
}

bool Files::HasControlCharacter(std::string_view name) {
  // Unsigned, or the bytes of letters beyond ASCII could be negative and count as control
  // characters.
  return std::ranges::any_of(name, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; });
}

}
