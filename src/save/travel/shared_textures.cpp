#include "save/travel/shared_textures.h"

#include <unordered_set>

#include "core/shapes/packing.h"
#include "engine/content/resources.h"
#include "engine/drawing/image_files.h"
#include "engine/drawing/pictures.h"
#include "engine/objects/boundary.h"
#include "save/rooms/worker.h"
#include "save/sharing.h"
#include "save/travel/shared_media.h"

namespace Tillory::FastSerializer {

namespace {

constexpr int atlassSize = 2048, maxTextureSize = 512, padding = 2;
constexpr uint32_t largestSide = 2048;
constexpr int64_t mostPixels = 32 << 20;  // of all that are shown, or other apps could fill the memory
// What needn't travel now is drawn while the game goes on, some of one page at a time, and laid out by the next save.
constexpr size_t mostLater = 8;

struct LaterPicture {
  SpriteData data;
  std::string name;  // of its file
  BakedPicture picture;
  std::string png;  // empty when it can't be read
};

class RuntimeAtlass {
 public:
  explicit RuntimeAtlass(int number)
      : atlasTexture(Texture::Create(atlassSize, atlassSize, Text("RuntimeAtlass", number))) {}

  // None when there is no room left.
  Ref<Sprite> TryAddToAtlass(const DecodedImage& image, const SpriteData& data, std::string_view name) {
    Rect cell = packer.Insert(image.width + 2 * padding, image.height + 2 * padding, false,
                              GuillotinePacking::FreeRectChoiceHeuristic::RectBestAreaFit,
                              GuillotinePacking::GuillotineSplitHeuristic::SplitMinimizeArea);
    if (cell.height == 0) return nullptr;
    hasChanged = true;
    atlasTexture->SetPixels(static_cast<int>(cell.x) + 2 * padding, static_cast<int>(cell.y) + 2 * padding, image.width,
                            image.height, image.pixels);
    Rect place{cell.x + padding, cell.y + padding, cell.width - padding, cell.height - padding};
    return Sprite::Create(atlasTexture, place, {data.pivotx, data.pivoty}, data.pixelsPerUnit, name);
  }
  void Apply() {
    if (std::exchange(hasChanged, false)) atlasTexture->Upload();
  }

 private:
  GuillotinePacking packer{atlassSize, atlassSize};
  Ref<Texture> atlasTexture;
  bool hasChanged = false;
};

struct SharedSprites {
  SharedMedia<&SpritesList::sprites, &SpriteData::texturePath> media{"SharedTextures", "SpriteList.json"};
  // What was made stays, so that later loads need not make it again.
  std::unordered_map<uint32_t, Ref<Sprite>> cache;
  std::vector<RuntimeAtlass> atlasses;
  int64_t pixels = 0, unpacked = 0;  // of those that are shown; with those that this load has tried in vain
  std::vector<LaterPicture> later;   // the worker's until a save finds it idle
  std::vector<LaterPicture> drawn;
  bool isWorkerIdle = true;  // when this save began
  std::unordered_set<uint32_t> wereLater;
};

SharedSprites& GetShared() {
  static auto* shared = std::make_unique<SharedSprites>().release();  // outlives the pictures of the game
  return *shared;
}

// Gone before all that a job could need.
Core::ActionQueue& Worker() {
  static Core::ActionQueue worker;
  return worker;
}

void DrawLater(std::vector<LaterPicture>& pictures, const std::string& folder) {
  const BakedPage page = ReadPage(folder, pictures[0].picture.page);
  if (page.pixels.empty()) return;
  for (auto& [data, name, picture, png] : pictures) {
    const int width = static_cast<int>(picture.size.x), height = static_cast<int>(picture.size.y);
    png = EncodePng(width, height, Pictures::Pixels(picture, page, 0, 0, width, height));
  }
}

// A name that can't lead anywhere else.
std::string CleanName(std::string_view name) {
  std::string clean(name.substr(0, 100));
  for (char& c : clean) {
    if (static_cast<unsigned char>(c) < ' ' || std::string_view("/\\:*?\"<>|").find(c) != std::string_view::npos)
      c = '_';
  }
  return clean;
}

// The size stands at the beginning: what is too large isn't even unpacked. 0 when it is, or is no picture.
int64_t PixelsOfPng(std::string_view file) {
  if (file.size() < 24 || !file.starts_with("\x89PNG\r\n\x1a\n")) return 0;
  int64_t pixels = 1;
  for (size_t place : {16, 20}) {
    uint32_t side = 0;
    for (size_t i = 0; i < 4; ++i) side = side << 8 | static_cast<uint8_t>(file[place + i]);
    if (side > largestSide) return 0;
    pixels *= side;
  }
  return pixels;
}

[[maybe_unused]] const bool autoInitialized = [] {
  auto& sharing = Core::TYSharing::Instance();
  sharing.onBeforeLoad.Add(+[] { SpritesList::LoadInstance(false); });
  sharing.onBeforeSave.Add(+[] { SpritesList::LoadInstance(true); });
  sharing.onAfterSave.Add(&SpritesList::SaveInstance);
  sharing.onAfterLoad.Add(&SpritesList::ApplyAtlassModifications);
  return true;
}();

}

void SpritesList::LoadInstance(bool isSaving) {
  SharedSprites& shared = GetShared();
  if (shared.media.Load(isSaving)) {
    Worker().Join();
    shared.later.clear();
    shared.wereLater.clear();
    shared.cache.clear();
    shared.atlasses.clear();
    shared.pixels = 0;
  }
  shared.unpacked = shared.pixels;
  shared.isWorkerIdle = Worker().IsDone();
  if (isSaving && shared.isWorkerIdle) shared.drawn = std::exchange(shared.later, {});
}

void SpritesList::SaveInstance(Core::TempFileHolder& files) {
  SharedSprites& shared = GetShared();
  for (auto& picture : std::exchange(shared.drawn, {})) {
    if (!picture.png.empty() && !shared.media.IsThere(picture.data.hash))
      shared.media.Add(picture.data, picture.name, picture.png, files);
  }
  if (shared.isWorkerIdle && !shared.later.empty()) {
    // When the memory is full now, others have their turn all the same.
    Worker().Add([&later = shared.later, folder = Resources::Folder() + "/pictures"] {
      Guard(nullptr, [&] { DrawLater(later, folder); });
    });
  }
  shared.media.Save(files);
  Pictures::ForgetUnseen();  // the game may be left now, and no frame follow
}

void SpritesList::AddSpriteToList(uint32_t hash, const Sprite& sprite, bool travels) {
  SharedSprites& shared = GetShared();
  if (!shared.media.IsSaving() || !sprite.texture || shared.media.IsThere(hash)) return;
  const Texture& texture = *sprite.texture;
  SpriteData data{hash, {}, sprite.pivot.x / texture.Width(), sprite.pivot.y / texture.Height(), sprite.pixelsPerUnit};
  std::string file = Text(hash, CleanName(sprite.name), ".png");
  if (travels) return shared.media.Add(data, file, texture.EncodePng());
  if (!shared.isWorkerIdle || shared.later.size() == mostLater) return;
  const BakedPicture* picture = Pictures::Find(static_cast<int32_t>(hash));
  if (!picture || (!shared.later.empty() && shared.later[0].picture.page != picture->page)) return;
  if (shared.wereLater.insert(hash).second) shared.later.push_back({data, file, *picture, {}});
}

Ref<Sprite> SpritesList::GetSpriteFromHash(uint32_t hash) {
  SharedSprites& shared = GetShared();
  auto [cached, isNew] = shared.cache.try_emplace(hash);
  Ref<Sprite>& sprite = cached->second;
  const SpriteData* data = shared.media.Find(hash);
  if (sprite || !data) return sprite;
  auto file = shared.media.ReadFile(*data);
  if (!file) return nullptr;
  DecodedImage image;
  int64_t pixels = PixelsOfPng(*file);
  if (pixels > 0 && shared.unpacked + pixels <= mostPixels) {
    shared.unpacked += pixels;
    image = DecodeImage(*file);
  }
  if (image.pixels.empty()) {
    LogWarning("No picture that can be shown: ", shared.media.PathOf(*data));
    return nullptr;
  }
  shared.pixels += pixels;

  std::string name = std::to_string(hash);  // by which it is known when it is saved again
  if (image.width >= maxTextureSize || image.height >= maxTextureSize) {
    auto texture = Texture::Create(image.width, image.height, data->texturePath);
    texture->SetPixels(image.pixels);
    texture->Upload();
    Rect whole{0, 0, static_cast<float>(image.width), static_cast<float>(image.height)};
    return sprite = Sprite::Create(texture, whole, {data->pivotx, data->pivoty}, data->pixelsPerUnit, name);
  }
  for (auto& atlas : shared.atlasses) {
    if ((sprite = atlas.TryAddToAtlass(image, *data, name))) return sprite;
  }
  shared.atlasses.emplace_back(static_cast<int>(shared.atlasses.size()) + 1);
  return sprite = shared.atlasses.back().TryAddToAtlass(image, *data, name);
}

void SpritesList::ApplyAtlassModifications() {
  for (auto& atlas : GetShared().atlasses) atlas.Apply();
}

}
