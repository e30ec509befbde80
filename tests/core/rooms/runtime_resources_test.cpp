/*
 * Bakes two small pictures into a temporary folder and lets objects that show one of them unload
 * and load it again. The fixture opens the baked folder, hands its manager to a game manager and
 * puts an observer on the log, so both tests can compare a renderer's sprite with the manager's
 * transparent one and count warnings.
 */
#include "core/rooms/runtime_resources.h"

#include <filesystem>
#include <fstream>

#include "core/rooms/runtime_sprites.h"
#include "core/start/game_manager.h"
#include "engine/content/resources.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/services/device.h"
#include "tests/fixtures/time_fixture.h"
#include "tools/bake/content.h"

namespace Tillory::Test {

class RuntimeResourcesTest : public TimeTest {
 protected:
  RuntimeResourcesTest() {
    std::filesystem::create_directories(folder + "/content");
    std::ofstream(folder + "/content/den.app") << "package tillory.den\nscene Main\n    - Den\n";
    for (const char* name : {"4711", "clear"})
      std::ofstream(folder + "/content/" + name + ".svg") << "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 "
                                                             "20 20\"><circle cx=\"9\" cy=\"9\" r=\"8\"/></svg>";
    EXPECT_TRUE(BakeContent(folder + "/baked", {folder + "/content"}).empty());
    EXPECT_TRUE(Resources::Open(folder + "/baked"));
    picture = Resources::Load<Sprite>("4711");
    manager->entrys = {{.fileName = "4711"}};
    manager->transparentSprite = Resources::Load<Sprite>("clear");
    Device::Set("memory", "1000");
    SceneObject::Create("Game").AddComponent<TYGameManager>().managers = {*manager};
    // The observer is set after the baking, so warnings from that don't count. The count is static
    // and outlives a test, which is why it starts again at 0.
    before = ObserveLog([](LogLevel level, std::string_view) { warnings += level == LogLevel::Warning; });
    warnings = 0;
  }
  ~RuntimeResourcesTest() override {
    ObserveLog(before);
    Device::Set("memory", "");
    std::filesystem::remove_all(folder);
  }
  ResourcesRuntimeSprite& Show(uint32_t id) {
    auto& object = SceneObject::Create("Picture");
    object.AddComponent<SpriteRenderer>().sprite = picture;
    auto& shown = object.AddComponent<ResourcesRuntimeSprite>();
    shown.objectID = id;
    return shown;
  }
  static Ref<Sprite> Shown(const Component& by) { return by.GetComponent<SpriteRenderer>()->sprite; }

  std::string folder = testing::TempDir() + "tillory-resources";
  std::unique_ptr<Custom::TYRuntimeResources> manager = New<Custom::TYRuntimeResources>();
  Ref<Sprite> picture;
  LogObserver before;
  static inline int warnings;
};

TEST_F(RuntimeResourcesTest, PicturesComeAndGoForEachWhoShowsThem) {
  auto &here = Show(4711), &there = Show(4711);
  here.Load();
  EXPECT_EQ(warnings, 0);
  // Unloading twice in a row must do no harm: each round shows the transparent sprite, leaves the
  // other object's picture alone and gets the picture back. The two rounds end with two warnings
  // in all.
  for (int round = 0; round < 2; ++round) {
    here.Unload();
    here.Unload();
    EXPECT_EQ(Shown(here), manager->transparentSprite);
    EXPECT_TRUE(Shown(there));
    here.Load();
    EXPECT_EQ(Shown(here), picture);
  }
  EXPECT_EQ(warnings, 2);
}

TEST_F(RuntimeResourcesTest, AMissingPictureTakesNothingAlong) {
  // The manager's one entry is 4711, so there is nothing for 12. In the loop Load warns each time,
  // Unload adds no warning, and the transparent sprite outlasts both.
  auto& odd = Show(12);
  odd.Unload();
  for (int round = 0; round < 2; ++round) {
    warnings = 0;
    odd.Load();
    EXPECT_EQ(warnings, 1);
    odd.Unload();
    EXPECT_EQ(warnings, 1);
    EXPECT_TRUE(manager->transparentSprite);
    EXPECT_EQ(Shown(odd), manager->transparentSprite);
  }
}

}
