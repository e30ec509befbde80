/*
 * Bakes an app that extends another and checks that its bundle opens only with the bytes of the
 * latest bake.
 */
#include "engine/content/bundle.h"
#include "engine/content/scenes.h"
#include "engine/drawing/sprite.h"
#include "engine/files.h"
#include "tests/fixtures/baked_content.h"

namespace Tillory::Test {

class BakedExtension : public BakedContent {
 protected:
  BakedExtension() {
    Write("prefabs/thing.prefab", "");
    Write("apps/pond/pond.app", "extends den as 2\nscene Main\n    - Frog\n        SpriteRenderer sprite=frog\n");
    WritePicture("../apps/pond/pictures/frog");
  }
};

TEST_F(BakedExtension, FitsOnlyTheAppThatWasBakedWithIt) {
  Place("thing");
  EXPECT_FALSE(Apps::Find("pond"));
  Scenes::Open(*Apps::Find("den"));
  EXPECT_EQ(Scenes::Count(), 1);
  const std::string file = Resources::Folder() + "/den/AssetBundles/2/data", data = *Files::Read(file);
  EXPECT_EQ(Files::Read(file + ".manifest"), Bundle::Manifest(data));
  // The SHA-256 of "abc" is a well-known test value, so the manifest is checked without relying on
  // baked data.
  EXPECT_EQ(Bundle::Manifest("abc"),
            "length 3\nsha256 ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad\n");
  EXPECT_FALSE(Resources::Load<Sprite>("frog"));
  // The right bytes are still refused under the wrong name.
  EXPECT_FALSE(Bundle::Open("2", "scene", data));
  auto bundle = Bundle::Open("2", "data", data);
  auto frog = Resources::Load<Sprite>("frog");
  EXPECT_TRUE(frog);
  // Letting go of the bundle takes its sprite along, so the reference turns false.
  bundle = nullptr;
  EXPECT_FALSE(frog);

  // Another picture changes the extension, so the bytes read before this bake don't fit any more.
  WritePicture("../apps/pond/pictures/toad");
  ASSERT_EQ(Bake(), "");
  EXPECT_FALSE(Bundle::Open("2", "data", data));
  // With a package of its own pond extends nothing, and the bake removes the old bundle.
  Write("apps/pond/pond.app", "package tillory.pond\nscene Main\n");
  ASSERT_EQ(Bake(), "");
  EXPECT_FALSE(Files::Read(file));
}

TEST_F(BakedExtension, FaultsAreNamed) {
  for (auto [app, fault] :
       {std::pair{"extends cave as 3\nscene Main\n", "no app is called cave"},
        {"extends den as 2\nscene Main\n", "pond has this id too"},
        {"extends den as ..\nscene Main\n", "has only letters"},
        {"extends den as 3\npackage a.b\nscene Main\n", "no package of its own"},
        {"package a.b\nscene Main\n    - A\n        SpriteRenderer sprite=/apps/pond/pictures/frog\n",
         "an extension's own"}}) {
    Write("apps/other/other.app", app);
    std::string faults = Bake();
    EXPECT_NE(faults.find(fault), faults.npos) << faults;
  }
}

}
