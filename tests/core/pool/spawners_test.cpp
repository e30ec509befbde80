#include "core/pool/click_spawner.h"
#include "core/pool/constant_spawner.h"
#include "core/pool/pool_manager.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// The box of the test room, which hands out a top and a yoyo, and others that are made here.
class SpawnerTest : public PlayedRoom {
 protected:
  static constexpr Vector2 onBox{530, 765};

  TYClickSpawner& box = Get<TYClickSpawner>("Box");

  static std::string Name(const Ref<TYDraggableObject>& toy) { return toy ? toy->object.name : ""; }
  static Vector2 Seen(const TYDraggableObject& toy) { return At(toy.WorldPositionX(), toy.WorldPositionY()); }

  // A spawner in the air with its pool, switched off. All toys carry the number of their place in the pool.
  template <class T>
  T& Make(int toys) {
    SceneObject& made = SceneObject::CreateInactive("Tree");
    made.transform.SetPosition({3, 8});
    SceneObject& pool = SceneObject::Create("Basket", &made.transform);
    for (int i = 1; i <= toys; ++i) {
      auto& toy = Copy(*Resources::Load<TYDraggableObject>("testroom/plaything"), &pool.transform);
      toy.object.name = Text("Apple", i);
      toy.template GetComponent<TYIdentifier>()->ID = 100 + i;
    }
    return made.AddComponent<T>();
  }
};

TEST_F(SpawnerTest, ABoxHandsOutItsToysUntilItIsEmpty) {
  box.TimeBetweenSpawnsStart = box.TimeBetweenSpawnsEnd = 0.5f;
  EXPECT_EQ(box.AvailItemsCount(), 2);
  Listen(box);
  Tap(onBox);
  EXPECT_EQ(Heard(), "OnDraggableSpawned ");
  auto top = box.SpawnedDraggable();
  ASSERT_EQ(Name(top), "Top");
  EXPECT_EQ(top->transform.Parent(), box.transform);
  EXPECT_TRUE(top->object.IsActive());

  Carry(*top, {3, 5});
  Wait(60);
  EXPECT_NEAR(top->WorldPositionX(), 3, 0.2f) << "the toy lies in front of the box";
  Tap(onBox);
  EXPECT_EQ(Heard(), "OnRanOutOfItems OnDraggableSpawned ");
  EXPECT_EQ(Name(box.SpawnedDraggable()), "Yoyo");
  Carry(*box.SpawnedDraggable(), {0, 5});
  Wait(60);
  Tap(onBox);
  EXPECT_EQ(Heard(), "OnFoundEmpty ");

  top->DestroyMe();
  EXPECT_EQ(Heard(), "OnHaveItemsAgain OnDraggableAdded ");
  EXPECT_FALSE(top->Active());
  EXPECT_EQ(top->transform.Parent(), box.poolTransform);
  Tap(onBox);
  EXPECT_EQ(Name(box.SpawnedDraggable()), "Top");
}

TEST_F(SpawnerTest, ItRestsAfterEachToy) {
  box.TimeBetweenSpawnsStart = box.TimeBetweenSpawnsEnd = 2;
  auto& clickable = *box.GetComponent<TYClickableObject>();
  auto press = [&] { return clickable.SimulatePointerDown({}), std::exchange(box.lastSpawned, 0) != 0; };
  EXPECT_TRUE(press());
  Wait(55);
  EXPECT_FALSE(press());
  Wait(10);
  EXPECT_TRUE(press());
  Wait(65);
  EXPECT_FALSE(press());
}

TEST_F(SpawnerTest, AToyGoesRightIntoTheFinger) {
  box.generateInPointer = true;
  struct Case {
    const char* what;
    bool isBackground;
    int frames;  // that the finger stays
    float x;     // where the toy is in the end
  };
  for (const Case& test : {Case{"a press that moves on", false, 3, 1}, {"a tap", true, 2, -3}}) {
    SCOPED_TRACE(test.what);
    box.GetComponent<TYClickableObject>()->actAsBackground = test.isBackground;
    Down(0, onBox);
    Wait(test.frames);
    if (test.x > 0) {
      auto toy = box.SpawnedDraggable();
      ASSERT_TRUE(toy && toy->IsMoving());
      for (float x = -3; x < test.x; x += 0.5f) Move(0, At(x + 0.5f, 6));
      Wait(3);
    }
    Up(0);
    Wait(90);
    auto toy = box.SpawnedDraggable();
    ASSERT_TRUE(toy);
    EXPECT_FALSE(toy->IsMoving());
    EXPECT_NEAR(toy->WorldPositionX(), test.x, 0.2f);
    EXPECT_NEAR(toy->WorldPositionY(), 1.5f, 0.1f) << "it falls to the floor";
  }
}

TEST_F(SpawnerTest, SomeHaveALimitWhichRefillsRaise) {
  for (auto [left, bonus, after] : {std::tuple{-1, 2, 1}, {3, -5, -1}, {0, 2, 2}, {-1, 3, 2}}) {
    box.itemsLeft = static_cast<int16_t>(left);
    box.Refill(bonus);
    EXPECT_EQ(box.itemsLeft, after) << left << " and " << bonus;
  }
  box.itemsLeft = 1;
  EXPECT_TRUE(box.GenerateNewItem());
  EXPECT_FALSE(box.GenerateNewItem());
  box.Refill(1);
  box.canSpawn = false;
  EXPECT_FALSE(box.GenerateNewItem());
  box.canSpawn = true;
  box.generateInPointer = true;
  EXPECT_TRUE(box.GenerateNewItemOffsetedAndDrop(0, 0));
  EXPECT_TRUE(box.generateInPointer);
  Wait(90);
  EXPECT_NEAR(box.SpawnedDraggable()->WorldPositionY(), 1.5f, 0.1f);
}

TEST_F(SpawnerTest, OneAtATime) {
  box.spawnAfterOldDestroyed = true;
  box.TimeBetweenSpawnsEnd = 0;
  auto& clickable = *box.GetComponent<TYClickableObject>();
  clickable.SimulatePointerDown({});
  auto toy = std::exchange(box.poolTransform, nullptr) ? box.SpawnedDraggable() : nullptr;
  box.poolTransform = box.transform.Find("Pool");
  Wait(2);
  clickable.SimulatePointerDown({});
  EXPECT_EQ(box.SpawnedDraggable(), toy);
  toy->DestroyMe();
  clickable.SimulatePointerDown({});
  EXPECT_TRUE(toy->Active());
}

// The next gift from another app, as its own load will tell.
TEST_F(SpawnerTest, WhatIsSentHomeGoesBackIntoItsPool) {
  box.GenerateNewItem();
  box.GenerateNewItem();
  auto& toy = *box.SpawnedDraggable();
  toy.transform.SetParent(nullptr);
  auto& item = toy.object.AddComponent<TYShareItem>();
  Listen(box);
  TYSharing::Instance().TellRestored(item);
  EXPECT_EQ(Heard(), "OnHaveItemsAgain OnDraggableAdded ");
  EXPECT_EQ(toy.transform.Parent(), box.poolTransform);
  EXPECT_FALSE(toy.Active());
  EXPECT_EQ(box.AvailItemsCount(), 1);
}

TEST_F(SpawnerTest, AToyThatWasLockedComesBackFree) {
  box.GenerateNewItem();
  auto& toy = *box.SpawnedDraggable();
  auto hold = toy.Physics()->DraggableCollider();
  SwitchOff(*hold);
  toy.DestroyMe();
  TYSharing::Instance().TellBeforeSave();
  TYSharing::Instance().onSaved();
  EXPECT_TRUE(hold->IsEnabled());
}

TEST_F(SpawnerTest, ABoxWithASocketTakesItsOwnToysBack) {
  SceneObject& made = Make<TYClickSpawner>(2).object;
  made.SetLayer(Layers::Find("L_INTERACTIVE"));
  auto& collider = made.AddComponent<BoxCollider>();
  collider.SetTrigger(true);
  collider.SetSize({1, 1});
  made.AddComponent<TYClickableObject>().actAsBackground = false;
  made.AddComponent<TYSocket>().socketTag.name = "Toys\\Peg";
  auto& tree = *made.GetComponent<TYClickSpawner>();
  tree.generateInPointer = true;
  tree.TimeBetweenSpawnsEnd = 0;
  for (Transform* toy : made.transform.Child(0).Children()) {
    toy->GetComponent<TYDraggableObject>()->socketTags = {{.socketTag = {"Toys\\Peg"}}};
  }
  made.SetActive(true);
  Wait(1);

  Carry(tree, {0, 8});
  auto toy = tree.SpawnedDraggable();
  Wait(60);
  ASSERT_TRUE(toy->Active());
  EXPECT_EQ(tree.AvailItemsCount(), 1);
  Carry(*toy, {3, 8});
  EXPECT_EQ(toy->transform.Parent(), tree.poolTransform);
  EXPECT_FALSE(toy->Active());
  EXPECT_EQ(tree.AvailItemsCount(), 2);
  EXPECT_EQ(made.GetComponent<TYSocket>()->Count(), 0);

  auto& ball = Get<TYDraggableObject>("Ball");
  Carry(ball, {3, 8});
  EXPECT_FALSE(ball.HaveASocketParent()) << "it has the tag, but is none of its toys";
}

TEST_F(SpawnerTest, AfterALoadTheyFindTheirPoolsAndPlacesAgain) {
  auto make = [](std::string_view name) -> SceneObject& {
    SceneObject& made = SceneObject::Create(name);
    made.AddComponent<TYIdentifier>().ID = made.InstanceId();
    return made;
  };
  SceneObject &pool = make("NewPool"), &place = make("NewPlace");
  auto& saver = box.object.AddComponent<TYClickSpawnerSaver>();
  saver.poolTarget.SetTarget(pool);
  saver.spawnTarget.SetTarget(place);
  auto& tree = Make<TYConstantSpawner>(1);
  tree.spawnTargets = {tree.transform, nullptr, nullptr};
  auto& treeSaver = tree.object.AddComponent<TYConstantSpawnerSaver>();
  treeSaver.poolTarget.SetTarget(pool);
  treeSaver.spawnTargets.resize(2);
  for (auto& target : treeSaver.spawnTargets) target.SetTarget(place);
  tree.object.SetActive(true);
  Wait(1);
  tree.poolTransform = nullptr;
  DestroyNow(&box.poolTransform->object);
  TYSharing::Instance().onAfterLoad();
  EXPECT_EQ(box.poolTransform, pool.transform);
  EXPECT_EQ(box.spawnTarget, box.transform) << "what is there stays";
  EXPECT_EQ(tree.poolTransform, pool.transform);
  EXPECT_EQ(tree.spawnTargets, (std::vector<Ref<Transform>>{tree.transform, place.transform, nullptr}));
}

TEST_F(SpawnerTest, SpawnersWithoutAPoolSaySo) {
  static std::string errors;
  errors.clear();
  ObserveLog([](LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) errors += text;
  });
  auto& empty = SceneObject::Create("Empty").AddComponent<TYClickSpawner>();
  Wait(2);
  EXPECT_FALSE(empty.GenerateNewItem());
  EXPECT_EQ(errors, "prefabsTransform could not be auttomaticaly assigned Empty/TYClickSpawner");
  ObserveLog(nullptr);
}

// ---- By themselves

class ConstantSpawnerTest : public SpawnerTest {
 protected:
  std::vector<Ref<Transform>> places;

  TYConstantSpawner& Plant(int toys, int branches) {
    auto& tree = Make<TYConstantSpawner>(toys);
    for (int i = 0; i < branches; ++i) {
      auto& branch = SceneObject::Create(Text("Branch", i));
      branch.transform.SetPosition({2 * static_cast<float>(i), 7});
      places.push_back(branch.transform);
    }
    tree.spawnTargets = places;
    return tree;
  }
  std::string Fruits() const {
    std::string all;
    for (auto& place : places) all += place->ChildCount() ? place->Child(0).object.name.substr(5) : "-";
    return all;
  }
};

TEST_F(ConstantSpawnerTest, FruitsGrowAgainWhenTheyAreBackInThePool) {
  auto& tree = Plant(4, 3);
  tree.TimeBetweenSpawnsStart = tree.TimeBetweenSpawnsEnd = 2;
  tree.object.SetActive(true);
  Wait(4);
  EXPECT_EQ(Fruits(), "123");
  auto fruit = places[1]->Child(0).GetComponent<TYDraggableObject>();
  EXPECT_LT(fruit->Scale().x, 1);
  float largest = 0;
  for (int i = 0; i < 80; ++i) Wait(1), largest = std::max(largest, fruit->Scale().x);
  EXPECT_NEAR(largest, 1.2f, 0.001f);
  EXPECT_EQ(fruit->Scale(), Vector2(1, 1));

  Carry(*fruit, {-2, 5});
  EXPECT_EQ(Fruits(), "1-3");
  Wait(65);
  EXPECT_EQ(Fruits(), "143");
  fruit->DestroyMe();
  EXPECT_FALSE(fruit->Active());
  DestroyNow(&places[0]->Child(0).object);
  Wait(70);
  EXPECT_EQ(Fruits(), "243");
}

TEST_F(ConstantSpawnerTest, AFruitThatIsPickedTooEarlyIsFullSizeInTheHand) {
  auto& tree = Plant(1, 1);
  tree.object.SetActive(true);
  Wait(10);
  auto fruit = places[0]->Child(0).GetComponent<TYDraggableObject>();
  ASSERT_LT(fruit->Scale().x, 0.9f);
  Down(0, Seen(*fruit));
  Wait(3);
  ASSERT_TRUE(fruit->IsMoving());
  EXPECT_EQ(fruit->Scale(), Vector2(1, 1));
  Up(0);
  Wait(30);
  EXPECT_EQ(fruit->Scale(), Vector2(1, 1));
}

TEST_F(ConstantSpawnerTest, ASaveShowsFruitsInFullSize) {
  auto& tree = Plant(1, 1);
  tree.object.SetActive(true);
  Wait(10);
  auto fruit = places[0]->Child(0).GetComponent<TYDraggableObject>();
  ASSERT_LT(fruit->Scale().x, 0.9f);
  TYSharing::Instance().TellBeforeSave();
  EXPECT_EQ(fruit->Scale(), Vector2(1, 1));
  // Growing anew it isn't held up by how it grew before.
  fruit->DestroyMe();
  Wait(100);
  EXPECT_EQ(fruit->transform.Parent(), places[0]);
  EXPECT_EQ(fruit->Scale(), Vector2(1, 1));
}

TEST_F(ConstantSpawnerTest, SomeBeginEmpty) {
  for (float pause : {-1.f, 10000.f}) {
    auto& tree = Plant(1, 1);
    tree.TimeBetweenSpawnsStart = tree.TimeBetweenSpawnsEnd = pause;
    tree.object.SetActive(true);
    Wait(60);
    EXPECT_EQ(Fruits(), "-");
    EXPECT_TRUE(tree.GenerateNewItem());
    EXPECT_EQ(Fruits(), "1");
    EXPECT_FALSE(tree.GenerateNewItem());
    DestroyNow(&tree.object);
    places.clear();
  }
}

TEST_F(ConstantSpawnerTest, SocketsAreFilledToTheirLimit) {
  auto& tree = Plant(4, 2);
  auto& socket = places[0]->object.AddComponent<TYSocket>();
  socket.socketTag.name = "Toys\\Peg";
  socket.maxAcceptedItems = 2;
  for (Transform* toy : tree.transform.Child(0).Children()) {
    toy->GetComponent<TYDraggableObject>()->socketTags = {{.socketTag = {"Toys\\Peg"}}};
  }
  tree.object.SetActive(true);
  Wait(5);
  EXPECT_EQ(socket.Count(), 2);
  EXPECT_EQ(places[1]->ChildCount(), 1);
}

// ---- At home

class BallBoxTest : public PlayedRoom {
 protected:
  BallBoxTest() : PlayedRoom(1600, 900, "home") {}
};

TEST_F(BallBoxTest, ABallThatFliesOutWhenTheGameIsLeftComesBack) {
  auto& box = Get<TYClickSpawner>("BallBox");
  ASSERT_TRUE(box.GenerateNewItemOffsetedAndDrop(0, 0));
  std::string name = box.SpawnedDraggable()->object.name;
  Vector2 start = {box.SpawnedDraggable()->startXPos, box.SpawnedDraggable()->startYPos};
  box.SpawnedDraggable()->SetWorldPosition({20, 8});  // left of the house
  Wait(3);
  App::Pause(true);
  Open("home");
  Wait(120);
  EXPECT_NEAR(Get<TYDraggableObject>(name).WorldPositionX(), start.x, 1);
  EXPECT_GT(Get<TYDraggableObject>(name).WorldPositionY(), 0);
}

TEST_F(BallBoxTest, EachTapBringsAToyAndTheOldestComesBackForTheLast) {
  auto& box = Get<TYClickSpawner>("BallBox");
  auto& camera = *TYCameraManager::Instance();
  auto& room = *TYGeneralGameManager::Instance()->ReturnReferencedRoom("Bedroom");
  camera.GoToRoom(room, TYCameraManager::PlaceInRoom(room, box.WorldPositionX()));
  Wait(1);
  Vector2 onBox = At(box.WorldPositionX() - camera.CameraTransform().Position().x, box.WorldPositionY() + 0.4f);
  std::vector<Ref<TYDraggableObject>> balls;
  for (int left : {3, 2, 1, 1, 1}) {
    Tap(onBox);
    EXPECT_EQ(box.AvailItemsCount(), left);
    if (auto ball = box.SpawnedDraggable(); balls.empty() || balls.back() != ball) balls.push_back(ball);
    Wait(1);
    // Out of the way, or else it is what the next tap finds.
    balls.back()->SetWorldPositionX(box.WorldPositionX() + 2 * static_cast<float>(balls.size()));
    Wait(30);
  }
  ASSERT_EQ(balls.size(), 5u);
  EXPECT_EQ(balls[4], balls[0]);
  EXPECT_FALSE(balls[1]->Active());
  for (auto& ball : {balls[2], balls[3], balls[4]}) EXPECT_TRUE(ball->object.IsActive() && !ball->IsMoving());
}

}
