/*
 * Plays whole car trips between the apps: a car is called to the street, people are seated, the
 * map is opened, a building is chosen and the other app begins with the car driving in. Call has
 * to come before DriveTo, which taps the disc that shows once a car has stopped. Census and
 * ExpectOnce go together: the first counts who is in the scene, the second demands that nobody was
 * lost or doubled on the way. Other tests disturb the trips with pauses, crashes, damaged files, a
 * missing home app or a device that is offline.
 */
#include <filesystem>

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/files.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/instruments.h"
#include "map/gps_layout.h"
#include "map/gps_map.h"
#include "map/gps_map_car.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "save/travel/visitors.h"
#include "services/frame/main_canvas.h"
#include "services/frame/parental_gate.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
namespace {

using Core::TYSharing;
using Custom::GPSMapCar;

class MapCars : public Home {
 protected:
  static GPSMapCar& Car(const char* name) { return Get<GPSMapCar>(name); }
  static bool IsMapDiscShown() { return Thing("ToMap").IsActive(); }
  static bool WasLaunched(std::string_view package) {
    // Looks through all that the device was asked for so far, not only the last request, so an
    // earlier launch of the same package counts too.
    return std::ranges::any_of(Device::Asked(), [&](auto& asked) { return asked.ends_with(package); });
  }

  void PressButtonOf(const char* car) {
    // The button of a car may be out of reach until MapButton has been tapped, so that is done
    // first where needed. For a car that is already in view the same press sends it away again.
    if (!CanTouch(Text(car, "Button"))) {
      Tap("MapButton");
      Wait(1.5f);
    }
    Tap(Text(car, "Button"));
    WaitFrames(1);
  }
  void Call(const char* car) {
    PressButtonOf(car);
    ASSERT_TRUE(WaitUntil(IsMapDiscShown));
  }
  // Somebody of the house steps into the street.
  void Fetch(const char* who, float x) {
    auto& person = Person(who);
    // The person passes through the drawer and is taken out again before being placed by hand. The
    // parent is set before the world position, so that the spot is right under the new parent.
    person.ForceAddToMenu(false, true, false);
    Core::BottomMenu::Instance()->RemoveIfInMenu({}, person.object);
    person.transform.SetParent(&Thing("Street/Things").transform);
    person.SetWorldPosition(At(x, 0.5f));
    person.ResetMarker();
    WaitFrames(2);
  }
  void Give(const Ref<Core::TYSocket>& slot, const char* thing) {
    Ref<Core::TYDraggableObject> toy = Get<Core::TYDraggableObject>(thing);
    // A toy that still sits in another socket is taken out first, so that two sockets never claim
    // it. The animation is off, so it is in its slot as soon as this returns.
    if (auto holder = toy->HoldingSocket()) holder->Remove(toy);
    ASSERT_TRUE(slot->Receive(toy, {.disableAnimation = true})) << thing;
  }
  // The other app begins, and the car drives in.
  void DriveTo(const char* building, const char* app) {
    Tap("ToMap");
    Wait(0.5f);
    ASSERT_EQ(Room(), "GPS");
    // The finger stays down for two frames before it is lifted, so that the map gets to see the
    // touch. The building's place in the world has to be turned into a place on the screen first.
    Touches::Down(0, Camera::Main()->WorldToScreen(Position(Text(building, "/Touch")))), WaitFrames(2);
    Touches::Up(0);
    ASSERT_TRUE(WaitUntil([] { return Thing("GPS/Go").IsActive(); }));
    Wait(0.5f);
    Tap("GPS/Go");
    ASSERT_TRUE(WaitUntil([] { return Room() != "GPS"; }));
    // The launch request is checked before Open, which then begins the other app on the test's
    // behalf.
    EXPECT_TRUE(WasLaunched(Apps::Find(app)->package));
    WaitFrames(5);
    Open(app);
    ASSERT_TRUE(WaitUntil(IsMapDiscShown));
    Wait(5);
  }
  // How often each person, and each thing that travels, is in the scene.
  static std::map<std::string, int> Census(bool onlyPeople) {
    std::map<std::string, int> counts;
    // Visitors who are still awaited are brought in first, or they would be missing from the
    // count.
    Core::AwaitedVisitor::BringAll();
    for (auto& item : Core::TYShareItem::All()) {
      if (!onlyPeople || item->IsCharacter())
        ++counts[Text(item->object.name, " ", item->shareInformations.ToString())];
    }
    return counts;
  }
  static void ExpectOnce(const std::map<std::string, int>& people) {
    auto here = Census(false);
    // The index operator adds a missing person with a count of 0, so somebody who was lost fails
    // here as 0 against 1. The second loop then covers things as well, which may be absent but not
    // doubled.
    for (auto& [who, count] : people) EXPECT_EQ(here[who], 1) << who;
    for (auto& [what, count] : here) EXPECT_LE(count, 1) << what;
  }
  // What passengers hold is moved far above the rooms, so its height alone tells that it is out of
  // sight.
  static bool IsPutAway(const char* thing) { return Position(thing).y > 1000; }
};

TEST_F(MapCars, TwoGoToAnAppThatNeverRanAndOneDrivesBack) {
  auto everybody = Census(true);
  Go("Street");
  Fetch("CH_Mum", -5);
  Fetch("CH_Brother", 5);
  Give(Person("CH_Mum").socketData.hat, "WoollyHat");
  Give(Person("CH_Mum").socketData.leftHand, "StarCup");
  Call("FamilyCar");
  Carry("CH_Mum", "FamilyCar/DriverSeat");
  Carry("CH_Brother", "FamilyCar/BackSeat");
  DriveTo("Mall", "mall");

  EXPECT_EQ(Room(), "Forecourt");
  EXPECT_NEAR(Position("FamilyCar").x, Core::TYCameraManager::Instance()->CameraTransform().Position().x, 0.2f);
  EXPECT_TRUE(IsIn("CH_Mum", "FamilyCar/DriverSeat"));
  EXPECT_TRUE(IsIn("CH_Brother", "FamilyCar/BackSeat"));
  // merge adds only those who are not in the map yet, here the people of the mall. ExpectOnce
  // looks at the names and not at the old counts, so from now on both households must be complete
  // in either app.
  everybody.merge(Census(true));
  ExpectOnce(everybody);
  float x = Position("FamilyCar").x;
  Carry("CH_Mum", Vector2{x + 4.5f, 0.6f});
  Carry("CH_Brother", Vector2{x - 4.5f, 0.6f});
  Wait(1);
  EXPECT_TRUE(IsIn("WoollyHat", "CH_Mum") && IsIn("StarCup", "CH_Mum"));
  EXPECT_TRUE(CanTouch("StarCup"));
  Carry("CH_Mum", "FamilyCar/BackSeat");
  DriveTo("Home", "home");

  EXPECT_EQ(Room(), "Street");
  EXPECT_TRUE(IsIn("CH_Mum", "FamilyCar/BackSeat"));
  EXPECT_TRUE(IsIn("WoollyHat", "CH_Mum") && IsIn("StarCup", "CH_Mum"));
  // He was left standing in the mall, so at home he waits in the drawer and belongs to the other
  // app.
  EXPECT_TRUE(Person("CH_Brother").OwnedByMenu());
  EXPECT_FALSE(Get<Core::TYShareItem>("CH_Brother").BelongToThisGame());
  ExpectOnce(everybody);

  // Who stays seated sits there in every app, and comes with the car.
  Open("mall");
  Go("Forecourt");
  Wait(2);
  EXPECT_FALSE(Car("FamilyCar").IsVisible());
  EXPECT_TRUE(IsIn("CH_Brother", "Forecourt"));
  Call("FamilyCar");
  EXPECT_TRUE(IsIn("CH_Mum", "FamilyCar/BackSeat"));
  ExpectOnce(everybody);
}

TEST_F(MapCars, WhoTakesTheTaxiToTheMapArrivesInTheOtherApp) {
  const auto everybody = Census(true);
  Go("Street");
  // Two of the cars get a passenger here, which leaves the Van as the one that can take the people
  // from the cab.
  for (auto [who, car, seat] : {std::tuple{"CH_Grandma", "FamilyCar", "FamilyCar/BackSeat"},
                                {"CH_Dad", "IceCreamCar", "IceCreamCar/DriverSeat"}}) {
    Fetch(who, -3);
    Call(car);
    Carry(who, seat);
  }
  Fetch("CH_Mum", -8);
  Fetch("CH_BabyGirl", -9);
  Tap("CallButton");
  Wait(2.6f);
  for (auto [who, seat] : {std::pair{"CH_Mum", "Cab/LeftSeat"}, {"CH_BabyGirl", "Cab/RightSeat"}}) Carry(who, seat);
  // The driver has to leave his seat before Bruno can be put on it. Bruno is no person, so he must
  // end up with CH_Mum and not on a seat of the Van.
  Carry("CH_Driver", Position("Cab") + Vector2{5, -1});
  Carry("Bruno", "Cab/DriverSeat");
  ASSERT_TRUE(IsIn("Bruno", "Cab"));
  Tap("CallButton");
  Wait(2.5f);
  Crash();  // on the way
  Go("Street");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_Mum", "Van") && IsIn("CH_BabyGirl", "Van")) << "the only empty one";
  EXPECT_TRUE(IsIn("CH_Grandma", "FamilyCar") && IsIn("CH_Dad", "IceCreamCar"));
  DriveTo("Mall", "mall");
  EXPECT_TRUE(IsIn("CH_Mum", "Van/DriverSeat") && IsIn("CH_BabyGirl", "Van"));
  EXPECT_TRUE(IsIn("Bruno", "CH_Mum")) << "a car has seats for people only";
  ExpectOnce(everybody);
}

TEST_F(MapCars, ABabyTravelsOnTheArmAndIsThereOnce) {
  // Counted before CH_Nanny and CH_Newborn are made, so ExpectOnce only keeps these two from being
  // doubled; that they are there at all is shown by isOnArm.
  auto everybody = Census(true);
  Go("Street");
  auto isOnArm = [](const char* baby, const char* carrier) {
    // The whole list is compared, so the hand must hold this baby and nothing else.
    return Person(carrier).socketData.leftHand->DraggablesList() == std::vector{Person(baby).DraggableObject()};
  };
  // One is older than who carries it, and one is newer.
  PutPerson(Core::CharacterBodyType::Adult, Core::CharacterGender::Female, At(-8, 0.5f), "CH_Nanny");
  PutPerson(Core::CharacterBodyType::Baby, Core::CharacterGender::Male, At(8, 0.5f), "CH_Newborn");
  Fetch("CH_Mum", -5);
  Fetch("CH_BabyGirl", 5);
  Give(Person("CH_BabyGirl").socketData.hat, "WoollyHat");
  Give(Person("CH_Nanny").socketData.leftHand, "CH_BabyGirl");
  Give(Person("CH_Mum").socketData.leftHand, "CH_Newborn");
  Call("FamilyCar");
  Carry("CH_Mum", "FamilyCar/DriverSeat");
  DriveTo("Mall", "mall");
  EXPECT_TRUE(IsIn("CH_Mum", "FamilyCar") && isOnArm("CH_Newborn", "CH_Mum"));
  EXPECT_TRUE(isOnArm("CH_BabyGirl", "CH_Nanny"));
  ExpectOnce(everybody);

  // It stays with who has carried it out of the drawer.
  Open("apartment");
  Custom::GPSMap::GoToArrivalRoom();
  Wait(2);
  ASSERT_TRUE(Person("CH_BabyGirl").IsInMenu());
  // Only the nanny is updated, not the baby, who has to follow her all the same and be on her arm
  // in the mall.
  Get<Core::TYShareItem>("CH_Nanny").UpdateCurrentGame();
  Open("mall");
  Wait(0.2f);
  EXPECT_TRUE(isOnArm("CH_BabyGirl", "CH_Nanny"));

  // Who loses something here stays here, and so does who carries them.
  Person("CH_BabyGirl").socketData.hat->DiscardAll();
  Wait(2);
  Open("home");
  Wait(1);
  EXPECT_TRUE(isOnArm("CH_BabyGirl", "CH_Nanny") && isOnArm("CH_Newborn", "CH_Mum"));
  EXPECT_FALSE(Person("CH_BabyGirl").socketData.hat->FirstToy());
  ExpectOnce(everybody);
}

TEST_F(MapCars, ABabyIsStillOnTheArmAfterTheCarWasOutOfView) {
  Go("Street");
  Fetch("CH_BabyGirl", 6);
  Fetch("CH_Dad", 5);
  Give(Person("CH_Dad").socketData.leftHand, "CH_BabyGirl");
  Call("FamilyCar");
  Carry("CH_Dad", "FamilyCar/BackSeat");
  // The baby is the first to leave the view, and is parked before he is.
  for (int round = 0; round < 2; ++round) {
    // The first press sends the car out of view with both of them, and Call brings it back. Doing
    // it twice shows that the second trip does not start from a state the first one spoilt.
    PressButtonOf("FamilyCar");
    Wait(5);
    Call("FamilyCar");
    EXPECT_TRUE(IsPutAway("CH_BabyGirl"));
  }
  Carry("CH_Dad", At(-6, 0.6f));
  Wait(1);
  EXPECT_TRUE(IsIn("CH_BabyGirl", "CH_Dad"));
  EXPECT_LT(Distance(Position("CH_BabyGirl"), Position("CH_Dad")), 3);
}

TEST_F(MapCars, PassengersKeepTheirSeatsThroughSavesAndLoads) {
  Go("Street");
  Call("Van");
  Tap("Van/Door");
  const std::vector people{"CH_Dad", "CH_Sister", "CH_BabyBoy", "CH_Grandma"};
  for (auto who : people) {
    Fetch(who, -6);
    // The pointers are compared, not the letters, which works because who is copied from the same
    // vector. The first person gets the cup, and the last one takes the driver's seat while three
    // share the bench.
    if (who == people[0]) Give(Person(who).socketData.rightHand, "StarCup");
    Carry(who, who == people[3] ? "Van/DriverSeat" : "Van/Bench");
  }
  auto places = [&] {
    std::vector<int> all;
    // Places are kept as whole tenths, so 12.34 becomes 123 and tiny shifts do not matter. A 0
    // stands for somebody who is not in the Van, which the ASSERT below rules out at the start.
    for (auto who : people) all.push_back(IsIn(who, "Van") ? int(std::round(Position(who).x * 10)) : 0);
    return all;
  };
  const auto seated = places();
  ASSERT_EQ(std::ranges::count(seated, 0), 0);
  EXPECT_TRUE(seated[0] < seated[1] && seated[1] < seated[2]) << "all move up for who comes";
  const auto everybody = Census(true);
  auto save = [] { TYSharing::Instance().Save(); };
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"two saves", [&] { save(), save(); }},
      {"a pause", [&] { Pause(); }},
      {"a save before they have sat down", [&] { Pause(), TYSharing::Instance().Load(), save(), Crash(); }},
      {"a restart while out of view", [&] { LookAway(), Restart(), Go("Street"); }},
  };
  // The ways run one after the other on the same Van, so each starts from what the one before has
  // left behind.
  for (auto& [way, go] : ways) {
    SCOPED_TRACE(way);
    go();
    Wait(0.5f);
    EXPECT_EQ(places(), seated);
    EXPECT_EQ(Person("CH_Dad").charState(), Core::CharState::Sitting);
    EXPECT_TRUE(IsPutAway("StarCup"));
    EXPECT_TRUE(IsMapDiscShown());
    EXPECT_EQ(Picture(*Custom::GPSMap::instance->car), "van-marker");
    ExpectOnce(everybody);
    // The file of the map must not name any passenger; who sits where has to come from elsewhere.
    // A file that cannot be read would make value() throw.
    EXPECT_EQ(Files::Read(TYSharing::MyGameDirectory() + "/GPS.roominfo").value().find("CH_"), std::string::npos);
  }

  // Sitting down again is no touch: they may yet move to another app.
  save();
  EXPECT_FALSE(Get<Core::TYShareItem>("CH_Dad").wasTouched);
  LookAway();
  EXPECT_TRUE(Person("CH_Grandma").IsInMenu());
  EXPECT_FALSE(Person("CH_Dad").IsInMenu()) << "nobody is parked from the bench";

  // Whom a seat refuses waits in the drawer.
  Get<Core::TYSocket>("Van/Bench").maxAcceptedItems = 2;
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Person("CH_BabyBoy").OwnedByMenu());
  EXPECT_TRUE(Person("CH_BabyBoy").addToMenu);
}

TEST_F(MapCars, TheDamagedMapOfOneAppPutsNobodyOutOfTheirCar) {
  Go("Street");
  Call("Van");
  Fetch("CH_Dad", -6);
  Carry("CH_Dad", "Van/DriverSeat");
  for (std::string_view damage : {"", "nonsense"}) {
    SCOPED_TRACE(damage);
    Open("museum");
    // The directory is asked for after Open, so the damage is done to the file of the museum and
    // not to that of the home.
    ASSERT_TRUE(Files::Replace(TYSharing::MyGameDirectory() + "/GPS.roominfo", damage));
    Crash();
    EXPECT_NE(Errors(), "");
    Open("home");
    Go("Street");
    Wait(0.5f);
    EXPECT_TRUE(IsIn("CH_Dad", "Van/DriverSeat"));
  }
}

TEST_F(MapCars, WhatPassengersHoldIsPutAwayAndComesBackToItsPlace) {
  Go("Street");
  Fetch("CH_Mum", -5);
  Fetch("CH_Dad", 5);
  Put("band/trumpet", At(-7, 0.5f), "Horn");
  WaitFrames(2);
  Give(Person("CH_Mum").socketData.leftHand, "StarCup");
  Give(Person("CH_Mum").socketData.rightHand, "StrawCup");
  Give(Person("CH_Mum").socketData.hat, "WoollyHat");
  Give(Person("CH_Dad").socketData.leftHand, "Horn");
  const Vector2 place = Thing("StarCup").transform.LocalPosition();
  Call("IceCreamCar");
  // Has to be set before anybody sits down. An empty mask would prove nothing in the comparisons
  // that follow, hence the ASSERT.
  Ref<Material> mask = Car("IceCreamCar").maskedMaterial = Resources::Load<Material>("ghost");
  ASSERT_TRUE(mask);
  Carry("CH_Mum", "HatchSeat");
  Carry("CH_Dad", "IceCreamCar/DriverSeat");
  WaitFrames(2);
  EXPECT_TRUE(IsPutAway("StarCup") && IsPutAway("Horn"));
  EXPECT_FALSE(Get<Extensions::TYEInstrument>("Horn").isPlaying);
  EXPECT_EQ(Get<SpriteRenderer>("WoollyHat").sharedMaterial, mask);

  // Sets up a passenger who is already wearing the mask. The mask must not be taken for the hat's
  // own material, or the hat would keep it after it is carried out of the car.
  Car("IceCreamCar").SetupCharacterInCar(Person("CH_Mum"));
  Carry("WoollyHat", At(-6, 0.6f));
  EXPECT_NE(Get<SpriteRenderer>("WoollyHat").sharedMaterial, mask);
  // Dropped while she is still seated: the cup must come down from where it was put away. Later
  // she gets out, and it must stay where it fell and not return to her hand.
  Person("CH_Mum").socketData.rightHand->DiscardAll();
  Wait(2);
  const Vector2 fallen = Position("StrawCup");
  EXPECT_LT(fallen.y, 3);

  Carry("CH_Dad", At(5, 0.6f));
  EXPECT_TRUE(Get<Extensions::TYEInstrument>("Horn").isPlaying);
  EXPECT_FALSE(IsPutAway("Horn"));
  EXPECT_TRUE(IsPutAway("StarCup"));
  Carry("CH_Mum", At(-5, 0.6f));
  EXPECT_LT(Distance(Get<Core::TYDraggableObject>("StarCup").LocalPosition(), place), 0.01f);
  EXPECT_LT(Distance(Position("StrawCup"), fallen), 0.01f);
  EXPECT_NE(Person("CH_Mum").visualData.bodyRenderer->sharedMaterial, mask);
}

TEST_F(MapCars, OneCarMakesWayForTheNext) {
  Go("Kitchen");
  Call("FamilyCar");
  EXPECT_EQ(Room(), "Street");
  const float stop = Position("FamilyCar").x;

  // The seats behind the door take people while it is open or shut, and it shuts for the drive.
  Fetch("CH_Sister", stop - At(0, 0).x + 5);
  Carry("CH_Sister", "FamilyCar/RightSeat");
  EXPECT_TRUE(IsIn("CH_Sister", "FamilyCar/RightSeat"));
  Tap("FamilyCar/Door");
  Wait(0.5f);
  EXPECT_TRUE(Thing("FamilyCar/Door/Open").IsActive());
  Carry("CH_Sister", "FamilyCar/LeftSeat");
  EXPECT_TRUE(IsIn("CH_Sister", "FamilyCar/LeftSeat"));

  // Called back while it is in view, it turns round where it is.
  PressButtonOf("FamilyCar");
  EXPECT_FALSE(IsMapDiscShown());
  Wait(0.4f);
  EXPECT_TRUE(Thing("FamilyCar/Door/Shut").IsActive());
  PressButtonOf("FamilyCar");
  // The second press comes 0.4 seconds after the first. The car has already moved on to the right
  // by then and must come back from there, not start again from outside the street.
  EXPECT_GT(Position("FamilyCar").x, stop + 1);
  ASSERT_TRUE(WaitUntil(IsMapDiscShown));

  PressButtonOf("IceCreamCar");
  const auto& street = *Custom::GPSMap::ArrivalRoom();
  // Cars come in from the left and leave to the right. When the new one crosses the left limit,
  // the old one has to be at least 4 beyond the right limit, so they never share the view.
  ASSERT_TRUE(WaitUntil([&] { return Position("IceCreamCar").x > street.leftLimit; }));
  EXPECT_GT(Position("FamilyCar").x, street.rightLimit + 4);
  EXPECT_TRUE(Person("CH_Sister").IsInMenu());
  Go("Kitchen");
  ASSERT_TRUE(WaitUntil(IsMapDiscShown));
  EXPECT_EQ(Room(), "Street") << "a car that arrives calls the camera";

  auto lights = [&] {
    std::string shown;
    // Puts the digits of all lights that are on into one string, so "2" also proves that 1 and 3
    // are off.
    for (auto light : {"1", "2", "3"}) shown += Thing(Text("Chime/Lights", light)).IsActive() ? light : "";
    return shown;
  };
  Tap("Chime");
  Wait(0.2f);
  // The lights change every half second. With 0.2 seconds waited before, they are read at 0.7,
  // 1.2, 1.7 and 2.2, away from the moments of change.
  for (auto expected : {"1", "2", "3", "1"}) {
    Wait(0.5f);
    EXPECT_EQ(lights(), expected);
  }
  Pause();
  const std::string restored = lights();
  EXPECT_TRUE(WaitUntil([&] { return lights() != restored; }, 1));
  Tap("Chime");
  Wait(1);
  EXPECT_EQ(lights(), "");
  Go("Kitchen");
  EXPECT_FALSE(IsMapDiscShown());
}

TEST_F(MapCars, TheCarsOfAnotherVersionAreNotLoaded) {
  Go("Street");
  Call("Van");
  TYSharing::Instance().Save();
  // Any version but the current one makes the saved cars stay away after the next start. Calling a
  // car and restarting must then work as usual, with the current version noted again.
  Core::TYSaveManager::Instance()->commonData.mapVersion = 3;
  Core::TYSaveManager::Instance()->Save();
  Crash();
  EXPECT_FALSE(Car("Van").IsVisible());

  Call("FamilyCar");
  Restart();
  EXPECT_TRUE(Car("FamilyCar").IsVisible());
  EXPECT_TRUE(Get<Custom::GPSLayout>("MapButton").IsCurrentVersion());
}

TEST_F(MapCars, WhoeverSitsInThemStaysThereWhenTheFamilysFileIsLost) {
  Go("Street");
  Call("Van");
  Fetch("CH_Dad", -6);
  Carry("CH_Dad", "Van/DriverSeat");
  TYSharing::Instance().Save();
  // Wipes the data that the apps share and saves it empty. The seat must still be known, so it
  // cannot depend on that data alone.
  Core::TYSaveManager::Instance()->commonData = {};
  Core::TYSaveManager::Instance()->Save();
  Crash();
  Go("Street");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("CH_Dad", "Van/DriverSeat"));
}

TEST_F(MapCars, TheyComeWithSavingOffButNotWithoutTheHome) {
  Preferences::SetInt("DisableSave", 1);
  // The scene is loaded again so that the setting takes effect, which the ASSERT confirms.
  Scenes::Load(Scenes::Index());
  Wait(0.5f);
  ASSERT_FALSE(Core::TYGameManager::Instance()->enableSharing);
  Go("Street");
  Wait(0.2f);
  Call("Van");
  Custom::GPSLayout::LaunchHomeGame();
  EXPECT_FALSE(WasLaunched("brightlane.home"));

  std::filesystem::path device = Device::Storage() + "/device";
  // Only the mall is installed from here on. With saving off and no home to go to, its MapButton
  // has to disappear.
  ASSERT_TRUE(Files::Replace(device, "installed brightlane.mall\n"));
  Open("mall");
  Go("Forecourt");
  Wait(0.2f);
  EXPECT_FALSE(Thing("MapButton").IsActive());
}

TEST_F(MapCars, WithoutCarsAndWithoutTheHomeTheMapButtonLeadsToTheGateOrOfflineToTheMessage) {
  Open("mall");
  // Without cars the button cannot open the choice of cars, so it has to lead towards the missing
  // home app.
  for (auto& car : Thing("GPS").GetComponentsBelow<GPSMapCar>()) DestroyNow(&car->object);
  Pause();
  Go("Forecourt");
  Device::Set("installed", "brightlane.mall");
  auto& frame = *Vessant::UICanvasMainScene::Instance();
  for (auto [network, isOnline] : {std::pair{"local", true}, {"none", false}}) {
    Device::Set("network", network);
    Wait(1);
    Tap("MapButton");
    Wait(1);
    EXPECT_EQ(frame.screenParentalControl->object.IsActive(), isOnline);
    EXPECT_EQ(frame.popUpMessage->object.IsActive(), !isOnline);
    // Both are closed again, or the gate from the online round would still be showing in the
    // offline one.
    frame.HideAll();
  }
  EXPECT_FALSE(WasLaunched("brightlane.home"));
}

TEST_F(MapCars, AMiniGameThatHidesTheOverlaysFirstChildHidesTheWaysToTheMapToo) {
  Go("Street");
  Call("Van");
  for (bool isShown : {false, true}) {
    // The first child is switched off by hand, as a mini game would do it. Switching it on again
    // must bring all three buttons back, and a car can be called as before.
    Thing("OverlayCanvas").transform.Child(0).object.SetActive(isShown);
    Wait(1);
    for (auto button : {"CharactersButton", "MapButton", "ToMap"}) EXPECT_EQ(CanTouch(button), isShown) << button;
  }
  Call("FamilyCar");
}

TEST_F(Showroom, WithoutCarsTheMapButtonLeadsToTheHome) {
  Go(Core::TYGeneralGameManager::Instance()->rooms.at(1).RoomName);
  Wait(0.2f);
  Tap("MapButton");
  WaitFrames(1);
  // Calling back() on an empty list is undefined, so the test stops here if nothing was asked for.
  ASSERT_FALSE(Device::Asked().empty());
  EXPECT_TRUE(Device::Asked().back().ends_with("brightlane.home"));
}

}
}
