/*
 * Checks web requests, tables, advertisements, launches of other apps and ray casts without
 * leaving the machine. Servers run inside the test process, tables lie as JSON in a temporary
 * folder, and settings written with Device::Set decide what the services may do, so a test writes
 * them before it starts the work they govern. Requests go on by themselves while the main thread
 * naps in Wait, and results are read after that. What a server's handler shares with a test is
 * therefore atomic, locked or set beforehand.
 */
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/files.h"
#include "engine/ground/ground.h"
#include "engine/services/device.h"
#include "engine/services/other_apps.h"
#include "engine/services/web.h"
#include "engine/sound/audio_clip.h"
#include "engine/time/calendar.h"
#include "tests/fixtures/time_fixture.h"
#include "tests/fixtures/web_server.h"
#include "tests/props/service_props.h"

namespace Tillory::Test {

// Answers each request by its path.
class PageServer {
 public:
  std::string Address(std::string_view path, std::string_view host = "127.0.0.1") const {
    return server.Address(path, host);
  }

  std::string picture;  // set before it is asked for
  std::atomic<int> guests = 0;
  std::atomic<bool> wasLeft = false;

 private:
  // Counts a guest before looking at the path, so redirects and missing pages count as well, and a
  // count of 0 proves that nobody came.
  void Serve(const WebServer::Guest& guest) {
    ++guests;
    auto lead = [&](std::string to) { guest.Answer("302 Found", Text("Location: ", to, "\r\n"), "over there"); };
    // Compared as it came over the wire, so this answers only clients that turn the space into
    // %20.
    if (guest.path == "/hello%20there") return guest.Answer("200 OK", "", "Hello");
    if (guest.path == "/picture") return guest.Answer("200 OK", "", picture);
    if (guest.path == "/moved") return lead(Address("/picture"));
    if (guest.path == "/away") return lead(Address("/picture", "localhost"));
    if (guest.path == "/round") return guest.Answer("302 Found", "Location: /round\r\n", "");
    if (guest.path == "/file") return lead("file:///etc/passwd");
    if (guest.path == "/slow") {
      // Sends 18 of the 1000 bytes it promises, so the request stands at a progress of 0.018 and
      // can't finish.
      guest.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly the beginning");
      std::string more;
      wasLeft = !guest.ReadMore(more);
      return;
    }
    guest.Answer("404 Not Found", "", "No such page");
  }

  // Declared last, so that it is built after the members that Serve touches and destroyed before
  // them.
  WebServer server{[this](auto& guest) { Serve(guest); }};
};

class Services : public TimeTest {
 protected:
  Services() { Device::Open(folder, "tillory.test"); }
  ~Services() override {
    Device::Open("", "");
    std::filesystem::remove_all(folder);
  }
  // Nothing but the main thread waits.
  template <class Work>
  static void Wait(const Work& work) {
    for (int i = 0; i < 5000 && !work.IsDone(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // A failed ASSERT leaves only this helper; the test itself goes on with the unfinished work.
    ASSERT_TRUE(work.IsDone());
  }

  std::string folder = testing::TempDir() + "services";
};

TEST_F(Services, WhatTheWebHasIsFetched) {
  PageServer server;
  auto picture = Texture::Create(3, 2);
  picture->SetPixel(1, 1, {255, 0, 0});
  server.picture = picture->EncodePng();
  // Hosts are separated by spaces. localhost isn't among them, which is why /away fails although
  // it leads to the same server.
  Device::Set("web", "example.org 127.0.0.1");
  struct {
    std::string address;
    bool succeeds, isHttpError;
    std::string text;
  } cases[] = {{server.Address("/hello there"), true, false, "Hello"},
               {server.Address("/moved"), true, false, server.picture},
               {server.Address("/away"), false, false, ""},
               {server.Address("/round"), false, true, ""},
               {server.Address("/file"), false, false, ""},
               {server.Address("/nothing"), false, true, "No such page"},
               {"http://127.0.0.1:1/", false, false, ""},
               {"no address", false, false, ""}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.address);
    WebRequest request(each.address);
    Wait(request);
    EXPECT_EQ(request.HasSucceeded(), each.succeeds) << request.Error();
    EXPECT_EQ(request.IsHttpError(), each.isHttpError);
    EXPECT_EQ(request.IsNetworkError(), !each.succeeds && !each.isHttpError);
    EXPECT_EQ(request.Error().empty(), each.succeeds);
    EXPECT_EQ(request.Bytes(), each.text);
    if (each.succeeds) EXPECT_EQ(request.Progress(), 1);
    auto made = request.MakeTexture("icon");
    EXPECT_EQ(made != nullptr, each.text == server.picture);
    if (made) EXPECT_EQ(made->Pixel(1, 1), Color32(255, 0, 0));
  }
}

TEST_F(Services, NobodyIsAskedWhomTheSettingsDoNotName) {
  PageServer server;
  // The last setting is a mere beginning of the server's host: a name has to match in full.
  for (auto setting : {"", "example.org", "127.0.0"}) {
    Device::Set("web", setting);
    WebRequest request(server.Address("/hello"));
    // No Wait here: the refusal is known as soon as the request is built.
    EXPECT_TRUE(request.IsNetworkError());
  }
  EXPECT_EQ(server.guests, 0);
  EXPECT_EQ(Device::Asked(), std::vector<std::string>(3, "web " + server.Address("/hello")));
}

TEST_F(Services, SlowServersHoldNobodyUp) {
  PageServer server;
  Device::Set("web", "*");
  {
    WebRequest slow(server.Address("/slow"));
    for (int i = 0; i < 5000 && slow.Progress() == 0; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_NEAR(slow.Progress(), 0.018f, 0.001f);
    std::filesystem::create_directories(folder);
    // The blanks and the # belong to the name. Cut at the # as a web address would be, the path
    // would miss the file.
    std::ofstream(folder + "/a # b.txt") << "Here";
    WebRequest file("file://" + folder + "/a # b.txt");
    Wait(file);
    EXPECT_EQ(file.Bytes(), "Here");
    for (auto wrong : {"", "/missing"}) {
      WebRequest request("file://" + folder + wrong);
      Wait(request);
      EXPECT_TRUE(request.IsNetworkError()) << wrong;
    }
    // The file requests are done while this one still hangs, so they can't have queued behind it.
    EXPECT_FALSE(slow.IsDone());
  }
  // The end of the block destroyed slow. That has to close the connection, so that ReadMore in
  // Serve returns false.
  for (int i = 0; i < 5000 && !server.wasLeft; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(server.wasLeft) << "as soon as nobody wants it";
}

TEST_F(Services, TablesAreSearchedAndSaved) {
  Calendar::Set(1000);
  Device::Set("tables", "folder");
  for (int i = 0; i < 4; ++i) {
    auto store = FamilyTables::Save(stores{.address = Text("https://store", i)});
    Wait(store);
    // The numbers become 0, 1, 2, 0 and the priorities 9.5, 8.5, 7.5, 6.5; App 1 alone is hidden.
    promoted row{
        .number = i % 3, .title = Text("App ", i), .priority = 9.5f - static_cast<float>(i), .isShown = i != 1};
    row.store = store.Rows<stores>()[0];
    Wait(FamilyTables::Save(row));
  }
  auto titles = [&](TableQuery query) {
    auto request = FamilyTables::Find<promoted>(std::move(query));
    Wait(request);
    EXPECT_FALSE(request.HasFailed()) << request.Error();
    std::string titles;
    for (auto& row : request.Rows<promoted>()) titles += row.title + (row.store ? "@" + row.store->address : "") + " ";
    return titles;
  };
  EXPECT_EQ(titles({}), "App 0 App 1 App 2 App 3 ");
  EXPECT_EQ(titles({.column = "number", .equals = 0, .include = {"store"}}),
            "App 0@https://store0 App 3@https://store3 ");
  // Shown are 0, 2 and 3, by priority 3 (6.5), 2 (7.5), 0 (9.5), and the limit keeps the first
  // two. Cutting before sorting would give App 2 and App 0.
  EXPECT_EQ(titles({.column = "isShown", .equals = 1, .ascending = "priority", .limit = 2}), "App 3 App 2 ");
  EXPECT_EQ(titles({.column = "title", .equals = "App 2"}), "App 2 ");
  // An unknown column matches nothing, but it is no failure: titles checks that, too.
  EXPECT_EQ(titles({.column = "nothing", .equals = "App 2"}), "");

  auto request = FamilyTables::Find<promoted>({.column = "title", .equals = "App 2"});
  Wait(request);
  promoted row = request.Rows<promoted>()[0];
  EXPECT_EQ(row.updatedAt, 1000);
  Calendar::Set(2000);
  row.title = "App two";
  // The row came from Find, so saving it replaces App 2 in its place instead of adding a fifth
  // row.
  Wait(FamilyTables::Save(row));
  EXPECT_EQ(titles({}), "App 0 App 1 App two App 3 ");

  Device::Set("tables", "down");
  auto refused = FamilyTables::Find<promoted>();
  Wait(refused);
  EXPECT_TRUE(refused.HasFailed());
  Device::Set("tables", "folder");
  // What is damaged may still be mended by hand.
  std::ofstream(folder + "/tables/promoted.json") << "[{\"title\":";
  // Save must fail on a table it can't read. Starting a fresh one would wipe out the damaged text,
  // which is compared below.
  auto lost = FamilyTables::Save(row);
  Wait(lost);
  EXPECT_TRUE(lost.HasFailed());
  EXPECT_TRUE(lost.Rows<promoted>().empty());
  EXPECT_EQ(Files::Read(folder + "/tables/promoted.json"), "[{\"title\":");
}

TEST_F(Services, OddTablesHoldNobodyUp) {
  Device::Set("tables", "folder");
  std::filesystem::create_directories(folder + "/tables");
  // A reader that calls itself for each bracket would run out of stack at this depth. The value
  // has to be skipped and the title beside it still found.
  constexpr size_t deep = 3'000'000;
  std::ofstream(folder + "/tables/promoted.json")
      << "[{\"title\":\"App\",\"odd\":" << std::string(deep, '[') << std::string(deep, ']') << "}]";
  auto request = FamilyTables::Find<promoted>();
  Wait(request);
  ASSERT_EQ(request.Rows<promoted>().size(), 1u) << request.Error();
  EXPECT_EQ(request.Rows<promoted>()[0].title, "App");

  // flock belongs to the open file and not to the process, so this handle shuts out the service
  // even from within the same process. Save has to give up before Wait does.
  int door = open((folder + "/tables/lock").c_str(), O_RDWR | O_CREAT, 0600);
  ASSERT_EQ(flock(door, LOCK_EX), 0);
  auto refused = FamilyTables::Save(promoted{});
  Wait(refused);
  EXPECT_TRUE(refused.HasFailed());
  close(door);
}

TEST_F(Services, TablesOnAServerAreAskedWithIdAndKeyAndNowhereElse) {
  std::mutex lock;
  WebServer::Guest last{};
  WebServer server([&](const WebServer::Guest& guest) {
    std::lock_guard guard(lock);
    last = guest;
    // The place it leads to would answer with good rows, so a client that followed would succeed.
    // The test expects a failure after one guest: id and key aren't carried on.
    if (guest.path.starts_with("/moved")) return guest.Answer("307 Moved", "Location: /v1/promoted\r\n", "[]");
    if (guest.path.starts_with("/odd")) return guest.Answer("200 OK", "", "[1]");
    if (guest.method == "POST") return guest.Answer("201 Created", "", R"({"id":"new","title":"Saved"})");
    guest.Answer("200 OK", "",
                 R"([{"title":"A","more":1,"store":{"address":"there","unknown":{"a":1}}},{"title":"B"}])");
  });
  // The handler holds the lock until it has answered. Taking it once after Wait makes sure that
  // last is complete when the test reads it.
  auto ask = [&](TableRequest request) {
    Wait(request);
    std::lock_guard guard(lock);
    return request;
  };
  setenv("TILLORY_TABLES_KEY", "sesame", 1);
  Device::Set("tables-app", "dolls");
  Device::Set("tables", server.Address("/v1"));
  auto found = ask(FamilyTables::Find<promoted>(
      {.column = "title", .equals = "a&b c", .ascending = "priority", .limit = 2, .include = {"store", "x"}}));
  EXPECT_EQ(last.path, "/v1/promoted?column=title&equals=a%26b%20c&ascending=priority&limit=2&include=store&include=x");
  EXPECT_NE(last.head.find("X-Application-Id: dolls\r\nX-Client-Key: sesame\r\n"), std::string::npos) << last.head;
  auto rows = found.Rows<promoted>();
  ASSERT_EQ(rows.size(), 2u) << found.Error();
  EXPECT_EQ(rows[0].store.value().address, "there");
  EXPECT_FALSE(rows[1].store);
  // Seven digits tell a number written in full from one shortened to six, such as 1.23457e+06.
  ask(FamilyTables::Find<promoted>({.column = "number", .equals = 1234567}));
  EXPECT_EQ(last.path, "/v1/promoted?column=number&equals=1234567");

  auto saved = ask(FamilyTables::Save(promoted{.title = "Fresh"}));
  EXPECT_EQ(last.method + last.path, "POST/v1/promoted");
  EXPECT_NE(last.body.find(R"("title":"Fresh")"), std::string::npos);
  EXPECT_EQ(saved.Rows<promoted>().at(0).id, "new");

  // 0.0.0.0 would be this device, too, but isn't known to be.
  for (auto [place, guests] : {std::pair<std::string, int>{server.Address("/moved"), 1},
                               {server.Address("/odd"), 1},
                               {"https" + server.Address("/v1").substr(4), 1},
                               {server.Address("/v1", "0.0.0.0"), 0},
                               {server.Address("/v1", "localhost@0.0.0.0"), 0},
                               {"file:///etc", 0},
                               {"", 0}}) {
    SCOPED_TRACE(place);
    Device::Set("tables", place);
    server.guests = 0;
    EXPECT_TRUE(ask(FamilyTables::Find<promoted>()).HasFailed());
    EXPECT_EQ(server.guests, guests);
  }
  // The environment belongs to the whole process, so later tests would find the key there.
  unsetenv("TILLORY_TABLES_KEY");
}

TEST_F(Services, AdvertisementsDoWhatTheSettingsSay) {
  // After "initialized", the first word answers the loading of the interstitial and the second
  // that of the rewarded ad; the rest comes from showing it. isShown is what Show returns, which
  // is true even for the broken ad that fails afterwards.
  struct {
    const char* setting;
    const char* told;
    bool isShown;
  } cases[] = {{"", "initialized none none ", false},
               {"offline rewarded", "", false},
               {"rewarded seconds=2", "initialized none ready opened closed rewarded ", true},
               {"rewarded early", "initialized none ready opened rewarded closed ", true},
               {"rewarded cancel", "initialized none ready opened closed ", true},
               {"interstitial rewarded broken", "initialized ready ready failed ", true}};
  AdNetwork& network = AdNetwork::Children();
  for (auto& each : cases) {
    SCOPED_TRACE(each.setting);
    Device::Set("ads-children", each.setting);
    auto& ear = Make<AdEar>();
    ear.Listen(network);
    network.Initialize();
    Run(2);
    network.Load(AdNetwork::Interstitial);
    Run(2);
    network.Load(AdNetwork::Rewarded);
    Run(2);
    EXPECT_EQ(network.Show(AdNetwork::Rewarded), each.isShown);
    // The game's time stands still from here, yet the ad has to go on and close. The 90 frames
    // below are three seconds, longer than seconds=2.
    Clock::SetScale(0);
    Run(5);
    EXPECT_FALSE(network.Show(AdNetwork::Rewarded)) << "one at a time";
    Run(90);
    Clock::SetScale(1);
    EXPECT_EQ(ear.heard, each.told);
    DestroyNow(&ear.object);
  }
}

TEST_F(Services, OtherAppsAndPagesAreOnlyNotedWhileNobodyPlays) {
  Device::Set("installed", "org.mail tillory.home tillory.bakery");
  Device::Set("browser", "touch /tmp/never");
  EXPECT_EQ(OtherApps::Installed(), (std::vector<std::string>{"org.mail", "tillory.home", "tillory.bakery"}));
  EXPECT_TRUE(OtherApps::Launch("tillory.home"));
  EXPECT_FALSE(OtherApps::Launch("tillory.hom"));
  OtherApps::OpenLink("https://example.org/a?b=c");
  // Neither this nor the next one turns up in the notes below: they aren't web addresses.
  OtherApps::OpenLink("file:///etc/passwd");
  OtherApps::OpenLink("--help");
  OtherApps::OpenStorePage("tillory.bakery");
  Device::Set("store", "https://store.example.org/?id=");
  // With a store set, the escaped name is appended to its address, and the page is noted as a link
  // instead of a store.
  OtherApps::OpenStorePage("a b&c");
  EXPECT_EQ(Device::Asked(),
            (std::vector<std::string>{"app tillory.home", "link https://example.org/a?b=c", "store tillory.bakery",
                                      "link https://store.example.org/?id=a%20b%26c"}));
}

TEST_F(Services, RaysMeetBoxesOnTheGround) {
  GroundBox& ground = Make<GroundBox>();
  ground.size = {100, 0, 100};
  GroundBox& house = Make<GroundBox>();
  house.size = {2, 4, 2};
  house.object.SetLayer(10);
  house.transform.SetPosition({5, 0, 8});
  // The roof lies at y = 2, half the height above the middle. Turned by 45 degrees, the house
  // reaches 1.41 to the side instead of 1, so at z = 8 it ends at x = 6.41 and a ray at 6.3 still
  // meets it.
  house.transform.SetEulerAngles({0, 45, 0});
  auto& camera = Make<Camera>();
  camera.transform.SetPosition({0, 30, 0});
  camera.transform.SetEulerAngles({90, 0, 0});
  camera.size = 10;
  struct {
    Vector2 place;  // in the picture, from its middle
    // One bit for each layer: -1 takes them all, 1 only layer 0, so that the ray passes through
    // the house to the ground, and 1 << 10 only the house.
    int layers;
    Vector3 point;
  } cases[] = {{{5, 8}, -1, {5, 2, 8}},       {{5, 8}, 1, {5, 0, 8}},      {{6.3f, 8}, -1, {6.3f, 2, 8}},
               {{6.3f, 9}, -1, {6.3f, 0, 9}}, {{-3, -4}, -1, {-3, 0, -4}}, {{-3, -4}, 1 << 10, {}}};
  for (auto& each : cases) {
    Vector2 pixel = camera.WorldToScreen(camera.transform.ToWorld(each.place));
    GroundHit hit = CastGroundRay(camera, pixel, {each.layers});
    EXPECT_LT(Distance(hit.point, each.point), 0.05f) << hit.point.x << " " << hit.point.y << " " << hit.point.z;
    // A zero point stands for a miss, so no case may expect a hit at the origin.
    EXPECT_EQ(hit.box != nullptr, each.point != Vector3{});
    EXPECT_NEAR(hit.distance, hit.box ? 30 - each.point.y : 0, 0.01f);
  }

  GlidingBody& car = Make<GlidingBody>();
  car.transform.SetPosition({0, 1, 0});
  // The 5 upwards must have no effect: the car stays at height 1. Thirty frames are one second, so
  // it gets 3 along x and 4 along z.
  car.velocity = {3, 5, 4};
  Run(30);
  EXPECT_LT(Distance(car.transform.Position(), {3, 1, 4}), 0.3f);
  // With a drag of 10 a speed v runs out after about v / 10, here another 0.3 and 0.4.
  car.drag = 10;
  Run(90);
  EXPECT_LT(Distance(car.transform.Position(), {3.3f, 1, 4.4f}), 0.3f);
  // Exactly zero, so the last bit of speed is cut off instead of dwindling on.
  EXPECT_EQ(car.velocity, Vector3());
}

}
