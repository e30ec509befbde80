#include "core/utilities.h"

#include <gtest/gtest.h>

#include <map>

#include "core/pool/identifier.h"
#include "core/rooms/camera_bounds.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/layers.h"

namespace Tillory::Test {

namespace {

// A scene of its own.
struct UtilitiesTest : testing::Test {
  Scene* before = &Scene::Current();
  Scene scene{"Utilities"};

  UtilitiesTest() { Scene::SetCurrent(&scene); }
  ~UtilitiesTest() override { Scene::SetCurrent(before); }

  static SortingGroup& Group(int order, float z = 0, Transform* parent = nullptr) {
    auto& group = SceneObject::Create("Group", parent).AddComponent<SortingGroup>();
    group.sortingOrder = order;
    group.transform.SetPosition({0, 0, z});
    return group;
  }
  static SpriteRenderer& Picture(int order, float z = 0, Transform* parent = nullptr) {
    auto& renderer = SceneObject::Create("Picture", parent).AddComponent<SpriteRenderer>();
    renderer.sortingOrder = order;
    renderer.transform.SetPosition({0, 0, z});
    return renderer;
  }
  // Shows a triangle that reaches 1 to the left, 3 to the right and 2 up.
  static SpriteRenderer& Triangle(Vector2 position, Transform* parent = nullptr) {
    static auto sprite = [] {
      auto made = New<Sprite>();
      made->vertices = {{-1, 0}, {3, 0}, {0, 2}};
      made->UpdateBox();
      return made;
    }();
    auto& renderer = Picture(0, 0, parent);
    renderer.sprite = *sprite;
    renderer.transform.SetLocalPosition(position);
    return renderer;
  }
  static void ExpectBox(const Rectangle& box, float left, float bottom, float right, float top) {
    EXPECT_NEAR(box.XMin(), left, 1e-4f);
    EXPECT_NEAR(box.YMin(), bottom, 1e-4f);
    EXPECT_NEAR(box.XMax(), right, 1e-4f);
    EXPECT_NEAR(box.YMax(), top, 1e-4f);
  }
};

}

TEST_F(UtilitiesTest, FrontIsDecidedByHierarchyThenOrderThenDepth) {
  auto& low = Group(1);
  auto& high = Group(2);
  auto& inLow = Picture(9, 0, &low.transform);
  auto& inHigh = Picture(1, 0, &high.transform);
  auto& near = Picture(9, -1, &low.transform);
  auto& deep = Group(5, 0, &low.transform);
  auto& inDeep = Picture(0, 0, &deep.transform);
  auto& twin = Picture(9, 0, &low.transform);
  auto& alone = Picture(2);
  auto& aloneNear = Picture(2, -1);

  using Drawn = TYUtilities::Drawn;
  struct {
    const char* what;
    Drawn a, b;
    bool aInFront, bInFront;
  } cases[] = {
      {"itself", low, low, false, false},
      {"what lies below its parent is in front of it", inLow, low, true, false},
      {"the outer groups decide", inHigh, inLow, true, false},
      {"the nearer one of equal order", near, inLow, true, false},
      {"equal in all", twin, inLow, false, false},
      {"a group beside a picture of higher order", inLow, inDeep, true, false},
      {"without a group against one of lower order", alone, low, true, false},
      {"without a group, equal in order and depth: who has a group wins", inHigh, alone, true, false},
      {"without a group, equal in order and nearer", aloneNear, inHigh, true, false},
      {"neither has a group", aloneNear, alone, true, false},
  };
  for (auto& [what, a, b, aInFront, bInFront] : cases) {
    SCOPED_TRACE(what);
    EXPECT_EQ(TYUtilities::IsAInFront(a, b), aInFront);
    EXPECT_EQ(TYUtilities::IsAInFront(b, a), bInFront);
  }
}

TEST_F(UtilitiesTest, HigherThingsLieBehindLowerOnes) {
  auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
  camera.object.AddComponent<TYCameraBounds>();
  camera.size = 5;
  for (auto [y, order] : {std::pair{-0.5f, 31000}, {0.f, 30996}, {5.f, 15496}, {10.f, -3}, {NAN, 31000}}) {
    EXPECT_EQ(TYUtilities::GetOrderByY(y), order) << "at " << y;
  }
  EXPECT_LT(TYUtilities::GetOrderByY(INFINITY), -1000000);
}

TEST_F(UtilitiesTest, SpritesAreMeasuredAtScaleOneWhereTheyStand) {
  auto& room = SceneObject::Create("Room");
  room.transform.SetPosition({10, 20});
  room.transform.SetLocalScale({2, 2, 1});
  auto& toy = SceneObject::Create("Toy", &room.transform);
  toy.transform.SetLocalPosition({1, 1});  // 12, 22 in the world
  toy.transform.SetLocalScale({5, 5, 1});
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 0, 0, 0, 0);

  auto& body = Triangle({0, 0}, &toy.transform);
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 11, 22, 15, 24);
  body.flipX = true;
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 9, 22, 13, 24);
  toy.transform.SetAngle(90);
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 10, 19, 12, 23);
  toy.transform.SetAngle(0);
  body.flipX = false;

  auto& hat = Triangle({0, 2}, &body.transform);
  hat.transform.SetLocalScale({0.5f, 0.5f, 1});
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 11, 22, 15, 25);
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy, hat), 11.5f, 24, 13.5f, 25);
  hat.SetEnabled(false);
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy), 11, 22, 15, 24);
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy.transform), 11, 22, 15, 25);
  hat.object.SetLayer(Layers::Find("L_IGNOREBOUNDS"));
  ExpectBox(TYUtilities::CalculateBoundsFromRenderers(toy.transform), 11, 22, 15, 24);

  // The same as if it really were taken out of its room.
  room.transform.SetAngle(30);
  room.transform.SetLocalScale({-2, 1, 1});
  auto inRoom = TYUtilities::CalculateBoundsFromRenderers(toy);
  toy.transform.SetParent(nullptr);
  toy.transform.SetLocalScale({1, 1, 1});
  Bounds outside = body.Bounds();
  ExpectBox(inRoom, outside.Min().x, outside.Min().y, outside.Max().x, outside.Max().y);

  body.sprite = nullptr;
  EXPECT_EQ(TYUtilities::CalculateBoundsFromRenderers(toy).width, -INFINITY);
  EXPECT_TRUE(std::isnan(TYUtilities::CalculateBoundsFromRenderers(toy).x));
}

TEST_F(UtilitiesTest, TextsHaveTheNumbersThatSavesKnow) {
  EXPECT_EQ(TYUtilities::Hash(""), 23u);
  EXPECT_EQ(TYUtilities::Hash("abc"), 781547u);
  EXPECT_EQ(TYUtilities::Hash("é"), 23u * 31 + 0xE9);
  EXPECT_EQ(TYUtilities::Hash("\U0001F41F"), (23u * 31 + 0xD83D) * 31 + 0xDC1F) << "a fish is two units of 16 bits";
  EXPECT_EQ(TYUtilities::Hash2("Tillory.Core.TYIdentifier"), NameHash("Tillory.Core.TYIdentifier"));
}

TEST_F(UtilitiesTest, WaysUpTheHierarchy) {
  auto& room = SceneObject::Create("Room");
  auto& shelf = SceneObject::Create("Shelf", &room.transform);
  auto& ball = SceneObject::Create("Ball", &shelf.transform);
  room.AddComponent<TYIdentifier>();
  auto& number = shelf.AddComponent<TYIdentifier>();
  auto names = [&](const Ref<Transform>& stopWhen) {
    std::string all;
    TYUtilities::IterateParents(
        ball.transform, [&](Transform& parent) { all += parent.object.name + " "; }, stopWhen);
    return all;
  };
  EXPECT_EQ(names(nullptr), "Shelf Room ");
  EXPECT_EQ(names(shelf.transform), "Shelf ");
  EXPECT_EQ(names(ball.transform), "");

  auto climb = [&](std::string_view barrier) {
    return TYUtilities::IterateParents<TYIdentifier>(ball.transform,
                                                     [&](Transform& parent) { return parent.object.name != barrier; });
  };
  EXPECT_EQ(climb("Room"), number);
  EXPECT_FALSE(climb("Shelf"));

  EXPECT_EQ(TYUtilities::CountComponentsParents<TYIdentifier>(ball.transform), 2);
  EXPECT_EQ(TYUtilities::CountComponentsParents<TYIdentifier>(ball.transform, number), 1);
  EXPECT_EQ(TYUtilities::CountComponentsParents<TYIdentifier>(nullptr), 0);
  EXPECT_EQ(TYUtilities::FindParent(ball.transform, "Room"), room.transform);
  EXPECT_EQ(TYUtilities::FindParent(ball.transform, "Ball"), ball.transform);
  EXPECT_FALSE(TYUtilities::FindParent(ball.transform, "Garden"));

  ball.transform.SetPosition({0, 0, 4});
  SceneObject::Create("Far", &room.transform).transform.SetPosition({0, 0, -11});
  EXPECT_EQ(TYUtilities::GetDepth(room.transform), 4);

  Scene shelved("Templates", false);
  shelved.Adopt(SceneObject::Create("Prefab"));
  EXPECT_TRUE(TYUtilities::IsTemplate(shelved.Roots()[0]->object));
  EXPECT_FALSE(TYUtilities::IsTemplate(ball));
}

TEST_F(UtilitiesTest, SearchesFindWhatIsSwitchedOffToo) {
  auto& cellar = SceneObject::CreateInactive("Cellar");
  auto& first = SceneObject::Create("Jar", &cellar.transform).AddComponent<TYIdentifier>();
  auto& second = SceneObject::Create("Box").AddComponent<TYIdentifier>();
  second.ID = 7;
  EXPECT_EQ(TYUtilities::FindComponent<TYIdentifier>(), first);
  EXPECT_EQ(TYUtilities::FindComponent<TYIdentifier>([](auto& found) { return found.ID == 7; }), second);
  EXPECT_EQ(Custom::Finder::FindByName<TYIdentifier>("Box"), second);
  EXPECT_EQ(TYUtilities::FindAllComponentsOfType<TYIdentifier>().size(), 2u);
  EXPECT_EQ(TYUtilities::GetAllSceneObjects().size(), 3u);
  TYUtilities::ComponentSetActive<TYIdentifier>(Ref(second), false);
  EXPECT_FALSE(second.IsEnabled());
}

TEST_F(UtilitiesTest, RunsOfEqualEntriesAreFoundAndRemoved) {
  struct Entry {
    int number;
    char mark;
    bool operator==(const Entry&) const = default;
  };
  auto comparer = [](const Entry& a, const Entry& b) { return a.number < b.number; };
  const std::vector<Entry> list{{1, 'a'}, {2, 'b'}, {2, 'c'}, {2, 'd'}, {3, 'e'}};
  auto marks = [](const std::vector<Entry>& entries) {
    std::string text;
    for (auto& entry : entries) text += entry.mark;
    return text;
  };
  EXPECT_EQ(marks(TYUtilities::BinarySearchRange(list, {2}, comparer)), "bcd");
  EXPECT_EQ(marks(TYUtilities::BinarySearchRange(list, {4}, comparer)), "");

  for (auto [number, kept, breakAtFirst, left] : {std::tuple{2, 'c', false, "ace"},
                                                  {2, 'b', true, "abde"},
                                                  {2, '-', true, "acde"},
                                                  {3, 'e', true, "abcde"},
                                                  {4, '-', false, "abcde"}}) {
    auto copy = list;
    auto shouldRemove = [kept = kept](const Entry& entry) { return entry.mark != kept; };
    TYUtilities::BinarySearchRemove(copy, {number}, comparer, shouldRemove, breakAtFirst);
    EXPECT_EQ(marks(copy), left);
  }
}

TEST_F(UtilitiesTest, ShufflingKeepsAllAndRepeatsForItsSeed) {
  std::map<std::string, int> seen;
  for (int seed = 0; seed < 6000; ++seed) {
    std::string cards = "abc", again = "abc";
    TYUtilities::Shuffle(cards, seed);
    TYUtilities::Shuffle(again, seed);
    EXPECT_EQ(cards, again);
    ++seen[cards];
  }
  EXPECT_EQ(seen.size(), 6u);
  for (auto& [order, count] : seen) EXPECT_NEAR(count, 1000, 150) << order;
}

}
