/*
 * Plays the frameroom app through taps, waits and restarts and checks what advertisements do to
 * it: locks that a rewarded video opens, hearts that a video pays, and interstitials between
 * rooms. The settings go into a device file ahead of a restart, so a test that needs other ads
 * first calls StartWith or UseNetworks and then acts. Results are read back from the scene, the
 * save and Device::Asked, which holds what the app wanted of the device. State outlives a restart,
 * so some loops undo or vary what the last case left.
 */
#include <fstream>

#include "core/drawer/bottom_menu.h"
#include "core/driving/finger.h"
#include "core/rewards/presenting.h"
#include "core/start/game_manager.h"
#include "core/toys/physics_link.h"
#include "engine/content/resources.h"
#include "engine/frame.h"
#include "engine/physics/collider.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "extensions/characters/character_controller.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "services/ads/interstitials.h"
#include "services/ads/locks.h"
#include "services/ads/monetization_canvas.h"
#include "services/frame/main_canvas.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"

namespace Tillory::Test {

// The two rooms of "frameroom", where the fake ad stands in until a test asks for the networks.
class Ads : public PlayedApp {
 protected:
  // newYear is the start of 2026 in UTC, in seconds since 1970, so newYear + 4 * day + 60 is
  // 2026-01-05 at 00:01.
  static constexpr int64_t newYear = 1767225600, day = 86400;

  Ads() : PlayedApp("frameroom") { Go("Yard"); }

  // The temporary stream closes at the end of its statement, so the settings are on the disk
  // before Restart. They replace those of an earlier call.
  void StartWith(std::string_view settings) {
    std::ofstream(Device::Storage() + "/device") << "network local\n" << settings;
    Restart();
    Wait(0.2f);
  }
  void UseNetworks(std::string_view settings) { StartWith(Text("fake-ads off\n", settings)); }
  void Push(const Which& button) {
    Tap(button);
    Wait(0.3f);
  }
  // The default of 5.2 seconds, with the 0.3 that Push has waited, outlasts a countdown that
  // starts at 5.
  void WatchFakeVideo(const Which& button, float seconds = 5.2f) {
    Push(button);
    Wait(seconds);
    Push("FakeAd/Close");
  }
  void Unlock(const char* lock) {
    WatchFakeVideo(lock);
    Push("Confirmation/Board/Ok");
  }
  // A door takes 2.1 seconds, 1.5 before the tap and 0.6 after it. On return the app is 0.6
  // seconds past the last tap, and tests of what a door sets off count on that.
  void GoThroughDoors(int count) {
    while (count-- > 0) {
      Wait(1.5f);
      Tap(Room() == "Yard" ? "ToShed" : "ToYard");
      Wait(0.6f);
    }
  }
  void OpenDrawer() {
    Core::BottomMenu::Instance()->SetActiveMenuGroup("AdultFemale");
    Core::BottomMenu::Instance()->ShowMenu();
    Wait(1.5f);
  }

  static Custom::AdsManager& Manager() { return *Custom::AdsManager::Instance(); }
  static bool IsLocked(const Which& lock) { return !IsIn(lock, "Locker"); }
  // Gives the first letters of the closed locks in the order of the locker's list, whichever room
  // is open. GMBDS means that GuestLock, MannequinLock, BasketLock, DogLock and StageLock are all
  // closed.
  static std::string Locked() {
    std::string names;
    for (auto& button : Custom::CharacterLocker::Instance()->rewardedVideoButtons)
      names += IsLocked(button) ? button->object.name.substr(0, 1) : "";
    return names;
  }
  static bool CanPickUpGuest() {
    return Person("CH_Guest").DraggableObject()->Physics()->DraggableCollider()->IsEnabled();
  }
  static int Hearts() { return Core::TYSaveManager::Instance()->commonData.Hearts(); }
  static bool HeedsPauses() { return Core::TYGameManager::Instance()->listenToFocusUnfocus; }
  static std::string LastAsked() { return Device::Asked().empty() ? "" : Device::Asked().back(); }
};

// ---- Locks

TEST_F(Ads, OnlyAVideoWatchedToItsEndAndConfirmedUnlocks) {
  Go("Shed");
  EXPECT_EQ(Locked(), "GMBDS");
  EXPECT_FALSE(CanTouch("Dog"));
  // 4 seconds and the 0.3 of Push stay below the 5 of the countdown, so closing now brings no
  // confirmation.
  WatchFakeVideo("DogLock", 4);
  EXPECT_FALSE(Shows("Confirmation"));

  Push("StageLock");
  EXPECT_EQ(Get<InterfaceText>("FakeAd/Timer").text, "5");
  EXPECT_TRUE(Vessant::UICanvasMainScene::Instance()->TakeBackKey());
  Wait(5.2f);
  EXPECT_EQ(Get<InterfaceText>("FakeAd/Timer").text, "0");
  Push("FakeAd/Close");
  EXPECT_TRUE(Get<InterfaceText>("Confirmation/Board/Sentence").text.starts_with("Thank you"));
  // The video has been watched to its end, but StageLock holds Platform back until Ok.
  EXPECT_FALSE(Shows("Platform"));
  Push("Confirmation/Board/Ok");
  EXPECT_EQ(Locked(), "GMBD");
  EXPECT_TRUE(Heard("reward"));
  EXPECT_TRUE(Shows("Platform"));
  EXPECT_FALSE(Vessant::UICanvasMainScene::Instance()->TakeBackKey());
}

TEST_F(Ads, SomebodyAndAStageAreFreeForTheDayAndAllElseForGood) {
  Core::TYSaveManager::Instance()->commonData.OnHeartsChaged.Clear();  // fake videos pay hearts, which bring offers
  OpenDrawer();
  EXPECT_FALSE(CanPickUpGuest());
  Unlock("GuestLock");
  Wait(3);
  Carry("CH_Guest", At(3, 1));
  Wait(1);
  EXPECT_FALSE(Person("CH_Guest").IsInMenu());
  Core::BottomMenu::Instance()->HideMenu(true);
  for (auto lock : {"MannequinLock", "BasketLock"}) Unlock(lock);
  Go("Shed");
  for (auto lock : {"DogLock", "StageLock"}) Unlock(lock);
  EXPECT_TRUE(CanTouch("Dog"));
  Restart();
  EXPECT_EQ(Locked(), "");
  EXPECT_TRUE(Shows("Platform"));

  // A day later G and S are closed again, while the mannequin, the basket and the dog stay open.
  SetDate(newYear + day);
  Restart();
  Go("Yard");
  Wait(1);
  EXPECT_EQ(Locked(), "GS");
  EXPECT_TRUE(Person("CH_Guest").OwnedByMenu());
  EXPECT_FALSE(CanPickUpGuest());
  EXPECT_FALSE(Shows("Platform"));
}

TEST_F(Ads, TheDayTestIgnoresTheYearAndWhatItCannotRead) {
  SetDate(newYear + 4 * day + 60);
  WaitFrames(1);
  // It is 00:01 on January 5. Ten seconds past midnight is the same day, and so is January 5 of
  // 2025, as the year doesn't count. 23:59:59 is 61 seconds ago yet on another day. A date in
  // another form, or none, counts as passed, so that the lock closes rather than staying open for
  // good.
  for (auto [date, hasPassed] : {std::pair{"2026-01-05 00:00:10", false},
                                 {"2025-01-05 23:00:00", false},
                                 {"2026-01-04 23:59:59", true},
                                 {"5.1.2026", true},
                                 {"", true}}) {
    Preferences::SetText("StageLock_unlock_date", date);
    EXPECT_EQ(Get<Custom::RewardedVideoButton>("StageLock").DayHasPassed(), hasPassed) << date;
  }
}

TEST_F(Ads, NoSaveHoldsALockAndNoneOpensOne) {
  Core::TYSharing::Instance().Save();  // as before another app is started
  WaitFrames(2);
  EXPECT_EQ(Locked(), "GMBDS");
  Pause();
  Restart();
  EXPECT_EQ(Locked(), "GMBDS");
  EXPECT_EQ(Scene::Current().FindAll<Custom::RewardedVideoButton>(true).size(), 5u);
  StartWith("memory 1024\n");  // which doesn't save
  EXPECT_EQ(Locked(), "GMBDS");
  EXPECT_FALSE(CanPickUpGuest());
}

TEST_F(Ads, WithoutVideosNothingIsLocked) {
  // A mediation that has interstitials but no rewarded videos couldn't open a lock, so none is
  // closed.
  UseNetworks("ads-mediation interstitial\n");
  EXPECT_EQ(Locked(), "");
  EXPECT_TRUE(CanPickUpGuest());
  StartWith("");
  DestroyNow(Custom::AdsManager::Instance());
  Pause();
  EXPECT_EQ(Locked(), "");
}

TEST_F(Ads, ANetworksVideoUnlocksUnlessItIsCancelledOrFails) {
  // In the last case both networks have videos. ads-children is asked first, and when its video
  // breaks the lock stays closed; the other network doesn't step in.
  struct {
    const char *settings, *shownBy;
    bool pays;
  } cases[] = {{"ads-mediation rewarded", "mediation", true},
               {"ads-mediation rewarded early", "mediation", true},
               {"ads-mediation rewarded cancel", "mediation", false},
               {"ads-mediation rewarded broken", "mediation", false},
               {"ads-children rewarded", "children", true},
               {"ads-children rewarded broken\nads-mediation rewarded", "children", false}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.settings);
    UseNetworks(each.settings);
    for (auto lock : {"BasketLock", "MannequinLock"}) {  // the second video is loaded after the first
      Tap(lock);
      EXPECT_EQ(LastAsked(), Text("advertisement ", each.shownBy));
      Wait(4);
      EXPECT_TRUE(HeedsPauses());
      ASSERT_EQ(Shows("Confirmation"), each.pays);
      if (each.pays) Push("Confirmation/Board/Ok");
      EXPECT_EQ(IsLocked(lock), !each.pays);
      // Forgets the opened lock, which would otherwise still be open after the next restart and
      // leave the next case nothing to tap.
      Preferences::Delete(Text(lock, "_isUnlocked"));
    }
  }
}

TEST_F(Ads, ALockWaitsWhileTheNetworkHasNoVideo) {
  UseNetworks("ads-mediation rewarded offline\n");
  EXPECT_EQ(Picture("BasketLock"), "lock-waiting");
  Push("BasketLock");
  EXPECT_EQ(Manager().rewardedVideoButtonName, "");
  Device::Set("ads-mediation", "rewarded");
  // Initialize may run again on a manager in use, and the lock then learns that there is a video.
  Manager().Initialize();
  Wait(0.2f);
  EXPECT_EQ(Picture("BasketLock"), "lock-video");
}

// ---- Hearts

TEST_F(Ads, AVideoIsOfferedWhenTheHeartsRiseToFourShortOfAGift) {
  // Gifts lie at 7 and 14: 3 hearts are four short of the first and 10 four short of the second.
  // An offer needs a rise to such a number, so neither loading 3 hearts nor falling from 13 to 3
  // brings one.
  Core::AddHearts(2);
  EXPECT_FALSE(Shows("HeartsOffer"));
  Core::AddHearts(1);
  Wait(0.1f);
  Push("HeartsOffer/Board/Close");
  Restart();
  EXPECT_FALSE(Shows("HeartsOffer"));
  Core::AddHearts(7);
  Wait(0.1f);
  WatchFakeVideo("HeartsOffer/Board/Ok");
  Wait(2.5f);
  EXPECT_EQ(Hearts(), 13);
  EXPECT_FALSE(Shows("HeartOrigin"));
  Core::AddHearts(-10);
  EXPECT_FALSE(Shows("HeartsOffer"));
}

TEST_F(Ads, ANetworksVideoPaysHeartsOnceHoweverOftenTheManagerIsInitialized) {
  setenv("TILLORY_ADS_KEY", "secret", 1);
  UseNetworks("ads-mediation rewarded\n");
  Manager().Initialize();
  unsetenv("TILLORY_ADS_KEY");
  EXPECT_EQ(Manager().appKey, "");
  Core::AddHearts(3);
  Wait(0.1f);
  Push("HeartsOffer/Board/Ok");
  Wait(5);
  // 3 hearts and 3 for the video. If the second Initialize had added its listeners again, the
  // video would have paid twice and left 9.
  EXPECT_EQ(Hearts(), 6);
  EXPECT_FALSE(Shows("Confirmation"));
}

// ---- Doors

TEST_F(Ads, EveryThirdDoorOnlineBringsAnInterstitial) {
  StartWith("ads-mediation interstitial\n");
  Device::Set("network", "none");
  // Doors passed offline don't count. If they did, 2 + 2 would already have gone past the third.
  GoThroughDoors(2);
  Device::Set("network", "local");
  GoThroughDoors(2);
  EXPECT_FALSE(Shows("FakeLoading"));
  GoThroughDoors(1);
  EXPECT_TRUE(Shows("FakeLoading"));
  Wait(0.6f);
  EXPECT_FALSE(Shows("FakeLoading"));
  EXPECT_FALSE(Get<InterfaceText>("FakeAd/Timer").IsEnabled());
  Push("FakeAd/Close");
  // The count starts over after an ad, so this door is the first of the next three.
  GoThroughDoors(1);
  EXPECT_FALSE(Shows("FakeLoading"));
}

TEST_F(Ads, AfterAnInterstitialTheGameGoesOnAndSavesEvenIfItFailed) {
  for (auto settings : {"ads-mediation interstitial\n", "ads-mediation interstitial broken\n",
                        "ads-mediation interstitial\nads-children interstitial broken\n"}) {
    SCOPED_TRACE(settings);
    UseNetworks(settings);
    GoThroughDoors(3);
    Wait(2);
    EXPECT_TRUE(LastAsked().starts_with("advertisement"));
    // The player must end up in the room that the door led to, whether the ad ran or broke.
    EXPECT_EQ(Manager().interstititialRoomName, Room());
    EXPECT_FALSE(Shows("FakeLoading"));
    EXPECT_TRUE(HeedsPauses());
  }
}

TEST_F(Ads, HowEachEndsIsReported) {
  const std::pair<const char*, const char*> videos[] = {{"ads-mediation rewarded offline", "DISABLED BasketLock; "},
                                                        {"ads-mediation rewarded", "SUCCESS BasketLock; "},
                                                        {"ads-mediation rewarded cancel", "CANCELED BasketLock; "},
                                                        {"ads-mediation rewarded broken", "ERROR "}};
  for (auto [settings, outcome] : videos) {
    SCOPED_TRACE(settings);
    UseNetworks(settings);
    Reports reports;
    Tap("BasketLock");
    // Two taps on a lock that waits must give a single DISABLED, which the count of semicolons
    // below checks.
    if (std::string_view(settings).ends_with("offline")) Tap("BasketLock");
    Wait(4);
    std::string heard = reports.Of("F_videoAdReward_Items");
    EXPECT_TRUE(heard.starts_with(outcome)) << heard;
    if (!heard.starts_with("SUCCESS")) EXPECT_EQ(std::ranges::count(heard, ';'), 1) << heard;
  }
  for (auto [settings, outcome] :
       {std::pair{"ads-mediation interstitial", "SUCCESS "}, {"ads-mediation interstitial broken", "ERROR "}}) {
    UseNetworks(settings);
    Reports reports;
    GoThroughDoors(3);
    Wait(2);
    std::string heard = reports.Of("F_interstitialAd_Items");
    EXPECT_TRUE(heard.starts_with(outcome)) << heard;
  }
}

TEST_F(Ads, OnlyListedOutfitsAndPeopleAreReported) {
  // Without fake ads and without a network no lock holds CH_Guest back, so it can be carried at
  // once.
  UseNetworks("");
  Reports reports;
  OpenDrawer();
  Carry("CH_Guest", At(3, 4));
  Wait(2);
  Put("clothes/dress", At(5, 1), "Unlisted");
  Wait(0.1f);
  Carry("Suit", "CH_Guest");
  Wait(1);
  Carry("Unlisted", "CH_Guest");
  Wait(1);
  // Makes sure that the second outfit was put on, as otherwise its absence from the reports would
  // prove nothing.
  ASSERT_TRUE(IsIn("Unlisted", "CH_Guest"));
  EXPECT_EQ(reports.Of("F_unlockedByDefault_Items"), "CLOTH Suit; ");
  EXPECT_EQ(reports.Of("outfits"), "Suits Suit; ");
  EXPECT_EQ(reports.Of("usage"), "Guests CH_Guest; ");
}

TEST_F(Ads, QuittingDuringAnAdvertisementSaves) {
  for (bool isMinimised : {false, true}) {
    UseNetworks("ads-mediation interstitial\n");
    // The ball goes to another place in each round, so the save of the first can't pass for that
    // of the second.
    Carry("YardBall", At(isMinimised ? 4 : 2, 1));
    Wait(1);
    float x = Position("YardBall").x;
    ASSERT_TRUE(Manager().ShowInterstitial());
    App::Pause(isMinimised);
    EXPECT_EQ(Room(), "Yard") << "that pause is none";
    App::PauseForGood();
    // After Crash the place of the ball has to come from the save that PauseForGood made in the
    // midst of the ad.
    Crash();
    Go("Yard");
    EXPECT_NEAR(Position("YardBall").x, x, 0.05f);
  }
}

TEST_F(Ads, AFingerThatAPauseTakesOffALockAsksForNoVideo) {
  UseNetworks("ads-mediation rewarded\n");
  // The finger is still on the lock after two frames, so the pause cuts the tap short.
  Core::DrivenFinger::Tap(Thing("BasketLock"));
  WaitFrames(2);
  Pause();
  Wait(3);
  EXPECT_EQ(LastAsked(), "");
  EXPECT_EQ(Locked(), "GMBDS");
}

TEST_F(Ads, NoAppOfTheFamilyHasAny) {
  std::vector<std::string> family;
  for (auto& app : Apps::All()) {
    if (app.package.starts_with("brightlane.")) family.push_back(app.name);
  }
  auto count = [] {
    Scene& scene = Scene::Current();
    return scene.FindAll<Custom::AdsManager>(true).size() + scene.FindAll<Custom::ArrowCounter>(true).size() +
           scene.FindAll<Custom::RewardedVideoButton>(true).size();
  };
  // One manager, two arrow counters and five locks. Finding them here shows that the count works,
  // so that a 0 in the other apps means something.
  ASSERT_EQ(count(), 1u + 2 + 5);
  for (auto& app : family) {
    Open(app);
    EXPECT_EQ(count(), 0u) << app;
  }
}

}
