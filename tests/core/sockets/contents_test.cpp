/*
 * Checks that sockets find the toys placed below them in the scene tree, at the first start as
 * well as after a restart of the played app. The helpers only set the parent and never call
 * Receive, so a socket has to discover its toys by itself. StartWitness adds what it hears to one
 * static story, which Story hands over and empties.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/played_app.h"
#include "tests/props/holder_props.h"

namespace Tillory::Test {

// What sockets hold from the beginning, and after a restart.
class SocketContentsTest : public PlayedApp {
 protected:
  SocketContentsTest() : PlayedApp("cottage") {
    Go("Parlour");
    // The story is static, so one from an earlier test would otherwise still be there.
    StartWitness::story.clear();
  }

  static TYSocket& Holder(std::string_view name, Vector2 place, Transform* parent = nullptr) {
    SceneObject& made = Put("socket", place, name);
    if (parent) made.transform.SetParent(parent);
    made.GetComponent<BoxCollider>()->SetSize({3, 1});
    made.GetComponent<TYSocket>()->socketTag.name = "Toys\\Box";
    return *made.GetComponent<TYSocket>();
  }
  static SceneObject& ToyIn(TYSocket& holder, std::string_view name, float x = 0) {
    SceneObject& toy = Put("toys/duck", holder.WorldPosition() + Vector2{x, 0}, name);
    toy.transform.SetParent(&holder.transform);
    return toy;
  }
  static std::string Story() { return std::exchange(StartWitness::story, {}); }
};

TEST_F(SocketContentsTest, PropsHearOfThemInnerOnesFirstHoweverTheRoomBegan) {
  auto& shelf = Holder("Shelf", At(0, 6));
  shelf.object.AddComponent<StartWitness>();
  auto& beak = Holder("Beak", At(0, 6), &ToyIn(shelf, "Goose").transform);
  // The beak is off while its witness is added, so subscribesLate is set before the witness begins
  // to work.
  beak.SetActive(false);
  beak.object.AddComponent<StartWitness>().subscribesLate = true;
  beak.SetActive(true);
  ToyIn(beak, "Gosling");
  WaitFrames(1);
  // The shelf was made first, yet the beak, which hangs deeper in the tree, is heard before it.
  EXPECT_EQ(Story(), "Beak has Gosling; Shelf has Goose; ");
  Restart();
  EXPECT_EQ(Story(), "Beak has Gosling; Shelf has Goose; ");
  Pause();
  EXPECT_EQ(Story(), "");
}

TEST_F(SocketContentsTest, AnEarlyRemoveFindsTheToy) {
  auto& shelf = Holder("Shelf", At(0, 6));
  auto& goose = *ToyIn(shelf, "Goose").GetComponent<TYDraggableObject>();
  // No frame has passed since the goose was put there, so the shelf must look for its toys before
  // it can let them go.
  shelf.DiscardAll();
  Wait(1);
  EXPECT_FALSE(goose.HoldingSocket());
  EXPECT_EQ(shelf.Count(), 0);
}

TEST_F(SocketContentsTest, AShutSocketKnowsItsToysAndTheyKnowIt) {
  auto& drawer = Holder("Shut", At(0, 6));
  drawer.maxAcceptedItems = -1;
  ToyIn(drawer, "Goose");
  // A toy that is switched off still counts. The dust doesn't, for it is no draggable.
  ToyIn(drawer, "Gosling").SetActive(false);
  SceneObject::Create("Dust", &drawer.transform);
  // The drawer itself is off when the app restarts, and the list must be right even so.
  drawer.SetActive(false);
  Restart();
  auto& restored = Get<TYSocket>("Shut");
  ASSERT_EQ(restored.Toys().size(), 2u);
  EXPECT_EQ(restored.FirstToy()->object.name, "Goose");
  EXPECT_EQ(Get<TYDraggableObject>("Gosling").HoldingSocket(), restored);
  Get<TYDraggableObject>("Goose").DestroyMe();
  // A destroyed toy leaves the list at once, without a frame in between.
  EXPECT_EQ(restored.Toys().size(), 1u);
}

TEST_F(SocketContentsTest, AFullBenchIsFullAfterARestart) {
  auto& bench = Holder("Long", At(0, 6));
  bench.socketTag.ToDefault(TYTagsDefinitions::DefaultSocketTags::CharSitArea);
  bench.maxAcceptedItems = -1;
  bench.objectsSplits = 3;
  bench.GoToAnchorX = false;
  // The bench is 3 wide with three seats, their middles at -1, 0 and 1. The middle sitter comes
  // last, between two others, and all must find their seats again.
  for (float x : {-1.f, 1.f, 0.f}) {
    ToyIn(bench, "Sitter", x).GetComponent<TYDraggableObject>()->socketTags = {{.socketTag = bench.socketTag}};
  }
  Wait(1);
  Restart();
  EXPECT_EQ(Get<TYSocket>("Long").Count(), 3);
}

TEST_F(SocketContentsTest, WhatIsSentBackDuringASaveCanBeTouchedAfterIt) {
  Put("toys/duck", At(0, 1), "Goose").AddComponent<Tidier>();
  Wait(1);
  Restart();
  EXPECT_TRUE(CanTouch("Goose"));
  EXPECT_EQ(Picture("Goose"), "duck");
}

TEST_F(SocketContentsTest, ReferencesToBaseClassesAreSaved) {
  auto& shelf = Holder("Shelf", At(0, 6));
  auto& tidier = Put("toys/duck", At(0, 1), "Goose").AddComponent<Tidier>();
  tidier.place = shelf;
  tidier.response = shelf.object.AddComponent<StartWitness>();
  Wait(1);
  Restart();
  // Both references must be filled again and lead to the same restored shelf, though they were set
  // from a socket and a witness.
  ASSERT_TRUE(Get<Tidier>("Goose").place && Get<Tidier>("Goose").response);
  EXPECT_EQ(&Get<Tidier>("Goose").place->object, &Get<Tidier>("Goose").response->object);
}

}
