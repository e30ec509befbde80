/*
 * Checks that references between objects find their targets by number, also after those targets
 * were built anew. A small app is written as text, baked and opened, and its room gives references
 * set in the content. The test then replaces the targets with copies and has the references
 * assigned again. The order matters: AssignAll can match only what exists by then, so the copies
 * and the odd cases are made before it.
 */
#include "core/pool/references.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "tests/props/reference_props.h"
#include "tools/bake/content.h"

namespace Tillory::Test {

TEST(References, LeadToWhatCarriesTheirNumberNow) {
  std::string folder = testing::TempDir() + "tillory-references";
  // Clears what an earlier run may have left, so that the bake sees just the files written here.
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder + "/content");
  auto write = [&](const char* name, const char* text) { std::ofstream(folder + "/content/" + name) << text; };
  write("garden.app", "package tillory.garden\nscene Main\n    - Garden garden\n");
  // The signpost refers to a lamp within the same prefab, which the copies at the end have to turn
  // into their own lamp.
  write("post.prefab", "Signpost place={target=Lamp}\n- Lamp\n    TYIdentifier\n");
  write("garden.room", R"(
- Ball
    TYIdentifier ID=5
- Porch
    TYIdentifier
    TYOffset offset=(1 2)
- Sign
    Signpost place={target=Ball} doors=[{target=Porch/TYOffset}]
- Bare
- Effect
    TYIdentifier
)");
  ASSERT_TRUE(BakeContent(folder + "/baked", {folder + "/content"}).empty());
  ASSERT_TRUE(Resources::Open(folder + "/baked"));
  // Kept to be put back at the end, since the current scene is shared with the tests that run
  // after this one.
  Scene* before = &Scene::Current();
  Scenes::Open(Apps::All().front());
  Scenes::Load(0);
  Scenes::ChangeIfAsked();

  auto at = [](const char* path) { return SceneObject::FindPath(path); };
  auto& sign = *at("Garden/Sign")->GetComponent<Signpost>();
  RComponent& door = sign.doors[0];
  EXPECT_EQ(sign.place.Target(), at("Garden/Ball"));
  EXPECT_EQ(sign.place.ID(), 5);
  EXPECT_EQ(door.GetTarget<TYOffset>()->offset, Vector3(1, 2));
  // Porch gives no ID of its own, so its reference carries the number the content has for it.
  EXPECT_EQ(door.ID(), at("Garden/Porch")->ContentId());
  // The door refers to the TYOffset of the porch. Another type gives nothing, although the porch
  // has a TYIdentifier too.
  EXPECT_FALSE(door.GetTarget<TYIdentifier>());
  EXPECT_FALSE(RComponent(at("Garden/Bare")->transform).IsAssigned())
      << "what has no identifier would be lost by the first load";

  // A load builds things anew, and what is saved of a reference is its numbers.
  for (auto* path : {"Garden/Ball", "Garden/Porch"}) {
    // The copy keeps the number but stands at the top of the scene, so it is found as Ball and no
    // longer as Garden/Ball. Its name is set to the old one for that lookup.
    Ref<SceneObject> old = at(path);
    Copy(*old).name = old->name;
    DestroyNow(old);
  }
  auto loaded = std::make_unique<RSceneObject>();
  loaded->ObjectID = 5;
  // Bare has no identifier to be found by, so assigning must leave this reference with the target
  // it has. Nothing carries the number 6, and that one stays empty.
  RSceneObject loose = at("Garden/Bare"), unknown;
  unknown.ObjectID = 6;
  RSceneObject unset;
  // Puts a real identifier with the number 0 into the scene, which the unset reference could
  // wrongly catch.
  at("Garden/Effect")->GetComponent<TYIdentifier>()->ID = 0;
  // Takes no list of references, yet it also reaches the one made on the heap above.
  RSceneObject::AssignAllSceneObjects();
  RComponent::AssignAllComponents();
  EXPECT_FALSE(unset.IsAssigned()) << "0 is nobody's number";
  EXPECT_EQ(sign.place.Target(), at("Ball"));
  EXPECT_EQ(loaded->Target(), at("Ball"));
  EXPECT_EQ(door.Target(), at("Porch")->GetComponent<TYOffset>());
  EXPECT_EQ(loose.Target(), at("Garden/Bare"));
  EXPECT_FALSE(unknown.IsAssigned());
  EXPECT_TRUE(sign.place == at("Ball")->GetComponent<TYIdentifier>());

  // Copies refer to their own parts, also when their template was there during a load.
  auto first = Copy(*Resources::Load<Signpost>("post")).Handle<Signpost>();
  RSceneObject::AssignAllSceneObjects();
  auto second = Copy(*Resources::Load<Signpost>("post")).Handle<Signpost>();
  // Each reference has to lead to the first child of its own copy, not to the lamp of the template
  // or of the other copy.
  for (auto& post : {first, second}) EXPECT_EQ(post->place.Target(), post->transform.Child(0).object);

  Scenes::Close();
  Scene::SetCurrent(before);
  std::filesystem::remove_all(folder);
}

TEST(References, IdentifiersKnowTheirKind) {
  Scene scene("Shop");
  // The new scene is a local of this test, so the old one must be current again before the test
  // ends.
  Scene* before = &Scene::Current();
  Scene::SetCurrent(&scene);
  auto& shelf = SceneObject::Create("Shelf");
  auto& toy = SceneObject::CreateInactive("Toy", &shelf.transform).AddComponent<TYIdentifier>();
  toy.ID = 8;
  // The toy was created inactive and is found nevertheless.
  EXPECT_EQ(TYIdentifier::FindFromID(8), toy.object);
  EXPECT_FALSE(TYIdentifier::FindFromID(9, shelf.transform));
  toy.AddFlag(IdentifierFlags::ShareItem);
  EXPECT_TRUE(toy.HaveFlag(IdentifierFlags::ShareItem));
  // None asks for no flag at all and so holds for anything. Several flags joined must all be
  // there: GiftItem isn't, which makes the next check false.
  EXPECT_TRUE(toy.HaveFlag(IdentifierFlags::None));
  EXPECT_FALSE(toy.HaveFlag(IdentifierFlags::ShareItem | IdentifierFlags::GiftItem));
  Scene::SetCurrent(before);
}

}
