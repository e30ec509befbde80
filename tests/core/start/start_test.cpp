#include <unistd.h>

#include "core/rooms/camera_manager.h"
#include "core/start/permissions.h"
#include "core/texts/translators.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawn_place.h"
#include "engine/input/touches.h"
#include "engine/interface/control.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "services/frame/popups.h"
#include "tests/fixtures/started_app.h"

namespace Tillory::Test {

using StartTest = StartedApp;
using Services::Permissions::PermissionHandler;

TEST_F(StartTest, AllRoadsLeadIntoTheGame) {
  EXPECT_LT(WaitForMainScene(), 15);
  EXPECT_TRUE(Game().enableSharing);
  EXPECT_FALSE(Game().GameStarted());
  EXPECT_EQ(WaitFor([] { return Game().GameStarted(); }), 79) << "2.6 s, and the frame in which it starts";
  EXPECT_FALSE(DrivenGame::hasStarted()) << "its first load is still to come";
  Wait(1);
  Ref<SceneObject> cover = Game().loadObject;
  EXPECT_TRUE(cover->IsActive());
  EXPECT_GT(DrawnPlace(*cover).Compare(DrawnPlace(*SceneObject::FindPath("Hall/Sign"))), 0)
      << "it covers whatever there is";
  Wait(2);
  EXPECT_TRUE(DrivenGame::hasStarted());
  EXPECT_FALSE(cover->IsActive());
  EXPECT_EQ(Room(), "Hall");
  EXPECT_EQ(Preferences::GetInt("DisableSave"), 2);
  EXPECT_EQ(errors, "");
}

TEST_F(StartTest, SavingIsOnOnlyWhereItCanBe) {
  struct Case {
    const char *setting, *value;
    bool isSaved;
  };
  for (auto [setting, value, isSaved] :
       {Case{"free", "100", true}, {"free", "99", false}, {"memory", "1550", true}, {"memory", "1549", false}}) {
    SCOPED_TRACE(Text(setting, " ", value));
    Open();
    Device::Set(setting, value);
    WaitForMainScene();
    EXPECT_EQ(Game().enableSharing, isSaved);
    EXPECT_EQ(TYGameManager::SharedFolder(),
              folder + (isSaved ? "/Android/data/group.brightlane"
                                : "/Android/data/tillory.startroom/files/group.brightlane"));
    if (isSaved) continue;
    EXPECT_EQ(WaitFor([] { return DrivenGame::hasStarted(); }), 1) << "nothing to wait for";
  }
}

// Each way through the questions: what the phone says, and which buttons are pressed.
TEST_F(StartTest, ThePlayerMayPlayWithoutSaving) {
  struct Case {
    const char* permission;
    std::string presses;  // o: the first button, x: the second
    std::string questions;
    int32_t disableSave;
  };
  for (auto& [permission, presses, questions, disableSave] : {
           Case{"blocked", "oo", "permission_popup_msg_2 permission_popup_msg_0 ", 1},
           {"blocked", "o", "permission_popup_msg_0 ", 1},  // it was asked under this build already
           {"granted", "", "", 2},
           {"ask", "o", "permission_popup_msg_2 ", 2},
           {"ask", "xoo", "permission_popup_msg_2 permission_save permission_popup_msg_2 ", 2},
           {"ask", "xx", "permission_popup_msg_2 permission_save ", 1},
           {"denied", "oxx", "permission_popup_msg_2 permission_popup_msg_1 permission_save ", 1},
       }) {
    SCOPED_TRACE(Text(permission, " ", presses));
    Open();
    Device::Set("permission", permission);
    Wait(3);
    auto& popup = dynamic_cast<Vessant::UIPopUpPermission&>(*PermissionHandler::Instance()->PermissionUi);
    std::string asked;
    for (char press : presses) {
      ASSERT_TRUE(popup.Active());
      asked += popup.Message->Key() + " ";
      std::string before = popup.Message->Key();
      Tap(*(press == 'o' ? popup.Ok : popup.Exit));
      // The phone takes its time to answer.
      for (int i = 0; i < 200 && popup.Active() && popup.Message->Key() == before; ++i) usleep(1000), Wait(1);
    }
    EXPECT_EQ(asked, questions);
    WaitForMainScene();
    EXPECT_EQ(Preferences::GetInt("DisableSave"), disableSave);
    EXPECT_EQ(Game().enableSharing, disableSave == 2);
  }
}

TEST_F(StartTest, ThePhonesSettingsCanChangeTheAnswer) {
  Device::Set("permission", "blocked");
  Wait(3);
  PermissionHandler::Instance()->OpenSettings();
  App::Focus(false);
  Device::Set("permission", "granted");
  App::Focus(true);
  EXPECT_LT(WaitForMainScene(), 15);
  EXPECT_TRUE(Game().enableSharing);
}

static int savesCounted;

TEST_F(StartTest, APauseSavesAndLeadsToTheStartRoom) {
  Start();
  auto& camera = *TYCameraManager::Instance();
  savesCounted = 0;
  auto count = [] { ++savesCounted; };
  TYSharing::Instance().onBeforeSave.Add(+count);
  camera.GoToRoom("Attic", 0.5f);
  Game().listenToFocusUnfocus = false;  // an advertisement
  App::Pause(true), App::Pause(false);
  EXPECT_EQ(savesCounted, 0);
  EXPECT_EQ(Room(), "Attic");

  Game().listenToFocusUnfocus = true;
  App::Pause(true);
  Game().OnAppPause(true);
  EXPECT_EQ(savesCounted, 1);
  EXPECT_EQ(Room(), "Hall");
  EXPECT_TRUE(Game().loadObject->IsActive());
  App::Pause(false);
  Game().OnAppPause(true);  // it still loads
  EXPECT_EQ(savesCounted, 1);
  EXPECT_EQ(WaitFor([] { return DrivenGame::hasStarted(); }), 3);
  EXPECT_FALSE(Game().loadObject->IsActive());
  App::Pause(true), App::Pause(false);
  EXPECT_EQ(savesCounted, 2);
  TYSharing::Instance().onBeforeSave.Remove(+count);
}

TEST_F(StartTest, TheBackKeyLeadsWhereARoomSays) {
  Start();
  for (auto [from, to] : {std::pair{"Attic", "Hall"}, {"Hall", "Hall"}, {"Cellar", "Cellar"}}) {
    SCOPED_TRACE(from);
    TYCameraManager::Instance()->GoToRoom(from, 0.5f);
    auto promotion = SceneObject::FindPath("Frame/OtherApps")->GetComponent<Vessant::UIScreen>();
    promotion->Show();
    Touches::PressBack(), Wait(1);
    EXPECT_FALSE(promotion->Active()) << "it goes first";
    EXPECT_EQ(Room(), from);
    Touches::PressBack(), Wait(1);
    EXPECT_EQ(Room(), to);
  }
  EXPECT_EQ(errors, "");
}

TEST_F(StartTest, AResetBeginsAnewAndIsHeardOnce) {
  Start();
  sounds.clear();
  TYCameraManager::Instance()->GoToRoom("Attic", 0.5f);
  TYCameraManager::Instance()->GoToRoom("Hall", 0.5f);
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "Attic");
  TYCameraManager::Instance()->GoToRoom("Attic", 0.5f);
  Ref<TYGameManager> before = Game();
  TYGameManager::Reset();
  EXPECT_EQ(std::exchange(sounds, ""), "start-anew ");
  Wait(2);
  EXPECT_FALSE(before);
  EXPECT_NE(std::exchange(sounds, "").find("start-anew"), std::string::npos);
  Start();
  EXPECT_EQ(TYSaveManager::Instance()->commonData.lastReset, 1);
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "");
  Open(), Start();
  EXPECT_EQ(sounds.find("start-anew"), std::string::npos);
  EXPECT_EQ(TYSaveManager::Instance()->versioning.lastReset, 1);
}

TEST_F(StartTest, TheBuildAndItsFoldersAreKnown) {
  Device::Open("/tmp/data/of/mine", "tillory.startroom");
  FrameworkDirectories::path.clear();
  EXPECT_EQ(FrameworkDirectories::GetSharingPath(), "/tmp/data/of/mine/Android/data");
  EXPECT_EQ(FrameworkDirectories::GetSharingFolderName(), "group.brightlane");

  auto build = RuntimeGameInformations::Instance();
  EXPECT_EQ(build->BuildDate().tm_year, 126);
  EXPECT_EQ(build->BuildDate().tm_yday, 0);
  for (auto [system, version] : {std::pair{"Android OS 9 / API-28 (PPR1/5)", "9"},
                                 {"Android OS 9", "9"},
                                 {"Some other / system", "Some other / system"}}) {
    Device::Set("system", system);
    EXPECT_EQ(build->OSVersion(), version);
  }
}

}
