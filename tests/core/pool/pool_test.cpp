/*
 * Follows toys out of play and back, and checks how the pool finds switched-off things by their
 * number. A toy that gets DestroyMe first leaves hand and socket, is put back at its place unseen,
 * and after a count grows to full size; a save cuts this short. Other things are merely switched
 * off, and the pool can hand them out again if they carry a number. Wait counts frames in these
 * tests, thirty to a second, unlike the seconds of the tests on whole apps.
 */
#include "core/pool/pool_manager.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// What leaves play in the test room, and how it comes back.
class PoolTest : public PlayedRoom {
 protected:
  static constexpr Vector2 onBall{800, 135};  // a pixel
  static constexpr Vector2 onPeg{-1, 6}, inAir{2, 7.8f};

  // These references are bound when the fixture is constructed, so the room and its things have to
  // be there once the base class is done.
  TYPoolManager& pool = *TYPoolManager::Instance();
  TYDraggableObject& ball = Get<TYDraggableObject>("Ball");
  TYDraggableObject& duck = Get<TYDraggableObject>("Duck");
  TYSocket& peg = Get<TYSocket>("Peg");

  // Gives 0 for pictures that are switched off too, so 0 means there is nothing to see, whatever
  // scale they have.
  static float Size(const TYDraggableObject& toy) {
    return toy.Sprites()->object.IsActive() ? toy.Sprites()->Scale().x : 0;
  }
};

TEST_F(PoolTest, WhatIsThrownAwayComesBackToItsPlaceAfterHalfAMinute) {
  Carry(ball, inAir);
  Wait(60);
  // Makes sure the ball lies away from its place at x = 0, as otherwise the return below would
  // prove nothing.
  ASSERT_GT(ball.WorldPositionX(), 1);
  ball.DestroyMe();
  // Thirty rounds of 30 frames make 900 frames in which nothing shows. The position is right after
  // that, but the size still has to grow.
  for (int second = 0; second < 30; ++second) {
    EXPECT_EQ(Size(ball), 0) << second;
    Wait(30);
  }
  EXPECT_NEAR(ball.WorldPositionX(), 0, 0.001f);
  EXPECT_NEAR(ball.WorldPositionY(), 1.5f, 0.1f);
  Tap(onBall);
  EXPECT_EQ(Heard(), "") << "nothing can be touched that isn't there yet";
  Wait(6);
  EXPECT_GT(Size(ball), 0);
  EXPECT_LT(Size(ball), 1);
  Wait(30);
  EXPECT_EQ(Size(ball), 1);
  Listen(ball);
  Down(0, onBall);
  EXPECT_EQ(Heard(), "OnPointerDown ");
}

TEST_F(PoolTest, OnABoardThatIsOutOfReachItLiesAgainToo) {
  Carry(ball, inAir);
  SceneObject& board = *SceneObject::Find("Floor");
  SetWithinReach(board, false);
  ball.DestroyMe();
  Wait(40 * 30);
  EXPECT_NEAR(ball.WorldPositionY(), 1.5f, 0.1f);
  EXPECT_TRUE(ball.transform.IsBelow(board.transform));
}

TEST_F(PoolTest, ASaveShowsWhatIsOnItsWayBack) {
  ball.DestroyMe();
  Wait(300);
  // Thrown away anew, it begins anew, and is there once.
  ball.DestroyMe();
  EXPECT_EQ(Size(ball), 0);
  TYSharing::Instance().TellBeforeSave();
  EXPECT_EQ(Size(ball), 1);
  EXPECT_TRUE(ball.Physics()->DraggableCollider()->IsEnabled());
  // Reaches past frame 900 of the first count (300 + 700 = 1000), which must not disturb the ball
  // the save has completed.
  Wait(700);
  EXPECT_EQ(Size(ball), 1);
}

TEST_F(PoolTest, AGuestWithoutAHomeKeepsWhatItHolds) {
  Carry(ball, onPeg);
  Wait(30);
  ASSERT_EQ(peg.FirstToy(), ball);
  // Marked as guests after the ball has settled, so that carrying it into the peg happens between
  // two ordinary things.
  ball.object.AddComponent<TYShareItem>().shareInformations.originGame = "bakery";
  peg.object.AddComponent<TYShareItem>().shareInformations.originGame = "nowhere";
  peg.DestroyMe();
  EXPECT_EQ(peg.FirstToy(), ball);
}

TEST_F(PoolTest, ItLeavesItsSocketBeforeItLeavesPlay) {
  Carry(ball, onPeg);
  Wait(10);
  ASSERT_TRUE(ball.HaveASocketParent());
  Listen(peg);
  Listen(ball);
  // Reading empties the record, so what is compared below comes from DestroyMe alone.
  Heard();
  ball.DestroyMe();
  // The socket lets go before the toy tells that it leaves play. Comparing just the beginning
  // leaves room for later events.
  EXPECT_TRUE(Heard().starts_with("OnRemovedFromSocket OnEndResetRotation OnRemovedObject OnDestroyEvent "));
  EXPECT_EQ(peg.Count(), 0);
}

TEST_F(PoolTest, HeldOverASocketItLeavesNoGhostThere) {
  Keep(ball, onPeg);
  // A toy held over a socket already has it as its current one before it is let go. This is the
  // state DestroyMe has to undo.
  ASSERT_EQ(ball.CurrentSocketParent(), peg);
  Listen(peg);
  Listen(ball);
  Heard();
  ball.DestroyMe();
  EXPECT_FALSE(ball.IsMoving());
  // Kept in a variable because several checks need it and a second reading would find nothing.
  std::string told = Heard();
  EXPECT_EQ(told.find("Receive"), std::string::npos) << told;
  // A missing OnPointerUp fails here as well, since find then gives npos, which is less than
  // nothing.
  EXPECT_LT(told.find("OnPointerUp "), told.find("OnDestroyEvent "));
  EXPECT_LT(told.find("OnOverSocketExit "), told.find("OnDestroyEvent "));
  LetGo();
  EXPECT_EQ(peg.Count(), 0);
  Carry(duck, onPeg);
  Wait(10);
  EXPECT_EQ(duck.CurrentSocketParent(), peg);
}

TEST_F(PoolTest, FromAHandThatThrowsItIsPutBackAtRest) {
  Down(0, onBall), Wait(9);
  // Goes from y = 4 to y = 8 in three moves, so the ball has speed when it is taken away. None of
  // it may be left at its place.
  for (float x : {1.f, 2.f, 3.f}) Move(0, At(x, 2 + 2 * x));
  ball.DestroyMe();
  Wait(60);
  EXPECT_NEAR(ball.WorldPositionX(), 0, 0.001f);
  EXPECT_NEAR(ball.WorldPositionY(), 1.5f, 0.1f);
}

// Counts what leaves play, and asks for the same again.
struct Dustman {
  static inline int count = 0;
  // Asks for the same from within the event. If DestroyMe told its listeners again at that point,
  // this would call itself without end; a count of 1 shows that it doesn't.
  static void Hear(Sender sender) {
    ++count;
    static_cast<TYBehaviour&>(sender).DestroyMe();
  }
};

TEST_F(PoolTest, WhoeverHearsOfItMayAskForTheSame) {
  Dustman::count = 0;
  ball.OnDestroyEvent.Add(&Dustman::Hear);
  ball.DestroyMe();
  EXPECT_EQ(Dustman::count, 1);
  // A later call tells again even though the ball is still away, because the first one is finished
  // by now.
  ball.DestroyMe();
  EXPECT_EQ(Dustman::count, 2);
}

TEST_F(PoolTest, WhatIsSwitchedOffIsFoundByItsNumber) {
  // Sets the number before the object is first switched on, because the pool knows a thing by the
  // number it had then, as the change of ID further down shows.
  auto make = [](int32_t id) -> TYIdentifier& {
    auto& made = SceneObject::CreateInactive("Sticker").AddComponent<TYIdentifier>();
    made.ID = id;
    made.object.SetActive(true);
    return made;
  };
  auto &first = make(77), &second = make(77), &other = make(78);
  // Both are still switched on, and what is in use isn't handed out.
  EXPECT_FALSE(pool.GetObject(77));
  second.object.SetActive(false);
  EXPECT_EQ(pool.GetObject(77), second.object);
  first.object.SetActive(false);
  EXPECT_EQ(pool.GetObject(77), first.object);
  EXPECT_EQ(pool.GetObjectsFromList({77, 78, 77}).size(), 2u) << "the same twice: it is still switched off";
  EXPECT_EQ(pool.GetObjectsFromList({77, 77}, 1).size(), 1u);

  first.ID = 78;  // known under the old number only
  // The first was found before the second until now, but its number no longer fits and it is
  // passed over.
  EXPECT_EQ(pool.GetObject(77), second.object);
  DestroyNow(&first.object);
  DestroyNow(&second.object);
  EXPECT_FALSE(pool.GetObject(77));
  other.object.SetActive(false);
  EXPECT_EQ(pool.GetObject(78), other.object);
}

TEST_F(PoolTest, GuestsAreNotHandedOut) {
  auto& guest = SceneObject::CreateInactive("Guest");
  guest.AddComponent<TYIdentifier>().ID = 79;
  guest.AddComponent<TYShareItem>().shareInformations.originGame = "bakery";
  guest.SetActive(true);
  guest.SetActive(false);
  EXPECT_FALSE(pool.GetObject(79));
  // The origin is looked at when the pool is asked, so the change counts without switching the
  // thing off again.
  guest.GetComponent<TYShareItem>()->shareInformations.originGame = TYGameManager::Instance()->GameName;
  EXPECT_EQ(pool.GetObject(79), guest);
}

TEST_F(PoolTest, ChildrenAreTakenOnceEach) {
  auto& shelf = SceneObject::Create("Shelf2");
  for (int32_t id : {5, 5, 6}) {
    // The child count is taken before the new child is added, so the names run from Book0 to
    // Book2, with the numbers 5, 5 and 6.
    SceneObject::CreateInactive(Text("Book", shelf.transform.ChildCount()), &shelf.transform)
        .AddComponent<TYIdentifier>()
        .ID = id;
  }
  SceneObject::Create("Dust", &shelf.transform);
  auto names = [&](const TYPoolManager::Numbers& ids, int most, auto accept) {
    std::string all;
    for (auto& found : TYPoolManager::GetObjectsFromChild(ids, shelf.transform, most, accept)) all += found->name + " ";
    return all;
  };
  auto any = [](auto&) { return true; };
  // The order follows the numbers asked for and not the children: 6 finds Book2, the first two 5s
  // find Book0 and Book1, and the third 5 finds nothing. A most of 0 sets no limit.
  EXPECT_EQ(names({6, 5, 5, 5}, 0, any), "Book2 Book0 Book1 ");
  EXPECT_EQ(names({5, 5, 6}, 2, any), "Book0 Book1 ");
  EXPECT_EQ(names({5, 6}, 0, [](TYIdentifier& book) { return book.ID != 5; }), "Book2 ");
  EXPECT_EQ(TYPoolManager::GetObjectFromChild(6, shelf.transform)->name, "Book2");
}

TEST_F(PoolTest, OtherThingsAreSwitchedOff) {
  auto& lamp = Get<TYBehaviour>("Lamp");
  lamp.DestroyMe();
  EXPECT_FALSE(lamp.Active());
  // A toy that is already off stays off and where it was.
  duck.SetActive(false);
  duck.DestroyMe();
  EXPECT_FALSE(duck.Active());
  EXPECT_NEAR(duck.WorldPositionX(), -2, 0.001f);
}

}
