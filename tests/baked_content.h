/*
 * Lets a test write a small app of its own into a temporary folder, bake it and play with the
 * result. Write and WritePicture fill the content folder; Place then bakes it, makes the fixture's
 * scene the current one and returns a copy of a prefab, and Wait runs frames of a thirtieth of a
 * second. What is logged gathers in one string that the constructor empties for the next test.
 */
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/content/resources.h"
#include "engine/frame.h"
#include "engine/objects/scene.h"
#include "tools/bake/content.h"

namespace Tillory::Test {

// Content that a test writes for itself, and a scene to play with it.
class BakedContent : public testing::Test {
 protected:
  BakedContent() {
    std::filesystem::remove_all(folder);
    Write("apps/den/den.app", "package tillory.den\nscene Main\n    - Den den\n");
    Write("apps/den/den.room", "");
    ObserveLog([](LogLevel, std::string_view text) { logged += std::string(text) + "\n"; });
    logged.clear();
  }
  ~BakedContent() override {
    while (!scene.Roots().empty()) DestroyNow(&scene.Roots()[0]->object);
    // This scene dies with the fixture, so the former one has to be current again before that.
    Scene::SetCurrent(before);
    ObserveLog(nullptr);
    std::filesystem::remove_all(folder);
  }

  void Write(const std::string& path, std::string_view text) {
    std::filesystem::path file = folder + "/content/" + path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
  }
  void WritePicture(const std::string& name) {
    Write("pictures/" + name + ".svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0h9v9H0z"/></svg>)");
  }
  // All errors as "bell.animator:3: text".
  std::string Bake() {
    std::string all;
    for (auto& error : BakeContent(folder + "/baked", {folder + "/content"})) {
      all += Text(std::filesystem::path(error.file).filename().string(), ":", error.line, ": ", error.text, "\n");
    }
    return all;
  }
  // A copy of a prefab, in play.
  SceneObject& Place(std::string_view prefab) {
    // An error in the baking fails the test here, so a test of faulty content calls Bake itself.
    EXPECT_EQ(Bake(), "");
    EXPECT_TRUE(Resources::Open(folder + "/baked"));
    Scene::SetCurrent(&scene);
    return Copy(*Resources::Load<SceneObject>(prefab));
  }
  void Wait(int frames) {
    while (frames-- > 0) RunFrame(1 / 30.0);
  }

  static inline std::string logged;

 private:
  // One for each test: pictures are read once from a folder.
  static inline int count = 0;
  std::string folder = testing::TempDir() + "tillory-baked" + std::to_string(getpid()) + "-" + std::to_string(++count);
  Scene* before = &Scene::Current();
  Scene scene{"Den"};
};

}
