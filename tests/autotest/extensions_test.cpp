/*
 * Plays the launcher as a user would: it picks where games come from, starts, downloads and
 * deletes them, then looks at the screen, the messages and the disk. Choose sets the source,
 * Install puts a baked bundle there, and Play waits until the game runs. Download tests begin with
 * StartWithServer, which adds a listener that fills the static heard; Outcome waits for that and
 * empties it. The servers are set up by the tests themselves and give out the baked bundles, or
 * spoil them on purpose.
 */
#include <thread>

#include "autotest/auto_test.h"
#include "autotest/extensions_panel.h"
#include "core/start/game_manager.h"
#include "engine/content/bundle.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/sprite.h"
#include "engine/files.h"
#include "engine/interface/dropdown.h"
#include "engine/interface/text.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "engine/services/web.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/web_server.h"

namespace Tillory::Test {

namespace fs = std::filesystem;
using PathType = AssetContentManager::PathType;
using Message = AssetContentManager::DownloadMessage;

class Launcher : public PlayedApp {
 protected:
  Launcher() : PlayedApp("launcher") {}
  ~Launcher() override {
    // The hook is static and would go on judging the file steps of the next test.
    Files::mayDo = nullptr;
    fs::remove_all(Resources::Folder() + "/../" + ownFolder);
  }

  static AssetContentManager& Loader() { return *AssetContentManager::Instance(); }
  static AutoTest_Extensions& Panel() { return Get<AutoTest_Extensions>("Extensions"); }
  static std::string Baked(std::string_view file) { return Text(Resources::Folder(), "/launcher/AssetBundles/", file); }
  static bool IsPlaying(std::string_view game) {
    auto manager = TYGameManager::Instance();
    return manager && manager->GameName == game && manager->GameStarted() && !manager->IsLoading();
  }
  static bool HasFrog() { return bool(Resources::Load<Sprite>("/apps/pond/pictures/frog")); }

  void Choose(PathType type) {
    if (type == PathType::NextToApp) Loader().m_folder = ownFolder;  // other tests run beside this one
    // The number of the entry is the value of the enum, so the dropdown must list its entries in
    // the order of PathType.
    Panel().ddnPath->SetValue(static_cast<int32_t>(type));
    WaitFrames(2);
  }
  void Install(std::string_view id) {
    // Choose must have come first, as it settles path. The id is joined on as it is, so path has
    // to end in a slash.
    fs::copy(Baked(id), Text(Loader().path, id));
    Loader().GetInstalledGames();
    Panel().ButtonList();
    WaitFrames(2);
  }
  void Play(const std::string& id, std::string_view game) {
    ASSERT_TRUE(Loader().LoadGame(id));
    ASSERT_TRUE(WaitUntil([&] { return IsPlaying(game); }));
    WaitFrames(5);
  }

  // ---- Downloads

  static void Serve(const WebServer::Guest& guest) {
    // What follows this folder names a baked file: with "2/data" behind it, the answer is
    // Baked("2/data"). A path outside it gets a 404.
    constexpr std::string_view folder = "/games/trash/brightlane_bundles/";
    auto file = guest.path.starts_with(folder) ? Files::Read(Baked(guest.path.substr(folder.size()))) : std::nullopt;
    guest.Answer(file ? "200 OK" : "404 Not Found", "", file.value_or(""));
  }
  void StartWithServer(const std::string& server) {
    Files::Write(Device::Storage() + "/device", Text("network local\nbundles ", server, "\n"));
    Open("launcher");
    Choose(PathType::InAppData);
    Loader().timeOut = 0;  // the game's clock runs faster than the server's
    // The listener below is a plain function and can capture nothing, so heard has to be static.
    // It may therefore still hold what an earlier test left.
    heard.clear();
    Loader().OnDownloaded.Add(+[](Message message, const std::string&) { heard.push_back(message); });
  }
  std::vector<Message> Outcome() {
    // The sleep gives the server real time between two looks. If no message comes before WaitUntil
    // gives up, the result is empty and the caller's comparison fails.
    WaitUntil([] { return std::this_thread::sleep_for(std::chrono::milliseconds(1)), !heard.empty(); }, 600);
    return std::exchange(heard, {});
  }

  static inline std::vector<Message> heard;
  const std::string ownFolder = Text("AssetBundles", getpid());
};

TEST_F(Launcher, EachGameStartsByEachPathWithItsOwnPictureAndSound) {
  struct Game {
    const char *id, *button, *name, *thing, *picture, *sound;
  };
  for (auto type : {PathType::InternalScenes, PathType::InternalBundles, PathType::NextToApp, PathType::InAppData}) {
    for (Game game :
         {Game{"1", "Den", "launcher", "Ball", "ball", "pick"}, Game{"2", "Pond", "pond", "Frog", "frog", "croak"},
          Game{"3", "Night", "night", "Moon", "moon", "chime"}}) {
      SCOPED_TRACE(Text(static_cast<int>(type), " ", game.name));
      Open("launcher");
      EXPECT_FALSE(HasFrog());
      Choose(type);
      // This relies on the two internal types standing before NextToApp in the enum. Game 1 is
      // built in and has nothing to install.
      if (type >= PathType::NextToApp && game.id[0] != '1') Install(game.id);
      Tap(Text("Games/", game.button));
      EXPECT_FALSE(Loader().LoadGame("1")) << "one at a time";
      ASSERT_TRUE(WaitUntil([] { return Scenes::Index() == 1; }));
      WaitFrames(1);
      EXPECT_EQ(Picture("Loading/Picture"), Loader().GetGame(game.id)->loadSprite->name);
      ASSERT_TRUE(WaitUntil([&] { return IsPlaying(game.name); }));
      EXPECT_FALSE(AutoTest::instance);
      EXPECT_EQ(Preferences::GetText("LastPlayedExtension"), game.id);
      Tap(game.thing);
      EXPECT_TRUE(Heard(game.sound));
      EXPECT_EQ(Picture(game.thing), game.picture);
    }
  }
}

TEST_F(Launcher, AnExtensionIsSavedResetAndRememberedAndGoesWithItsScene) {
  Play("2", "pond");
  auto texture = Resources::Load<Sprite>("frog")->texture;
  auto pixels = texture->Pixels();
  EXPECT_TRUE(std::ranges::count(pixels, Color32(0x78, 0xB2, 0x59, 255)) > 1000);
  ASSERT_TRUE(Resources::Load<SceneObject>("jumper"));
  Carry("Frog", At(6, 1));
  Wait(1);

  Open("launcher");
  EXPECT_FALSE(texture);
  // The opened launcher has already started, so the flag is set in order to be copied: the copy
  // starts with it and brings pond back without a tap.
  Loader().loadLastGame = true;
  Copy(Loader());  // one that has yet to start
  DestroyNow(&Loader().object);
  ASSERT_TRUE(WaitUntil([] { return IsPlaying("pond"); }));
  EXPECT_NEAR(Position("Frog").x, 6, 0.3);
  EXPECT_EQ(Picture("Frog"), "frog");
  TYGameManager::Reset();
  Wait(4);
  EXPECT_NEAR(Position("Frog").x, 0, 0.3);

  Play("3", "night");
  EXPECT_FALSE(HasFrog());
  EXPECT_FALSE(Resources::Load<SceneObject>("jumper"));
  Play("2", "pond");
  EXPECT_EQ(Resources::Load<Sprite>("frog")->texture->Pixels(), pixels);
  EXPECT_EQ(Errors(), "AutoTest Canvas NOT FOUND\nAutoTest Canvas NOT FOUND\n");
}

TEST_F(Launcher, WhatWasChangedOrIsMissingIsNotLoadedAlsoWhileAnotherBundleIsHeld) {
  Choose(PathType::InAppData);
  Install("2");
  Install("3");
  Play("3", "night");
  const std::string pond = Loader().path + "2/";
  for (const std::string file : {"scene", "data"}) {
    const std::string whole = *Files::Read(pond + file);
    std::string changed = whole;
    changed.back() ^= 1;
    // Three ways to spoil a file: one flipped bit at the same length, night's file of that name,
    // and an empty text that stands for no file at all.
    for (const std::string& content : {changed, *Files::Read(Baked("3/" + file)), std::string()}) {
      Files::Replace(pond + file, content);
      // The manifest is made from the spoilt content, so where the file remains the two agree, and
      // comparing them can't uncover the change.
      Files::Replace(pond + file + ".manifest", Bundle::Manifest(content));
      if (content.empty()) fs::remove(pond + file);
      Loader().AddAssetBundleInfo("2");  // each refusal takes it off the list
      // LoadGame still says yes, as the refusal comes only later; hence the wait before checking
      // that night goes on undisturbed.
      ASSERT_TRUE(Loader().LoadGame("2"));
      Wait(1.5f);
      EXPECT_TRUE(IsPlaying("night"));
      EXPECT_EQ(Picture("Moon"), "moon");
      EXPECT_EQ(Loader().currentGame->id, "3");
      EXPECT_FALSE(HasFrog());
    }
    Files::Replace(pond + file, whole);
  }
  // Without this manifest the bundle no longer counts as installed, so LoadGame now refuses at
  // once.
  fs::remove(pond + "data.manifest");
  Loader().GetInstalledGames();
  EXPECT_FALSE(Loader().LoadGame("2"));
}

TEST_F(Launcher, ASceneThatTheAppLacksStartsNoOtherGame) {
  // gamesData counts from 0, so these are games 2 and 3. One names a scene that isn't there: it is
  // tapped, and the launcher must stay. The other names none, and LoadGame itself refuses it.
  Loader().gamesData[1].scene = "2/Nowhere";
  Loader().gamesData[2].scene = "";
  Choose(PathType::InternalScenes);
  EXPECT_FALSE(Thing("Games/Pond").transform.ChildCount() > 1) << "nothing to delete";
  EXPECT_FALSE(Loader().LoadGame("3"));
  EXPECT_EQ(Errors(), "Using InternalScenes mode but no scene was given to the game #3 Night!\n");
  Tap("Games/Pond");
  Wait(2);
  EXPECT_EQ(Scenes::Index(), 0);
  EXPECT_FALSE(Loader().currentGame);

  Ref<AutoTest> first = AutoTest::instance;
  Scenes::Load(0);
  WaitFrames(2);
  EXPECT_EQ(Scene::Current().FindAll<AutoTest>(true), std::vector{first});
}

TEST_F(Launcher, AGameIsDownloadedDeletedAndPlayed) {
  WebServer server(Serve);
  StartWithServer(server.Address(""));
  static std::vector<float> progress;
  progress.clear();
  Loader().OnDownloading.Add(+[](float share) { progress.push_back(share); });
  Tap("Games/Pond");
  EXPECT_FALSE(Panel().btnOK->Interactable());
  EXPECT_EQ(Outcome(), std::vector{Message::OK});
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  EXPECT_EQ(Panel().txtProgress->text + Panel().txtDlMessage->text, "100%OK");
  Loader().DownloadGame("2");
  EXPECT_EQ(Outcome(), std::vector{Message::AlreadyExists});
  // Four requests, for scene, data and their manifests. The second download found the game in
  // place and added none.
  EXPECT_EQ(server.guests, 4);
  Tap("OK");
  WaitFrames(2);
  EXPECT_EQ(Thing("Games/Den").transform.ChildCount(), 1) << "the built-in game stays";
  Tap("Games/Pond/Delete");
  EXPECT_TRUE(fs::is_empty(Loader().path));

  Loader().playNewGame = true;
  Loader().DownloadGame("2");
  Loader().DownloadGame("3");
  // Game 3 is turned away while 2 is still on its way, so this message comes before the OK for 2.
  EXPECT_EQ(Outcome(), std::vector{Message::AlreadyDownloading});
  EXPECT_EQ(Outcome(), std::vector{Message::OK});
  EXPECT_TRUE(WaitUntil([] { return IsPlaying("pond"); }));
}

TEST_F(Launcher, ADownloadThatFailsLeavesNothing) {
  std::atomic<int> fault = 0;
  // The order counts, as fault <= WrongManifest takes in the first three. Missing has no data,
  // Forged has data and a manifest that agree with each other, and WrongManifest has the true data
  // with a manifest made for other content.
  enum { Missing, Forged, WrongManifest, SentElsewhere, DiskFull };
  WebServer other(Serve), server([&](const WebServer::Guest&guest) {
    if (fault == Missing && guest.path.ends_with("/data")) return guest.Answer("404 Not Found", "", "");
    if (fault == Forged && guest.path.ends_with("/data")) return guest.Answer("200 OK", "", "forged");
    if (fault <= WrongManifest && guest.path.ends_with("/data.manifest"))
      return guest.Answer("200 OK", "", Bundle::Manifest("forged"));
    // The other server has the same good files, so following the redirection could succeed. That
    // it had no guests shows at the end.
    if (fault == SentElsewhere)
      return guest.Answer("302 Found", "Location: " + other.Address(guest.path, "localhost") + "\r\n", "");
    Serve(guest);
  });
  StartWithServer(server.Address(""));
  for (; fault <= DiskFull; ++fault) {
    SCOPED_TRACE(fault);
    // This is the last round, so the hook may stay until the destructor clears it. At each file
    // step it also checks that the final folder isn't there yet: an unfinished download must lie
    // under another name.
    if (fault == DiskFull) {
      Files::mayDo = [](Files::Step step, const std::string& path) {
        EXPECT_FALSE(fs::exists(Loader().path + "2")) << "a quit would leave it there";
        return step != Files::Step::Write || !path.ends_with("/data");
      };
    }
    Loader().DownloadGame("2");
    EXPECT_EQ(Outcome(), std::vector{Message::MissingFile});
    EXPECT_NE(Errors(), "");
    EXPECT_TRUE(fs::is_empty(Loader().path));
    EXPECT_FALSE(Loader().GetGame("2"));
  }
  EXPECT_EQ(other.guests, 0);
}

TEST_F(Launcher, OnlyTheNamedServerIsAskedAndOnlySafely) {
  WebServer server(Serve);
  // 0.0.0.0 would reach the server, but doesn't count as the device.
  for (const std::string& named : {std::string(), server.Address("", "0.0.0.0"), "file://" + Baked("")}) {
    SCOPED_TRACE(named);
    StartWithServer(named);
    Device::Set("web", "*");
    // With no server named, the loader's own link points straight at a working one, which still
    // must not be asked.
    if (named.empty()) Loader().link = server.Address("/games/trash/brightlane_bundles");
    if (named.starts_with("file")) Loader().link = named;
    Tap("Games/Pond");
    EXPECT_EQ(Outcome(), std::vector{Message::MissingFile});
    Errors();
  }
  StartWithServer(server.Address(""));
  // An empty id, one that climbs out of the folder and one that no game has all fail without a
  // request, as the zero at the end shows.
  for (auto id : {"", "..", "9"}) {
    Loader().DownloadGame(id);
    EXPECT_EQ(Outcome(), std::vector{Message::MissingFile});
  }
  Device::Set("network", "none");
  Tap("Games/Pond");
  EXPECT_EQ(Panel().txtDlMessage->text, "NoInternet");
  EXPECT_TRUE(Panel().btnOK->Interactable());
  EXPECT_EQ(server.guests, 0);
}

TEST_F(Launcher, NoRedirectionLeadsOffTheServerOrOnForEver) {
  // Ways off the server: a file on this disk without and with a host, another scheme, an address
  // that is only the user name before the @, and a host whose name merely begins like the address.
  // The last place leads to itself for ever.
  const std::string places[] = {"file://" + Baked("2/scene"), "file://127.0.0.1" + Baked("2/scene"),
                                "ftp://127.0.0.1/",           "http://127.0.0.1@0.0.0.0/",
                                "//127.0.0.1.invalid/",       "/again"};
  std::atomic<size_t> place = 0;
  WebServer server([&](const WebServer::Guest& guest) {
    if (!guest.path.ends_with("/scene") && guest.path != "/again") return Serve(guest);
    guest.Answer("302 Found", "Location: " + places[place] + "\r\n", "");
  });
  StartWithServer(server.Address(""));
  Device::Set("web", "*");
  for (; place < std::size(places); ++place) {
    SCOPED_TRACE(places[place]);
    Loader().DownloadGame("2");
    EXPECT_EQ(Outcome(), std::vector{Message::MissingFile});
    EXPECT_EQ(Errors().find("resolve"), std::string::npos) << "nobody is asked";
    EXPECT_TRUE(fs::is_empty(Loader().path));
  }
}

TEST_F(Launcher, HalfAFileFromTheServerIsNotInstalled) {
  std::atomic<bool> tellsLength = false;
  WebServer server([&](const WebServer::Guest& guest) {
    if (!guest.path.ends_with("/data")) return Serve(guest);
    const std::string data = *Files::Read(Baked("2/data"));
    // Only half the body is sent. Without a length, the end of the connection looks like the end
    // of the file, so the content alone can give it away; with one, the transfer itself falls
    // short.
    guest.Send(Text("HTTP/1.1 200 OK\r\n", tellsLength ? Text("Content-Length: ", data.size(), "\r\n") : "", "\r\n",
                    data.substr(0, data.size() / 2)));
  });
  StartWithServer(server.Address(""));
  for (bool tells : {false, true}) {
    tellsLength = tells;
    Loader().DownloadGame("2");
    EXPECT_EQ(Outcome(), std::vector{Message::MissingFile});
    EXPECT_NE(Errors(), "");
    EXPECT_TRUE(fs::is_empty(Loader().path));
  }
}

TEST_F(Launcher, LinksInTheFolderLeadNoWritingOrDeletingElsewhere) {
  WebServer server(Serve);
  StartWithServer(server.Address(""));
  const std::string elsewhere = Device::DataFolder() + "/elsewhere";
  fs::create_directory(elsewhere);
  Files::Write(elsewhere + "/data", "precious");
  // The folders of both games and the .part names beside them are links to the precious folder.
  // The download must not write through them, and deleting must take the link, not what it leads
  // to.
  for (auto name : {"2", "2.part", "3", "3.part"}) fs::create_directory_symlink(elsewhere, Loader().path + name);
  Loader().DownloadGame("2");
  EXPECT_EQ(Outcome(), std::vector{Message::OK});
  Loader().DeleteGame("2");
  Loader().DeleteGame("3");
  EXPECT_TRUE(fs::is_empty(Loader().path));
  EXPECT_EQ(Files::Read(elsewhere + "/data"), "precious");
  EXPECT_EQ(std::distance(fs::directory_iterator(elsewhere), {}), 1);
}

TEST_F(Launcher, WhatAnEarlierReleaseFetchedIsOfferedForDownloadAgain) {
  WebServer server(Serve);
  StartWithServer(server.Address(""));
  Install("2");
  // Now data no longer fits its manifest. The first tap tries to start the game and fails, which
  // takes it off the list, so the second tap downloads it.
  Files::Replace(Loader().path + "2/data", "of an earlier release");
  Tap("Games/Pond");
  Wait(1.5f);
  EXPECT_EQ(Scenes::Index(), 0);
  Tap("Games/Pond");
  EXPECT_EQ(Outcome(), std::vector{Message::OK});
  Play("2", "pond");
}

// The loader takes progress that stands still for a server that does.
TEST_F(Launcher, ProgressGoesOnInTheLastHundredthOfAFile) {
  // Counts the steps the test has taken. At 0 the server has sent 992 of 1000 bytes, or 0.992,
  // above the 0.98 begun with; at 1 it sends 4 more, making 0.996; at 2 it may end. The waits keep
  // the answer unfinished until the test moves on.
  std::atomic<int> sent = 0;
  WebServer server([&](const WebServer::Guest& guest) {
    guest.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(992, 'x'));
    sent.wait(0);
    guest.Send("xxxx");
    sent.wait(1);
  });
  WebRequest request = WebRequest::FromServer(server.Address(""), server.Address("/data"));
  for (float before = 0.98f; sent < 2; ++sent, sent.notify_all()) {
    for (int i = 0; i < 5000 && request.Progress() <= before; ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_GT(request.Progress(), before);
    before = request.Progress();
  }
}

TEST_F(Launcher, ATimeOutStopsOnlyTheDownload) {
  WebServer silent([](const WebServer::Guest& guest) {
    for (std::string more; guest.ReadMore(more);) continue;
  });
  StartWithServer(silent.Address(""));
  Install("3");
  // Must follow StartWithServer, which sets timeOut to 0.
  Loader().timeOut = 0.5f;
  Loader().DownloadGame("2");
  Play("3", "night");
  EXPECT_EQ(heard, std::vector{Message::TimedOut});
  EXPECT_EQ(Loader().currentGame->id, "3");
  EXPECT_FALSE(fs::exists(Loader().path + "2"));
  EXPECT_TRUE(Loader().LoadGame("1"));
}

TEST_F(Launcher, NothingIsDeletedButAKnownGamesOwnFolder) {
  Choose(PathType::InAppData);
  Install("2");
  const std::string folder = Loader().path;
  fs::create_directory(folder + "other");
  // These are entered as known games, so being known can't be enough: the id itself must be
  // refused. The last one would lead to the folder of game 2.
  for (auto id : {"", ".", "..", "other/../2"}) {
    Loader().gamesData.push_back({id});
    Loader().DeleteGame(id);
  }
  Loader().DeleteGame("other");
  Loader().m_folder = folder.substr(1);  // the internal types lead there from the root of the disk
  for (auto type : {PathType::InternalScenes, PathType::InternalBundles}) {
    Loader().SetPathType(type);
    Loader().DeleteGame("2");
  }
  EXPECT_TRUE(fs::exists(folder + "2/data"));
  EXPECT_TRUE(fs::exists(folder + "other"));
}

}
