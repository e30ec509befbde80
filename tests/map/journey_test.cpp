// A child travels through the whole family at random. Whatever one app shows as it is left, the next one must show too.
#include <sys/wait.h>
#include <unistd.h>

#include <nlohmann/json.hpp>
#include <random>
#include <set>

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/driving/driver.h"
#include "engine/files.h"
#include "engine/frame.h"
#include "engine/physics/collider.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "map/gps_map_game.h"
#include "save/save_manager.h"
#include "save/travel/share_item.h"
#include "save/travel/visitors.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
namespace {

using Core::TYShareItem;
using Core::TYSocket;
using Custom::GPSMap;
using Custom::GPSMapCar;
using Extensions::TYECharacterController;

// Carries what a child has seen from app to app. Play changes things at random and ends with
// Remember, Leave and Open switch the app, and Arrive compares what is there with what was
// remembered. The order matters: whatever is moved after Remember is compared with its old place.
// The choices come from one seeded generator, so a seed can be played again.
class Journey : public Home {
 protected:
  // ---- What is known

  // Of each person and each thing that travels: its seat, or who has it, or else the app in which it lies.
  using Places = std::map<std::string, std::string>;

  // The key joins the object's name with its share informations, so a thing that arrives with
  // either of them changed counts as missing.
  static std::string NameOf(TYShareItem& item) {
    return Text(item.object.name, " ", item.shareInformations.ToString());
  }
  static std::string ThisApp() { return Core::TYGameManager::Instance()->GameName; }
  static GPSMapCar::Cars Cars() { return GPSMap::instance->GetComponentsBelow<GPSMapCar>(); }
  // GetComponentsBelow also returns sockets further down, which may belong to whoever or whatever
  // sits inside, so those that don't hang directly from the car are dropped.
  static std::vector<Ref<TYSocket>> SeatsOf(GPSMapCar& car) {
    auto seats = car.GetComponentsBelow<TYSocket>();
    std::erase_if(seats, [&](auto& seat) { return seat->transform.ParentPointer() != &car.transform; });
    return seats;
  }
  static Ref<TYECharacterController> CarrierOf(SceneObject& thing) {
    auto person = thing.GetComponent<TYECharacterController>();
    auto standIn = person ? person->StandIn() : nullptr;
    auto above = (standIn ? *standIn : thing).transform.Parent();
    return above ? above->GetComponentAbove<TYECharacterController>() : nullptr;
  }
  // Awaited visitors are brought in first, so that they are counted too. A place is then settled
  // in steps, the later one winning: free or lying in this app, then with a carrier, then in a
  // seat. A free person gets no app in its place, so it may turn up in the next app without a
  // difference. A key that comes twice fails the test at once.
  static Places Look() {
    Core::AwaitedVisitor::BringAll();
    Places places;
    for (auto& item : TYShareItem::All()) {
      auto owner = CarrierOf(item->object);
      std::string place = item->IsCharacter() ? "free" : "in " + ThisApp();
      if (owner) place = "with " + NameOf(*owner->GetComponent<TYShareItem>());
      EXPECT_TRUE(places.emplace(NameOf(*item), place).second) << NameOf(*item) << " is doubled";
    }
    // Seats come last and overwrite the first answer: a mother in the car reads as car and seat,
    // while the baby in her hand still reads as being with her.
    for (auto& car : Cars()) {
      for (auto& seat : SeatsOf(*car)) {
        for (auto& toy : seat->DraggablesList()) {
          if (toy) places[NameOf(*toy->GetComponent<TYShareItem>())] = Text(car->object.name, "/", seat->object.name);
        }
      }
    }
    return places;
  }
  // What lay in this app is forgotten before the new look, so a thing that has since left for good
  // isn't expected here again. Entries of other apps stay, as they can't be seen from here: a ball
  // "in home" is still "in home" after Remember runs in the mall.
  void Remember() {
    std::erase_if(known, [](auto& each) { return each.second == "in " + ThisApp(); });
    for (auto& [what, place] : Look()) known[what] = place;
  }
  void ExpectAllAsItWasLeft() {
    Places here = Look();
    // A missing key gives an empty string, which is just what is expected of a thing lying
    // elsewhere. In the mall, "in home" must give "" and "in mall" must give "in mall". Seats,
    // carriers and "free" must be the same in whichever app this runs.
    for (auto& [what, place] : known)
      EXPECT_EQ(here[what], place.starts_with("in ") && place != "in " + ThisApp() ? "" : place) << what;
    for (auto& item : TYShareItem::All()) {
      if (CarrierOf(item->object) && !item->GetComponentAbove<GPSMapCar>())
        EXPECT_LT(item->WorldPositionY(), 1000) << NameOf(*item) << " is still put away";
    }
    // Only active people outside the menu who aren't carried are held to this height; the others
    // have their place from the drawer or from a carrier.
    for (auto& person : TYECharacterController::characters) {
      if (person && person->Active() && !person->IsInMenu() && !CarrierOf(person->object))
        EXPECT_GT(person->WorldPositionY(), -1) << person->object.name << " is neither in a room nor in the drawer";
    }
  }

  // ---- What the child does

  size_t Below(size_t count) { return dice() % count; }
  // An empty list gives an empty T without throwing the dice, which also keeps Below from dividing
  // by zero.
  template <class T>
  T AnyOf(const std::vector<T>& all) {
    return all.empty() ? T() : all[Below(all.size())];
  }
  // The diary is shown with a failure. The flush puts the deed out at once, so the last one before
  // a crash can still be read.
  void Note(const std::string& deed) {
    diary += deed + "; ";
    if (std::getenv("CHILD_DIARY")) std::printf("> %s\n", deed.c_str()), std::fflush(stdout);
  }
  // Mostly the same few, so that much happens to each.
  Ref<TYECharacterController> Somebody() {
    // This is a copy, so filtering and shortening it leaves the shared list alone. Sorting by
    // identifier makes the same throw pick the same person, whatever order they were loaded in.
    auto people = TYECharacterController::characters;
    std::erase_if(people, [](auto& each) { return !each || !each->Active(); });
    std::ranges::sort(people, {}, [](auto& each) { return each->IdentifierID(); });
    // In two cases out of three the first five are kept. This counts on at least five active
    // people, since resize would otherwise add empty references.
    if (Below(3)) people.resize(5);
    return AnyOf(people);
  }
  static float Middle() { return Core::TYCameraManager::Instance()->CameraTransform().Position().x; }
  // Brings a person into the arrival room from wherever it was, by way of the menu. It must hang
  // below SaveHierarchy to belong to what that room saves, and it lands five units right of the
  // camera's middle. The two frames let the change take hold before the next deed.
  void Fetch(TYECharacterController& person) {
    person.ForceAddToMenu(false, true, false);
    Core::BottomMenu::Instance()->RemoveIfInMenu({}, person.object);
    person.transform.SetParent(&GPSMap::ArrivalRoom()->room->SaveHierarchy->transform);
    person.SetWorldPosition(Vector2{Middle() + 5, 0.5f});
    person.GetComponent<TYShareItem>()->UpdateCurrentGame();
    person.ResetMarker();
    WaitFrames(2);
  }
  // A hidden car returns at once, since there is no arrival to wait for. A visible one counts as
  // standing when it is within 0.2 of its goal.
  void WaitUntilItStands(GPSMapCar& car) {
    if (!car.IsVisible()) return;
    EXPECT_TRUE(WaitUntil([&] { return std::abs(car.WorldPositionX() - car.lastGamePosition) < 0.2f; }));
    WaitFrames(2);
  }
  // HideOthers runs first because its result is handed to ShowCar. Waiting here means that people
  // are seated in a car at rest.
  void Call(const Ref<GPSMapCar>& car) {
    Note("call " + car->object.name);
    car->ShowCar(car->HideOthers());
    WaitUntilItStands(*car);
  }
  // Picks the hat or a hand. A full slot is emptied and that is the whole deed; an empty one gets
  // the first shuffled thing that fits. When nothing fits, nothing happens and nothing is noted.
  void Give(TYECharacterController& person) {
    auto things = TYShareItem::All();
    std::ranges::shuffle(things, dice);
    auto slot = AnyOf(std::vector{person.socketData.hat, person.socketData.leftHand, person.socketData.rightHand});
    if (auto old = slot->FirstToy()) {
      Note(Text(person.object.name, " puts down ", old->object.name));
      return slot->DiscardAll();
    }
    if (!slot->GetComponent<Collider>()->IsEnabled()) return;  // it helps with an instrument
    bool isSmall = person.bodyType == CharacterBodyType::Child || person.bodyType == CharacterBodyType::Baby;
    // One time in three a grown person looks for somebody to carry. Children and babies don't, so
    // they are given things only.
    bool wantsBaby = Below(3) == 0 && !isSmall;
    for (auto& thing : things) {
      auto toy = thing->GetComponent<Core::TYDraggableObject>();
      // Things already in a socket are passed over, so a gift doesn't take something out of
      // another hand or out of a seat.
      if (!toy || !toy->Active() || !toy->ContainsSocketTag(slot->socketTag) || toy->HoldingSocket()) continue;
      // The kind must match the wish, people for a carrier and things otherwise, and nobody may
      // take itself.
      if (thing->IsCharacter() != wantsBaby || &toy->object == &person.object) continue;
      // The one to be carried may still be in the drawer, so it is brought into the room before
      // the slot receives it.
      if (wantsBaby) Fetch(*toy->GetComponent<TYECharacterController>());
      if (slot->Receive(toy, {.disableAnimation = true}))
        return Note(Text(person.object.name, " takes ", toy->object.name));
    }
  }
  void Play() {
    GPSMap::GoToArrivalRoom();
    // Nought to four deeds. Calling a car uses up one of them, and it must come first when no car
    // stands there, as the rest of the loop needs one to seat people in.
    for (size_t deeds = Below(5); deeds > 0; --deeds) {
      auto cars = Cars();
      auto standing = std::ranges::find_if(cars, [](auto& car) { return car->IsVisible(); });
      if (standing == cars.end() || Below(6) == 0) {
        Call(AnyOf(cars));
        continue;
      }
      auto person = Somebody();
      Note("fetch " + person->object.name);
      Fetch(*person);
      if (Below(2)) Give(*person), WaitFrames(2);
      auto seat = AnyOf(SeatsOf(**standing));
      // Three times in four a seat is tried, and only if it has room: with one place and one
      // sitter, Receive isn't called. A person who isn't accepted stays on the ground, and nothing
      // is noted.
      if (Below(4) && seat->Count() < seat->maxAcceptedItems && seat->Receive(person->DraggableObject()))
        Note("onto " + seat->object.name);
      Wait(Below(2) ? 0.5f : 2);
    }
    Remember();
  }
  // False when nothing was started.
  bool DriveTo(const std::string& app) {
    // A car that arrives calls the camera away from the map.
    for (auto& car : Cars()) WaitUntilItStands(*car);
    Core::TYCameraManager::Instance()->GoToRoom(GPSMap::roomName, 0.5f);
    WaitFrames(2);
    // The handler is called directly, so the building needn't be within the camera's view.
    for (auto& building : GPSMap::instance->GetComponentsBelow<Custom::GPSMapGame>()) {
      if (building->gameName == app) building->onPressed(*building);
    }
    // Go appears when the route is ready. If it doesn't, nothing was started and the caller gets
    // false.
    if (!WaitUntil([] { return Thing("GPS/Go").IsActive(); })) return false;
    GPSMap::instance->goButton->SimulatePointerDown({});
    // Leaving the map isn't enough, since the drive also ends in another room when nothing is
    // launched; the device must have been asked for this app's package as well.
    return WaitUntil([] { return Room() != "GPS"; }) &&
           std::ranges::count(Device::Asked(), "app " + Apps::Find(app)->package) > 0;
  }

  // ---- From app to app

  // This app rests while the others run in a process of their own, as on a phone.
  void RestDuring(const std::function<void()>& elsewhere) {
    // Pausing before the fork gives this app its chance to save, so the apps in the other process
    // find its latest state on disk.
    App::Focus(false), App::Pause(true);
    const std::string report = Device::Storage() + "/journey.json";
    // Fork copies unwritten buffers too; without the flush both processes would print the same
    // text.
    std::fflush(nullptr);
    // The parent gets the child's process number and waits; the child gets 0 and runs the other
    // apps. Memory is no longer shared from here on, so results come back through the report file
    // and the exit status.
    if (pid_t process = fork()) {
      int status = 0;
      waitpid(process, &status, 0);
      ASSERT_EQ(status, 0) << "in the apps that ran meanwhile";
    } else {
      // An exception must not leave this block, or the child would go on as a second test runner.
      try {
        elsewhere();
        App::Focus(false), App::Pause(true);
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
      }
      EXPECT_EQ(Errors(), "");
      // The child's changes to these members would be lost with its memory, so they are written
      // down. The last entry is a fresh throw: without it the parent's dice, which haven't moved,
      // would repeat the throws the child already used.
      Files::Replace(report, nlohmann::json{known, diary, travelling, dice()}.dump());
      std::fflush(nullptr);
      // _exit skips the cleanup inherited from the parent's test run. A failure in here gives
      // status 1, which the parent checks.
      _exit(HasFailure());
    }
    auto told = nlohmann::json::parse(Files::Read(report).value());
    known = told[0].get<Places>(), diary = told[1], travelling = told[2];
    dice.seed(told[3].get<uint32_t>());
    App::Pause(false), App::Focus(true);
    WaitFrames(1);
    ASSERT_TRUE(WaitUntil(DrivenGame::hasStarted));
  }
  // One time in four the app is left by hand, with travelling empty, so Arrive asks for no
  // particular car. Otherwise it holds the name of the car in view, or stays empty when there is
  // none.
  void Leave(const std::string& app) {
    travelling.clear();
    if (Below(4) == 0) return Note("by hand to " + app);
    for (auto& car : Cars()) travelling += car->IsVisible() ? car->object.name : "";
    Note(Text("drive ", travelling, " to ", app));
    ASSERT_TRUE(DriveTo(app));
  }
  void Arrive() {
    // A failed ASSERT ends just the method it stands in, so Arrive is still called after a failed
    // Leave or RestDuring and has to stop by itself.
    if (HasFailure()) return;
    // One arrival in four is disturbed within its first nought to four frames. Afterwards no car
    // is asked for by name, but people and things must still be in place.
    if (Below(4) == 0) {
      int frames = static_cast<int>(Below(5));
      WaitFrames(frames);
      size_t way = Below(3);
      Note(Text(way == 0 ? "pause" : way == 1 ? "restart" : "crash", " after ", frames));
      way == 0 ? Pause() : way == 1 ? Restart() : Crash();
      travelling.clear();
    }
    Wait(Below(2) ? 0.3f : 4);
    SCOPED_TRACE(diary);
    auto hasCome = [&](auto& car) { return car->object.name == travelling && car->IsVisible(); };
    if (!travelling.empty()) EXPECT_TRUE(std::ranges::any_of(Cars(), hasCome)) << travelling;
    EXPECT_LE(std::ranges::count_if(Cars(), [](auto& car) { return car->IsVisible(); }), 1);
    ExpectAllAsItWasLeft();
  }
  // To any but those that rest.
  void Travel(int trips, std::set<std::string> resting) {
    while (trips-- > 0 && !HasFailure()) {
      std::string from = ThisApp();
      // Only family apps can be chosen, without the one that runs and those that rest. With none
      // left the journey ends early.
      std::vector<std::string> others;
      for (auto& app : Apps::All()) {
        if (app.package.starts_with("brightlane.") && app.name != from && !resting.contains(app.name))
          others.push_back(app.name);
      }
      if (others.empty()) return;
      std::string to = AnyOf(others);
      Play();
      Leave(to);
      if (Below(2)) {
        Open(to);
      } else {
        Note(from + " rests");
        // This runs in the child process, so the insert marks the app as resting there and not in
        // the parent. The child may make one more trip, then plays and leaves for the app that
        // rests, which the parent wakes and checks with Arrive.
        RestDuring([&] {
          resting.insert(from);
          Open(to), Arrive();
          Travel(static_cast<int>(Below(2)), resting);
          Play(), Leave(from);
        });
      }
      Arrive();
    }
  }

  Places known;
  std::string travelling, diary;
  std::mt19937 dice;
};

TEST_F(Journey, NobodyAndNothingIsLostOrDoubledBetweenTheApps) {
  // An unset variable counts as 1. CHILD_ROUNDS=2 makes six trips and the default three.
  auto setting = [](const char* name) { return std::getenv(name) ? std::atoi(std::getenv(name)) : 1; };
  dice.seed(static_cast<uint32_t>(setting("CHILD_SEED")));
  Travel(3 * setting("CHILD_ROUNDS"), {});
}

// A new build has furnished its rooms anew.
TEST_F(Journey, AnUpdateLosesAndDoublesNobody) {
  // Makes the next start look like an update: the builds known so far are set a year back, before
  // Open compares them. A day is 864,000,000,000 steps of 100 nanoseconds, that is 86,400 seconds
  // times 10,000,000.
  auto leaveForUpdate = [this](const std::string& app) {
    constexpr int64_t year = 365 * 864'000'000'000;
    const int64_t old = RuntimeGameInformations::Instance()->BinaryBuildDate() - year;
    Core::TYSaveManager::Instance()->versioning.recievedGameUpdates = {old};
    Preferences::SetText("LastBuild", std::to_string(old));
    Open(app);
    Wait(2);
  };
  GPSMap::GoToArrivalRoom();
  Wait(1);
  auto& mum = Person("CH_Mum");
  Fetch(mum);
  Fetch(Person("CH_BabyGirl"));
  // Hat and baby are given before she takes her seat, so the three travel as one.
  for (auto& [slot, toy] : {std::pair{mum.socketData.hat, "WoollyHat"}, {mum.socketData.rightHand, "CH_BabyGirl"}})
    ASSERT_TRUE(slot->Receive(Ref(Get<Core::TYDraggableObject>(toy)), {.disableAnimation = true}));
  auto car = Ref(Get<GPSMapCar>("FamilyCar"));
  Call(car);
  Carry("CH_Mum", SeatsOf(*car)[0]), Wait(1);
  ASSERT_TRUE(DriveTo("mall"));
  leaveForUpdate("mall");
  Wait(4);
  GPSMap::GoToArrivalRoom();
  Fetch(Person("CH_Mum"));
  Wait(1);
  // Taken once, after the first update, with the mother standing in the room. The four starts that
  // follow are measured against this same look, so a loss can't slip by from one update to the
  // next.
  const Places before = Look();
  for (auto* app : {"home", "mall", "home", "mall"}) {
    SCOPED_TRACE(app);
    leaveForUpdate(app);
    EXPECT_TRUE(Person("CH_Mum").IsInMenu()) << "the room in which she stood is a new one";
    Places now = Look();
    for (auto& [what, place] : before) {
      // Things that merely lay in a room are left out, since the room was furnished anew. Those
      // carried, seated or free must keep their place.
      if (!place.starts_with("in ")) EXPECT_EQ(now[what], place) << what;
    }
  }
}

// The mother drives with a baby, a hat and a full bag, the father with the dog, and each third time the next app is
// opened by hand. The other child fetches the brother in every second one, and gives him what is there. CHILD_ROUNDS=3
// goes through ten apps and home.
TEST_F(Journey, TwoChildrenTakeTurnsAndFindAllAsTheyLeftIt) {
  auto setting = [](const char* name) { return std::getenv(name) ? std::atoi(std::getenv(name)) : 1; };
  dice.seed(static_cast<uint32_t>(setting("CHILD_SEED")));
  auto give = [](const Ref<TYSocket>& slot, const char* thing) {
    Ref<Core::TYDraggableObject> toy = Get<Core::TYDraggableObject>(thing);
    ASSERT_TRUE(slot->Receive(toy, {.disableAnimation = true})) << thing;
  };
  // Leaves her alone when she is already out, so that a seat in the car isn't lost by fetching
  // her.
  auto fetchMum = [&] {
    auto& mum = Person("CH_Mum");
    if (mum.IsInMenu() || mum.OwnedByMenu()) Fetch(mum);
  };

  GPSMap::GoToArrivalRoom();
  Wait(1);
  // Raised before use, so the four things stand at -8.4, -6.8, -5.2 and -3.6.
  float x = -10;
  for (auto [prefab, name] : {std::pair{"packing/paper-bag", "OurBag"},
                              {"food/pear", "OurPear"},
                              {"toys/duck", "OurDuck"},
                              {"food/star-cup", "OurCup"}})
    Put(prefab, At(x += 1.6f, 0.5f), name);
  WaitFrames(3);
  auto& mum = Person("CH_Mum");
  Fetch(mum);
  Hold("OurPear", "CH_Mum/Sprites/Mouth", 1.2f);
  Wait(1);
  // The picture after the bite is kept, to see later that the pear hasn't become whole again.
  const std::string bitten = Picture("OurPear");
  EXPECT_NE(bitten, "pear-1");
  give(mum.socketData.hat, "WoollyHat");
  give(mum.socketData.leftHand, "OurBag");
  for (auto* thing : {"OurPear", "OurDuck", "OurCup"}) Carry(thing, "OurBag/Inside"), Wait(0.5f);
  Fetch(Person("CH_BabyGirl"));
  give(mum.socketData.rightHand, "CH_BabyGirl");
  Fetch(Person("CH_Dad"));
  give(Person("CH_Dad").socketData.leftHand, "Bruno");
  Wait(1);
  // Look names the person who carries a thing, so a pear in the bag reads as being with the
  // mother. That it is still in the bag must be asked here.
  auto expectAll = [&] {
    SCOPED_TRACE(diary);
    ExpectAllAsItWasLeft();
    for (auto [what, where] : {std::pair{"WoollyHat", "CH_Mum"},
                               {"OurBag", "CH_Mum"},
                               {"OurPear", "OurBag"},
                               {"OurDuck", "OurBag"},
                               {"OurCup", "OurBag"}})
      EXPECT_TRUE(IsIn(what, where)) << what << " is no longer in " << where;
    EXPECT_EQ(Picture("OurPear"), bitten);
    EXPECT_EQ(CarrierOf(Person("CH_BabyGirl").object), Person("CH_Mum"));
    EXPECT_EQ(CarrierOf(Thing("Bruno")), Person("CH_Dad"));
  };

  std::vector<std::string> apps{"mall", "hospital", "police", "home"};
  if (setting("CHILD_ROUNDS") > 2)
    apps = {"mall", "hospital", "police", "school", "farm", "spa", "park", "hotel", "museum", "beach", "home"};
  for (size_t stop = 1; stop <= apps.size() && !HasFailure(); ++stop) {
    const std::string& app = apps[stop - 1];
    if (stop % 3) {
      auto car = Ref(Get<GPSMapCar>("FamilyCar"));
      GPSMap::GoToArrivalRoom();
      Call(car);
      fetchMum();
      // Whoever still sits in the car from the last stop is left there; the others get the first
      // and the second seat.
      if (!IsIn("CH_Mum", car)) Carry("CH_Mum", SeatsOf(*car)[0]), Wait(1);
      if (!IsIn("CH_Dad", car)) Fetch(Person("CH_Dad")), Carry("CH_Dad", SeatsOf(*car)[1]), Wait(1);
      EXPECT_TRUE(IsIn("CH_Mum", car) && IsIn("CH_Dad", car));
      // Remembered after both are seated and before the drive, as this is the state the next app
      // must show.
      Remember();
      Note("drive to " + app);
      ASSERT_TRUE(DriveTo(app));
    } else {
      Remember();
      Note("by hand to " + app);
    }
    Open(app);
    if (Below(3) == 0) Note("crash"), WaitFrames(static_cast<int>(Below(40))), Crash();
    Wait(6);
    expectAll();

    GPSMap::GoToArrivalRoom();
    Wait(1);
    fetchMum();
    if (IsIn("CH_Mum", "FamilyCar")) Carry("CH_Mum", Vector2{Middle() + 5, 0.6f});
    if (stop % 2) {
      auto& brother = Person("CH_Brother");
      Fetch(brother);
      for (int deed = 0; deed < 3; ++deed) Give(brother), WaitFrames(2);
    }
    Wait(2);
    if (Below(3) == 0) {
      // Nothing is remembered in this branch, so expectAll still compares with the state from
      // before the trip. The other branch remembers first, since a restart keeps what was done
      // here.
      Note("crash with a duck and its owner in the hand");  // all is as it was saved when they came
      Keep("CH_Mum", Vector2{Middle() - 4, 3});
      Keep("OurDuck", Vector2{Middle(), 4});
      WaitFrames(static_cast<int>(Below(30)));
      Crash();
    } else {
      Note("restart");
      Remember(), Restart();
    }
    Wait(2);
    expectAll();
  }
}

}
}
