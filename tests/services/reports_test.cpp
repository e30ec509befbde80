/*
 * Checks what is reported, and how often, when a child moves between rooms, taps, carries, dresses
 * people and presses buttons. Most tests act and then compare the text that Reports has gathered
 * for one event name. Of also uses up what it returns, so a call whose result is dropped clears
 * earlier events before the next step. The last test plays nothing: it opens the apps in turn and
 * checks their watchers and outfit numbers.
 */
#include "tests/fixtures/reports.h"

#include <filesystem>
#include <set>

#include "core/rewards/gifts.h"
#include "engine/time/calendar.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/pets/pet_controller.h"
#include "save/sharing.h"
#include "services/reports/people_events.h"
#include "services/reports/room_events.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using Reporting = Home;

TEST_F(Reporting, StaysAreRoundedAndTheTitleIsNoRoom) {
  Reports reports;
  Go("Kitchen");
  EXPECT_EQ(reports.Of("room"), "Kitchen _inside; ");
  EXPECT_EQ(reports.Of("room_sessions"), "");
  // Stays are written as minutes_seconds, rounded to the nearest ten seconds with halves going up:
  // 65 becomes 70 and so 1_10, 3599 becomes 3600 and so 60_0, without hours. When the clock is set
  // back the size of the step counts, so -90 gives 1_30.
  const std::pair<int, const char*> stays[] = {{4, "0_0"},   {5, "0_10"},    {64, "1_0"},
                                               {65, "1_10"}, {3599, "60_0"}, {-90, "1_30"}};
  for (auto [seconds, text] : stays) {
    SetDate(Calendar::Now());
    Go("Pantry");
    // Entering the Pantry has ended a stay in the Kitchen, and that report must be cleared first.
    reports.Of("room_sessions");
    SetDate(Calendar::Now() + seconds);
    Go("Kitchen");
    EXPECT_EQ(reports.Of("room_sessions"), Text("Pantry ", text, "; "));
  }
  reports.Of("room");
  Go("MainMenu");
  EXPECT_EQ(reports.Of("room"), "");
  EXPECT_EQ(reports.Of("room_sessions"), "Kitchen 0_0; ");
}

TEST_F(Reporting, EachUseCountsOnceWhateverWasLoaded) {
  Go("Bedroom");
  const std::function<void()> interruptions[] = {[] {}, [&] { Restart(); }, [&] { Pause(); },
                                                 [] { Core::TYSharing::Instance().onAfterLoad(); }};
  // Stepped inside SCOPED_TRACE to -2, -1, 0 and 1, so each round drops its things at fresh spots;
  // in the first, Mum is carried to -10 and Dotty to -17.
  float x = -3;
  for (auto& interrupt : interruptions) {
    SCOPED_TRACE(x += 1);
    interrupt();
    Reports reports;
    Tap(Get<FB::FB_RoomDraggableEvent>("Bedroom").draggable);
    Tap("CH_Sister");
    EXPECT_EQ(reports.Of("room") + reports.Of("characters"), "") << "a tap carries nothing";
    Wait(1);
    Tap(Get<FB::FB_RoomClickableEvent>("Bedroom").clickableReference.Target());
    Carry(Get<FB::FB_RoomDraggableEvent>("Bedroom").draggable, At(x, 0.5f));
    EXPECT_EQ(reports.Of("room"), "Bedroom lamp; Bedroom teddy; ");
    Carry("CH_Mum", At(x - 8, 0.6f));
    EXPECT_EQ(reports.Of("characters"), "AdultFemales Mum; ");
    Carry("Dotty", At(x - 15, 0.6f));
    EXPECT_EQ(reports.Of("pets"), "Pets Dotty; ");
  }
}

TEST_F(Reporting, AGiftCountsFromTheDayItIsWon) {
  Go("Playroom");
  auto& gift = Get<Core::TYDayGiftItem>("SpinningTop");
  gift.SetActive(true);
  gift.AllocateGift();
  for (auto& interrupt : {std::function<void()>([] {}), {[&] { Restart(); }}}) {
    interrupt();
    Wait(1);
    Reports reports;
    // Looked up by name in each round, since the reference above was taken before the restart. The
    // gift is allocated once, ahead of both rounds.
    Carry("SpinningTop", Position(Thing("SpinningTop")) + Vector2{1, 0});
    EXPECT_EQ(reports.Of("room"), "Playroom SpinningTop; ");
  }
}

TEST_F(Reporting, WhatComesLateCountsOnceHoweverManyLoadsHaveWaitedForIt) {
  Go("Bedroom");
  auto& late = SceneObject::Create("Late").AddComponent<FB::FB_RoomClickableEvent>();
  late.eventName = FB::RoomsEvents::room_sessions;
  late.parameterValue = "late";
  WaitFrames(2);
  // Each pause loads once more while the watcher still has no target; if each load left a listener
  // of its own, the tap below would report more than once.
  Pause();
  Pause();
  auto lamp = Get<FB::FB_RoomClickableEvent>("Bedroom").clickableReference.Target();
  late.clickableReference.SetTarget(lamp);
  WaitFrames(2);
  Reports reports;
  Tap(lamp);
  EXPECT_EQ(reports.Of("room_sessions"), " late; ");
}

TEST_F(Reporting, OnlyTheChildsDressingInOwnOutfitsCounts) {
  Go("Dressing");
  Restart();
  Reports reports;
  auto& aunt = Person("CH_Aunt");
  auto putOn = [&](SceneObject& outfit) {
    Carry(outfit, aunt);
    Wait(1);
    EXPECT_TRUE(IsIn(outfit, aunt));
    return reports.Of("wearables");
  };
  Core::TYSharing::Instance().onAfterLoad();  // a second load without a save
  EXPECT_EQ(putOn(Thing("BallGown")), "Cloth BallGown; ");

  using Item = Core::TYShareItem;
  // Each function breaks one condition on a fresh dress, which can still be put on but must not
  // count. The plus signs turn the lambdas into plain function pointers, as the list needs one
  // common type.
  for (auto spoil : {+[](Item& item) { item.shareInformations.originGame = "mall"; },
                     +[](Item& item) { item.shareInformations.staticObjectID = 0; },
                     +[](Item& item) { item.enabledSharing = false; }}) {
    auto& dress = Put("clothes/dress", Position(aunt) + Vector2{3, 0});
    Wait(0.1f);
    spoil(Get<Item>(dress));
    EXPECT_EQ(putOn(dress), "");
  }
  Pause();
  EXPECT_EQ(reports.Of("wearables"), "");

  Go("LivingRoom");
  reports.Of("pets");
  Carry("PetJumper", "Dog");
  EXPECT_EQ(reports.Of("pets"), "Outfits PetJumper; ");
}

TEST_F(Reporting, ButtonsOfTitleAndGame) {
  Reports reports;
  ASSERT_TRUE(WaitUntil([] { return CanTouch("MainMenu/Play"); }));
  Tap("SettingsButton");
  Wait(1);
  // Holding the button for 1 second must report nothing; the 5.1 seconds at the end of this test
  // are enough.
  Press("ResetButton", 1);
  EXPECT_EQ(reports.Of("hud"), "");
  Tap("MainMenu/Play");
  Wait(2);
  Tap("MapButton");
  EXPECT_EQ(reports.Of("hud"), "MainScreen play; InGameScreen map; ");
  Go("MainMenu");
  Wait(1);
  Tap("SettingsButton");
  Wait(1);
  Press("ResetButton", 5.1f);
  EXPECT_EQ(reports.Of("hud"), "MainScreen reset; ");
}

TEST_F(Reporting, EverybodyAndEachGiftOfTheFamilyReportsOnce) {
  // Kept across the apps, so an outfit number must be unique in the whole family, while the
  // reported ids are gathered anew for each app.
  std::set<int32_t> outfits;
  for (auto& folder : std::filesystem::directory_iterator(Checkout() / "content/apps")) {
    std::string app = folder.path().filename();
    SCOPED_TRACE(app);
    Open(app);
    // Both kinds of watcher go into one multiset, so a thing watched by both counts 2 and fails.
    std::multiset<int32_t> reported;
    for (auto& event : Scene::Current().FindAll<FB::FB_CarriedEvent>(false)) {
      if (event->draggable) reported.insert(event->draggable->object.InstanceId());
    }
    for (auto& event : Scene::Current().FindAll<FB::FB_RoomDraggableEvent>(false)) {
      if (event->draggable) reported.insert(event->draggable->object.InstanceId());
    }
    for (auto& gift : Scene::Current().FindAll<Core::Prize>(true)) {
      if (gift->GetComponent<Core::TYDraggableObject>())
        EXPECT_EQ(reported.count(gift->object.InstanceId()), 1u) << gift->object.Path();
    }
    for (auto& item : Core::TYShareItem::All()) {
      if (!item->IsFromThisGame()) continue;
      if (item->GetComponent<Extensions::TYEClothing>()) {
        int32_t number = item->shareInformations.staticObjectID;
        EXPECT_TRUE(number != 0 && outfits.insert(number).second) << item->object.Path();
      }
      if (item->IsCharacter() || item->GetComponent<Extensions::TYEPetController>())
        EXPECT_EQ(reported.count(item->object.InstanceId()), 1u) << item->object.Path();
    }
  }
}

}
