/*
 * Bakes SVG files into shared pages of pixels and a description of each picture, redoing only what
 * has changed. BakePictures first gives the sources keys made from content and scale, then gets
 * their shapes from the earlier bake, the cache or a fresh drawing. Groups with the same keys as
 * before keep their places; the others are packed onto pages with unused numbers, for which the
 * pixels are fetched in a second pass. The list of keys is removed before the description is
 * rewritten and comes back last, because the next bake relies on it to know what the folder holds.
 */
#include "tools/bake/pictures.h"

#include <lzf.h>

#include <cinttypes>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "tools/bake/outline.h"
#include "tools/bake/packing.h"
#include "tools/bake/pictures_drawing.h"

namespace Tillory {

namespace {

// Raise it when pictures come out differently, so that none is taken from an earlier bake.
constexpr int pictureBaking = 3;

// Between a picture and its neighbours on a page, on each side.
constexpr int clearEdge = 2;

// What an earlier bake left in the folder, by group and by the hash of what the picture was made from.
struct EarlierPictures {
  // Both maps point into this vector, so it must not change once they are filled.
  std::vector<BakedPicture> pictures;
  std::map<std::string, std::map<uint64_t, const BakedPicture*>> groups;
  std::map<uint64_t, const BakedPicture*> all;
  uint64_t mark = 0;  // of all that it was made from

  static std::string ListPath(const std::string& folder) { return folder + "/pictures.from"; }
  static std::string PageFile(const std::string& folder, int page) { return folder + "/page" + std::to_string(page); }

  explicit EarlierPictures(const std::string& folder) {
    std::ifstream list(ListPath(folder));
    int baking = 0;
    if (!(list >> baking) || baking != pictureBaking || !(list >> std::hex >> mark)) return;
    pictures = ReadPictures(folder);
    auto isThere = [&](auto& picture) { return std::filesystem::exists(PageFile(folder, picture.page)); };
    // One missing page discards the whole earlier bake, and the mark is reset with it; otherwise
    // unchanged sources would match the mark and the page would never be made again.
    if (!std::all_of(pictures.begin(), pictures.end(), isThere)) pictures.clear();
    if (pictures.empty()) mark = 0;
    uint64_t key;
    std::string group;
    for (auto& picture : pictures) {
      if (!(list >> std::hex >> key) || !std::getline(list, group)) break;
      // Line and picture belong together by position, since both are written in the order of the
      // sources. getline leaves the space after the key in front of the group, which substr drops.
      groups[group.substr(1)][key] = all[key] = &picture;
    }
  }
};

// Covers names, number and border, which the keys leave out. Renaming a picture therefore changes
// the mark and rewrites the description, while its key, and with it its page, stays.
uint64_t MarkOfSources(const std::vector<PictureSource>& sources, const std::vector<uint64_t>& keys) {
  ByteWriter all;
  for (size_t i = 0; i < sources.size(); ++i) {
    const BakedPicture& picture = sources[i].picture;
    for (auto* text : {&sources[i].group, &picture.path, &picture.name, &picture.textureName}) all.PutText(*text);
    all.Put(keys[i]);
    all.Put(picture.number);
    all.Put(picture.border);
  }
  return ContentHash(all.bytes);
}

void WriteList(const std::string& folder, const std::vector<PictureSource>& sources,
               const std::vector<uint64_t>& keys) {
  std::ostringstream list;
  list << pictureBaking << ' ' << std::hex << MarkOfSources(sources, keys) << '\n';
  for (size_t i = 0; i < sources.size(); ++i) list << keys[i] << ' ' << sources[i].group << '\n';
  WriteIfChanged(EarlierPictures::ListPath(folder), list.str());
}

// Everything but the names and the place.
void TakeShape(BakedPicture& to, const BakedPicture& from) {
  to.size = from.size;
  to.pivot = from.pivot;
  to.width = from.width;
  to.height = from.height;
  to.points = from.points;
  to.triangles = from.triangles;
  to.outlines = from.outlines;
}

void TakePlace(BakedPicture& to, const BakedPicture& from) {
  to.page = from.page;
  to.x = from.x;
  to.y = from.y;
}

void Shape(BakedPicture& picture, const Drawing& drawing) {
  auto& image = drawing.image;
  picture.size = drawing.size;
  picture.pivot = drawing.pivot;
  picture.width = image.width;
  picture.height = image.height;
  Vector2 pixel{drawing.size.x / image.width, drawing.size.y / image.height};

  // Half a clear pixel around it lets the edges of a turned picture come out smooth.
  picture.points = WrapPicture(image, drawing.isCut ? 0 : 0.5f);
  for (auto& point : picture.points) point = point * pixel;
  // A fan around point 0: four points give 0 1 2 and 0 2 3, fewer than three give nothing. The
  // plus makes `i` an int like the other two, as the braced list needs a single type.
  for (uint16_t i = 2; i < picture.points.size(); ++i) {
    for (int corner : {0, i - 1, +i}) picture.triangles.push_back(corner);
  }
  // One part in a hundred can't be seen, but in a small thing felt.
  float tolerance = Clamp(std::max(picture.size.x, picture.size.y) / 100, 1.f, 4.f);
  // The tolerance is in units of the picture's size, but the outlines are traced in baked pixels.
  // A size of 250 allows 2.5, which is 5 baked pixels where each measures 0.5.
  picture.outlines = TraceOutlines(image, tolerance / pixel.x);
  for (auto& outline : picture.outlines) {
    for (auto& point : outline) point = point * pixel;
  }
}

// The picture with its edge, which continues the picture where copies join and is clear elsewhere.
void PutOnPage(BakedPage& page, const BakedPicture& picture, const Drawing& drawing) {
  auto& image = drawing.image;
  // Clamping repeats the outermost pixels. For a cut image 10 wide, x runs from -2 to 11: -2 and
  // -1 read column 0, 10 and 11 read column 9. The packed box has room for exactly this. Other
  // pictures write no edge, so the page's clear pixels remain there.
  int edge = drawing.isCut ? clearEdge : 0;
  for (int y = -edge; y < image.height + edge; ++y) {
    for (int x = -edge; x < image.width + edge; ++x)
      page.pixels[(picture.y + y) * page.width + picture.x + x] =
          image.pixels[Clamp(y, 0, image.height - 1) * image.width + Clamp(x, 0, image.width - 1)];
  }
}

// The scale and pictureBaking seed the hash of the content, so changing either gives new keys and
// leaves earlier cache entries unused.
uint64_t KeyOfPicture(const std::string& svg, float scale) {
  return ContentHash(svg, ContentHash(Text("picture ", pictureBaking, " ", scale)));
}

template <class T>
std::string_view BytesOfList(const std::vector<T>& list) {
  // Only a view: the list must outlive it unchanged, and its elements must be plain data that can
  // be copied as bytes.
  return {reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)};
}

template <class T>
void TakeList(ByteReader& reader, std::vector<T>& list) {
  std::string_view bytes = reader.TakeText();
  // Bytes that don't fill a whole element are dropped: 20 bytes of 8-byte elements give two.
  list.resize(bytes.size() / sizeof(T));
  if (!list.empty()) std::memcpy(list.data(), bytes.data(), list.size() * sizeof(T));
}

// UnpackDrawing takes the fields in this same order. When the layout changes, raise pictureBaking,
// so that entries in the old layout are no longer found.
std::string PackDrawing(const BakedPicture& shape, const Drawing& drawing) {
  ByteWriter writer;
  writer.Put(shape.size);
  writer.Put(shape.pivot);
  writer.Put(shape.width);
  writer.Put(shape.height);
  writer.PutText(BytesOfList(shape.points));
  writer.PutText(BytesOfList(shape.triangles));
  writer.Put(static_cast<uint32_t>(shape.outlines.size()));
  for (auto& outline : shape.outlines) writer.PutText(BytesOfList(outline));
  writer.Put(drawing.isCut);
  std::string_view pixels = BytesOfList(drawing.image.pixels);
  // LZF makes data that doesn't compress slightly larger, so the buffer has to exceed the input:
  // 1600 bytes get 1764.
  std::string packed(pixels.size() + pixels.size() / 16 + 64, '\0');
  packed.resize(lzf_compress(pixels.data(), pixels.size(), packed.data(), packed.size()));
  writer.PutText(packed);
  // A member of a local isn't moved by a plain return, so without the move the pixels would be
  // copied.
  return std::move(writer.bytes);
}

// The pixels only for who wants them.
bool UnpackDrawing(std::string_view bytes, BakedPicture& shape, Drawing* drawing) {
  if (bytes.empty()) return false;
  ByteReader reader(bytes);
  shape.size = reader.Take<Vector2>();
  shape.pivot = reader.Take<Vector2>();
  shape.width = reader.Take<int>();
  shape.height = reader.Take<int>();
  TakeList(reader, shape.points);
  TakeList(reader, shape.triangles);
  shape.outlines.resize(reader.TakeCount());
  for (auto& outline : shape.outlines) TakeList(reader, outline);
  const bool isCut = reader.Take<bool>();
  std::string_view packed = reader.TakeText();
  // The size comes from stored bytes, so it is checked before it decides how much memory the
  // pixels take.
  if (reader.IsBroken() || std::min(shape.width, shape.height) < 1 || std::max(shape.width, shape.height) > largestPage)
    return false;
  if (!drawing) return true;
  // Only the pixels and isCut are restored; size and pivot go to `shape` and stay untouched in
  // `drawing`.
  drawing->isCut = isCut;
  drawing->image = {shape.width, shape.height, std::vector<Color32>(static_cast<size_t>(shape.width) * shape.height)};
  size_t size = drawing->image.pixels.size() * sizeof(Color32);
  // False makes FetchDrawing draw the picture again, so a damaged entry costs time but doesn't
  // fail the bake.
  return lzf_decompress(packed.data(), packed.size(), drawing->image.pixels.data(), size) == size;
}

// The shape of a picture, and its pixels if they are wanted: from the cache, or drawn for it. Throws a DrawingFault.
BakedPicture FetchDrawing(const PictureSource& source, uint64_t key, const BakeCache& cache, Drawing* wanted) {
  if (BakedPicture kept; UnpackDrawing(cache.Find(key), kept, wanted)) return kept;
  const std::string svg = ReadWholeFile(source.file);
  // The file is read anew here, after its key was computed. A changed one would be kept under the
  // wrong key and, in the second pass, might not fit the box packed for it.
  if (KeyOfPicture(svg, source.scale) != key) throw DrawingFault{0, "the picture was changed while it was baked"};
  Drawing drawing = Draw(svg, source.scale);
  constexpr int room = largestPage - 2 * clearEdge;
  if (drawing.image.width > room || drawing.image.height > room)
    throw DrawingFault{1, Text("the picture is larger than the ", room, " pixels that a page holds")};
  BakedPicture shape;
  Shape(shape, drawing);
  // Must come before the move below, which takes the pixels away.
  cache.Keep(key, PackDrawing(shape, drawing));
  if (wanted) *wanted = std::move(drawing);
  return shape;
}

}

std::vector<BakingError> BakePictures(const std::string& folder, std::vector<PictureSource> sources,
                                      const BakeCache& cache) {
  std::filesystem::create_directories(folder);
  EarlierPictures earlier(folder);
  std::vector<BakingError> errors;
  std::mutex adding;
  auto fail = [&](const PictureSource& source, int line, std::string text) {
    std::lock_guard lock(adding);
    errors.push_back({source.file, line, std::move(text)});
  };

  std::vector<uint64_t> keys(sources.size());
  ForEachInParallel(sources.size(), [&](size_t i) {
    auto& source = sources[i];
    const std::string svg = ReadWholeFile(source.file);
    if (svg.empty()) return fail(source, 0, "cannot read the picture");
    keys[i] = KeyOfPicture(svg, source.scale);
    // The key stands for content and scale, so a match from any group has the right shape; the
    // place is settled later.
    if (auto same = earlier.all.find(keys[i]); same != earlier.all.end())
      return TakeShape(source.picture, *same->second);
    try {
      TakeShape(source.picture, FetchDrawing(source, keys[i], cache, nullptr));
    } catch (const DrawingFault& fault) {
      fail(source, fault.line, fault.text);
    }
  });
  // Threads add errors in whatever order they finish.
  std::sort(errors.begin(), errors.end(), [](auto& a, auto& b) { return a.file < b.file; });
  // Errors go first, as a source that failed has no usable key or shape. With an equal mark the
  // folder is already up to date and nothing is written.
  if (!errors.empty() || earlier.mark == MarkOfSources(sources, keys)) return errors;

  std::set<int> earlierPages, keptPages;
  for (auto& picture : earlier.pictures) earlierPages.insert(picture.page);
  std::map<std::string, std::map<uint64_t, std::vector<size_t>>> groups;
  for (size_t i = 0; i < sources.size(); ++i) groups[sources[i].group][keys[i]].push_back(i);

  // A group in which nothing has changed keeps its pages; the others get new ones, with numbers that are free.
  struct NewPage {
    BakedPage page;
    std::vector<size_t> pictures;
  };
  std::map<int, NewPage> newPages;
  int freePage = 0;
  for (auto& [group, pictures] : groups) {
    auto& before = earlier.groups[group];
    auto sameKey = [](auto& a, auto& b) { return a.first == b.first; };
    // Both maps are sorted by key, so comparing them pairwise compares the sets of keys. One
    // picture added or removed repacks its whole group. Equal keys also ensure that before[key]
    // exists below.
    if (std::equal(pictures.begin(), pictures.end(), before.begin(), before.end(), sameKey)) {
      for (auto& [key, copies] : pictures) {
        for (size_t i : copies) TakePlace(sources[i].picture, *before[key]);
        keptPages.insert(before[key]->page);
      }
      continue;
    }
    std::vector<PackedBox> boxes;
    for (auto& [key, copies] : pictures) {
      // Copies with one key look the same, so a group gives them a single box and draws them once.
      auto& picture = sources[copies[0]].picture;
      boxes.push_back({picture.width + 2 * clearEdge, picture.height + 2 * clearEdge});
    }
    std::vector<int> numbers;
    for (auto [width, height] : Pack(boxes, largestPage)) {
      while (earlierPages.contains(freePage)) ++freePage;
      // Every number of the earlier bake is skipped, even of pages about to go, so its files stay
      // intact if this bake fails. With 0, 1 and 3 taken, the new pages become 2 and 4.
      numbers.push_back(freePage);
      newPages[freePage++].page = {width, height, {}};
    }
    auto box = boxes.begin();
    for (auto& [key, copies] : pictures) {
      for (size_t i : copies) {
        auto& picture = sources[i].picture;
        picture.page = numbers[box->page];
        picture.x = box->x + clearEdge;
        picture.y = box->y + clearEdge;
      }
      // `box` moves along with the keys, in the order in which the boxes were added.
      newPages[numbers[box->page]].pictures.push_back(copies[0]);
      ++box;
    }
  }

  // Each thread holds one page and one drawing.
  ForEachInParallel(newPages.size(), [&](size_t i) {
    // The map no longer changes, and each thread touches only its own entry.
    auto& [number, made] = *std::next(newPages.begin(), i);
    made.page.pixels.assign(static_cast<size_t>(made.page.width) * made.page.height, Color32(0, 0, 0, 0));
    for (size_t picture : made.pictures) {
      try {
        Drawing drawing;
        FetchDrawing(sources[picture], keys[picture], cache, &drawing);
        PutOnPage(made.page, sources[picture].picture, drawing);
      } catch (const DrawingFault& fault) {
        fail(sources[picture], fault.line, fault.text);
      }
    }
    WritePage(folder, number, made.page);
    // Frees the pixels at once, so that finished pages don't pile up in memory.
    made.page = {};
  });
  if (!errors.empty()) return errors;

  // Without its list the folder counts as empty, so an interrupted bake is never taken for a whole one.
  std::filesystem::remove(EarlierPictures::ListPath(folder));
  std::vector<BakedPicture> pictures;
  for (auto& source : sources) pictures.push_back(source.picture);
  WritePictures(folder, pictures);
  for (auto& [number, page] : newPages) keptPages.insert(number);
  std::set<std::string> keptFiles;
  for (int page : keptPages) keptFiles.insert(EarlierPictures::PageFile(folder, page));
  // The paths are collected first, because removing files during the walk could affect what the
  // iterator still returns.
  std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(folder), {});
  for (auto& file : files) {
    // Paths are compared as text, so PageFile has to spell them as the iterator does. This also
    // clears away pages left by a bake that failed.
    if (file.filename().string().starts_with("page") && !keptFiles.contains(file)) std::filesystem::remove(file);
  }
  WriteList(folder, sources, keys);
  return errors;
}

}
