/*
 * Stores baked pictures and the pixels of their pages in files, and reads them back. Writing
 * collects everything in one string, which goes to disk in one piece with a check value behind it;
 * a failure there throws. Reading goes the other way: the whole file is loaded, its check value
 * compared and cut off, and a reader walks through the rest. Whatever is missing or broken on that
 * way ends in a warning and an empty result, not an exception. Pixels go through a run-length
 * packing of their own.
 */
#include "engine/drawing/picture.h"

#include <cstdio>
#include <cstring>
#include <memory>
#include <stdexcept>

#include "engine/content/baked.h"
#include "engine/log.h"

namespace Tillory {

namespace {

// The first value in each file, so that a page isn't taken for a list of pictures or the other way
// round.
constexpr uint32_t pictureMark = 0x31434954, pageMark = 0x31474154;

struct PictureWriter {
  std::string bytes;

  // Takes the bytes of a value as they lie in memory, so files fit only builds with the same type
  // layouts and byte order. Types that own memory need an overload below, or their pointers would
  // be written.
  template <class T>
  void operator()(const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
  }
  void operator()(const std::string& text) { List(text); }
  template <class T>
  void operator()(const std::vector<T>& list) {
    List(list);
  }
  void operator()(const std::vector<std::vector<Vector2>>& lists) {
    (*this)(static_cast<uint32_t>(lists.size()));
    for (auto& list : lists) List(list);
  }
  template <class T>
  void List(const T& list) {
    (*this)(static_cast<uint32_t>(list.size()));
    bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(list[0]));
  }
};

// Counts come from a file, so nothing is read or reserved beyond its end.
struct PictureReader {
  // Only referred to: the string must outlive the reader.
  const std::string& bytes;
  // Never beyond bytes.size(), so the subtractions below can't wrap around.
  size_t at = 0;
  // Stays set once it is. From then on reads leave their targets as they are and counts are 0, so
  // callers may read on and check once at the end.
  bool damaged = false;

  template <class T>
  void operator()(T& value) {
    Copy(&value, sizeof(T));
  }
  void operator()(std::string& text) { List(text); }
  template <class T>
  void operator()(std::vector<T>& list) {
    List(list);
  }
  void operator()(std::vector<std::vector<Vector2>>& lists) {
    // Even an empty list takes up its own count, hence the size of one.
    lists.resize(Count(sizeof(uint32_t)));
    for (auto& list : lists) List(list);
  }
  template <class T>
  void List(T& list) {
    list.resize(Count(sizeof(list[0])));
    Copy(list.data(), list.size() * sizeof(list[0]));
  }
  // Reads a count of elements that take at least `size` bytes each. Dividing what is left avoids a
  // product that could overflow: with 100 bytes left and 8 for each element, 12 pass and 13 mark
  // the file as damaged.
  uint32_t Count(size_t size) {
    uint32_t count = 0;
    (*this)(count);
    if (count > (bytes.size() - at) / size) damaged = true;
    return damaged ? 0 : count;
  }
  void Copy(void* to, size_t size) {
    if (size > bytes.size() - at) damaged = true;
    // An empty list may have no memory at all, and memcpy must not be given a null pointer even
    // for 0 bytes.
    if (damaged || size == 0) return;
    std::memcpy(to, bytes.data() + at, size);
    at += size;
  }
};

// Writer and reader share this one list of fields, so the two can't drift apart. Its order is the
// file format: after a change here, old files still pass their check value, so pictureMark has to
// change too.
template <class Stream, class Picture>
void VisitPicture(Stream& stream, Picture& picture) {
  stream(picture.path);
  stream(picture.number);
  stream(picture.name);
  stream(picture.textureName);
  stream(picture.size);
  stream(picture.pivot);
  stream(picture.pixelsPerUnit);
  stream(picture.border);
  stream(picture.page);
  stream(picture.x);
  stream(picture.y);
  stream(picture.width);
  stream(picture.height);
  stream(picture.points);
  stream(picture.triangles);
  stream(picture.outlines);
}

// Checks what later code would index with. Negating the comparison also refuses a pixelsPerUnit
// that is NaN, and subtracting the size from largestPage avoids a sum that could overflow.
bool IsSound(const BakedPicture& picture) {
  if (picture.width <= 0 || picture.height <= 0 || picture.x < 0 || picture.y < 0 || !(picture.pixelsPerUnit > 0) ||
      picture.x > largestPage - picture.width || picture.y > largestPage - picture.height)
    return false;
  constexpr size_t mostPoints = 65536;  // what indices of 16 bits reach
  return picture.points.size() <= mostPoints && picture.triangles.size() <= 2 * mostPoints &&
         picture.triangles.size() % 3 == 0 &&
         std::all_of(picture.triangles.begin(), picture.triangles.end(),
                     [&](uint16_t index) { return index < picture.points.size(); });
}

std::string PicturePath(const std::string& folder) { return folder + "/pictures"; }
std::string PagePath(const std::string& folder, int page) { return folder + "/page" + std::to_string(page); }

// unique_ptr doesn't call this for null, so a file that failed to open is never closed.
struct CloseFile {
  void operator()(std::FILE* file) const { std::fclose(file); }
};
using PictureFile = std::unique_ptr<std::FILE, CloseFile>;

// A mark at the end tells a file that is whole.
void WritePictureFile(const std::string& path, std::string bytes) {
  const uint64_t mark = MarkOf(bytes);
  bytes.append(reinterpret_cast<const char*>(&mark), sizeof mark);
  PictureFile file(std::fopen(path.c_str(), "wb"));
  // Flushed here because an error that shows only when the buffer is written out would be lost in
  // the closing, whose result nobody sees.
  if (!file || std::fwrite(bytes.data(), 1, bytes.size(), file.get()) != bytes.size() || std::fflush(file.get()) != 0)
    throw std::runtime_error("cannot write " + path);
}

// Empty when the file can't be opened or measured. A short read shrinks the string to what
// arrived, and the check value then fails.
std::string ReadPictureFile(const std::string& path) {
  std::string bytes;
  PictureFile file(std::fopen(path.c_str(), "rb"));
  if (!file || std::fseek(file.get(), 0, SEEK_END) != 0) return bytes;
  long size = std::ftell(file.get());
  std::rewind(file.get());
  if (size <= 0) return bytes;
  bytes.resize(size);
  bytes.resize(std::fread(bytes.data(), 1, size, file.get()));
  return bytes;
}

// Without its mark; empty unless it is whole.
std::string ContentOfPictureFile(std::string bytes) {
  uint64_t mark = 0;
  if (bytes.size() < sizeof mark) return {};
  std::memcpy(&mark, &bytes[bytes.size() - sizeof mark], sizeof mark);
  // Cut off before the comparison, as the value was computed without itself.
  bytes.resize(bytes.size() - sizeof mark);
  if (mark != MarkOf(bytes)) return {};
  return bytes;
}

// Flat paint packs well and unpacks at the speed of memory as runs: of new pixels, of one colour, or of the row below.
enum class Run : uint32_t { New, Same, Below };
// The upper 2 bits of a word hold the kind of run, the lower 30 its length in pixels.
constexpr uint32_t runLengthBits = 30;

// At each pixel the longer of a Same and a Below run is taken, and both may go on across the ends
// of rows. What fits neither gathers from `fresh` on until the next run flushes it as New. With
// rows of 4, the pixels ABCD ABCD become New 4 with four colours, then Below 4 with none.
void PackPixels(const BakedPage& page, PictureWriter& to) {
  auto& pixels = page.pixels;
  size_t fresh = 0, count = pixels.size(), row = page.width;
  auto put = [&](Run run, size_t length) {
    to(static_cast<uint32_t>(run) << runLengthBits | static_cast<uint32_t>(length));
  };
  auto flush = [&](size_t end) {
    if (fresh == end) return;
    put(Run::New, end - fresh);
    to.bytes.append(reinterpret_cast<const char*>(&pixels[fresh]), (end - fresh) * sizeof(Color32));
  };
  for (size_t i = 0; i < count;) {
    size_t same = i + 1, below = i;
    while (same < count && pixels[same] == pixels[i]) ++same;
    while (i >= row && below < count && pixels[below] == pixels[below - row]) ++below;
    size_t end = std::max(same, below);
    // A shorter run gains little or nothing: it needs a word itself and splits the New run around
    // it, which then needs another.
    if (end - i < 3) {
      ++i;
      continue;
    }
    flush(i);
    if (same >= below) {
      put(Run::Same, same - i);
      to(pixels[i]);
    } else {
      put(Run::Below, below - i);
    }
    fresh = i = end;
  }
  flush(count);
}

// The page must have its width and its full number of pixels already, since the runs carry no
// total. Below copies at most a row at a time, so source and target never overlap: with rows of 4,
// a length of 10 is copied as 4, 4 and 2.
void UnpackPixels(PictureReader& from, BakedPage& page) {
  auto& pixels = page.pixels;
  size_t row = page.width;
  for (size_t i = 0; i < pixels.size() && !from.damaged;) {
    uint32_t word = 0;
    from(word);
    auto run = static_cast<Run>(word >> runLengthBits);
    size_t length = word & ((1u << runLengthBits) - 1);
    // A length of 0 would never advance the loop, and one beyond the rest would write past the
    // pixels.
    if (length == 0 || length > pixels.size() - i || (run == Run::Below && i < row)) {
      from.damaged = true;
    } else if (run == Run::New) {
      from.Copy(&pixels[i], length * sizeof(Color32));
    } else if (run == Run::Same) {
      Color32 color;
      from(color);
      std::fill_n(&pixels[i], length, color);
    } else {
      // A run may be longer than a row and then repeats what it has just written.
      for (size_t done = 0; done < length; done += row)
        std::memcpy(&pixels[i + done], &pixels[i + done - row], std::min(row, length - done) * sizeof(Color32));
    }
    i += length;
  }
}

}

void WritePictures(const std::string& folder, const std::vector<BakedPicture>& pictures) {
  PictureWriter writer;
  writer(pictureMark);
  writer(static_cast<uint32_t>(pictures.size()));
  for (auto& picture : pictures) VisitPicture(writer, picture);
  WritePictureFile(PicturePath(folder), std::move(writer.bytes));
}

// The number of pixels isn't stored: the reader takes it from width times height, so the page must
// hold exactly that many.
void WritePage(const std::string& folder, int page, const BakedPage& pixels) {
  PictureWriter writer;
  writer(pageMark);
  writer(pixels.width);
  writer(pixels.height);
  PackPixels(pixels, writer);
  WritePictureFile(PagePath(folder, page), std::move(writer.bytes));
}

std::vector<BakedPicture> ReadPictures(const std::string& folder) {
  return UnpackPictures(ReadPictureFile(PicturePath(folder)), PicturePath(folder));
}

// For a file that is in memory already; the name serves the warning only.
std::vector<BakedPicture> UnpackPictures(std::string file, const std::string& name) {
  std::string bytes = ContentOfPictureFile(std::move(file));
  PictureReader reader{bytes};
  uint32_t mark = 0;
  reader(mark);
  std::vector<BakedPicture> pictures;
  // Refused if less than a quarter of a picture's size in memory is left for each, so a broken
  // count can't reserve more than about four times the rest of the file.
  if (mark == pictureMark) pictures.resize(reader.Count(sizeof(BakedPicture) / 4));
  for (auto& picture : pictures) {
    VisitPicture(reader, picture);
    // One unsound picture makes the whole list fail.
    if (!IsSound(picture)) reader.damaged = true;
  }
  if (mark != pictureMark || reader.damaged) {
    LogWarning("No pictures: ", name, " is missing or damaged");
    pictures.clear();
  }
  return pictures;
}

BakedPage ReadPage(const std::string& folder, int number) {
  return UnpackPage(ReadPictureFile(PagePath(folder, number)), PagePath(folder, number));
}

BakedPage UnpackPage(std::string file, const std::string& name) {
  std::string bytes = ContentOfPictureFile(std::move(file));
  PictureReader reader{bytes};
  uint32_t mark = 0;
  BakedPage page;
  reader(mark);
  reader(page.width);
  reader(page.height);
  // Because of the runs, a short file may stand for many pixels, so its length can't bound them.
  // The sides are checked instead, before any memory is taken for them.
  if (mark != pageMark || page.width <= 0 || page.height <= 0 || page.width > largestPage || page.height > largestPage)
    reader.damaged = true;
  if (!reader.damaged) {
    page.pixels.resize(static_cast<size_t>(page.width) * page.height);
    UnpackPixels(reader, page);
  }
  if (reader.damaged) {
    LogWarning("Pictures can't be shown: ", name, " is missing or damaged");
    return {};
  }
  return page;
}

}
