#include "tools/bake/pictures.h"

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
constexpr int pictureBaking = 2;

// Between a picture and its neighbours on a page, on each side.
constexpr int clearEdge = 2;

// What an earlier bake left in the folder, by group and by the hash of what the picture was made from.
struct EarlierPictures {
  std::vector<BakedPicture> pictures;
  std::map<std::string, std::map<uint64_t, const BakedPicture*>> groups;
  std::map<uint64_t, const BakedPicture*> all;

  static std::string ListPath(const std::string& folder) { return folder + "/pictures.from"; }
  static std::string PageFile(const std::string& folder, int page) { return folder + "/page" + std::to_string(page); }

  explicit EarlierPictures(const std::string& folder) {
    std::ifstream list(ListPath(folder));
    int baking = 0;
    if (!(list >> baking) || baking != pictureBaking) return;
    pictures = ReadPictures(folder);
    auto isThere = [&](auto& picture) { return std::filesystem::exists(PageFile(folder, picture.page)); };
    if (!std::all_of(pictures.begin(), pictures.end(), isThere)) pictures.clear();
    uint64_t key;
    std::string group;
    for (auto& picture : pictures) {
      if (!(list >> std::hex >> key) || !std::getline(list, group)) break;
      groups[group.substr(1)][key] = all[key] = &picture;
    }
  }
};

void WriteList(const std::string& folder, const std::vector<PictureSource>& sources,
               const std::vector<uint64_t>& keys) {
  std::ofstream list(EarlierPictures::ListPath(folder));
  list << pictureBaking << '\n' << std::hex;
  for (size_t i = 0; i < sources.size(); ++i) list << keys[i] << ' ' << sources[i].group << '\n';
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
  for (uint16_t i = 2; i < picture.points.size(); ++i) {
    for (int corner : {0, i - 1, +i}) picture.triangles.push_back(corner);
  }
  // One part in a hundred can't be seen, but in a small thing felt.
  float tolerance = Clamp(std::max(picture.size.x, picture.size.y) / 100, 1.f, 4.f);
  picture.outlines = TraceOutlines(image, tolerance / pixel.x);
  for (auto& outline : picture.outlines) {
    for (auto& point : outline) point = point * pixel;
  }
}

// The picture with its edge, which continues the picture where copies join and is clear elsewhere.
void PutOnPage(BakedPage& page, const BakedPicture& picture, const Drawing& drawing) {
  auto& image = drawing.image;
  int edge = drawing.isCut ? clearEdge : 0;
  for (int y = -edge; y < image.height + edge; ++y) {
    for (int x = -edge; x < image.width + edge; ++x)
      page.pixels[(picture.y + y) * page.width + picture.x + x] =
          image.pixels[Clamp(y, 0, image.height - 1) * image.width + Clamp(x, 0, image.width - 1)];
  }
}

void CopyFromPage(BakedPage& page, const BakedPicture& picture, const BakedPage& from, const BakedPicture& earlier) {
  for (int y = -clearEdge; y < picture.height + clearEdge; ++y) {
    auto source = from.pixels.begin() + (earlier.y + y) * from.width + earlier.x - clearEdge;
    std::copy_n(source, picture.width + 2 * clearEdge,
                page.pixels.begin() + (picture.y + y) * page.width + picture.x - clearEdge);
  }
}

}

std::vector<BakingError> BakePictures(const std::string& folder, std::vector<PictureSource> sources) {
  std::filesystem::create_directories(folder);
  EarlierPictures earlier(folder);
  std::vector<BakingError> errors;
  std::mutex adding;
  auto fail = [&](const PictureSource& source, int line, std::string text) {
    std::lock_guard lock(adding);
    errors.push_back({source.file, line, std::move(text)});
  };

  std::vector<uint64_t> keys(sources.size());
  std::vector<Drawing> drawings(sources.size());
  ForEachInParallel(sources.size(), [&](size_t i) {
    auto& source = sources[i];
    std::ifstream file(source.file, std::ios::binary);
    std::ostringstream text;
    if (!file || !(text << file.rdbuf())) return fail(source, 0, "cannot read the picture");
    keys[i] = ContentHash(text.str(), ContentHash(std::to_string(source.scale)));
    if (auto same = earlier.all.find(keys[i]); same != earlier.all.end())
      return TakeShape(source.picture, *same->second);
    try {
      drawings[i] = Draw(text.str(), source.scale);
      Shape(source.picture, drawings[i]);
      int room = largestPage - 2 * clearEdge;
      if (source.picture.width > room || source.picture.height > room)
        fail(source, 1, "the picture is larger than the " + std::to_string(room) + " pixels that a page holds");
    } catch (const DrawingFault& fault) {
      fail(source, fault.line, fault.text);
    }
  });
  if (!errors.empty()) {
    std::sort(errors.begin(), errors.end(), [](auto& a, auto& b) { return a.file < b.file; });
    return errors;
  }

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
    if (std::equal(pictures.begin(), pictures.end(), before.begin(), before.end(), sameKey)) {
      for (auto& [key, copies] : pictures) {
        for (size_t i : copies) TakePlace(sources[i].picture, *before[key]);
        keptPages.insert(before[key]->page);
      }
      continue;
    }
    std::vector<PackedBox> boxes;
    for (auto& [key, copies] : pictures) {
      auto& picture = sources[copies[0]].picture;
      boxes.push_back({picture.width + 2 * clearEdge, picture.height + 2 * clearEdge});
    }
    std::vector<int> numbers;
    for (auto [width, height] : Pack(boxes, largestPage)) {
      while (earlierPages.contains(freePage)) ++freePage;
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
      newPages[numbers[box->page]].pictures.push_back(copies[0]);
      ++box;
    }
  }

  std::map<int, BakedPage> read;
  for (auto& [number, page] : newPages) {
    for (size_t i : page.pictures) {
      if (drawings[i].image.pixels.empty()) read[earlier.all[keys[i]]->page];
    }
  }
  ForEachInParallel(read.size(), [&](size_t i) {
    auto& [number, page] = *std::next(read.begin(), i);
    page = ReadPage(folder, number);
  });
  if (std::any_of(read.begin(), read.end(), [](auto& page) { return page.second.pixels.empty(); })) {
    // Somebody has damaged the folder: begin anew.
    std::filesystem::remove(EarlierPictures::ListPath(folder));
    return BakePictures(folder, std::move(sources));
  }
  ForEachInParallel(newPages.size(), [&](size_t i) {
    auto& [number, made] = *std::next(newPages.begin(), i);
    made.page.pixels.assign(static_cast<size_t>(made.page.width) * made.page.height, Color32(0, 0, 0, 0));
    for (size_t picture : made.pictures) {
      auto& placed = sources[picture].picture;
      if (!drawings[picture].image.pixels.empty()) {
        PutOnPage(made.page, placed, drawings[picture]);
      } else {
        auto* before = earlier.all.at(keys[picture]);
        CopyFromPage(made.page, placed, read.at(before->page), *before);
      }
    }
    WritePage(folder, number, made.page);
    made.page = {};
  });

  // Without its list the folder counts as empty, so an interrupted bake is never taken for a whole one.
  std::filesystem::remove(EarlierPictures::ListPath(folder));
  std::vector<BakedPicture> pictures;
  for (auto& source : sources) pictures.push_back(source.picture);
  WritePictures(folder, pictures);
  for (auto& [number, page] : newPages) keptPages.insert(number);
  std::set<std::string> keptFiles;
  for (int page : keptPages) keptFiles.insert(EarlierPictures::PageFile(folder, page));
  std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(folder), {});
  for (auto& file : files) {
    if (file.filename().string().starts_with("page") && !keptFiles.contains(file)) std::filesystem::remove(file);
  }
  WriteList(folder, sources, keys);
  return errors;
}

}
