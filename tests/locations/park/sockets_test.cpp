/*
 * Tests the park's sockets and seats, first in the arcade of the test app "booth" and then in the
 * real park. A toy or person is carried into a socket, and the tests check where it ends up,
 * whether it can be touched, and how it looks or sits. Most cases then restart the game, since
 * what a socket holds must come back in the same state from a save. After a restart, people and
 * things are looked up again by name.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "locations/park/prizes.h"
#include "locations/park/receive_move.h"
#include "locations/park/seating.h"
#include "locations/park/socket_places.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

// The room of the test app "booth" where tickets come out.
class ParkSockets : public PlayedApp {
 protected:
  ParkSockets() : PlayedApp("booth") { Go("Arcade"); }
};

TEST_F(ParkSockets, WhatGlidesInStaysComesOutOrIsUsedUp) {
  struct Case {
    bool destroys, discards;
    const char* where;
  };
  // With neither flag the duck stays in the chute, with the second it drops out below it, and with
  // both it is used up and turns up at its home place, so destroying wins over discarding.
  for (auto [destroys, discards, where] : {Case{false, false, "in"}, {false, true, "out"}, {true, true, "home"}}) {
    SCOPED_TRACE(where);
    // Looked up in each pass, because the restart further down loads the room again.
    auto& chute = Get<TYCFrosk1ReceiveMove>("Chute");
    chute.moveFrom = At(-6, 4), chute.moveTo = At(-6, 6);
    chute.destroyItem = destroys, chute.discardItem = discards;
    Carry("Duck", "Chute");
    // At 0.7 seconds the duck is between 4 and 6, and nobody can take it out on the way.
    Wait(0.7f);
    EXPECT_GT(Position("Duck").y, 4.2f);
    EXPECT_FALSE(CanTouch("Duck"));
    Restart();  // it begins anew
    Go("Arcade");
    EXPECT_FALSE(CanTouch("Duck"));
    Wait(destroys ? 35 : 4);  // the pool takes its time
    EXPECT_TRUE(CanTouch("Duck"));
    // Compared as a string, because comparing two character pointers would compare addresses and
    // not the words.
    EXPECT_EQ(IsIn("Duck", "Chute"), where == std::string("in"));
    if (IsIn("Duck", "Chute"))
      EXPECT_NEAR(Position("Duck").y, 6, 0.01f);
    else
      EXPECT_NEAR(Position("Duck").x, At(destroys ? -14 : -6, 0).x, 0.5f);
    // Back to a place of its own, so that the next pass can carry it in again.
    Carry("Duck", At(-10, 1));
  }
}

TEST_F(ParkSockets, SeatsRideAlongAndAreSavedAtTheirLanding) {
  auto& who = PutPerson(Core::CharacterBodyType::Adult, Core::CharacterGender::Female, At(-9, 1), "CH_Rider");
  WaitFrames(2);
  Carry(who, "Seat");
  auto& ferry = Get<TYCFrosk1SocketPositioning>("Ferry");
  // Moves the seat out of the ferry to the landing, with its rider still in it.
  ferry.SetSocketPosition("0 1 0.5 2 0");
  EXPECT_TRUE(IsIn("Seat", "Landing"));
  EXPECT_NEAR(Position("Seat").x, At(12.5f, 0).x, 0.01f);
  Thing("Ferry").transform.SetPosition(Vector3(At(-3, 5)));
  WaitFrames(1);
  // The cabin follows the ferry within one frame, although only the ferry was moved.
  EXPECT_NEAR(Position("Cabin").y, 5, 0.01f);

  Restart();
  Go("Arcade");
  // The seat stood at the landing when the game was left, but it loads as part of the ferry with
  // the rider still sitting in it.
  EXPECT_TRUE(IsIn("Seat", "Ferry"));
  EXPECT_TRUE(IsIn("CH_Rider", "Seat"));
  EXPECT_EQ(Person("CH_Rider").charState(), Core::CharState::Sitting);
}

TEST_F(ParkSockets, RidersHaveEmptyHandsUntilTheyLeaveAlsoInSaves) {
  auto& who = PutPerson(Core::CharacterBodyType::Adult, Core::CharacterGender::Female, At(4, 1), "CH_Rider");
  WaitFrames(2);
  // Looks the person up at each call, so it also works on the one loaded after the restart. A hand
  // whose collider is off cannot receive anything.
  auto handIsOpen = [&] { return Person("CH_Rider").socketData.rightHand->Collider()->IsEnabled(); };
  auto& duck = Get<TYDraggableObject>("Duck");
  who.socketData.rightHand->Receive(duck.Handle<TYDraggableObject>());
  Carry(who, "Bench");
  EXPECT_FALSE(handIsOpen());
  // Sitting down also empties the hand: the duck must have left it.
  EXPECT_NE(duck.HoldingSocket(), who.socketData.rightHand);
  Restart();
  Go("Arcade");
  EXPECT_EQ(Person("CH_Rider").charState(), Core::CharState::Sitting);
  EXPECT_FALSE(handIsOpen());
  // Leaving the seat by being discarded has to open the hand and make the rider stand, even when
  // the hand was closed by a loaded save.
  Get<TYSocket>("Bench").DiscardAll();
  EXPECT_TRUE(handIsOpen());
  EXPECT_EQ(Person("CH_Rider").charState(), Core::CharState::Standing);
}

TEST_F(ParkSockets, RidersWhoAreMarkedStayWithTheirBoatOutOfThePicture) {
  auto& who = PutPerson(Core::CharacterBodyType::Adult, Core::CharacterGender::Female, At(4, 1), "CH_Rider");
  WaitFrames(2);
  Carry(who, "Bench");
  // The same trip twice: a marked rider stays in the boat out of the picture, an unmarked one goes
  // to the menu. Both are in their seat when the boat returns.
  for (bool isMarked : {true, false}) {
    Thing("Boat").transform.SetPosition(Vector3(At(60, 1.5f)));
    WaitFrames(5);
    if (isMarked) Get<TYCFrosk1CharacterVisibilityHandler>("Boat").SetTargetChildrenInvisible(0);
    Wait(2);
    EXPECT_EQ(who.IsInMenu(), !isMarked);
    Thing("Boat").transform.SetPosition(Vector3(At(7, 1.5f)));
    Wait(0.5f);
    EXPECT_TRUE(IsIn("CH_Rider", "Bench"));
  }
}

class ParkArcade : public PlayedApp {
 protected:
  ParkArcade() : PlayedApp("park") { Go("Arcade"); }
};

TEST_F(ParkArcade, TheSignCountsWhoSitsAndTipsOverWhenTheBenchIsFull) {
  auto& third = PutPerson(Core::CharacterBodyType::Child, Core::CharacterGender::Female, At(-2, 0.7f), "CH_Third");
  WaitFrames(2);
  EXPECT_EQ(Picture("Sign"), "sign-0");
  Carry("CH_ParkPrizeBoy", "Bench/Seats");
  EXPECT_EQ(Picture("Sign"), "sign-1");
  Carry("CH_ParkJuggler", "Bench/Seats");
  EXPECT_TRUE(IsIn("SignDuck", "Sign"));
  // The third person fills the bench. The sign tips over and throws off the duck standing on it.
  Carry(third, "Bench/Seats");
  EXPECT_EQ(Picture("Sign"), "sign-3");
  EXPECT_FALSE(IsIn("SignDuck", "Sign"));
  Restart();
  Go("Arcade");
  EXPECT_EQ(Picture("Sign"), "sign-3");
  // Dropped just above the tipped sign, the duck finds no place to stand. Once somebody gets up,
  // it can.
  Carry("SignDuck", Position("Sign") + Vector2{0, 0.6f});
  EXPECT_FALSE(IsIn("SignDuck", "Sign"));
  Carry("CH_ParkPrizeBoy", At(-2, 0.7f));
  EXPECT_EQ(Picture("Sign"), "sign-2");
  Carry("SignDuck", "Sign/Top");
  EXPECT_TRUE(IsIn("SignDuck", "Sign"));
}

TEST_F(ParkArcade, ToysAreSmallOnTheShelfAlone) {
  // Reads the scale of the drawn toy, not of the toy itself, at each call.
  auto size = [&] { return Get<TYDraggableObject>("ShownBall").Sprites()->transform.Scale().x; };
  EXPECT_LT(size(), 0.9f);
  Carry("ShownBall", At(18, 0.7f));
  Wait(1);
  EXPECT_NEAR(size(), 1, 0.01f);
  Carry("ShownBall", "Cubby2");
  Wait(1);
  EXPECT_LT(size(), 0.9f);
  // Discarding is a second way off the shelf, besides being carried, and must give the full size
  // back too.
  Get<TYSocket>("Cubby2").DiscardAll();
  Wait(1);
  EXPECT_NEAR(size(), 1, 0.01f);
}

TEST_F(ParkArcade, WhatAnotherFingerHoldsStaysOutsideTheBooths) {
  for (auto booth : {"Hoops", "Moles", "FruitCatch", "CandyCatch", "Claw"}) {
    SCOPED_TRACE(booth);
    Go(Text("To", booth));
    // One finger holds the duck beside the entrance while another taps it. The duck is let go only
    // after the room has changed, and must land in the arcade near the entrance.
    Keep("SignDuck", Position(Text("To", booth)) + Vector2{-2.5f, 2});
    Tap(Text("To", booth));
    EXPECT_TRUE(WaitUntil([&] { return Room() == booth; }, 2));
    WaitFrames(5);
    LetGo();
    Wait(2);
    EXPECT_TRUE(IsIn("SignDuck", "Arcade"));
    EXPECT_LT(Distance(Position("SignDuck"), Position(Text("To", booth))), 5);
  }
}

TEST_F(ParkArcade, TicketsStayInTheParkWhoeverLeavesWithThem) {
  Put("/apps/park/prefabs/ticket", At(2, 0.6f), "Won");
  WaitFrames(2);
  TYCFrosk1GameTicket::TrySetTicketValue(Get<TYDraggableObject>("Won"), 3);
  // The ticket travels in the boy's hand, so it leaves the park with him and is saved with him.
  Carry("Won", "CH_ParkPrizeBoy/Sprites/RightHand");
  Restart();
  EXPECT_TRUE(IsIn("Won", "CH_ParkPrizeBoy"));
  Open("home"), Wait(1);
  Go("Playroom");
  Tap("CharactersButton"), Wait(1.5f), Tap("Boys"), Wait(1.5f);
  // He is taken out of the menu at home, and yet the ticket lies in the arcade again afterwards,
  // still worth 3.
  Carry("CH_ParkPrizeBoy", At(3, 0.6f));
  Open("park"), Wait(1);
  Go("Arcade");
  EXPECT_TRUE(CanTouch("Won"));
  EXPECT_EQ(TYCFrosk1GameTicket::GetTicketValue(Get<TYDraggableObject>("Won")), 3);
}

}
