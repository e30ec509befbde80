#include "core/drawer/bottom_menu.h"
#include "core/pool/identifier.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sorting_group.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// Where toys come to rest in the test room: its floor at height 1, its shelf at 4, the rug that lies before the wall.
class FallingTest : public PlayedRoom {
 protected:
  TYDraggableObject& ball = Get<TYDraggableObject>("Ball");
  TYDraggableObject& duck = Get<TYDraggableObject>("Duck");
  TYDraggableObject& kite = Get<TYDraggableObject>("Kite");
  TYDraggableObject& tower = Get<TYDraggableObject>("Tower");
  TYPlacementCollider& shelf = Get<TYPlacementCollider>("Shelf");
  TYPlacementCollider& rug = Get<TYPlacementCollider>("Rug");

  static std::string StandOf(const TYDraggableObject& toy) {
    return toy.transform.Parent() ? toy.transform.Parent()->object.name : "";
  }
  static float FootOf(const TYDraggableObject& toy) { return toy.Physics()->Bottom(); }
  static int Count(std::string_view text, std::string_view word) {
    int count = 0;
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += word.size()) ++count;
    return count;
  }
  static TYPlacementCollider& MakeShelf(std::string_view name, Vector2 place, Vector2 size) {
    SceneObject& object = SceneObject::CreateInactive(name);
    object.SetLayer(Layers::Find("L_SHELF"));
    object.transform.SetPosition(place);
    object.AddComponent<BoxCollider>().SetSize(size);
    auto& placement = object.AddComponent<TYPlacementCollider>();
    object.SetActive(true);
    return placement;
  }
};

TEST_F(FallingTest, ToysComeToRestWhereTheyAreLetGo) {
  struct Case {
    const char* what;
    Vector2 to;
    const char* stand;
    float foot;
    bool isPlaced;  // and doesn't fall
  };
  for (const Case& test : {Case{"above the floor", {1, 3}, "Floor", 1, false},
                           {"above the shelf", {3.5f, 6}, "Shelf", 4, false},
                           {"in the shelf", {3.5f, 4.2f}, "Shelf", 3.9f, true},
                           {"on the rug", {-6, 3}, "Rug", 2.5f, true},
                           {"hardly in the shelf", {3.5f, 4.45f}, "Shelf", 3.95f, true},
                           {"above the rug", {-6, 5}, "Floor", 1, false},
                           {"below the floor", {1, 1}, "Floor", 1, false}}) {
    SCOPED_TRACE(test.what);
    Listen(ball);
    Carry(ball, test.to);
    Wait(60);
    EXPECT_EQ(StandOf(ball), test.stand);
    EXPECT_NEAR(FootOf(ball), test.foot, 0.03f);
    EXPECT_FALSE(ball.IsFalling());
    std::string heard = Heard();
    EXPECT_EQ(Count(heard, "OnGroundPlaced"), test.isPlaced);
    EXPECT_EQ(Count(heard, "OnGroundDroped"), !test.isPlaced);
  }
}

// The tower stands on the floor, in front of the shelf.
TEST_F(FallingTest, OverAnotherToyItFallsPastShelvesBehindThatOne) {
  struct Case {
    const char* what;
    float x;
    int orderOfShelf;
    const char* stand;
  };
  for (const Case& test : {Case{"over the tower", 5, 18000, "Floor"},
                           {"beside the tower, the shelf is no longer passed", 3.5f, 18000, "Shelf"},
                           {"over the tower, but the shelf is in front", 5, 30000, "Shelf"}}) {
    SCOPED_TRACE(test.what);
    ball.ResetToInitialPosition(false);
    Wait(10);
    shelf.SetOrder(test.orderOfShelf);
    Carry(ball, {test.x, 5.5f});
    Wait(60);
    EXPECT_EQ(StandOf(ball), test.stand);
  }
  ball.ResetToInitialPosition(false);
  Wait(10);
  shelf.SetOrder(18000);
  Carry(ball, {5, 5.5f});
  ball.startXPos = 3.5f;
  ball.startYPos = 5;
  ball.ResetToInitialPosition(false);
  Wait(60);
  EXPECT_EQ(StandOf(ball), "Shelf") << "It began there, and is held there again";

  Carry(ball, {5, 5.5f});
  DestroyNow(&shelf.object);  // while it is passed
  Wait(60);
  EXPECT_EQ(StandOf(ball), "Floor");
}

TEST_F(FallingTest, NothingFallsForEver) {
  auto& peg = Get<TYSocket>("Peg");
  ball.SetWorldPosition({30, 5});
  duck.SetWorldPosition({32, 5});
  duck.startSocket = peg.GetComponent<TYIdentifier>()->ID;
  ball.BeginDrop();
  duck.BeginDrop();
  Wait(90);
  EXPECT_NEAR(ball.WorldPositionX(), 0, 0.001f);
  EXPECT_EQ(StandOf(ball), "Floor");
  EXPECT_TRUE(duck.HaveASocketParent());
  EXPECT_FALSE(duck.IsFalling());
  EXPECT_EQ(StandOf(duck), "Peg");

  kite.SetWorldPosition({19.3f, 1.6f});
  kite.BeginDrop();
  Wait(20);
  ASSERT_FALSE(kite.IsFalling());
  kite.Physics()->SetVelocity({8, 0});
  Wait(20);
  EXPECT_LT(FootOf(kite), 0) << "It slid off the floor";
  Wait(90);
  EXPECT_NEAR(kite.WorldPositionX(), 2, 0.001f);

  ball.BeginDrop();
  Wait(5);
  EXPECT_FALSE(ball.IsFalling()) << "It has long lain there";
}

TEST_F(FallingTest, ItBelongsToWhatItFinallyLiesOn) {
  ball.SetWorldPosition({6.3f, 4.6f});
  ball.BeginDrop();
  Wait(20);
  ASSERT_EQ(StandOf(ball), "Shelf");
  ball.Physics()->SetVelocity({8, 0});
  Wait(60);
  EXPECT_EQ(StandOf(ball), "Floor") << "It slid off the shelf";

  // Falling past a toy that stands high up, it brushes something else there.
  auto& breeze = SceneObject::Create("Breeze").AddComponent<BoxCollider>();
  breeze.SetTrigger(true);
  breeze.transform.SetPosition({-6, 5, 0});
  duck.Physics()->SetKinematic(true);
  duck.SetWorldPosition({-6, 6});
  Carry(ball, {-6, 6.8f});
  Wait(60);
  EXPECT_EQ(StandOf(ball), "Floor");
  EXPECT_NEAR(FootOf(ball), 1, 0.03f);
}

TEST_F(FallingTest, ALawnWithoutAFloorKeepsWhatFalls) {
  Copy(rug).transform.SetPosition({30, 2.5f, 0});
  ball.startXPos = 30;
  ball.startYPos = 2.6f;
  ball.ResetToInitialPosition(true);
  Wait(90);
  EXPECT_EQ(StandOf(ball), "Rug(Clone)");
  EXPECT_NEAR(ball.WorldPositionY(), 2.6f, 0.1f);
}

// The drawer takes those with their feet below the rooms, the floor all others.
TEST_F(FallingTest, AboveTheOpenDrawerNobodyIsLost) {
  ball.object.AddComponent<TYECharacterController>();
  ball.tapDelay = 0;
  BottomMenu::Instance()->ShowMenu();
  Wait(30);
  auto drop = [&](float height) {
    ball.PointerDown(ball.WorldPosition());
    ball.SetWorldPosition({3, height});
    ball.PointerUp({3, height});
    Wait(60);
  };
  drop(0.7f);
  EXPECT_NEAR(ball.WorldPositionX(), 3, 0.001f);
  EXPECT_NEAR(FootOf(ball), 1, 0.03f);
  drop(-1);
  EXPECT_TRUE(BottomMenu::ContainsObjectSlowCheck(ball.object));
}

TEST_F(FallingTest, WhatWasLetGoOutsideTheRoomComesBackIntoIt) {
  ball.PointerDown({0, 1.5f});
  ball.SetWorldPosition({25, 0.3f});
  ball.PointerUp({25, 0.3f});
  Wait(30);
  EXPECT_NEAR(ball.WorldPositionX(), 19.5f, 0.001f);
  EXPECT_NEAR(FootOf(ball), 1, 0.03f);

  auto& rooms = TYGeneralGameManager::Instance()->rooms;
  auto all = std::exchange(rooms, {});
  ball.PointerDown({19.5f, 1.5f});
  ball.SetWorldPosition({0, 0.3f});
  ball.PointerUp({0, 0.3f});
  rooms = all;
  Wait(30);
  EXPECT_NEAR(FootOf(ball), 1, 0.03f) << "Also when there is no room yet";
}

// Both are thick, so that the place below their middle is still inside them.
TEST_F(FallingTest, ShelvesOfASocketCatchOnlyWhatFitsInto) {
  auto& narrow = SceneObject::Create("Letter slot").AddComponent<BoxCollider>();
  narrow.SetTrigger(true);
  narrow.SetSize({0.1f, 0.1f});
  auto& slot = narrow.object.AddComponent<TYSocket>();
  slot.RemoveIfDraggableIsBigger = true;
  auto& upper = MakeShelf("Upper", {1, 6}, {3, 2});
  auto& lower = MakeShelf("Lower", {1, 3.5f}, {3, 2});
  upper.onCollisionGo = lower.onCollisionGo = slot;
  struct Case {
    bool fits;
    const char* stand;
    float foot;
  };
  for (const Case& test : {Case{false, "Floor", 1}, {true, "Upper", 7}, {false, "Floor", 1}}) {
    narrow.SetSize(test.fits ? Vector2{5, 5} : Vector2{0.1f, 0.1f});
    Carry(ball, {1, 8});
    Wait(60);
    EXPECT_EQ(StandOf(ball), test.stand);
    EXPECT_NEAR(FootOf(ball), test.foot, 0.03f);
  }
}

TEST_F(FallingTest, AShelfPassesOnWhatBumpsIntoIt) {
  auto& peg = Get<TYSocket>("Peg");
  shelf.onCollisionGo = peg;
  Listen(shelf);
  for (bool force : {false, true}) {
    shelf.forceAddToSocket = force;
    Carry(kite, {3.5f, 5.5f});
    Wait(60);
    EXPECT_EQ(kite.HaveASocketParent(), force) << "The kite has no tag for the peg";
    EXPECT_EQ(Count(Heard(), "OnCollisionAddToSocket"), force);
  }
}

TEST_F(FallingTest, AShelfThatGivesWayDropsAll) {
  // Put down within it, they stay where they are unless they are told to fall.
  Carry(ball, {2.8f, 4.2f});
  Carry(duck, {3.9f, 4.2f});
  ASSERT_EQ(StandOf(ball) + StandOf(duck), "ShelfShelf");
  EXPECT_EQ(ball.SortingOrder(), 1);
  EXPECT_EQ(duck.SortingOrder(), 2);
  shelf.DisableCollider();
  Wait(60);
  shelf.EnableCollider();
  EXPECT_EQ(StandOf(ball) + StandOf(duck), "FloorFloor");
}

TEST_F(FallingTest, OnARugTheLowerIsInFront) {
  Carry(ball, {-7, 3.5f});
  Carry(duck, {-6, 2.5f});
  Carry(kite, {-5, 2.1f});
  Wait(10);
  EXPECT_GT(duck.SortingOrder(), ball.SortingOrder());
  EXPECT_GT(kite.SortingOrder(), duck.SortingOrder());
  float depth = 0;
  for (auto* toy : {&ball, &duck, &kite}) {
    EXPECT_EQ(StandOf(*toy), "Rug");
    EXPECT_EQ(toy->SortingGroup().SortingLayerName(), "S_INTERACTIVE");
    EXPECT_NEAR(toy->LocalPositionZ(), depth, 0.0001f);
    depth -= 0.01f;
  }
  rug.SetOrder(5);
  EXPECT_EQ(rug.Order(), 0);
}

TEST_F(FallingTest, BothEndsOfAFootMustFindGround) {
  auto& physics = *ball.Physics();
  auto probe = [&](float x) {
    ball.SetWorldPosition({x, 7.5f});
    float end = -1;
    auto found = physics.PlacementHit(0, end);
    return std::pair{found ? found->object.name : "", end};
  };
  MakeShelf("Left", {0, 6}, {2, 0.2f});
  MakeShelf("Right", {2, 6}, {2, 0.2f});
  EXPECT_EQ(probe(0), std::pair(std::string("Left"), 6.1f));
  EXPECT_EQ(probe(1), std::pair(std::string("Right"), 6.1f)) << "At equal distance";
  EXPECT_EQ(probe(3), std::pair(std::string("Right"), 6.1f)) << "The nearer one";
  EXPECT_EQ(probe(20), std::pair(std::string(), 0.f)) << "One end is past the floor";
}

TEST_F(FallingTest, ItGrowsInTheHandAndShrinksAgain) {
  Listen(kite);
  auto& pictures = *kite.Sprites();
  kite.draggableRotation = 350;
  Vector2 place = kite.WorldPosition();
  Down(0, At(place.x, place.y));
  EXPECT_NEAR(pictures.Scale().x, (1 + 0.1f / 3) * 1.08f, 0.001f) << "it has swollen under the finger";
  EXPECT_NEAR(pictures.LocalRotation(), 360 - 10 / 3.f, 0.01f);
  Wait(3);
  EXPECT_NEAR(pictures.Scale().x, 1.1f, 0.001f);
  EXPECT_NEAR(pictures.LocalRotation(), 350, 0.01f);
  EXPECT_EQ(Count(Heard(), "OnEndRotation"), 1);
  Up(0);
  EXPECT_GT(pictures.Scale().x, 1.01f);
  Wait(3);
  EXPECT_NEAR(pictures.Scale().x, 1, 0.001f);
  EXPECT_NEAR(std::remainder(pictures.LocalRotation(), 360.f), 0, 0.01f);
  EXPECT_EQ(Count(Heard(), "OnEndResetRotation"), 1);
}

// The kite hangs above the finger, so it has moved although the finger has not.
TEST_F(FallingTest, LetGoAtThePressItGlidesBack) {
  Carry(kite, {3.5f, 6});
  Wait(60);
  for (bool glides : {true, false}) {
    Vector2 place = kite.WorldPosition();
    Down(0, At(place.x, place.y));
    if (!glides) kite.IgnoreSamePositionCheck();
    Wait(5);
    float lifted = kite.WorldPositionY();
    ASSERT_GT(lifted, place.y + 0.5f);
    Up(0);
    Wait(2);
    EXPECT_NEAR(kite.WorldPositionY(), glides ? place.y : lifted, 0.2f);
    Wait(60);
  }
}

TEST_F(FallingTest, WhatAPropTakesOutOfAHandThatRestsStaysWhereThatPutsIt) {
  Vector2 place = kite.WorldPosition();
  Down(0, At(place.x, place.y));
  Wait(10);
  Up(0);
  kite.SetWorldPosition({-10, 1.5f});
  Wait(30);
  EXPECT_NEAR(kite.WorldPositionX(), -10, 0.1f);
}

// Its body is a hair wider than it looks.
TEST_F(FallingTest, NothingStandsInTheAirBesideABoard) {
  for (float beside : {0.005f, 0.015f, 0.03f}) {
    SCOPED_TRACE(beside);
    const float end = shelf.Collider()->Bounds().Min().x, half = ball.Physics()->SupportCollider()->Bounds().size.x / 2;
    Carry(ball, {end - half - beside, 4.8f});
    Wait(60);
    EXPECT_NEAR(FootOf(ball), 1, 0.1f);
  }
}

TEST_F(FallingTest, OnlyTheFirstLandingIsLoud) {
  static int landings;
  landings = 0;
  auto before = ObserveSound([](const AudioSource& source) { landings += source.Clip()->name == "land-ball"; });
  auto rubber = New<PhysicsMaterial>();
  rubber->bounce = 0.9f;
  ball.Physics()->SupportCollider()->SetMaterial(*rubber);
  Carry(ball, {0, 8});
  Wait(150);
  EXPECT_GE(landings, 1);
  EXPECT_LE(landings, 3);
  landings = 0;
  ball.ResetToInitialPosition(false);
  Wait(30);
  EXPECT_EQ(landings, 0);
  ObserveSound(before);
}

TEST_F(FallingTest, AToyGoesBackToWhereItBegan) {
  auto& peg = Get<TYSocket>("Peg");
  ball.startSocket = peg.GetComponent<TYIdentifier>()->ID;
  for (bool isFree : {true, false}) {
    if (!isFree) {
      peg.Remove(ball);
      peg.Receive(duck);
    }
    ball.ResetToInitialPosition(true);
    Wait(30);
    EXPECT_EQ(StandOf(ball), isFree ? "Peg" : "Floor");
    EXPECT_EQ(ball.HaveASocketParent(), isFree);
  }
  ball.SetWorldPosition({5, 5});
  ball.SetEnabled(false);
  ball.ResetToInitialPosition(false);
  EXPECT_NEAR(ball.WorldPositionX(), 5, 0.001f);
}

TEST_F(FallingTest, ItsCollidersFollowItsPictures) {
  auto& physics = *kite.Physics();
  auto& grip = *physics.DraggableCollider().As<BoxCollider>();
  auto& picture = *kite.Sprites()->MainSprite();
  kite.SetLocalRotation(30);
  picture.transform.SetLocalPosition({0.5f, 1});
  grip.SetSize({3, 3});
  Vector2 real = picture.sprite->Box().Max() - picture.sprite->Box().Min();
  struct Case {
    bool width, height;
    Vector2 size, offset;
  };
  for (const Case& test : {Case{false, false, {3, 3}, {0, 0}},
                           {false, true, {3, real.y}, {0, 1}},
                           {true, false, {real.x, real.y}, {0.5f, 1}}}) {
    physics.UpdateDragCollider(test.width, test.height);
    EXPECT_NEAR(Distance(grip.Size(), test.size), 0, 0.01f);
    EXPECT_NEAR(Distance(grip.Offset(), test.offset), 0, 0.01f);
  }
  physics.UpdateSupportCollider();
  kite.SetLocalRotation(0);
  EXPECT_NEAR(FootOf(kite), kite.WorldPositionY() + 1 - real.y / 2, 0.01f);

  // Without a picture there is nothing to follow.
  for (bool isThere : {true, false}) {
    picture.sprite = nullptr;
    if (!isThere) DestroyNow(&picture);
    Vector2 size = grip.Size(), offset = grip.Offset(), foot = physics.SupportCollider()->Offset();
    physics.UpdateDragCollider();
    physics.UpdateSupportCollider();
    EXPECT_EQ(grip.Size(), size);
    EXPECT_EQ(grip.Offset(), offset);
    EXPECT_EQ(physics.SupportCollider()->Offset(), foot);
  }
}

TEST_F(FallingTest, ItFeelsWhatCanBeTouchedBelow) {
  auto& physics = *ball.Physics();
  ball.SetWorldPosition({5, 5.5f});
  duck.SetWorldPosition({5.2f, 5.5f});
  duck.SetSortingOrder(30000);
  auto found = physics.IsOverIInputs({});
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0], duck);
  EXPECT_EQ(found[1], tower);
  EXPECT_EQ(physics.IsOverIInput({7, 2}, SweepType::RaycastFromMouse).As<Component>()->object.name, "Lamp");
  EXPECT_FALSE(physics.IsOverIInput({5, 5.5f}, static_cast<SweepType>(7)));
  duck.Physics()->DraggableCollider()->SetTrigger(false);
  EXPECT_EQ(physics.IsOverIInput({}), tower) << "Only triggers can be touched";
}

}
