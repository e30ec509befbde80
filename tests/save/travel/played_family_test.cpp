#include "tests/fixtures/played_family.h"

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map.h"
#include "save/travel/visitors.h"

namespace Tillory::Test {
namespace {

using Core::AwaitedVisitor;
using Core::TYShareItem;
using Extensions::TYECharacterController;

// The first ones: they lie far from each other.
std::vector<std::string> RoomsToPlayIn() {
  std::vector<std::string> names;
  for (auto& room : Core::TYGeneralGameManager::Instance()->rooms) {
    bool isPlayed = !Core::TYGeneralGameManager::Instance()->IsStartRoom(room) && room.RoomName != "GPS";
    if (isPlayed && names.size() < 6) names.push_back(room.RoomName);
  }
  return names;
}

// Everybody else is a guest.
bool LivesHere(const std::string& name) {
  auto items = TYShareItem::All();
  return std::ranges::any_of(items, [&](auto& item) { return item->object.name == name && item->BelongToThisGame(); });
}

TEST_F(PlayedFamily, EachRoomOpensTheDrawerAtItsOwnPeople) {
  for (auto* app : {"home", "spa", "airport"}) {
    if (app != std::string("home")) Open(app);
    EXPECT_LT(TYECharacterController::characters.size(), 60u) << "hundreds wait, and nobody has looked at them";
    EXPECT_GT(AwaitedVisitor::All().size(), 200u);
    std::vector<std::string> first;
    for (auto& room : RoomsToPlayIn()) {
      SCOPED_TRACE(Text(app, "/", room));
      Go(room);
      auto seen = OpenDrawer("AdultFemale");
      ASSERT_GE(seen.size(), 7u);
      EXPECT_EQ(seen.front(), Row(false).front()) << "the row is seen from its beginning";
      EXPECT_TRUE(LivesHere(seen.front()));
      auto all = Row(false);
      EXPECT_TRUE(std::ranges::is_partitioned(all, LivesHere)) << "guests stand behind";
      EXPECT_GT(all.size(), 80u);
    }
    Pause();
    auto again = OpenDrawer("AdultFemale");
    EXPECT_EQ(again.front(), Row(false).front());
    EXPECT_TRUE(LivesHere(again.front()));
  }
}

TEST_F(PlayedFamily, WhoHasGoneToAnotherAppStandsRightBehindAndIsFetched) {
  Open("mall");
  Go(RoomsToPlayIn().front());
  AwaitedVisitor::BringAll();
  WaitFrames(5);
  auto& mum = Person("CH_Mum");
  mum.ForceAddToMenu(false, true, false);
  Core::BottomMenu::Instance()->RemoveIfInMenu({}, mum.object);
  mum.transform.SetParent(&Core::TYGeneralGameManager::Instance()->rooms[1].room->SaveHierarchy->transform);
  mum.SetWorldPosition(At(0, 1));
  mum.GetComponent<TYShareItem>()->UpdateCurrentGame();
  mum.ResetMarker();
  Wait(1);

  Open("home");
  Go("LivingRoom");
  auto row = OpenDrawer("AdultFemale");
  auto place = std::ranges::find(row, "CH_Mum");
  ASSERT_NE(place, row.end()) << "she is in view at once";
  EXPECT_TRUE(std::all_of(row.begin(), place, LivesHere));
  EXPECT_FALSE(LivesHere("CH_Mum"));
  Carry("CH_Mum", At(0, 1));
  Wait(2);
  EXPECT_TRUE(LivesHere("CH_Mum"));
  Open("mall");
  EXPECT_FALSE(LivesHere("CH_Mum"));
}

TEST_F(Home, ABabyIsFetchedOutOfAHandThatWaitsInTheDrawer) {
  auto open = [&](const char* group) { Tap(group), Wait(2); };
  Go("LivingRoom");
  open("CharactersButton"), open("Women");
  Carry("CH_Mum", At(0, 1)), Wait(1);
  open("BabyGirls");
  Carry("CH_BabyGirl", "CH_Mum/Sprites/LeftHand"), Wait(1);
  ASSERT_TRUE(IsIn("CH_BabyGirl", "CH_Mum"));
  Go("Kitchen");
  open("Women"), open("BabyGirls");
  Carry("CH_BabyGirl", At(0, 1)), Wait(1);
  EXPECT_TRUE(IsIn("CH_BabyGirl", "Kitchen/Things"));
}

// Two children play, each in an app of their own.
TEST_F(Home, WhoFetchesOnlyTheBabyLeavesHerMotherWhereSheIs) {
  auto isHere = [&](const char* who) {
    int count = 0;
    AwaitedVisitor::BringAll();
    for (auto& item : TYShareItem::All()) count += item->object.name == who && item->BelongToThisGame();
    return count;
  };
  const char *mum = "CH_Mum", *baby = "CH_BabyGirl";
  Go("LivingRoom");
  auto putIntoRoom = [&](const char* who) {
    AwaitedVisitor::BringAll();
    WaitFrames(5);
    auto& person = Person(who);
    person.ForceAddToMenu(false, true, false);
    Core::BottomMenu::Instance()->RemoveIfInMenu({}, person.object);
    person.transform.SetParent(&Core::TYGeneralGameManager::Instance()->rooms[1].room->SaveHierarchy->transform);
    person.SetWorldPosition(Vector2{Core::TYGeneralGameManager::Instance()->rooms[1].leftLimit + 8, 0.5f});
    person.GetComponent<TYShareItem>()->UpdateCurrentGame();
    person.ResetMarker();
    Wait(0.2f);
  };
  putIntoRoom(mum);
  putIntoRoom(baby);
  ASSERT_TRUE(Person(mum).socketData.leftHand->Receive(Person(baby).DraggableObject()));
  Wait(2);

  Open("mall");
  putIntoRoom(mum);
  EXPECT_EQ(isHere(mum), 1);
  EXPECT_EQ(isHere(baby), 1) << "she came in her mother's hand";

  Open("home");
  EXPECT_EQ(isHere(mum) + isHere(baby), 0);
  Go("LivingRoom");
  Tap("CharactersButton"), Wait(1.5f), Tap("BabyGirls"), Wait(1.5f);
  Carry(baby, At(0, 2));
  Wait(2);
  EXPECT_EQ(isHere(baby), 1);
  EXPECT_EQ(isHere(mum), 0);
  Restart();
  EXPECT_EQ(isHere(baby), 1);
  EXPECT_EQ(isHere(mum), 0);

  Open("mall");
  EXPECT_EQ(isHere(mum), 1) << "nobody has fetched her";
  EXPECT_EQ(isHere(baby), 0);
  EXPECT_FALSE(IsIn(baby, mum));
  Open("home");
  EXPECT_EQ(isHere(baby), 1);
  EXPECT_EQ(isHere(mum), 0);
}

}
}
