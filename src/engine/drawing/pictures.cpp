#include "engine/drawing/pictures.h"

#include <unordered_map>

#include "engine/content/resources.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/sprite.h"

namespace Tillory {

namespace {
struct LoadedPage {
  std::unique_ptr<Surface> surface;
  size_t bytes = 0;
  int64_t lastSeen = 0;
};
struct PictureStore {
  std::string folder;
  std::vector<BakedPicture> pictures;
  std::unordered_map<int32_t, int> byNumber;
  std::unordered_map<int, LoadedPage> pages;
  size_t loadedBytes = 0;
  BakedPage readPage;  // whose pixels were asked for last
  int readNumber = -1;
};
}

static PictureStore& GetPictures() {
  static auto* store = std::make_unique<PictureStore>().release();  // graphics may be gone at exit
  return *store;
}

static void OpenPictures(PictureStore& store) {
  std::string folder = Resources::Folder() + "/pictures";
  if (store.folder == folder) return;
  store = {};
  store.folder = folder;
  store.pictures = ReadPictures(folder);
  for (auto& picture : store.pictures)
    store.byNumber[picture.number] = static_cast<int>(&picture - store.pictures.data());
}

static void TakePicture(Sprite& sprite, const BakedPicture& picture) {
  sprite.name = picture.name;
  sprite.texture = FromObject<Texture>(Resources::Find(picture.number, ClassTable<Texture>::info));
  sprite.rect = {0, 0, picture.size.x, picture.size.y};
  sprite.pivot = picture.pivot;
  sprite.pixelsPerUnit = picture.pixelsPerUnit;
  sprite.border = picture.border;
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

const Surface* Pictures::Page(const BakedPicture& picture) {
  PictureStore& store = GetPictures();
  auto [found, isNew] = store.pages.try_emplace(picture.page);
  LoadedPage& loaded = found->second;
  if (isNew) {
    BakedPage page = ReadPage(store.folder, picture.page);
    if (!page.pixels.empty()) loaded.surface = std::make_unique<Surface>(page.width, page.height, page.pixels.data());
    loaded.bytes = page.pixels.size() * sizeof(Color32);
    store.loadedBytes += loaded.bytes;
  }
  loaded.lastSeen = loaded.surface ? Clock::Frame() : INT64_MAX;  // what is missing is missed only once
  return loaded.surface.get();
}

std::vector<Color32> Pictures::Pixels(const BakedPicture& picture, int x, int y, int columns, int rows) {
  PictureStore& store = GetPictures();
  if (store.readNumber != picture.page) {
    store.readPage = ReadPage(store.folder, picture.page);
    store.readNumber = picture.page;
  }
  const BakedPage& page = store.readPage;
  std::vector<Color32> pixels(static_cast<size_t>(columns) * rows, Color32(0, 0, 0, 0));
  if (picture.x + picture.width > page.width || picture.y + picture.height > page.height) return pixels;
  int width = static_cast<int>(picture.size.x), height = static_cast<int>(picture.size.y);
  auto pixel = pixels.begin();
  for (int atY = y; atY < y + rows; ++atY) {
    const Color32* row = &page.pixels[static_cast<size_t>(picture.y + atY * picture.height / height) * page.width];
    for (int atX = x; atX < x + columns; ++atX) *pixel++ = Straight(row[picture.x + atX * picture.width / width]);
  }
  return pixels;
}

size_t Pictures::LoadedBytes() { return GetPictures().loadedBytes; }

void Pictures::ForgetUnseen() {
  PictureStore& store = GetPictures();
  store.readPage = {};
  store.readNumber = -1;
  auto& pages = store.pages;
  while (store.loadedBytes > bytesToKeep) {
    auto oldest = std::min_element(pages.begin(), pages.end(),
                                   [](auto& a, auto& b) { return a.second.lastSeen < b.second.lastSeen; });
    if (oldest->second.lastSeen >= Clock::Frame()) return;
    store.loadedBytes -= oldest->second.bytes;
    pages.erase(oldest);
  }
}

}
