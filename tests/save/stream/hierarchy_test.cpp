#include "save/stream/hierarchy.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <random>
#include <set>
#include <unordered_map>

#include "core/pool/identifier.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene.h"
#include "save/stream/saved_references.h"
#include "tests/fixtures/damage.h"
#include "tests/fixtures/hex.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/content_props.h"
#include "tests/props/saved_props.h"

namespace Tillory::Test {

using namespace FastSerializer;

class SavedTrees : public testing::Test {
 public:
  SavedTrees() { Scene::SetCurrent(&scene); }
  ~SavedTrees() override {
    ComponentDictionary::Clear();
    Scene::SetCurrent(before);
  }
  static std::string Save(const SceneObject& root, bool travels = false) {
    SerializationWriter writer;
    SceneObjectWrapperSerializer::Serialize(writer, root, travels);
    return writer.Take();
  }

 private:
  Scene* before = &Scene::Current();
  Scene scene{"Test"};
};

TEST_F(SavedTrees, HaveTheFormThatAllAppsKnow) {
  SceneObject& object = SceneObject::Create("A");
  object.tag = "Untagged";
  std::string saved = Save(object);
  EXPECT_EQ(saved.size(), 4u + 85 + 4);
  EXPECT_EQ(Hex(saved.substr(0, 33)), WithoutSpaces("01000080 01 00000000 00000000 00 01 41 08 556E746167676564 "
                                                    "00000000 01000000"));
  object.AddComponent<TYIdentifier>().ID = 57;
  saved = Save(object);
  EXPECT_EQ(Hex(saved.substr(saved.size() - 16)), WithoutSpaces("01000080 39000000 02000080 02000080"));
}

TEST_F(SavedTrees, ComeBackWithAllThatTheyWere) {
  SceneObject& room = SceneObject::Create("Room");
  SceneObject& shelf = SceneObject::Create("Shelf", &room.transform);
  SceneObject& ball = SceneObject::Create("Ball", &shelf.transform);
  SceneObject& drawer = SceneObject::Create("Drawer", &room.transform);
  SceneObject& effect = SceneObject::Create("Effect", &room.transform);
  SceneObject& helper = SceneObject::Create("Helper", &room.transform);
  SceneObject& outside = SceneObject::Create("Outside");
  effect.SetDoNotSave(0x34);
  helper.SetDoNotSave(0x10);
  drawer.SetActive(false);
  drawer.SetLayer(9);
  drawer.tag = "wood";
  ball.transform.SetLocalPosition({1, 2, 3});
  auto& upper = shelf.AddComponent<Cupboard>();
  auto& lower = drawer.AddComponent<Cupboard>();
  upper.next = lower;
  lower.next = upper;
  upper.others = {lower, outside.AddComponent<Cupboard>()};
  lower.thing = ball;
  lower.spot = room.transform;
  shelf.AddComponent<Cupboard>().SetDoNotSave(0x02);

  std::string saved = Save(room), travelling = Save(room, true);
  SceneObjectWrapperSerializer record(saved);
  EXPECT_EQ(record.ObjectCount(), 5u);
  EXPECT_EQ(SceneObjectWrapperSerializer(travelling).ObjectCount(), 4u) << "the helper stays";
  SceneObject& given = SceneObject::Create("SaveHierarchy");
  record.PasteData(&given);

  EXPECT_EQ(given.name, "SaveHierarchy");
  EXPECT_TRUE(given.IsActive());
  ASSERT_EQ(given.transform.ChildCount(), 3);
  SceneObject& newShelf = given.transform.Child(0).object;
  SceneObject& newDrawer = given.transform.Child(1).object;
  EXPECT_EQ(newShelf.Components().size(), 2u) << "what is hidden isn't saved";
  auto newUpper = newShelf.GetComponent<Cupboard>(), newLower = newDrawer.GetComponent<Cupboard>();
  EXPECT_EQ(newUpper->next, newLower);
  EXPECT_EQ(newLower->next, newUpper);
  EXPECT_EQ(newUpper->others, (std::vector<Ref<Cupboard>>{newLower, nullptr}));
  EXPECT_EQ(newLower->thing, newShelf.transform.Child(0).object);
  EXPECT_EQ(newLower->spot, given.transform);
  EXPECT_EQ(newLower->thing->transform.LocalPosition(), (Vector3{1, 2, 3}));
  EXPECT_FALSE(newDrawer.IsActiveSelf());
  EXPECT_EQ(newDrawer.Layer(), 9);
  EXPECT_EQ(newDrawer.tag, "wood");
  EXPECT_EQ(given.transform.Child(2).object.DoNotSave(), 0x10);

  room.SetActive(false);
  saved = Save(room);
  SceneObject& made = SceneObjectWrapperSerializer(saved).PasteData();
  EXPECT_EQ(made.name, "Room");
  EXPECT_FALSE(made.IsActiveSelf());
}

TEST_F(SavedTrees, ReferToEachOtherAndFirstOfAllToThemselves) {
  SceneObject& lever = SceneObject::Create("Lever");
  SceneObject& bell = SceneObject::Create("Bell");
  lever.AddComponent<Cupboard>().thing = bell;
  bell.AddComponent<Cupboard>().thing = lever;
  std::string savedLever = Save(lever), savedBell = Save(bell);
  SceneObjectWrapperSerializer one(savedLever), other(savedBell);
  SceneObject& newLever = SceneObject::Create("New lever");
  SceneObject& newBell = SceneObject::Create("New bell");
  auto builtLever = one.Build(newLever), builtBell = other.Build(newBell);
  one.Fill(builtLever), other.Fill(builtBell);
  EXPECT_EQ(newLever.GetComponent<Cupboard>()->thing, newBell);
  EXPECT_EQ(newBell.GetComponent<Cupboard>()->thing, newLever);

  // Two that have used the same numbers.
  lever.GetComponent<Cupboard>()->thing = lever;
  savedLever = Save(lever);
  SceneObjectWrapperSerializer again(savedLever);
  builtLever = again.Build(newLever), builtBell = again.Build(newBell);
  again.Fill(builtLever), again.Fill(builtBell);
  EXPECT_EQ(newLever.GetComponents<Cupboard>().back()->thing, newLever);
  EXPECT_EQ(newBell.GetComponents<Cupboard>().back()->thing, newBell);
}

// One component that a newer app wrote must not cost the room.
TEST_F(SavedTrees, LeaveOutWhatNobodyKnows) {
  SceneObject& object = SceneObject::Create("Thing");
  object.AddComponent<Cupboard>().count = 4;
  object.AddComponent<TYIdentifier>().ID = 57;
  std::string saved = Save(object);
  int32_t type = ClassTable<Cupboard>::info.TypeId();
  size_t place = saved.find(std::string_view(reinterpret_cast<char*>(&type), sizeof type));
  ASSERT_NE(place, std::string::npos);
  saved[place] ^= 0x55;
  SceneObject& restored = SceneObjectWrapperSerializer(saved).PasteData();
  EXPECT_FALSE(restored.GetComponent<Cupboard>());
  EXPECT_EQ(restored.GetComponent<TYIdentifier>()->ID, 57);
}

TEST_F(SavedTrees, LeaveOutWhatFails) {
  SceneObject& object = SceneObject::Create("Thing");
  object.AddComponent<BrokenLamp>();
  object.AddComponent<TYIdentifier>().ID = 57;
  std::string saved = Save(object);
  SceneObject& restored = SceneObjectWrapperSerializer(saved).PasteData();
  EXPECT_FALSE(restored.GetComponent<BrokenLamp>());
  EXPECT_EQ(restored.GetComponent<TYIdentifier>()->ID, 57);
}

TEST_F(SavedTrees, RefuseDamage) {
  SceneObject& room = SceneObject::Create("Room");
  for (const char* name : {"Shelf", "Table"}) {
    SceneObject& piece = SceneObject::Create(name, &room.transform);
    piece.AddComponent<Cupboard>().slots.resize(2);
    SceneObject::Create("Ball", &piece.transform).AddComponent<TYIdentifier>();
  }
  const std::string saved = Save(room);
  std::mt19937 random(5);
  int refused = 0;
  for (int i = 0; i < 10000; ++i) {
    const std::string damaged = Damage(saved, random);
    try {
      DestroyNow(&SceneObjectWrapperSerializer(damaged).PasteData());
    } catch (const DamagedSave&) {
      ++refused;
    }
    ComponentDictionary::Clear();
  }
  EXPECT_GT(refused, 3000);

  // So many objects within each other that there would be no room for them on the stack.
  SerializationWriter deep;
  deep.StartObject();
  for (int i = 0; i < 100000; ++i) {
    deep.Write(true);
    deep.Write(0), deep.Write(0), deep.Write(false);
    deep.Write(std::string_view()), deep.Write(std::string_view());
    deep.Write(1), deep.Write(0);
  }
  EXPECT_THROW(SceneObjectWrapperSerializer{deep.Bytes()}, DamagedSave);
}

class SavedRooms : public PlayedRoom, public testing::WithParamInterface<const char*> {
 protected:
  SavedRooms() : PlayedRoom(1600, 900, GetParam()) {}

  // In every room, whatever can be carried is taken and dropped anywhere, and much else is touched.
  void Play() {
    std::mt19937 random(21);
    auto anywhere = [&] { return Vector2(static_cast<float>(random() % 1600), static_cast<float>(random() % 900)); };
    for (auto& room : std::vector(TYRoom::rooms)) {
      TYCameraManager::Instance()->GoToRoom(room->RoomTag, 0.5f);
      Wait(5);
      for (int i = 0; i < 25; ++i) {
        Vector2 place = anywhere();
        auto toys = Scene::Current().FindAll<TYDraggableObject>();
        if (random() % 4 && !toys.empty()) {
          auto& toy = toys[random() % toys.size()]->transform;
          place = Camera::Main()->WorldToScreen(toy.Position() + Vector3(0, 0.2f, 0));
        }
        Down(0, place);
        Wait(random() % 12);
        for (int moves = random() % 8; moves > 0; --moves) Move(0, anywhere());
        Up(0);
        Wait(random() % 15);
      }
    }
  }
  // What is saved of each room, or would be if it were.
  static std::vector<Ref<SceneObject>> Things() {
    std::vector<Ref<SceneObject>> all;
    for (auto& room : TYRoom::rooms) {
      all.push_back(room->SaveHierarchy);
      if (room->SaveHierarchy) continue;
      std::vector<Transform*> things(room->transform.Children().begin(), room->transform.Children().end());
      all.back() = SceneObject::Create("Things", &room->transform);
      for (Transform* thing : things) thing->SetParent(all.back()->transform);
    }
    return all;
  }
};

TEST_P(SavedRooms, AreSavedAgainAsTheyWere) {
  Play();
  for (auto& things : Things()) {
    SCOPED_TRACE(things->Path());
    SceneObject& original = *things;
    original.SetActive(false);  // so that nothing begins to move
    for (auto& picture : original.GetComponentsBelow<SpriteRenderer>(true)) {
      if (picture->sprite && Resources::NumberOf(*picture->sprite) == 0) picture->sprite = nullptr;  // made by the game
    }
    std::string saved = SavedTrees::Save(original);
    SceneObject& twin = SceneObject::CreateInactive(original.name, original.transform.ParentPointer());
    SceneObjectWrapperSerializer(saved).PasteData(&twin);
    std::string again = SavedTrees::Save(twin);

    std::unordered_map<int32_t, int32_t> twins;  // 0 for what isn't saved
    for (auto& component : Scene::Current().FindAll<Component>(true)) {
      Component* restored = ComponentDictionary::GetComponentReference(component->InstanceId());
      twins[component->InstanceId()] = restored ? restored->InstanceId() : 0;
    }
    ComponentDictionary::Clear();
    ASSERT_EQ(saved.size(), again.size());
    for (size_t place = 0; place + 4 <= saved.size(); ++place) {
      int32_t id, twinId;
      std::memcpy(&id, &saved[place], sizeof id);
      std::memcpy(&twinId, &again[place], sizeof twinId);
      auto known = twins.find(id);
      if (known != twins.end() && known->second == twinId) std::memcpy(&saved[place], &twinId, sizeof id);
    }
    size_t place = std::mismatch(saved.begin(), saved.end(), again.begin()).first - saved.begin();
    EXPECT_EQ(place, saved.size()) << Hex(saved.substr(place, 32)) << " " << Hex(again.substr(place, 32));
  }
}

// Real props, with all that belongs to them, from files that are wrong somewhere: they come in play or are refused.
TEST_P(SavedRooms, CanBePlayedWhenTheyAreDamaged) {
  std::vector<std::string> saved;
  for (auto& things : Things()) {
    for (Transform* child : things->transform.Children()) saved.push_back(SavedTrees::Save(child->object));
  }
  auto files = [] {
    std::set<std::string> all;
    for (auto& entry : std::filesystem::recursive_directory_iterator(TYGameManager::SharedFolder()))
      all.insert(Text(entry.path().string(), " ", entry.is_regular_file() ? entry.file_size() : 0));
    return all;
  };
  auto before = files();
  std::mt19937 random(11);
  int refused = 0;
  constexpr int count = 3400;
  for (int i = 0; i < count; ++i) {
    const std::string damaged = Damage(saved[random() % saved.size()], random);
    try {
      SceneObject& root = SceneObjectWrapperSerializer(damaged).PasteData();
      Wait(1);
      DestroyNow(&root);
    } catch (const DamagedSave&) {
      ++refused;
    }
    ComponentDictionary::Clear();
  }
  EXPECT_GT(refused, count / 10);
  EXPECT_LT(refused, count) << "what is harmless is taken";
  EXPECT_EQ(files(), before);
}

INSTANTIATE_TEST_SUITE_P(Apps, SavedRooms, testing::Values("home", "gallery", "testroom"));

}
