/*
 * Plays four games of the home scene: books in a row, rings on a post, a puzzle and a fishing rod.
 * Each test drags toys by name, restarts the app at an awkward moment and checks that places,
 * pictures and rules are as before. Keep leaves a toy in the hand until LetGo, which is how states
 * that exist only during a drag are looked at.
 */
#include "core/pool/identifier.h"
#include "core/sockets/hovering.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/stacking/stackable.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

TEST_F(Home, BooksChangeTheirLookAndTheirRowClosesUpAfterARestart) {
  Go("PurpleBook");
  // Still in the hand over the row, the book shows its cover; the spine appears only once it is
  // let go.
  Keep("PurpleBook", "Shelf/Row");
  EXPECT_EQ(Picture("PurpleBook"), "plum-cover");
  LetGo(), Wait(0.5f);
  EXPECT_EQ(Picture("PurpleBook"), "plum-spine");
  EXPECT_TRUE(IsIn("PurpleBook", "Row/Place4"));
  Carry("RedBook", "Shelf/Row"), Wait(1);  // a pile
  EXPECT_EQ(Picture("RedBook"), "poppy-flat");

  Restart(), Wait(0.5f);
  // The red book lies flat and is not counted, so the row holds four. When the green one leaves,
  // the purple one moves from Place4 to Place3.
  EXPECT_EQ(Get<TYSocket>("Shelf/Row").Count(), 4);
  Carry("GreenBook", At(-17, 0.6f)), Wait(1);
  EXPECT_EQ(Picture("GreenBook"), "leaf-flat");
  EXPECT_TRUE(Get<Extensions::TYEStackable>("GreenBook").canStack);
  EXPECT_TRUE(IsIn("YellowBook", "Row/Place1"));
  EXPECT_TRUE(IsIn("BlueBook", "Row/Place2"));
  EXPECT_TRUE(IsIn("PurpleBook", "Row/Place3"));
}

TEST_F(Home, OnlyTheTopRingComesOffItsPost) {
  Go("GreenRing");
  for (auto ring : {"BlueRing", "GreenRing"}) Carry(ring, "Post/Rings"), Wait(0.5f);
  Restart(), Wait(0.5f);
  // Four steps of 0.22 put the green ring 0.88 above the red one. The post's collider is off in
  // this state, and taking the top ring off makes room for it to return.
  EXPECT_NEAR(Position("GreenRing").y - Position("RedRing").y, 4 * 0.22f, 0.01f);
  EXPECT_FALSE(Get<TYSocket>("Post/Rings").Collider()->IsEnabled());
  EXPECT_FALSE(CanTouch("BlueRing"));
  Carry("GreenRing", At(-9, 0.6f)), Wait(1);
  EXPECT_TRUE(CanTouch("BlueRing"));
  Carry("GreenRing", "Post/Rings"), Wait(0.5f);
  EXPECT_TRUE(IsIn("GreenRing", "Post"));
}

TEST_F(Home, PuzzlePieceShowsAGhostThatIsNoToy) {
  Go("Piece3");
  // Looked up anew on each call, because the ghost comes and goes and a kept pointer would not
  // notice.
  auto ghost = [] { return Thing("Puzzle/Picture").transform.Find("Piece3(Clone)"); };
  Keep("Piece3", At(-11, 1));
  ASSERT_TRUE(ghost());
  EXPECT_LT(Distance(Position(ghost()), Position("Picture/Place3")), 0.01f);
  EXPECT_EQ(Get<SpriteRenderer>(ghost()).color.a, 0.5f);
  EXPECT_FALSE(ghost()->GetComponentBelow<Collider>(true));
  EXPECT_FALSE(ghost()->GetComponent<TYIdentifier>());
  // The piece is still held here, so a ghost that got into the save would show up afterwards.
  Restart(), Wait(1);
  EXPECT_FALSE(ghost());
  Carry("Piece3", "Puzzle"), Wait(0.5f);
  EXPECT_FALSE(ghost());
  EXPECT_TRUE(IsIn("Piece3", "Picture/Place3"));
}

TEST_F(Home, RodCatchesOneFishAtATimeAndLeavesAHeldOne) {
  Go("Fish1");
  Hold("Rod", "Fish1", 0.2f), Wait(1);
  auto caught = Get<TYSocket>("Rod").object.GetComponentsBelow<TYDraggableObject>();
  ASSERT_EQ(caught.size(), 1u);
  // Which fish bites is not fixed, so its name is read and used from here on.
  std::string fish = caught[0]->object.name;
  Hold("Rod", "Fish4", 0.2f), Carry("Rod", At(12, 0.6f)), Wait(1);
  Restart(), Wait(1);
  EXPECT_EQ(Get<TYSocket>("Rod").FirstToy(), Get<TYDraggableObject>(fish));
  Keep(fish, At(15, 4));
  auto& rod = Get<TYDraggableObject>("Rod");
  auto& stud = Thing(fish + "/Sprites/Stud");
  // The hover handler is called directly, so the only thing that can stop the catch is that the
  // fish is in the hand.
  rod.OnOverHoverEnter(rod, Get<TYHovering>(stud));
  EXPECT_FALSE(IsIn(fish, "Rod"));
  LetGo(), Wait(1);

  auto& box = Get<TYSocket>(Put("furniture/toybox", At(12, 1)));
  // Lying in another socket does not protect a fish: the rod takes it out and the box ends up
  // empty.
  ASSERT_TRUE(box.Receive(Get<TYDraggableObject>(fish), {.disableAnimation = true}));
  rod.OnOverHoverEnter(rod, Get<TYHovering>(stud));
  EXPECT_TRUE(IsIn(fish, "Rod"));
  EXPECT_EQ(box.Count(), 0);
}

}
