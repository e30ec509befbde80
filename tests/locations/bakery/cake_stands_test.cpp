/*
 * Builds towers on the stands of the party table, decorates, cuts and restarts them, and checks
 * what is accepted at each stage. A tower takes cakes of one shape, then decorations, and refuses
 * both while its top cake is partly eaten. The helpers carry or tap and then wait for things to
 * settle, and results are read from parents, slice counts and positions. The last tests turn to
 * the places that offer decorations and to the pale pictures shown while something is held.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/sliced_cake.h"
#include "locations/bakery/cake_decorations.h"
#include "locations/bakery/cake_stand.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Bakery;

class CakeStands : public PlayedApp {
 protected:
  CakeStands() : PlayedApp("bakery") { Go("PartyTable"); }

  void Stack(const std::string& thing, const char* stand = "PlumStand/CakeTower") {
    Carry(thing, stand);
    Wait(1);
  }
  void StackThree() {
    for (auto cake : {"PartyRoundCake1", "PartyRoundCake2", "PartyRoundCake3"}) {
      Stack(cake);
      Wait(3);  // the next one comes
    }
  }
  void Cut(const std::string& cake) {
    Tap(cake + "/Sprites");
    Wait(1);
  }
  static int SlicesLeft(const std::string& cake) { return Get<TYClickSpawner>(cake).itemsLeft; }
  // Counts by name through everything below the given place, so a whole cake includes the pictures
  // in its sockets, while a single socket gives only its own.
  static size_t PalePictures(const Which& below) {
    size_t count = 0;
    for (auto& each : Thing(below).transform.GetComponentsBelow<Transform>()) count += each->object.name == "Pale";
    return count;
  }
};

TEST_F(CakeStands, CakesOfOneShapeAreStackedAndGrowSmaller) {
  StackThree();
  auto cakes = Get<TYCCakeBuilderUpdated>("PlumStand/CakeTower").Cakes();
  ASSERT_EQ(cakes.size(), 3u);
  // In each pair x is the height and y the scale. The second cake stands 0.43 up, the third only
  // 0.35 above that, as the cakes shrink.
  constexpr Vector2 heightAndScale[] = {{0, 1}, {0.43f, 0.8f}, {0.78f, 0.6f}};
  for (size_t i = 0; i < 3; ++i) {
    EXPECT_NEAR(cakes[i]->LocalPositionY(), heightAndScale[i].x, 0.001f) << i;
    EXPECT_NEAR(cakes[i]->Scale().x, heightAndScale[i].y, 0.001f) << i;
  }
  Stack("PartyRoundCake4");
  EXPECT_FALSE(IsIn("PartyRoundCake4", "PlumStand")) << "it is full";
  // The cake just refused is taken by an empty stand, which shows that the full tower was the
  // reason and not the cake.
  Stack("PartyRoundCake4", "LeafStand/CakeTower");
  EXPECT_TRUE(IsIn("PartyRoundCake4", "LeafStand"));
  Stack("PartyWaveCake1", "LeafStand/CakeTower");
  EXPECT_FALSE(IsIn("PartyWaveCake1", "LeafStand")) << "another shape";
}

TEST_F(CakeStands, DecorationsFillTheTowerFromBelowAndLeaveWithTheSlices) {
  Stack("PartyRoundCake1");
  Wait(3);
  Stack("PartyRoundCake2");
  // All four are dropped on the same tower, which picks the socket itself: left, center and right
  // of the lower cake, then left of the upper one.
  for (auto side : {"Butterfly1", "Sweet1", "Strawberry1", "Butterfly2"}) Stack(side);
  EXPECT_TRUE(IsIn("Butterfly1", "PartyRoundCake1/Sprites/decor_socket_left"));
  EXPECT_TRUE(IsIn("Sweet1", "PartyRoundCake1/Sprites/decor_socket_center"));
  EXPECT_TRUE(IsIn("Strawberry1", "PartyRoundCake1/Sprites/decor_socket_right"));
  EXPECT_TRUE(IsIn("Butterfly2", "PartyRoundCake2/Sprites/decor_socket_left"));
  // The rocket goes to the top socket although side sockets of the upper cake are still free. From
  // then on the tower takes neither a third cake nor another decoration, not even a sweet for
  // those free sides.
  Stack("Rocket1");
  EXPECT_TRUE(IsIn("Rocket1", "PartyRoundCake2/Sprites/decor_socket_top"));
  for (auto late : {"PartyRoundCake3", "Crown1", "Sweet2"}) {
    Stack(late);
    EXPECT_FALSE(IsIn(late, "PlumStand")) << late << ": the tower is finished";
  }

  // Five cuts aimed at the lower cake use up the five slices of the upper one, counting 4, 3, 2,
  // 1, 0. After that the rocket is back on the table and the lower cake can be decorated again.
  for (int left = 4; left >= 0; --left) {
    Cut("PartyRoundCake1");  // wherever it is touched, the one on top is cut
    EXPECT_EQ(SlicesLeft("PartyRoundCake2"), left);
  }
  EXPECT_TRUE(IsIn("Rocket1", "PartyTable"));
  EXPECT_TRUE(CanTouch("PartyRoundCake1/Sprites"));
  EXPECT_FALSE(Thing("PartyRoundCake2").IsActive()) << "it is gone";
  Stack("Crown1");
  EXPECT_TRUE(IsIn("Crown1", "PartyRoundCake1")) << "which is the top one now";
}

TEST_F(CakeStands, ATowerThatIsBeingEatenIsTheSameAfterARestart) {
  StackThree();
  Stack("Sweet1");
  Cut("PartyRoundCake3");
  // The second round restarts a tower that was itself restored, so the state must also survive
  // being loaded and kept once more.
  for (int start = 0; start < 2; ++start) {
    Restart();
    Wait(1);
    Go("PartyTable");
    EXPECT_EQ(Get<TYCCakeBuilderUpdated>("PlumStand/CakeTower").Cakes().size(), 3u);
    EXPECT_NEAR(Get<TYCCakeDecorHandler>("PartyRoundCake3").LocalPositionY(), 0.78f, 0.001f);
    EXPECT_EQ(SlicesLeft("PartyRoundCake3"), 4);
    EXPECT_TRUE(IsIn("Sweet1", "PartyRoundCake1"));
    Stack("Butterfly1");
    EXPECT_FALSE(IsIn("Butterfly1", "PlumStand")) << "nothing is added while it is eaten";
  }
  // One slice went before the restarts, so four more cuts finish the top cake. The two below are
  // whole, and the tower accepts decorations again.
  for (int i = 0; i < 4; ++i) Cut("PartyRoundCake3");
  Stack("Butterfly1");
  EXPECT_TRUE(IsIn("Butterfly1", "PartyRoundCake1"));
}

TEST_F(CakeStands, OneDecorationIsOfferedAtATime) {
  auto offered = [](const char* place) { return Get<TYSocket>(place).Toys(); };
  Carry("Crown1", At(-7, 2));
  Wait(1);
  ASSERT_EQ(offered("CrownPlace").size(), 1u);
  EXPECT_EQ(offered("CrownPlace")[0]->object.name, "Crown2");
  // Crown2 has moved up in the meantime; putting Crown1 back makes it the one on offer again,
  // still alone.
  Carry("Crown1", "CrownPlace");
  Wait(2);
  ASSERT_EQ(offered("CrownPlace").size(), 1u);
  EXPECT_EQ(offered("CrownPlace")[0]->object.name, "Crown1") << "what is put back is the next";
  Carry("Crown1", At(-7, 2));
  Restart();
  Wait(1);
  // A destroyed crown isn't lost: it goes back to the pool of its place, while another one stays
  // on offer.
  Get<TYDraggableObject>("Crown1").DestroyMe();
  Wait(1);
  EXPECT_EQ(offered("CrownPlace").size(), 1u);
  EXPECT_TRUE(IsIn("Crown1", "CrownPlace/Pool"));
  Carry("Butterfly1", "CrownPlace");
  Wait(1);
  EXPECT_FALSE(IsIn("Butterfly1", "CrownPlace"));
}

TEST_F(CakeStands, PalePicturesShowWhereAThingCouldGo) {
  Stack("PartyRoundCake1");
  Wait(3);
  struct Case {
    const char *held, *where;
    size_t count;
  };
  // The counts match the free levels: with one of three cakes in place the plum stand shows 2, the
  // empty leaf stand 3, and a cake of another shape none. Things are let go away from the stands,
  // so one row doesn't change the next.
  for (auto [held, where, count] : {Case{"PartyRoundCake2", "PlumStand", 2},
                                    {"PartyRoundCake2", "LeafStand", 3},
                                    {"PartyWaveCake1", "PlumStand", 0},
                                    {"Rocket1", "PartyRoundCake1/Sprites/decor_socket_top", 1},
                                    {"Sweet1", "PartyRoundCake1/Sprites/decor_socket_left", 1},
                                    {"Lantern1", "Garland", 2}}) {
    if (std::string_view(held) == "Lantern1") Restart();
    SCOPED_TRACE(std::string(held) + " " + where);
    Keep(held, At(-7, 2));
    EXPECT_EQ(PalePictures(where), count);
    LetGo();
    WaitFrames(2);
    EXPECT_EQ(PalePictures(where), 0u);
    Wait(1);
  }
}

TEST_F(CakeStands, ASecondFingerTakesThePaleCherryAway) {
  Go("Kitchen");
  auto& output = Get<TYSocket>("BigMachine/Output");
  ASSERT_TRUE(Extensions::HandOutWholeCake(Get<TYClickSpawner>("RoundRose")));
  output.DiscardAll();
  Wait(1);
  Carry("RoseRoundCake1", "CakePlace");
  Wait(1);
  // The cherry stays in the first finger while the cake is carried off, so its picture has to
  // vanish before anything is let go.
  Keep("CherryCell", At(-11, 2));
  EXPECT_EQ(PalePictures("RoseRoundCake1/Sprites/decor_socket_top"), 1u);
  Carry("RoseRoundCake1", At(-6, 0.6f));
  EXPECT_EQ(PalePictures("RoseRoundCake1"), 0u);
  LetGo();
  Wait(1);
  Carry("RoseRoundCake1", "CakePlace");
  Wait(1);
  Keep("HeartCell", At(-11, 2));
  EXPECT_EQ(PalePictures("RoseRoundCake1"), 3u);
  LetGo();
}

}
