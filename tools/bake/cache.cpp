/*
 * Keeps baked results as files named by their key, each with a hash of its content in front. Find
 * checks that hash and renews the time of the file, and ForgetUnused goes by these times to remove
 * what has lain idle. Keep writes through WriteIfChanged, which fills a file under another name
 * and then renames it. A cache without a folder does nothing.
 */
#include "tools/bake/cache.h"

#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>

#include "engine/content/baked.h"

namespace Tillory {

namespace fs = std::filesystem;

std::string ReadWholeFile(const std::string& path) {
  std::error_code error;
  auto size = fs::file_size(path, error);
  if (error) return {};
  std::string content(size, '\0');
  std::ifstream stream(path, std::ios::binary);
  return stream.read(content.data(), static_cast<std::streamsize>(size)) ? content : "";
}

void WriteIfChanged(const std::string& path, std::string_view content) {
  // A missing file reads as empty too, so without the second check an empty file would never be
  // created.
  if (ReadWholeFile(path) == content && fs::exists(path)) return;
  static std::atomic<int> count = 0;
  // The process and the count keep writers apart that work on the same path at once. It lies in
  // the same folder, so that the rename can replace the old file in one step.
  const std::string unfinished = Text(path, ".", getpid(), "-", ++count, ".new");
  fs::create_directories(fs::path(path).parent_path());
  std::ofstream stream(unfinished, std::ios::binary);
  stream << content;
  stream.close();
  if (!stream) {
    fs::remove(unfinished);
    throw std::runtime_error("cannot write " + path);
  }
  fs::rename(unfinished, path);
}

BakeCache::BakeCache(std::string folder) : folder(std::move(folder)) {}

std::string BakeCache::Find(uint64_t key) const {
  if (folder.empty()) return {};
  const std::string path = Text(folder, "/", key), file = ReadWholeFile(path);
  ByteReader reader(file);
  auto mark = reader.Take<uint64_t>();
  std::string_view content = reader.TakeBytes(reader.Left());
  if (reader.IsBroken() || mark != MarkOf(content)) return {};
  std::error_code ignored;
  fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);
  return std::string(content);
}

void BakeCache::Keep(uint64_t key, std::string_view content) const {
  if (folder.empty()) return;
  ByteWriter writer;
  writer.Put(MarkOf(content));
  writer.bytes += content;
  try {
    WriteIfChanged(Text(folder, "/", key), writer.bytes);
  } catch (const std::runtime_error&) {
    // It is made again when it is wanted.
  }
}

void BakeCache::ForgetUnused() const {
  if (folder.empty()) return;
  std::error_code error;
  auto isOlder = [&](const fs::path& file, int days) {
    return fs::last_write_time(file, error) < fs::file_time_type::clock::now() - std::chrono::days(days);
  };
  const std::string looked = folder + "/0";
  // The time of a missing file comes back as the earliest there is, so the first call goes on. The
  // file "0" also has a name of digits, but it has just been written and is too young to be
  // removed.
  if (!isOlder(looked, 1)) return;
  std::ofstream(looked) << '\n';
  for (fs::directory_iterator file(folder, error), end; file != end; file.increment(error)) {
    // Only what was kept here, should the folder be used for more.
    std::string name = file->path().filename();
    if (name.find_first_not_of("0123456789") == name.npos && isOlder(*file, 30)) fs::remove(*file, error);
  }
}

}
