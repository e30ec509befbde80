#include <ctime>
#include <thread>

#include "engine/files.h"
#include "save/rooms/temporary_files.h"
#include "save/sharing.h"
#include "save/stream/saved_references.h"
#include "save/travel/shared_sounds.h"
#include "save/travel/shared_textures.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/hex.h"
#include "tests/fixtures/started_app.h"

namespace Tillory::Test {

using namespace FastSerializer;

class SharedMedia : public StartedApp {
 protected:
  SharedMedia() {
    Start();
    for (const char* name : {"SharedTextures", "SharedSounds"})
      std::filesystem::create_directories(TYGameManager::SharedFolder() + "/" + name);
  }
  // Writes references as a save does, and answers with the number of the asset.
  static uint32_t Save(const Object& asset, bool travels = false) {
    auto& sharing = TYSharing::Instance();
    sharing.onBeforeSave();
    SoundList::isExporting = travels;
    uint32_t hash = AssetReferences::GetHash(asset);
    SoundList::isExporting = false;
    TempFileHolder files(TYGameManager::SharedFolder());
    sharing.onAfterSave(files);
    files.Move();
    return hash;
  }
  static std::string Path(std::string_view file) { return Text(TYGameManager::SharedFolder(), "/", file); }
  static std::string Read(std::string_view file) { return Files::Read(Path(file)).value_or("none"); }
  // As another app would have written it, with a number that this one doesn't know.
  static void Rename(std::string_view list, uint32_t from, uint32_t to) {
    std::string text = Read(list), number = std::to_string(from);
    size_t place = text.find(number);
    ASSERT_NE(place, std::string::npos);
    text.replace(place, number.size(), std::to_string(to));
    ASSERT_TRUE(Files::Write(Path(list), text));
  }
  template <class T>
  static Ref<T> Restore(uint32_t hash) {
    TYSharing::Instance().onBeforeLoad();
    auto found = FromObject<T>(AssetReferences::GetReference(hash, ClassTable<T>::info));
    TYSharing::Instance().onAfterLoad();
    return found;
  }
};

TEST_F(SharedMedia, PicturesAreKnownInAppsThatLackThem) {
  auto sprite = Resources::LoadAll<Sprite>("pictures/toys").front();
  uint32_t hash = Save(*sprite, true);
  std::string picture = Text("SharedTextures/", hash, sprite->name, ".png");
  ASSERT_TRUE(std::filesystem::exists(Path(picture)));
  EXPECT_EQ(Restore<Sprite>(hash), sprite) << "its own comes first";

  Rename("SharedTextures/SpriteList.json", hash, 4000000042);
  auto twin = Restore<Sprite>(4000000042);
  ASSERT_TRUE(twin);
  EXPECT_EQ(twin->pixelsPerUnit, sprite->pixelsPerUnit);
  int width = sprite->texture->Width(), height = sprite->texture->Height();
  int right = static_cast<int>(twin->rect.x + twin->rect.width),
      top = static_cast<int>(twin->rect.y + twin->rect.height);
  EXPECT_EQ(twin->texture->Pixels(right - width, top - height, width, height), sprite->texture->Pixels());
  EXPECT_EQ(Save(*twin, true), 4000000042) << "it keeps its number";

  // A damaged one costs nothing but itself, and one that is gone is laid out again.
  Rename("SharedTextures/SpriteList.json", 4000000042, 4000000043);
  ASSERT_TRUE(Files::Write(Path(picture), "\x89PNG\r\n\x1a\n"));
  EXPECT_FALSE(Restore<Sprite>(4000000043));
  Rename("SharedTextures/SpriteList.json", 4000000043, hash);
  std::filesystem::remove(Path(picture));
  Save(*sprite, true);
  EXPECT_TRUE(std::filesystem::exists(Path(picture)));
}

// Reading its page would hold up the game: that is done meanwhile, and a later save lays it out.
TEST_F(SharedMedia, PicturesOfWhatStaysFollowLater) {
  auto sprite = Resources::LoadAll<Sprite>("pictures/toys").back();
  uint32_t hash = Save(*sprite);
  const std::string picture = Path(Text("SharedTextures/", hash, sprite->name, ".png"));
  EXPECT_FALSE(std::filesystem::exists(picture));
  for (int save = 0; save < 500 && !std::filesystem::exists(picture); ++save) {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    Save(*sprite);
  }
  EXPECT_EQ(Files::Read(picture), sprite->texture->EncodePng());
  Rename("SharedTextures/SpriteList.json", hash, 4000000045);
  EXPECT_TRUE(Restore<Sprite>(4000000045)) << "it is on the list";
}

TEST_F(SharedMedia, SoundsTravelWithWhoMakesThem) {
  auto clip = Resources::LoadAll<AudioClip>("sounds").front();
  uint32_t hash = Save(*clip);
  EXPECT_FALSE(std::filesystem::exists(Path("SharedSounds/SoundList.json"))) << "nobody travels";
  Save(*clip, true);
  EXPECT_EQ(Restore<AudioClip>(hash), clip);
  Rename("SharedSounds/SoundList.json", hash, 4000000042);
  auto twin = Restore<AudioClip>(4000000042);
  ASSERT_TRUE(twin);
  EXPECT_EQ(twin->SampleCount(), clip->SampleCount());
  EXPECT_EQ(twin->Frequency(), clip->Frequency());
  EXPECT_EQ(Save(*twin, true), 4000000042);
}

TEST(SoundFiles, HaveTheFormThatAllAppsKnow) {
  std::string file = SoundList::Save(2, 22050, {0.5f, -1, 1.5f, -2});
  EXPECT_EQ(Hex(file),
            WithoutSpaces("52494646 2C000000 57415645 666D7420 10000000 0100 0200 22560000 88580100 0400 1000 "
                          "64617461 08000000 FF3F 0180 FF7F 0180"));
}

// One line that leads into the depths costs neither the game nor the others.
TEST_F(SharedMedia, ListsMayBeDamaged) {
  auto sprite = Resources::LoadAll<Sprite>("pictures/toys").front();
  uint32_t hash = Save(*sprite, true);
  Rename("SharedTextures/SpriteList.json", hash, 4000000042);
  std::string list = Read("SharedTextures/SpriteList.json"), depth(300000, '[');
  list.insert(list.find('[') + 1,
              depth + std::string(depth.size(), ']') + R"(,{"hash":)" + depth + std::string(depth.size(), ']') + "},");
  ASSERT_TRUE(Files::Write(Path("SharedTextures/SpriteList.json"), list));
  EXPECT_TRUE(Restore<Sprite>(4000000042));
}

// Each is sound, and all together would fill the memory.
TEST_F(SharedMedia, PicturesHaveABoundTogether) {
  auto large = Texture::Create(2048, 2048, "large");
  ASSERT_TRUE(Files::Write(Path("SharedTextures/large.png"), large->EncodePng()));
  std::string list;
  for (uint32_t hash = 1; hash <= 12; ++hash)
    list += Text(hash > 1 ? "," : "", R"({"hash":)", hash, R"(,"texturePath":"large.png","pixelsPerUnit":100})");
  ASSERT_TRUE(Files::Write(Path("SharedTextures/SpriteList.json"), R"({"sprites":[)" + list + "]}"));
  int shown = 0;
  for (uint32_t hash = 1; hash <= 12; ++hash) shown += static_cast<bool>(Restore<Sprite>(hash));
  EXPECT_GT(shown, 0);
  EXPECT_LE(shown, 8) << "those of earlier tests count, too";
}

// Small files, each of which says only at its end that it can't be shown.
TEST_F(SharedMedia, TornPicturesHoldNobodyUp) {
  std::string picture = Texture::Create(2048, 2048, "large")->EncodePng(), list;
  picture.resize(picture.size() - 100);
  ASSERT_TRUE(Files::Write(Path("SharedTextures/torn.png"), picture));
  for (uint32_t hash = 1001; hash <= 1300; ++hash)
    list += Text(hash > 1001 ? "," : "", R"({"hash":)", hash, R"(,"texturePath":"torn.png","pixelsPerUnit":100})");
  ASSERT_TRUE(Files::Write(Path("SharedTextures/SpriteList.json"), R"({"sprites":[)" + list + "]}"));
  TYSharing::Instance().onBeforeLoad();
  std::clock_t begin = std::clock();
  for (uint32_t hash = 1001; hash <= 1300; ++hash) EXPECT_FALSE(SpritesList::GetSpriteFromHash(hash));
  EXPECT_LT(static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC, IsChecked() ? 10 : 1);
  TYSharing::Instance().onAfterLoad();
}

TEST_F(SharedMedia, SoundsHaveABoundTogether) {
  ASSERT_TRUE(Files::Write(Path("SharedSounds/long.wav"), SoundList::Save(1, 44100, std::vector<float>(8 << 20))));
  std::string list;
  for (uint32_t hash = 1; hash <= 6; ++hash)
    list += Text(hash > 1 ? "," : "", R"({"hash":)", hash, R"(,"soundPath":"long.wav"})");
  ASSERT_TRUE(Files::Write(Path("SharedSounds/SoundList.json"), R"({"sounds":[)" + list + "]}"));
  int heard = 0;
  for (uint32_t hash = 1; hash <= 6; ++hash) heard += static_cast<bool>(Restore<AudioClip>(hash));
  EXPECT_GE(heard, 3) << "those of earlier tests count, too";
  EXPECT_LE(heard, 4);
}

// Whatever the list says, only files of its folder are read.
TEST_F(SharedMedia, NamesLeadNowhereElse) {
  auto sprite = Resources::LoadAll<Sprite>("pictures/toys").front();
  uint32_t hash = Save(*sprite, true);
  std::string picture = Text("SharedTextures/", hash, sprite->name, ".png");
  ASSERT_TRUE(Files::Write(folder + "/outside.png", Read(picture)));
  ASSERT_TRUE(Files::Write(Path("SharedTextures/SpriteList.json"),
                           Text(R"({"sprites":[{"hash":4000000044,"texturePath":")", folder,
                                R"(/outside.png","pivotx":0.5,"pivoty":0.5,"pixelsPerUnit":100}]})")));
  EXPECT_FALSE(Restore<Sprite>(4000000044));
}

}
