/*
 * Tests without dragging which toys a target spot accepts, and how a limited socket treats a
 * second toy. Three kinds of spot are put at the ball and asked the same question while number,
 * distance and occupancy change one after the other.
 */
#include "extensions/stacking/socket_targets.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "tests/fixtures/added_props.h"

namespace Tillory::Test {

class SocketTargetsTest : public AddedProps {
 protected:
  template <class Spot>
  Spot& SpotAtBall() {
    auto& spot = Make<Spot>(&peg.transform);
    // The spot is moved to the ball before it is started, so it never runs at the peg's position.
    spot.SetWorldPosition(ball.WorldPosition());
    Start(spot);
    return spot;
  }

  TYDraggableObject &ball = Get<TYDraggableObject>("Ball"), &duck = Get<TYDraggableObject>("Duck");
  TYSocket& peg = Get<TYSocket>("Peg");
};

TEST_F(SocketTargetsTest, SpotsAskForNumberDistanceAndRoom) {
  auto& hole = SpotAtBall<TYEMultipleSocketPositionWithID>();
  auto& seat = SpotAtBall<TYEMultipleSocketTarget>();
  auto& listed = SpotAtBall<TYESimpleSensitiveTargetLists>();
  hole.ID = {ball.IdentifierID()};
  listed.IDList = {{7}, hole.ID};
  std::vector<TYSensitiveTargetBase*> spots{&hole, &seat, &listed};
  // Gives one letter for each spot in the order hole, seat, listed: "ynn" means that only the hole
  // accepts the toy.
  auto takers = [&](TYDraggableObject& toy) {
    std::string answers;
    for (auto* spot : spots) answers += spot->ValidateDraggable(toy, toy.WorldPosition()) ? "y" : "n";
    return answers;
  };
  EXPECT_EQ(takers(ball), "yyy");
  EXPECT_EQ(takers(duck), "nnn");
  for (auto* spot : spots) spot->SetWorldPosition(duck.WorldPosition());
  // The spots are now at the duck. The hole goes by number alone and still takes the ball, the
  // seat goes by distance and takes the duck, and the listed spot wants both and takes neither.
  EXPECT_EQ(takers(ball), "ynn");
  EXPECT_EQ(takers(duck), "nyn");
  // A radius of 0 switches the distance check off.
  for (auto* spot : spots) spot->radius = 0;
  EXPECT_EQ(takers(ball), "yyy");
  for (auto* spot : spots) SceneObject::Create("sound", &spot->transform);
  EXPECT_EQ(takers(ball), "yyy");
  // A child that is no toy took up no room, but a toy does, except for the hole.
  for (auto* spot : spots) Copy(*Resources::Load<TYDraggableObject>("testroom/plaything"), &spot->transform);
  EXPECT_EQ(takers(ball), "ynn");
}

TEST_F(SocketTargetsTest, LimitedSocketIgnoresBothOfTwoToys) {
  peg.object.AddComponent<TYELimitSocketInteractionToOne>();
  Wait(1);
  peg.EnterRegion(ball, ball, {});
  // One toy alone changes nothing. Only when the second enters is the first ignored, and this ends
  // when one leaves.
  EXPECT_FALSE(peg.draggableIgnoreInterogations.Ask(duck, {}));
  peg.EnterRegion(duck, duck, {});
  EXPECT_TRUE(peg.draggableIgnoreInterogations.Ask(ball, {}));
  peg.LeaveRegion(duck, duck, {});
  EXPECT_FALSE(peg.draggableIgnoreInterogations.Ask(ball, {}));
}

}
