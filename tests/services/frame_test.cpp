/*
 * Plays the same app against tables in files and a small web server, and checks the frame around
 * the game: the banner and screen of other apps, the parental gate before a page opens, the
 * registration, the map and the messages. A test may change the tables before PlugIn writes them
 * out and restarts the app, which reads them, fetches pictures and caches both. That work runs in
 * the background, so tests wait for its result with Await rather than for a fixed time. The cache
 * outlives a restart, and the tests without a network rely on that.
 */
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "engine/drawing/image_files.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "services/backend/store_columns.h"
#include "services/frame/main_canvas.h"
#include "services/frame/parental_gate.h"
#include "services/promotion/promotion_screen.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"
#include "tests/fixtures/web_server.h"
#include "tests/props/balloon_offer.h"

namespace Tillory::Test {

// The frame of the app "frameroom", whose number is 2. Its tables know nine apps of three families; the pictures of an
// app are as many pixels wide as its number says.
class Frameroom : public PlayedApp {
 protected:
  using Result = Vessant::ParseManager::RequestResult;

  // The apps are listed in the order of their priority, place, so lists begin with 15, 5, 1001. On
  // the map 5 is the one that isn't published.
  Frameroom() : PlayedApp("frameroom") {
    int place = 0;
    for (int id : {15, 5, 1001, 1, 2, 7, 1002, 3001, 3002}) {
      auto reference = [&](const char* table) { return Json{{"table", table}, {"id", Text(id)}}; };
      pictures[Text("/", id)] = PictureOf(id);
      tables["games_id"].push_back({{"id", Text(id)},
                                    {"updatedAt", 5},
                                    {"game_id", id},
                                    {"game_bundle", Text("org.app", id, ".game")},
                                    {"AppIDAndroid", Text("id", id)},
                                    {"android_url", Text("https://store.example.org/", id)}});
      std::string link = server.Address(Text("/", id));
      tables["cross_marketing"].push_back({{"id", Text(id)},
                                           {"updatedAt", 5},
                                           {"game_id", id},
                                           {"games_id", reference("games_id")},
                                           {"show_android", 1},
                                           {"android_banner_priority", place++},
                                           {"visibility_android", true},
                                           {"image", "for the map"},
                                           {"image_android", link},
                                           {"url_android", link},
                                           {"top_image_android", link}});
      tables["brightlane_map"].push_back({{"game_name", Text("App ", id)},
                                          {"is_published", id != 5},
                                          {"games_id", reference("games_id")},
                                          {"cross_marketing", reference("cross_marketing")}});
    }
  }

  // The + 1 keeps one row of pixels for app 1, where id / 2 is 0; app 15 gets 15 by 8. The texture
  // is released by hand once it is encoded, as just the bytes are passed on.
  static std::string PictureOf(int id) {
    auto texture = Texture::Create(id, id / 2 + 1);
    texture->SetPixels(std::vector(texture->Pixels().size(), Color32{static_cast<uint8_t>(id * 37), 150, 200}));
    std::string file = texture->EncodePng();
    Texture::Release(texture);
    return file;
  }
  // The row must exist, since the result of the search is used unchecked, and the table must have
  // game_id, which brightlane_map lacks. A change reaches the app with the next PlugIn.
  Json& Row(const char* table, int id) {
    return *std::find_if(tables[table].begin(), tables[table].end(), [&](Json& row) { return row["game_id"] == id; });
  }

  // Later lines win.
  void StartWith(std::string_view settings) {
    std::ofstream(Device::Storage() + "/device") << settings;
    Restart();
  }
  // Writes the tables as they are now and restarts. Settings in more override the four given here
  // because they come later. The table games isn't among those written, so the registrations of
  // earlier starts remain.
  void PlugIn(std::string_view more = "") {
    std::filesystem::create_directories(Device::Storage() + "/tables");
    for (auto& [name, rows] : tables.items()) std::ofstream(Text(Device::Storage(), "/tables/", name, ".json")) << rows;
    StartWith(Text("tables folder\nnetwork local\nweb 127.0.0.1\nbrowser none\n", more));
  }
  void PlugInUntilBanner(std::string_view more = "") {
    PlugIn(more);
    ASSERT_TRUE(Await([] { return Shown("SmallBanner") != 0; }));
    Wait(0.6f);
  }
  // The background has a clock of its own: hardly any time passes in the game meanwhile.
  bool Await(const std::function<bool()>& isSo) {
    // 300 tries with pauses from 1 to 38 milliseconds make almost 6 seconds at most, besides the
    // frames. The first pauses are short, so quick results cost little. isSo is called once more
    // at the end, which a condition with side effects must bear.
    for (int tries = 0; tries < 300 && !isSo(); ++tries) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1 + tries / 8));
      WaitFrames(1);
    }
    return isSo();
  }
  void Push(const Which& button) {
    Tap(button);
    Wait(0.3f);
  }
  void OpenScreen() {
    Push("MoreGames");
    ASSERT_TRUE(Await([] {
      return std::ranges::all_of(Thing("OtherApps").GetComponentsBelow<Vessant::UIScreenCrossPromoBottomContent>(),
                                 [](auto& grid) { return grid->IsReady(); });
    }));
  }

  static Vessant::UICanvasMainScene& Frame() { return *Vessant::UICanvasMainScene::Instance(); }
  static Vessant::ParseManager& Backend() { return *Vessant::ParseManager::Instance(); }
  // The app whose downloaded picture it shows, or 0.
  static int Shown(std::string_view element) {
    auto sprite = Get<Image>(Text(element, "/Picture")).sprite;
    return sprite && sprite->pixelsPerUnit == 1 ? sprite->texture->Width() : 0;
  }
  static std::string Numbers(const Vessant::ParseManager::Games& games) {
    std::string text;
    for (auto& game : games) text += Text(game.gamesIDData.gameID, " ");
    return text;
  }
  // Needs a question on the board. For false it gives the first of the wrong answers.
  static Vessant::UITextButton& Answer(bool isRight) {
    auto& buttons = Get<Vessant::UIMathBoard>("Gate").txtBtnAnswers;
    return **std::ranges::find_if(buttons, [&](auto& button) { return button->isCorrect == isRight; });
  }
  // The item is selected before the gate opens, since the right answer leads to whatever is
  // selected. With an empty link the id, bakery, has to do.
  static void AskForBuilding(const std::string& link) {
    Custom::MapGameItem building;
    building.GamesId.emplace().android_url = link;
    building.GamesId->AppIDAndroid = "bakery";
    Frame().SetSelectedItemOnMap(building);
    Frame().ShowScreen(Vessant::UIScreen::Type::ParentalControl);
  }
  static std::string LastAsked() { return Device::Asked().empty() ? "" : Device::Asked().back(); }
  static std::string Cached(std::string_view name) { return Text(Backend().GetLocalDataPath(), "/brlg_", name); }
  static Json Registrations() {
    return ParseJson(Files::Read(Device::Storage() + "/tables/games.json").value_or("[]"));
  }
  // What the listeners of the map hear from now on.
  static std::vector<Result>& ListenToMap() {
    // Static, since a lambda that becomes a plain function pointer can't capture. After a restart
    // another call is needed to listen again.
    static std::vector<Result> heard;
    heard.clear();
    Backend().OncompleteMapRequests.Add(+[](Result result) { heard.push_back(result); });
    return heard;
  }

  Json tables;
  std::map<std::string, std::string> pictures;
  // Declared last, so that it is destroyed before the pictures that its handler reads. Paths
  // without a picture, such as /missing, get a 404.
  WebServer server{[this](const WebServer::Guest& guest) {
    auto found = pictures.find(guest.path);
    found == pictures.end() ? guest.Answer("404 Not Found", "", "") : guest.Answer("200 OK", "", found->second);
  }};
};

// ---- As it comes

TEST_F(Frameroom, WithoutTablesNothingIsAskedOrShownWhateverWasAllowedBefore) {
  StartWith("network local\nweb *\n");
  Wait(2);
  EXPECT_FALSE(std::filesystem::exists(Device::Storage() + "/identifier"));
  EXPECT_FALSE(std::filesystem::exists(Device::Storage() + "/tables"));
  PlugInUntilBanner();
  OpenScreen();
  // What the last start fetched is still on the device, but a start without the tables setting
  // must not show it.
  StartWith("network local\nweb *\n");
  Wait(2);
  EXPECT_EQ(Numbers(Backend().AllGames()), "");
  EXPECT_TRUE(Backend().mapDataLoaded);
  EXPECT_FALSE(CanTouch("SmallBanner"));
  for (auto window : {"NoConnection", "Unavailable", "NoSpace", "Gate", "OtherApps"}) EXPECT_FALSE(Shows(window));
  EXPECT_TRUE(Device::Asked().empty());
}

TEST_F(Frameroom, EachAppOfTheFamilyHasANumberOfItsOwnAndTheSameStore) {
  std::set<int32_t> taken;
  for (auto& app : Apps::All()) {
    if (!app.package.starts_with("brightlane.")) continue;
    SCOPED_TRACE(app.name + "/RuntimeGameInformations.asset");
    auto build = Resources::Load<RuntimeGameInformations>(Text("apps/", app.name, "/RuntimeGameInformations"));
    // insert fails for a number that is already taken. Numbers from 1000 up are ruled out, as
    // those in the tables, such as 1001 and 3001, belong to other families.
    EXPECT_TRUE(build->backendGameID > 0 && build->backendGameID < 1000 && taken.insert(build->backendGameID).second);
    EXPECT_EQ(build->backendGameID == 1, app.package == General::homePackage);
    EXPECT_EQ(build->backendSelectedStore, General::Store::PlayStore);
  }
}

TEST_F(Frameroom, AFullDeviceIsMentionedAtTheStartUntilOKOrAPause) {
  StartWith("free 100\n");
  EXPECT_FALSE(Shows("NoSpace"));
  StartWith("free 99\n");
  EXPECT_FALSE(CanTouch("MainMenu/Play"));
  Push("NoSpace/Board/Ok");
  EXPECT_TRUE(CanTouch("MainMenu/Play"));
  Frame().ConnectionError();
  AskForBuilding("");
  // The pause clears away the other two windows and brings back the message about the space, so
  // that NoSpace alone is left.
  Pause();
  EXPECT_TRUE(Shows("NoSpace")) << "it has the focus again";
  EXPECT_FALSE(Shows("NoConnection") || Shows("Gate"));
}

TEST_F(Frameroom, AResetLeavesOneFrameThatWorks) {
  PlugInUntilBanner();
  Core::TYGameManager::Reset();
  Wait(4);
  EXPECT_TRUE(Await([] { return Shown("SmallBanner") == 15; }));
  // A copy that outlived the reset next to a new one would make two of a kind, so each is counted.
  EXPECT_EQ(TYUtilities::FindAllComponentsOfType<Vessant::UICanvasMainScene>().size(), 1u);
  EXPECT_EQ(TYUtilities::FindAllComponentsOfType<Vessant::ServicesManager>().size(), 1u);
  EXPECT_EQ(TYUtilities::FindAllComponentsOfType<Core::TYGameManager>().size(), 1u);
  EXPECT_EQ(Get<InterfaceText>("Version").text, "v2.1b305ADesktops11");
  EXPECT_EQ(Registrations().size(), 1u);
}

// ---- The gate

TEST_F(Frameroom, EveryQuestionHasOneRightAnswerThatNeitherItsPlaceNorItsSizeGivesAway) {
  auto& board = Get<Vessant::UIMathBoard>("Gate");
  std::map<std::string, int> rightOnes;  // for who always taps the same place, or the largest number
  constexpr int questions = 900;
  for (int i = 0; i < questions; ++i) {
    AskForBuilding("");
    int first = board.txtQuestion->text[0] - '0', second = board.txtQuestion->text[2] - '0';
    ASSERT_EQ(board.txtQuestion->text, Text(first, "+", second, " = ?"));
    ASSERT_TRUE(first != second && first + second <= 9);
    std::set<std::string> answers;
    for (auto& button : board.txtBtnAnswers) {
      answers.insert(button->txt->text);
      ASSERT_EQ(button->isCorrect, button->txt->text == Text(first + second));
    }
    ASSERT_TRUE(answers.size() == 3 && answers.contains(Text(first + second)));
    ++rightOnes[Answer(true).uniqueID];
    ++rightOnes[Text("number ", std::distance(answers.begin(), answers.find(Text(first + second))))];
  }
  // Three buttons and three ranks in the sorted set make six keys. In 900 questions each should
  // come up about 300 times; the 45 allowed to either side are over three standard deviations of
  // about 14, so chance rarely fails this.
  EXPECT_EQ(rightOnes.size(), 6u);
  for (auto& [choice, count] : rightOnes) EXPECT_NEAR(count, questions / 3, questions / 20) << choice;
}

TEST_F(Frameroom, OnlyTheRightAnswerOpensThePageOrElseAMessageSaysThatNoneOpens) {
  // A link is opened as it is, with parameters added if its host is named under attribution.
  // Without a link the id goes behind the store address or, if none is set, to the store itself,
  // which opens nothing here. Without a browser the link is asked for in vain, and a file address
  // isn't even asked for.
  struct {
    const char *settings, *link, *asked;
    bool opens;
  } cases[] = {{"browser b\n", "https://a.org/x", "link https://a.org/x", true},
               {"browser b\nattribution a.org\n", "https://a.org/x",
                "link https://a.org/x?pid=GPS_tillory.frameroom&c=icon&af_sub1=", true},
               {"browser b\nstore https://s.org/\n", "", "link https://s.org/bakery", true},
               {"browser b\n", "", "store bakery", false},
               {"", "https://a.org/x", "link https://a.org/x", false},
               {"browser b\n", "file:///etc/passwd", "", false}};
  for (auto& each : cases) {
    SCOPED_TRACE(Text(each.settings, each.link));
    StartWith(each.settings);
    AskForBuilding(each.link);
    WaitFrames(1);
    // Neither a wrong answer nor the back key gets past the gate, and nothing is asked of the
    // device.
    Push(Answer(false));
    PressBack();
    EXPECT_TRUE(Shows("Gate") && Get<InterfaceText>("TryAgain").IsEnabled());
    EXPECT_EQ(LastAsked(), "");
    Push(Answer(true));
    EXPECT_EQ(LastAsked(), each.asked);
    EXPECT_FALSE(Shows("Gate") || Frame().SelectedItemOnMap());
    EXPECT_EQ(Shows("Unavailable"), !each.opens);
  }
}

TEST_F(Frameroom, AnAnswerUnderWayCountsForNoOtherQuestion) {
  StartWith("browser b\n");
  auto& board = Get<Vessant::UIMathBoard>("Gate");
  for (bool isFirstRight : {true, false}) {
    SCOPED_TRACE(isFirstRight);
    AskForBuilding("https://a.org");
    WaitFrames(1);
    Answer(isFirstRight).object.Tell("OnPointerClick");
    WaitFrames(2);
    // These clicks come while the first answer is still under way. They must be dropped, not kept
    // for the question that follows.
    for (auto& button : board.txtBtnAnswers) button->object.Tell("OnPointerClick");
    ASSERT_TRUE(WaitUntil([&] { return isFirstRight ? !Shows("Gate") : board.txtTryAgain->IsEnabled(); }));
    if (isFirstRight) AskForBuilding("https://a.org");
    std::string question = board.txtQuestion->text;
    Wait(1);
    EXPECT_TRUE(Shows("Gate"));
    EXPECT_EQ(board.txtQuestion->text, question);
    // One request for both rounds: the right answer of the first made it, and the wrong one of the
    // second adds none.
    EXPECT_EQ(Device::Asked().size(), 1u);
    for (auto& button : board.txtBtnAnswers) EXPECT_EQ(button->transform.LocalScale(), (Vector3{1, 1, 1}));
  }
}

TEST_F(Frameroom, AButtonThatIsHiddenInItsPunchTellsNobodyLater) {
  Frame().ConnectionError();
  WaitFrames(1);
  Tap("NoConnection/Board/Ok");
  // Hides the window in the middle of the button's punch. A callback left over would close the
  // window that is shown again.
  Frame().HideAll();
  Frame().ConnectionError();
  Wait(1);
  EXPECT_TRUE(Shows("NoConnection"));
  // The button must work even while the game's clock stands still, so its punch can't depend on
  // that clock.
  Clock::SetScale(0);
  Push("NoConnection/Board/Ok");
  Clock::SetScale(1);
  EXPECT_FALSE(Shows("NoConnection"));
}

TEST_F(Frameroom, TheGateOpensWhatWasSelectedLast) {
  PlugInUntilBanner();
  Reports reports;
  Push("SmallBanner");
  EXPECT_EQ(reports.Of("hud"), "MainScreen banner; ");
  Push("Gate/Board/Close");
  EXPECT_FALSE(Shows("Gate"));
  AskForBuilding("https://a.org");
  Push(Answer(true));
  EXPECT_EQ(Device::Asked(), std::vector<std::string>{"link https://a.org"});
}

// ---- The backend

TEST_F(Frameroom, TheDeviceIsRegisteredOnceAndRenewedOnAnotherDay) {
  PlugInUntilBanner();
  Json first = Registrations().at(0);
  EXPECT_EQ(first["user_id"], General::GetUDID());
  EXPECT_EQ(first["game_id"], 2);
  EXPECT_EQ(first["os"], "android");
  // The app itself, 2, is left out and the others keep the order of their priority. The two lists
  // below take the numbers under 1000 and those from 3001.
  EXPECT_EQ(Numbers(Backend().PromoGames()), "15 5 1001 1 7 1002 3001 3002 ");
  EXPECT_EQ(Numbers(Backend().GetBLGamesList()), "15 5 1 7 ");
  EXPECT_EQ(Numbers(Backend().GetSeafoamGamesList()), "3001 3002 ");
  EXPECT_EQ(Backend().GetHomeGameDetails()->game_bundle, "org.app1.game");
  PlugInUntilBanner();
  EXPECT_EQ(Registrations(), Json::array({first}));
  // Counted from the stored time stamp, this is another day whatever the date of the test. The row
  // is renewed in place, so there is still one.
  SetDate(first["time_stamp"].get<int64_t>() + 86400);
  PlugInUntilBanner();
  ASSERT_EQ(Registrations().size(), 1u);
  EXPECT_GT(Registrations()[0]["time_stamp"], first["time_stamp"]);
}

TEST_F(Frameroom, ARowThatNeverShowsUpIsWrittenThreeTimes) {
  std::atomic<int> written = 0, read = 0;
  WebServer forgetful([&](const WebServer::Guest& guest) {
    ++(guest.method == "POST" ? written : read);
    guest.Answer("200 OK", "", guest.method == "POST" ? guest.body : "[]");
  });
  // This line comes after "tables folder" and replaces it. The first read finds no row, and each
  // of three writes is followed by a read that finds none either, which makes 1 + 3 reads.
  PlugIn(Text("tables ", forgetful.Address("/"), "\n"));
  EXPECT_TRUE(Await([&] { return read == 4; }));
  int frames = 0;
  // The condition counts its own calls, so this lets 30 frames pass in which a fourth write would
  // show.
  Await([&] { return ++frames > 30; });
  EXPECT_EQ(written, 3);
  EXPECT_EQ(read, 4);
}

TEST_F(Frameroom, AnAppThatMayNotShowTheOthersDoesNot) {
  PlugInUntilBanner();
  Row("cross_marketing", 2)["visibility_android"] = false;
  PlugIn();
  // Waits for the stored verdict, because the list is also empty before anything has been read.
  EXPECT_TRUE(Await([] { return Files::Read(Backend().GetCrossPromoVisibility()) == "False"; }));
  Wait(1);
  EXPECT_EQ(Numbers(Backend().AllGames()), "");
  EXPECT_FALSE(CanTouch("SmallBanner"));
}

TEST_F(Frameroom, TheMapComesFromTheTablesAndThenFromTheirCache) {
  tables["brightlane_translation"] = {{{"id", "t"}, {"german", "Bäckerei"}}};
  tables["brightlane_map"][0]["translation"] = {{"table", "brightlane_translation"}, {"id", "t"}};
  tables["brightlane_map"][1].erase("games_id");
  PlugInUntilBanner();
  std::filesystem::remove_all(Backend().GetLocalMapTranslationPath());
  auto& heard = ListenToMap();
  Backend().InitializeMap();
  ASSERT_TRUE(Await([&] { return !heard.empty(); }));
  EXPECT_EQ(heard, std::vector{Result::NO_EXCEPTION});
  ASSERT_EQ(Backend().GetMapItems().size(), 8u);
  EXPECT_EQ(Backend().GetMapItems()[0].downloadUrl, "for the map");
  EXPECT_EQ(Backend().GetMapItems()[0].GamesId->AppIDAndroid, "id15");

  // One record has a number for its name, and one file has no number in its own. Neither gives an
  // item, so seven of the eight are left without the tables.
  std::ofstream(Backend().GetLocalMapTranslationPath() + "data_7.mgi") << R"({"game_name":7})";
  std::ofstream(Backend().GetLocalMapTranslationPath() + "data_x.mgi") << "{}";
  for (auto settings : {"network none\n", "tables down\n", "tables \n"}) {
    SCOPED_TRACE(settings);
    // Cut short, this is neither True nor False, and the start has to cope with it.
    std::ofstream(Backend().GetCrossPromoVisibility()) << "Tru";
    PlugIn(settings);
    // The start loads the map by itself. Listening begins after that, so that just the two results
    // of the call below are heard.
    ASSERT_TRUE(Await([] { return Backend().mapDataLoaded; }));
    ListenToMap();
    Backend().InitializeMap();
    ASSERT_TRUE(Await([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, (std::vector{Result::DONT_SHOW, Result::CONNECTION_ERROR}));
    ASSERT_EQ(Backend().GetMapItems().size(), 7u);
    auto& item = Backend().GetMapItems()[2];
    EXPECT_EQ(item.Translation.value().German, "Bäckerei");
    EXPECT_TRUE(item.GameName == "App 15" && item.IsPublished && !item.GamesId);
    EXPECT_EQ(Backend().GetHomeGameDetails()->AppIDAndroid, General::homePackage);
  }
}

TEST_F(Frameroom, AShippedMapRecordIsCachedUnderItsNumber) {
  using Custom::MapGameItem;
  // Loading a text also stores the record under the number after brlg_, and the underscore in a_b
  // must not mislead it. The stored local_url then points into the cache of this device.
  EXPECT_TRUE(MapGameItem::Load(R"({"local_url":"file://a_b/brlg_977.mgi","game_name":"Zoo"})"));
  EXPECT_EQ(MapGameItem::Load(977).value().ToJson(),
            Text(R"({"local_url":"file://)", Backend().GetLocalMapTranslationPath(),
                 R"(brlg_977.mgi","game_name":"Zoo","translation":null,"is_published":false})"));
  // 978x is no number, so the record comes back with its address unchanged and nothing is stored
  // under 978.
  EXPECT_EQ(MapGameItem::Load(R"({"local_url":"brlg_978x.mgi"})").value().localURL, "brlg_978x.mgi");
  EXPECT_FALSE(MapGameItem::Load(978) || MapGameItem::Load("") || MapGameItem::Load("[{"));
}

TEST_F(Frameroom, EachStoreReadsItsOwnColumns) {
  using Vessant::General;
  // Each address is the number of the store that should pick it, so amazon_url_paid belongs to 2
  // and amazon_url to 3. Store 4 has no column and gets an empty address.
  Vessant::games_id app{.ios_url = "0", .android_url = "1", .amazon_url = "3", .amazon_url_paid = "2"};
  Vessant::cross_marketing promotion;
  promotion.image_android = "icon";
  promotion.visibility_amazon = true;
  for (int store : {0, 1, 2, 3, 4}) {
    General::SelectedStore = static_cast<General::Store>(store);
    EXPECT_EQ(General::GetStoreUrl(app), store < 4 ? Text(store) : "");
    EXPECT_EQ(General::GetIconURL(promotion).empty(), store % 4 == 0);
    EXPECT_EQ(General::GetVisibility(promotion), General::IsAmazon());
    EXPECT_EQ(General::GetUpdateType(app), store < 4 ? 0 : -1);
  }
  EXPECT_EQ(General::FixUrlScheme("a.b"), General::FixUrlScheme("a.b://"));
}

TEST_F(Frameroom, ARecordKeepsItsFormAndSurvivesWhatOthersMakeOfIt) {
  using Vessant::Utils;
  Vessant::CrossPromoGameItem item, back;
  item.gamesIDData = {.gameID = 4, .versionUpdate = 1.5f, .storeURL = "there", .isInstalled = true};
  item.SaveData("x");
  // Keys and values are two lists in step: the third value, 4, belongs to the third key,
  // KEY_GID_GAME_ID.
  EXPECT_TRUE(Files::Read(Cached("x.json"))
                  ->starts_with(R"({"intDictionary":{"m_keys":["intKey","KEY_CM_GAME_ID","KEY_GID_GAME_ID",)"
                                R"("KEY_TYPE_UPDATE"],"m_values":[0,0,4,0]},"floatDictionary":)"));
  ASSERT_TRUE(back.LoadData("x"));
  EXPECT_TRUE(back.gamesIDData.isInstalled && back.gamesIDData.versionUpdate == 1.5f);
  EXPECT_EQ(back.gamesIDData.storeURL, "there");
  // A key given twice takes the later value, 2. Lists of different length yield no entry, so the
  // default 9 comes back. A value of the wrong type or a broken text spoils the whole save, shown
  // here as -1.
  for (auto [lists, number] : {std::pair{R"({"m_keys":["a","a"],"m_values":[1,2]})", 2},
                               {R"({"m_keys":["a"],"m_values":[1,2]})", 9},
                               {R"({"m_keys":["a"],"m_values":["1"]})", -1},
                               {"[", -1}}) {
    auto save = Utils::Deserialize_New(Text(R"({"intDictionary":)", lists, "}"));
    EXPECT_EQ(save ? Utils::GetInt(*save, "a", 9) : -1, number) << lists;
  }
  // The text of a list ends in a separator, so the added 3 stands alone and is dropped as
  // unfinished. Otherwise -23 would come out.
  EXPECT_EQ(Utils::ConvertStringToIntList(Utils::ConvertIntListToString({1, -2}) + "3"), (std::vector{1, -2}));
}

// ---- The other apps

TEST_F(Frameroom, ThreeAppsTakeTurnsInTheTitleAndATapLeadsToTheOneShown) {
  PlugInUntilBanner();
  for (int app : {15, 5, 1001, 15, 5, 1001, 15}) {
    // Waits for the turn and for its picture, as the picture may arrive later.
    ASSERT_TRUE(Await([&] { return Backend().PromoGame()->gamesIDData.gameID == app && Shown("SmallBanner") == app; }));
    Wait(0.6f);
    Push("SmallBanner");
    Push(Answer(true));
    EXPECT_EQ(LastAsked(), Text("link https://store.example.org/", app));
    ASSERT_TRUE(WaitUntil([&] { return Backend().PromoGame()->gamesIDData.gameID != app; }, 30));
  }
  // Seven turns but three downloads, as a picture is fetched once.
  EXPECT_EQ(server.guests, 3);
  Go("Yard");
  Wait(31);
  EXPECT_FALSE(CanTouch("SmallBanner"));
  Go("MainMenu");
  Wait(1);
  EXPECT_TRUE(CanTouch("SmallBanner"));
  // The loop ended when 5 took over from 15. Its turn stood still during the 31 seconds in the
  // Yard, or 1001 would show by now.
  EXPECT_EQ(Shown("SmallBanner"), 5);
}

TEST_F(Frameroom, FewerAppsTakeTurnsAsTheyAreAndNoneMeansNoBanner) {
  // Of 7 and the app itself just 7 can be in the banner, so it is still there when its turn is
  // over.
  for (Json& row : tables["cross_marketing"]) row["show_android"] = row["game_id"] == 7 || row["game_id"] == 2;
  PlugInUntilBanner();
  Wait(31);
  EXPECT_TRUE(Await([] { return Shown("SmallBanner") == 7 && CanTouch("SmallBanner"); }));
  Row("cross_marketing", 7).erase("games_id");
  PlugIn();
  ASSERT_TRUE(Await([] { return Numbers(Backend().AllGames()) == "2 "; }));
  Wait(1);
  EXPECT_FALSE(CanTouch("SmallBanner"));
}

TEST_F(Frameroom, TheScreenShowsTheFamiliesAlsoWithoutANetwork) {
  PlugInUntilBanner();
  OpenScreen();
  ASSERT_TRUE(Await([] { return Shown("BigBanner") == 15 && Shown("TopIcon") == 15; }));
  auto expectIcons = [](int second) {
    // Each family has a block of places. 15, 5, 1 and 7 fill 0 to 3, and the other two begin at 12
    // and 16, which puts 3002 at 17. Place 4 stays hidden, as does the header of a family without
    // apps.
    for (auto [icon, app] : {std::pair{0, 15}, {1, second}, {3, 7}, {12, 1001}, {17, 3002}})
      EXPECT_EQ(Shown(Text("Icon", icon)), app) << icon;
    EXPECT_FALSE(Shows("Icon4") || Shows("HeaderHarborvale"));
  };
  expectIcons(5);
  PressBack();
  EXPECT_FALSE(Shows("OtherApps"));

  server.guests = 0;
  // A higher updatedAt marks the row as changed, so app 5 alone fetches its picture again.
  Row("games_id", 5)["updatedAt"] = 6;
  PlugInUntilBanner();
  OpenScreen();
  expectIcons(5);
  EXPECT_EQ(server.guests, 1) << "only what has changed";

  PlugIn("network none\n");
  OpenScreen();
  expectIcons(5);
  Push("Icon0");
  EXPECT_TRUE(Shows("NoConnection") && !Shows("Gate"));
  Push("NoConnection/Board/Ok");
  Tap("OtherApps/Close");
  EXPECT_FALSE(Shows("OtherApps"));

  // Spoils the record of app 5; the others are still read. From the cache they come family by
  // family, with 1 and 7 before 1001, and not by priority.
  std::ofstream(Cached("game_icon_1.json")) << "{";
  PlugIn("network none\n");
  EXPECT_EQ(Numbers(Backend().AllGames()), "15 1 7 1001 1002 3001 3002 ");
  // A stored version that differs from the app's own makes the whole cache void.
  std::ofstream(Backend().GetGameVersionText()) << "2.0";
  PlugIn("network none\n");
  EXPECT_EQ(Numbers(Backend().AllGames()), "") << "after an update";
}

TEST_F(Frameroom, AnInstalledAppStartsAfterASaveAndOneWithoutABundleIsNoneOfThem) {
  // Without a bundle there is nothing to compare. Taken as the beginning of a package name, an
  // empty one would match org.mail and the rest, so app 5 must go to the gate. App 15 counts as
  // installed because org.app15.game.free begins with its bundle.
  Row("games_id", 5).erase("game_bundle");
  PlugInUntilBanner("installed org.mail org.app15.game.free\n");
  Go("Yard");
  Carry("YardBall", At(-4, 1));
  Wait(1);
  Go("MainMenu");
  OpenScreen();
  Push("Icon1");
  EXPECT_EQ(LastAsked(), "");
  Push("Gate/Board/Close");
  Push("Icon0");
  EXPECT_EQ(LastAsked(), "app org.app15.game.free");
  EXPECT_FALSE(Shows("Gate"));
  // Nothing is saved from here on, so the place of the ball shows that the game was saved before
  // the other app started.
  Crash();
  EXPECT_NEAR(Position("YardBall").x, 56, 0.5f);
}

TEST_F(Frameroom, NoRowAndNoRecordNamesAFileOfTheDevice) {
  std::string secret = Device::Storage() + "/secret.png";
  std::ofstream(secret) << PictureOf(99);
  // The picture is 99 pixels wide, so Shown would give 99 if the file were read.
  Row("cross_marketing", 5)["image_android"] = "file://" + secret;
  PlugInUntilBanner();
  OpenScreen();
  EXPECT_EQ(Shown("Icon1"), 0);
  EXPECT_FALSE(Files::Read(Cached("game_icon_1.png")));

  Vessant::CrossPromoGameItem forged;
  ASSERT_TRUE(forged.LoadData("game_icon_0"));
  forged.crossMarketingData.localIconURL = secret;
  forged.crossMarketingData.serverIconURL = "file://" + secret;
  for (auto [settings, shown] : {std::pair{"network none\n", 0}, {"", 15}}) {
    // The record is forged anew in each round, since a start may write its own. Offline there is
    // no picture left to show, hence 0; online it comes from the address in the tables and not
    // from the one in the record.
    forged.SaveData("game_icon_0");
    Files::Remove(Cached("game_icon_0.png"));
    PlugIn(settings);
    ASSERT_TRUE(Await([] { return !Backend().AllGames().empty(); }));
    OpenScreen();
    EXPECT_EQ(Shown("Icon0"), shown);
    EXPECT_EQ(Files::Read(secret), PictureOf(99));
  }
}

TEST_F(Frameroom, APictureIsCachedAsPngAndAHugeOneIsTakenFromNeitherServerNorCache) {
  // 4097 equal pixels make a small file, so it has to be refused for its width and not for its
  // length.
  std::string huge = EncodePng(4097, 1, std::vector<Color32>(4097));
  pictures["/5"] = huge;
  pictures["/7"] = EncodeJpg(7, 4, std::vector<Color32>(28), 80);
  PlugInUntilBanner();
  OpenScreen();
  EXPECT_EQ(Shown("Icon1"), 0);
  EXPECT_FALSE(Files::Read(Cached("game_icon_1.png")));
  EXPECT_EQ(Shown("Icon3"), 7);
  EXPECT_TRUE(Files::Read(Cached("game_icon_3.png")).value_or("").starts_with("\x89PNG"));

  std::ofstream(Cached("game_icon_0.png")) << huge;
  std::filesystem::remove(Cached("game_icon_2.png"));
  std::ofstream(Device::Storage() + "/secret.png") << PictureOf(99);
  // Place 2 belongs to app 1. Reading through the link would show 99, and writing the new picture
  // through it would overwrite secret.png.
  std::filesystem::create_symlink(Device::Storage() + "/secret.png", Cached("game_icon_2.png"));
  PlugInUntilBanner();
  OpenScreen();
  EXPECT_EQ(Shown("Icon0"), 15);
  EXPECT_EQ(Shown("Icon2"), 1);
  EXPECT_EQ(Files::Read(Device::Storage() + "/secret.png"), PictureOf(99));
}

TEST_F(Frameroom, WithoutANetworkTheBannerStillLeadsToTheAppThatItShows) {
  PlugInUntilBanner("installed org.app15.game org.app5.game\n");
  Push("SmallBanner");
  EXPECT_EQ(LastAsked(), "app org.app15.game");
  Wait(30);
  ASSERT_TRUE(Await([] { return Shown("SmallBanner") == 5; }));
  Wait(0.6f);
  // Starting an installed app needs no network, so neither the gate nor the message gets in the
  // way.
  Device::Set("network", "none");
  Push("SmallBanner");
  EXPECT_EQ(LastAsked(), "app org.app5.game");
}

TEST_F(Frameroom, FamiliesThatWereMissingComeWithTheNetwork) {
  PlugIn("network none\n");
  OpenScreen();
  EXPECT_FALSE(Shows("HeaderBL"));
  PressBack();
  Device::Set("network", "local");
  ASSERT_TRUE(Await([] { return Shown("SmallBanner") != 0; }));
  OpenScreen();
  EXPECT_TRUE(Shows("HeaderBL"));
  EXPECT_EQ(Shown("Icon0"), 15);
}

TEST_F(Frameroom, AfterAFailedDownloadThePictureOfAnotherAppIsGone) {
  PlugInUntilBanner();
  OpenScreen();
  // Without app 5 the others move up: 1 takes place 1, where the cache still has the picture of 5,
  // and 7 takes place 2. The download for 1 fails, and then the place must stay without a picture
  // instead of showing 5.
  Row("cross_marketing", 5)["show_android"] = 0;
  Row("cross_marketing", 1)["image_android"] = server.Address("/missing");
  // The second start meets the cache that the failed download left behind.
  for (int start = 0; start < 2; ++start) {
    PlugInUntilBanner();
    OpenScreen();
    EXPECT_EQ(Shown("Icon1"), 0);
    EXPECT_EQ(Shown("Icon2"), 7);
  }
}

TEST_F(Frameroom, TheButtonsOfTheTitleDoWhatTheyAreFor) {
  EXPECT_FALSE(Shows("CalledButton"));
  Frame().OnShowInGameBtn();
  WaitFrames(1);
  Tap("CalledButton");
  EXPECT_TRUE(Shows("OtherApps"));
  PressBack();

  EXPECT_EQ(Thing("Unfolding").transform.LocalScale().y, 0);
  Tap("ListButton");
  Wait(0.6f);
  EXPECT_EQ(Thing("Unfolding").transform.LocalScale().y, 1);
  // Folding up is about half done after 0.25 seconds, so it is a movement and not a jump.
  Thing("ListButton").Tell("OnHideMenu", false);
  Wait(0.25f);
  EXPECT_NEAR(Thing("Unfolding").transform.LocalScale().y, 0.5f, 0.1f);

  Tap("BalloonButton");
  // The button is tapped twice, and still just one offer may be accepted.
  Tap("BalloonButton");
  Wait(0.6f);
  Tap("Balloon/Accept");
  EXPECT_EQ(Get<BalloonOffer>("Offers").accepted, 1);
}

}
