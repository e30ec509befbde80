/*
 * Keeps the list of baked pictures and loads their pages on demand. Opening the folder or adding a
 * pack fills one shared store, in which a number leads to an index and the picture at that index
 * to its page. Drawing uses loaded surfaces, which are given back oldest first once they exceed a
 * budget; reading pixels uses separate copies in memory, which are forgotten as a whole. A baked
 * texture holds the index, so entries keep their places until another folder is opened.
 */
#include "engine/drawing/pictures.h"

#include <map>
#include <unordered_map>

#include "engine/content/bundle.h"
#include "engine/content/resources.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/sprite.h"

namespace Tillory {

namespace {
struct LoadedPage {
  // Null when the page could not be read; the entry stays all the same.
  std::unique_ptr<Surface> surface;
  size_t bytes = 0;
  int64_t lastSeen = 0;
  std::vector<int32_t> solid;  // the numbers of pictures
};
struct PictureStore {
  std::string folder;
  std::vector<BakedPicture> pictures;
  std::unordered_map<int32_t, int> byNumber;
  std::unordered_map<int, LoadedPage> pages;
  size_t loadedBytes = 0;
  std::map<int, BakedPage> readPages;  // whose pixels were asked for: a save goes to and fro between them
  // Pages of extensions have numbers below -1. For each, its bundle and its file there.
  std::map<int, std::pair<const Bundle*, std::string>> packedPages;
  // The lowest number given out so far. It does not rise when a pack is dropped, so the next pack
  // can't get pages that older pictures still name.
  int lastPackedPage = -1;

  BakedPage Read(int page) const {
    auto packed = packedPages.find(page);
    if (packed == packedPages.end()) return ReadPage(folder, page);
    auto& [pack, file] = packed->second;
    return UnpackPage(std::string(pack->File(file)), file);
  }
};
}

static PictureStore& GetPictures() {
  static auto* store = std::make_unique<PictureStore>().release();  // graphics may be gone at exit
  return *store;
}

static void OpenPictures(PictureStore& store) {
  std::string folder = Resources::Folder() + "/pictures";
  if (store.folder == folder) return;
  // Indices, pages and packs all belong to the old folder's list, so everything goes together.
  store = {};
  store.folder = folder;
  store.pictures = ReadPictures(folder);
  for (auto& picture : store.pictures)
    store.byNumber[picture.number] = static_cast<int>(&picture - store.pictures.data());
}

// Keeps the address of the pack, which must therefore stay until DropPack.
void Pictures::AddPack(const Bundle& pack) {
  const std::string list = "pictures/pictures";
  if (pack.File(list).empty()) return;
  PictureStore& store = GetPictures();
  OpenPictures(store);
  // With -1 as the last page, the first pack's pages 0 and 1 become -2 and -3, and the next pack
  // starts at -4. The file name must be made from the old number, before it is replaced.
  const int first = store.lastPackedPage - 1;
  for (BakedPicture& picture : UnpackPictures(std::string(pack.File(list)), list)) {
    store.packedPages[first - picture.page] = {&pack, Text("pictures/page", picture.page)};
    picture.page = first - picture.page;
    store.lastPackedPage = std::min(store.lastPackedPage, picture.page);
    // Textures know a picture by its place, so it keeps that when it comes again.
    auto [known, isNew] = store.byNumber.emplace(picture.number, static_cast<int>(store.pictures.size()));
    (isNew ? store.pictures.emplace_back() : store.pictures[known->second]) = std::move(picture);
  }
}

void Pictures::DropPack(const Bundle& pack) {
  PictureStore& store = GetPictures();
  // The loaded pages go first, since only these entries tell which ones came from the pack. Its
  // pictures stay in the list.
  for (auto& [page, source] : store.packedPages) {
    if (source.first != &pack) continue;
    if (auto loaded = store.pages.extract(page)) store.loadedBytes -= loaded.mapped().bytes;
  }
  std::erase_if(store.packedPages, [&](auto& each) { return each.second.first == &pack; });
}

static void TakePicture(Sprite& sprite, const BakedPicture& picture) {
  sprite.name = picture.name;
  sprite.texture = FromObject<Texture>(Resources::Find(picture.number, ClassTable<Texture>::info));
  sprite.rect = {0, 0, picture.size.x, picture.size.y};
  sprite.pivot = picture.pivot;
  sprite.pixelsPerUnit = picture.pixelsPerUnit;
  sprite.border = picture.border;
  // Turns pixels into units around the pivot: at 100 pixels per unit, a point at 150 with the
  // pivot at 50 comes to 1.
  auto fromPivot = [&](std::vector<Vector2> points) {
    for (auto& point : points) point = (point - picture.pivot) / picture.pixelsPerUnit;
    return points;
  };
  sprite.vertices = fromPivot(picture.points);
  sprite.triangles = picture.triangles;
  for (auto& outline : picture.outlines) sprite.outlines.push_back(fromPivot(outline));
  sprite.UpdateBox();
}

std::unique_ptr<Asset> Pictures::Make(int32_t number, const ClassInfo& type) {
  PictureStore& store = GetPictures();
  OpenPictures(store);
  auto found = store.byNumber.find(number);
  if (found == store.byNumber.end()) return nullptr;
  const BakedPicture& picture = store.pictures[found->second];
  if (ClassTable<Texture>::info.IsA(type)) {
    auto texture = New<Texture>();
    texture->SetBaked(found->second);
    return texture;
  }
  auto sprite = New<Sprite>();
  TakePicture(*sprite, picture);
  return sprite;
}

const BakedPicture& Pictures::At(int index) { return GetPictures().pictures[index]; }

const BakedPicture* Pictures::Find(int32_t number) {
  const PictureStore& store = GetPictures();
  auto found = store.byNumber.find(number);
  if (found == store.byNumber.end()) return nullptr;
  const BakedPicture& picture = store.pictures[static_cast<size_t>(found->second)];
  return picture.page < 0 ? nullptr : &picture;
}

static bool IsSolid(const BakedPicture& picture, const BakedPage& page) {
  // Without this, a page that failed to load and has no pixels would be read past its end.
  if (picture.x + picture.width > page.width || picture.y + picture.height > page.height) return false;
  for (int y = picture.y; y < picture.y + picture.height; ++y) {
    auto row = page.pixels.begin() + ptrdiff_t{y} * page.width + picture.x;
    if (std::any_of(row, row + picture.width, [](Color32 pixel) { return pixel.a < 255; })) return false;
  }
  return true;
}

bool Pictures::IsSolid(const Sprite& sprite) {
  PictureStore& store = GetPictures();
  auto found = store.byNumber.find(sprite.number);
  if (found == store.byNumber.end() || !sprite.texture) return false;
  auto page = store.pages.find(store.pictures[static_cast<size_t>(found->second)].page);
  // Something else may have been painted on its texture.
  return page != store.pages.end() && page->second.surface.get() == sprite.texture->Find().surface &&
         std::ranges::count(page->second.solid, sprite.number) > 0;
}

const Surface* Pictures::Page(const BakedPicture& picture) {
  PictureStore& store = GetPictures();
  auto [found, isNew] = store.pages.try_emplace(picture.page);
  LoadedPage& loaded = found->second;
  if (isNew) {
    BakedPage page = store.Read(picture.page);
    if (!page.pixels.empty()) loaded.surface = std::make_unique<Surface>(page.width, page.height, page.pixels.data());
    loaded.bytes = page.pixels.size() * sizeof(Color32);
    // Checked now because the pixels are gone after this call; later questions need only the list.
    for (auto& other : store.pictures) {
      if (other.page == picture.page && Tillory::IsSolid(other, page)) loaded.solid.push_back(other.number);
    }
    store.loadedBytes += loaded.bytes;
  }
  loaded.lastSeen = loaded.surface ? Clock::Frame() : INT64_MAX;  // what is missing is missed only once
  return loaded.surface.get();
}

std::vector<Color32> Pictures::Pixels(const BakedPicture& picture, int x, int y, int columns, int rows) {
  PictureStore& store = GetPictures();
  auto [found, isNew] = store.readPages.try_emplace(picture.page);
  if (isNew) found->second = store.Read(picture.page);
  return Pixels(picture, found->second, x, y, columns, rows);
}

std::vector<Color32> Pictures::Pixels(const BakedPicture& picture, const BakedPage& page, int x, int y, int columns,
                                      int rows) {
  std::vector<Color32> pixels(static_cast<size_t>(columns) * rows, Color32(0, 0, 0, 0));
  // Clear pixels are the answer when the page is missing or too small, still in the size asked
  // for.
  if (picture.x + picture.width > page.width || picture.y + picture.height > page.height) return pixels;
  int width = static_cast<int>(picture.size.x), height = static_cast<int>(picture.size.y);
  auto pixel = pixels.begin();
  for (int atY = y; atY < y + rows; ++atY) {
    // Maps the full size to the baked one: for a picture 100 high baked at 50, rows 98 and 99 both
    // read row 49. Multiplying before dividing keeps the fraction from being lost.
    const Color32* row = &page.pixels[static_cast<size_t>(picture.y + atY * picture.height / height) * page.width];
    for (int atX = x; atX < x + columns; ++atX) *pixel++ = Straight(row[picture.x + atX * picture.width / width]);
  }
  return pixels;
}

size_t Pictures::LoadedBytes() { return GetPictures().loadedBytes; }

void Pictures::ForgetPixels() { GetPictures().readPages.clear(); }

void Pictures::ForgetUnseen() {
  ForgetPixels();
  PictureStore& store = GetPictures();
  auto& pages = store.pages;
  // Seven pages of 16 megabytes make 112, so one goes and the remaining 96 fit. The map can't be
  // empty here, as bytes above the limit belong to some page.
  while (store.loadedBytes > bytesToKeep) {
    auto oldest = std::min_element(pages.begin(), pages.end(),
                                   [](auto& a, auto& b) { return a.second.lastSeen < b.second.lastSeen; });
    // The oldest was seen in this frame, so the others were too, or are missing ones.
    if (oldest->second.lastSeen >= Clock::Frame()) return;
    store.loadedBytes -= oldest->second.bytes;
    pages.erase(oldest);
  }
}

}
