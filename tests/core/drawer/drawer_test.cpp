/*
 * Plays whole rooms with presses and frames to check the drawer below the room, and small baked
 * machines to check the steps that a plan may name. DrawerTest has a drawer with three toys, and
 * HomeDrawer one for people, into which it brings four men. Both read the row from the names of
 * its children and wait some frames after a change, since the camera and the row take time to
 * settle. CoreMachineTest bakes a plan and a prefab, sends the machine events and then looks at
 * its state and variables.
 */
#include "core/drawer/bottom_menu.h"
#include "core/drawer/custom_script.h"
#include "core/drawer/position_animator.h"
#include "core/interface/button_list_popup.h"
#include "core/pool/identifier.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "engine/frame.h"
#include "engine/machines/state_machine.h"
#include "engine/services/device.h"
#include "save/sharing.h"
#include "tests/fixtures/baked_content.h"
#include "tests/fixtures/played_room.h"
#include "tests/props/drawer_props.h"
#include "tests/props/motion_props.h"

namespace Tillory::Test {

// The drawer of the test room: two units high, with three toys in it.
class DrawerTest : public PlayedRoom {
 protected:
  TYCameraManager& camera = *TYCameraManager::Instance();
  BottomMenu& drawer = Get<BottomMenu>("Drawer");
  Transform& row = *drawer.transform.Find("objects");
  // A unit is 90 pixels and the open drawer takes the lowest 180. So 1400 is 6.7 units right of
  // the middle, where three toys between -2 and 2 don't reach, and a height of 700 is in the room.
  static constexpr Vector2 besideToys{1400, 60}, inRoom{800, 700};

  float CameraY() { return camera.CameraTransform().Position().y; }
  void Open() {
    drawer.ShowMenu();
    Wait(12);
  }
  std::string Row() {
    std::string names;
    for (Transform* child : row.Children()) names += child->object.name + " ";
    return names;
  }
  SceneObject& Make(std::string_view name, float x = 0) {
    SceneObject& made = SceneObject::Create(name);
    made.transform.SetPosition({x, 5, 0});
    return made;
  }
  SceneObject& MakeLodger(std::string_view name, std::string_view group) {
    SceneObject& made = Copy(Resources::Load<TYDraggableObject>("testroom/plaything")->object);
    made.name = name;
    made.AddComponent<Lodger>().group = group;
    return made;
  }
  // Members of a group that isn't shown hang on no parent and wait at this place far from the
  // rooms.
  static bool IsParked(SceneObject& object) {
    return !object.transform.ParentPointer() && object.transform.Position() == Vector3(-999, -100, 0);
  }
};

TEST_F(DrawerTest, TheCameraGoesDownToItAndUpAgain) {
  Listen(drawer);
  Open();
  EXPECT_TRUE(BottomMenu::IsVisible());
  // The drawer is two units high, so the camera goes from 5 down to 3.
  EXPECT_NEAR(CameraY(), 3, 0.001f);
  EXPECT_EQ(Row(), "Marble Chick Gem ");
  for (int i = 0; i < 3; ++i) {
    Vector2 place = row.Child(i).Position();
    // Three places two units wide round the middle are -2, 0 and 2, and -1 is half the height of
    // the drawer.
    EXPECT_NEAR(Distance(place, {static_cast<float>(2 * i - 2), -1}), 0, 0.02f);
  }

  struct Case {
    const char* what;
    std::function<void()> act;
    bool isInstant;
  };
  for (auto& test : {Case{"a press on nothing", [&] { Tap(inRoom); }, false},
                     {"another room", [&] { camera.GoToRoom("Next", 0.5f), camera.GoToRoom("Play", 0.5f); }, false},
                     {"the menu", [&] { camera.GoToRoom("Menu", 0.5f), camera.GoToRoom("Play", 0.5f); }, true},
                     {"a pause", [&] { App::Pause(true), App::Pause(false), camera.GoToRoom("Play", 0.5f); }, true}}) {
    SCOPED_TRACE(test.what);
    Open();
    ASSERT_TRUE(BottomMenu::IsVisible());
    Heard();
    test.act();
    EXPECT_FALSE(BottomMenu::IsVisible());
    EXPECT_EQ(Heard().substr(0, 9), "hideMenu ");
    // An instant close has the camera back at 5 before a frame is waited for; the other kind is
    // still under way and gets the twelve frames below.
    EXPECT_EQ(std::abs(CameraY() - 5) < 0.001f, test.isInstant);
    Wait(12);
    EXPECT_NEAR(CameraY(), 5, 0.001f);
  }
  camera.GoToRoom("Menu", 0.5f);
  Open();
  EXPECT_FALSE(BottomMenu::IsVisible()) << "not over the menu";
}

TEST_F(DrawerTest, TheRowFollowsTheFingerAndSpringsBack) {
  Open();
  Down(0, besideToys);
  Vector2 finger = besideToys;
  float before = drawer.WorldPositionX();
  for (int i = 0; i < 3; ++i) Move(0, finger -= {90, 0});
  EXPECT_LT(drawer.WorldPositionX(), before - 0.2f);
  // Nine more moves make twelve units for the finger, while a row that fits the screen gives way
  // by at most 1.6.
  for (int i = 0; i < 9; ++i) Move(0, finger -= {90, 0});
  EXPECT_LT(drawer.WorldPositionX(), before - 0.4f);
  EXPECT_GE(drawer.WorldPositionX(), before - 1.6f) << "no further";
  EXPECT_TRUE(BottomMenu::IsVisible());
  EXPECT_EQ(camera.CameraTransform().Position().x, 0) << "the room stands still";
  Up(0);
  Wait(45);
  EXPECT_NEAR(drawer.WorldPositionX(), 0, 0.02f);

  // A long row goes with the finger, glides on, and stops at its end.
  for (int i = 0; i < 12; ++i) drawer.AddObjectToMenu({}, Make("More"), true, true);
  Wait(60);
  // Fifteen things need 30 units and the screen shows 17.8. Half of that is 1600 / 180 = 8.9, so
  // the first thing stays two units inside the left edge at -6.9.
  EXPECT_NEAR(row.Child(0).Position().x, -1600 / 180.f + 2, 0.1f) << "its beginning stays in view";
  before = drawer.WorldPositionX();
  Down(0, besideToys);
  finger = besideToys;
  for (int i = 0; i < 3; ++i) Move(0, finger -= {90, 0});
  EXPECT_NEAR(drawer.WorldPositionX(), before - 3, 0.1f);
  Up(0);
  Wait(20);
  EXPECT_LT(drawer.WorldPositionX(), before - 3.5f);
  // Each swipe covers 11 units, as its first move goes nowhere. Four together are longer than the
  // row, which must therefore be stopped by its end.
  for (int i = 0; i < 4; ++i) {
    Down(0, besideToys);
    for (int x = 0; x < 12; ++x) Move(0, besideToys - Vector2(static_cast<float>(90 * x), 0));
    Up(0);
  }
  Wait(45);
  float end = row.Child(row.ChildCount() - 1).Position().x;
  EXPECT_NEAR(end, 1600 / 180.f - 2, 0.05f) << "one place further the screen ends";
}

TEST_F(DrawerTest, ThingsLieInGroups) {
  drawer.RemoveIfInMenu({}, *FindNamed("Marble"));
  SceneObject &anna = MakeLodger("Anna", "Girls"), &ben = MakeLodger("Ben", "Boys"), &pet = Make("Pet");
  drawer.AddObjectToMenu("Girls", anna, false, true);
  drawer.AddObjectToMenu("Boys", ben, false, true);
  drawer.AddObjectToMenu("Pets", pet, false, true);
  EXPECT_TRUE(IsParked(anna) && IsParked(ben) && IsParked(pet));
  EXPECT_TRUE(BottomMenu::ContainsObjectSlowCheck(ben));
  EXPECT_TRUE(drawer.ContainsObject("Girls", ben)) << "any group will do";
  EXPECT_FALSE(BottomMenu::ContainsObjectSlowCheck(*FindNamed("Ball")));

  Open();
  EXPECT_EQ(Row(), "Chick Gem Pet ") << "who names no group goes with the one that is shown";
  anna.GetComponent<Lodger>()->offset = {0, 0.5f};
  // Changing the group closes the drawer first and opens it again with the other things, which is
  // why it is hidden here and back after 30 frames.
  drawer.SwapGroups("Girls");
  EXPECT_FALSE(BottomMenu::IsVisible());
  Wait(30);
  EXPECT_TRUE(BottomMenu::IsVisible());
  EXPECT_EQ(drawer.GetActiveGroup(), "Girls");
  EXPECT_EQ(Row(), "Chick Gem Pet Anna ");
  EXPECT_NEAR(anna.transform.LocalPosition().y, 1.5f, 0.02f);
  EXPECT_TRUE(IsParked(ben));

  // The group that is named needn't be the right one: Anna lies among the Girls and is found all
  // the same.
  EXPECT_TRUE(drawer.RemoveIfInMenu("Boys", anna));
  EXPECT_FALSE(drawer.RemoveIfInMenu("Girls", anna));
  // Pet is destroyed without being taken out, and its entry has to go too. Of Chick, Gem, Pet and
  // Anna two remain.
  DestroyNow(&pet);
  Wait(1);
  EXPECT_EQ(drawer.GetMenuData().find("Girls")->second.size(), 2u);
}

TEST_F(DrawerTest, TheRowMakesRoomWhereSomethingIsAdded) {
  Open();
  // At -0.4 it lies between Marble at -2 and Chick at 0, and the row takes it in there.
  drawer.AddObjectToMenu({}, Make("Left", -0.4f), true, false);
  EXPECT_EQ(Row(), "Marble Left Chick Gem ");
  drawer.AddObjectToMenu({}, Make("Right", 9), true, false);
  EXPECT_EQ(Row(), "Marble Left Chick Gem Right ");
  // With false as the third argument its place isn't looked at: 9 would be far right, but it goes
  // to the front.
  drawer.AddObjectToMenu({}, Make("First", 9), false, false);
  EXPECT_EQ(Row(), "First Marble Left Chick Gem Right ");
  Wait(60);
  // Six places of two units round the middle are -5, -3, -1, 1, 3 and 5.
  for (int i = 0; i < 6; ++i) EXPECT_NEAR(row.Child(i).LocalPosition().x, 2 * static_cast<float>(i) - 5, 0.02f);
}

// Once the drawer for throwing away was open, nothing else may vanish.
TEST_F(DrawerTest, OnlyWhatIsPutIntoTheBinIsGone) {
  drawer.SetActiveMenuGroup("DELETE");
  Open();
  // A Ref becomes empty when its object is destroyed, so these tell at the end who is left.
  Ref<SceneObject> anna = MakeLodger("Anna", "Girls"), ben = MakeLodger("Ben", "Boys"),
                   carl = MakeLodger("Carl", "Boys"), gap = Make("Gap");
  // Anna goes to a group that isn't shown, and Carl comes when the bin is closed again. Ben alone
  // is put into the open bin as a toy, for Gap has no toy component.
  drawer.AddObjectToMenu("Girls", *anna, false, true);
  drawer.AddObjectToMenu({}, *gap, true, false);
  drawer.AddObjectToMenu({}, *ben, true, false);
  drawer.HideMenu(true);
  drawer.AddObjectToMenu("Boys", *carl, false, true);
  Wait(2);
  EXPECT_TRUE(anna && IsParked(*anna));
  EXPECT_TRUE(carl && IsParked(*carl));
  EXPECT_TRUE(gap) << "it only keeps a place free";
  EXPECT_FALSE(ben);
}

TEST_F(DrawerTest, WhatAToyCarriesLiesStillInTheDrawer) {
  SceneObject& anna = MakeLodger("Anna", "none");
  auto& bag = Copy(*Resources::Load<TYDraggableObject>("testroom/plaything"), &anna.transform);
  Wait(1);
  ASSERT_TRUE(bag.Physics()->Simulated());
  Open();
  drawer.AddObjectToMenu({}, anna, false, true);
  EXPECT_FALSE(bag.Physics()->Simulated());
  EXPECT_TRUE(anna.GetComponent<TYPhysics>()->Simulated()) << "or no finger could take it";
  // This call alone leaves the bag still; RemoveIfInMenu is what gives its physics back.
  drawer.RemoveObjectFromMenu({}, anna);
  EXPECT_FALSE(bag.Physics()->Simulated());
  drawer.RemoveIfInMenu({}, anna);
  EXPECT_TRUE(bag.Physics()->Simulated());
}

TEST_F(DrawerTest, APressedToyShrinksAgain) {
  Open();
  auto& chick = Get<TYDraggableObject>("Chick");
  Down(0, {800, 60});
  Wait(5);
  EXPECT_GT(chick.Sprites()->Scale().x, 1.01f);
  Up(0);
  Wait(10);
  EXPECT_EQ(chick.Sprites()->Scale(), (Vector2{1, 1}));
  EXPECT_FALSE(BottomMenu::IsVisible()) << "a toy is wanted in the room";
}

TEST_F(DrawerTest, AToyIsTakenOut) {
  Open();
  auto& chick = Get<TYDraggableObject>("Chick");
  Down(0, {800, 90});
  // Ten moves of 40 pixels end at 490, well above the 180 that the drawer takes.
  for (int i = 1; i <= 10; ++i) Move(0, {800, 90 + 40 * static_cast<float>(i)});
  Wait(12);
  EXPECT_TRUE(chick.IsMoving());
  EXPECT_FALSE(BottomMenu::ContainsObjectSlowCheck(chick.object));
  Up(0);
  Wait(60);
  EXPECT_NEAR(chick.Physics()->Bottom(), 1, 0.05f) << "it stands on the floor";
  Open();
  EXPECT_EQ(Row(), "Marble Gem ");
}

// People live in the drawer of the house.
class HomeDrawer : public PlayedRoom {
 protected:
  HomeDrawer() : PlayedRoom(1600, 900, "home") {
    // Four men live in it, and nobody else is ever there.
    for (auto& person : Scene::Current().FindAll<IPerson>()) DestroyNow(&person.As<Component>()->object);
    // They begin far outside the room and get to the row when the group AdultMale is made active
    // below.
    for (const char* name : {"Dad", "Uncle", "Friend1", "Friend2"}) Bring(name, {-999, -999});
    TYCameraManager::Instance()->GoToRoom("Bedroom", 0.5f);
    Wait(2);
    BottomMenu::Instance()->SetActiveMenuGroup("AdultMale");
    Wait(40);
  }
  static void Bring(const char* name, Vector2 place) {
    Copy(*Resources::Load<SceneObject>("people/man"), place, {}, &FindNamed("Bedroom/Things")->transform).name = name;
  }
  static Vector2 Pixel(Vector2 place) { return TYCameraManager::Instance()->GameCamera().WorldToScreen(place); }
  static Vector2 Middle(std::string_view name) {
    return Vector2(FindNamed(name)->transform.Position()) + Vector2{0, 0.5f};
  }
  // The button stands on a popup that has to have come up before it can be pressed. A tap opens
  // the drawer, and closes it when it is open, so a test must keep count of its calls.
  void TapMen() {
    auto& popup = Get<TYButtonListPopup>("Kinds");
    if (!popup.IsVisible()) popup.Show(), Wait(45);
    Tap(Pixel(FindNamed("Kinds/Men")->transform.Position()));
    Wait(15);
  }
  static std::string Row() {
    std::string names;
    for (Transform* child : FindNamed("Drawer/objects")->transform.Children()) names += child->object.name + " ";
    return names;
  }
};

TEST_F(HomeDrawer, PeopleMoveInAndOut) {
  EXPECT_EQ(Row(), "Friend2 Friend1 Uncle Dad ");
  TapMen();
  ASSERT_TRUE(BottomMenu::IsVisible());

  // On people the finger pushes the row, and they swell a little.
  float before = Middle("Uncle").x;
  Vector2 finger = Pixel(Middle("Uncle") + Vector2{0, 0.5f});
  Down(0, finger);
  for (int i = 0; i < 5; ++i) Move(0, finger += {40, 0});
  EXPECT_GT(Middle("Uncle").x, before + 0.2f);
  EXPECT_GT(Get<TYDraggableObject>("Uncle").Sprites()->Scale().x, 1.01f);
  Up(0);
  Wait(30);
  EXPECT_NEAR(Middle("Uncle").x, before, 0.05f);
  EXPECT_EQ(Get<TYDraggableObject>("Uncle").Sprites()->Scale(), (Vector2{1, 1}));

  // Out of the drawer into the room.
  Keep(FindNamed("Friend1")->transform, {47, 1});
  EXPECT_EQ(Row(), "Friend2 Uncle Dad ");
  EXPECT_TRUE(BottomMenu::IsVisible()) << "it stays open for people";
  LetGo();
  Wait(30);
  EXPECT_NEAR(Middle("Friend1").x, 47, 0.1f);
  EXPECT_GT(FindNamed("Friend1")->transform.Position().y, 0.2f);

  // Out of the room into the drawer, between two others, who make room.
  Vector2 gap = (Middle("Uncle") + Middle("Dad")) / 2 + Vector2{0.1f, 0};
  Bring("Guest", {53, 0.4f});
  Wait(2);
  // The gap is reckoned from middles, half a unit above the positions that Keep works with, so
  // that half is taken off again.
  Keep(FindNamed("Guest")->transform, gap - Vector2{0, 0.5f});
  // While Guest is held over the row, an empty thing keeps his place between the neighbours, and
  // he takes it when he is let go.
  EXPECT_EQ(Row(), "Friend2 Uncle menuEmpty Dad ");
  LetGo();
  Wait(30);
  EXPECT_EQ(Row(), "Friend2 Uncle Guest Dad ");
  TapMen();
  EXPECT_FALSE(BottomMenu::IsVisible());
}

// The save knows only the rooms.
TEST_F(HomeDrawer, WhoLivesInItIsSavedWithARoom) {
  auto& sharing = TYSharing::Instance();
  static std::string seen;
  // The plus turns the lambda into a plain function pointer, the same for Add and Remove. It can
  // capture nothing, and so the text it fills is static.
  auto look = +[] { seen = Row() + FindNamed("Dad")->transform.Parent()->object.name; };
  sharing.onBeforeSave.Add(look);
  sharing.Save();
  sharing.onBeforeSave.Remove(look);
  // The row gave an empty text at that moment, and what is left is the name of Dad's parent in the
  // room.
  EXPECT_EQ(seen, "Things") << "they are out before any listener hears of the save";
  EXPECT_EQ(Row(), "Friend2 Friend1 Uncle Dad ");
}

TEST_F(HomeDrawer, NobodyIsSavedInTheSizeThatAFingerGivesThem) {
  TapMen();
  Down(0, Pixel(Middle("Uncle")));
  Wait(5);
  Transform& pictures = Get<TYDraggableObject>("Uncle").Sprites()->transform;
  for (bool isHeld : {false, true}) {
    // The pause of the first round closed the drawer, so it is opened again. This time the finger
    // stays on Uncle while the app pauses.
    if (isHeld) TapMen(), Down(0, Pixel(Middle("Uncle"))), Wait(5);
    if (!isHeld) Up(0);
    // Shrinking takes some frames, so right after Up he is still bigger and the pause comes in the
    // middle of it.
    ASSERT_GT(pictures.LocalScale().x, 1.01f);
    App::Pause(true);
    EXPECT_EQ(pictures.LocalScale().x, 1);
    App::Pause(false);
    TYCameraManager::Instance()->GoToRoom("Bedroom", 0.5f);
    Wait(15);
  }
}

// Those who began in the drawer have no place in a room to come back to.
TEST_F(HomeDrawer, WhoFallsOutOfTheHouseIsBackInTheDrawer) {
  TapMen();
  Carry(FindNamed("Friend1")->transform, {47, 1});
  TapMen();
  Wait(15);
  ASSERT_EQ(Row(), "Friend2 Uncle Dad ");
  Get<TYDraggableObject>("Friend1").SetWorldPosition({20, 5});  // there is no floor
  Get<TYDraggableObject>("Friend1").BeginDrop();
  Wait(60);
  EXPECT_EQ(Row(), "Friend1 Friend2 Uncle Dad ");
  EXPECT_FALSE(Get<TYDraggableObject>("Friend1").IsFalling());

  float place = Middle("Uncle").x;
  Get<TYDraggableObject>("Uncle").DestroyMe();
  Wait(5);
  // Uncle lives in the drawer too, and DestroyMe must not send him away. A tolerance of 10 lets
  // the row shift but would not pass a man parked at -999.
  EXPECT_NEAR(Middle("Uncle").x, place, 10);
}

// ---- Small movers

TEST_F(DrawerTest, AThingFliesToItsPlaceAndTheAnimatorIsGone) {
  SceneObject& letter = Make("Letter");
  auto& postman = letter.AddComponent<Postman>();
  Ref<TYAnimate> mover = letter.AddComponent<TYAnimate>();
  mover->PositionAnimate({5, 5}, 0.2f);
  // The second call takes the place of the first, so Letter ends at 1.2 and not at 5. Postman
  // hears of it in a later frame than the one that gets it there.
  mover->PositionAnimate({1.2f, 5}, 0.2f, {{postman, &Postman::Arrive}});
  Wait(4);
  EXPECT_NEAR(letter.transform.Position().x, 1.2f, 0.001f);
  EXPECT_EQ(postman.arrivals, 0);
  Wait(2);
  EXPECT_EQ(postman.arrivals, 1);
  EXPECT_FALSE(mover);

  SceneObject& hidden = SceneObject::CreateInactive("Hidden");
  Ref<TYAnimate> idle = hidden.AddComponent<TYAnimate>();
  // An inactive thing gets no frames to fly in, so the arrival is told within the call.
  idle->PositionAnimate({1, 5}, 0.2f, {{postman, &Postman::Arrive}});
  EXPECT_EQ(postman.arrivals, 2) << "nobody sees it fly";

  // It flies when it has a speed and a way to go. Speed 0 and a target that is 0.1 away both count
  // as nothing to do: the animator goes and the thing stays at 0.
  for (auto [target, speed, isMoving] :
       {std::tuple{Vector2{3, 5}, 0.1f, true}, {Vector2{3, 5}, 0.f, false}, {Vector2{0.1f, 5}, 0.1f, false}}) {
    SceneObject& placed = SceneObject::CreateInactive("Placed");
    placed.transform.SetPosition({0, 5, 0});
    Ref<TYAnimate> animator = placed.AddComponent<TYAnimate>();
    animator->targetPositon2D = target;
    animator->positionMoveSpeed = speed;
    placed.SetActive(true);
    Wait(2);
    EXPECT_EQ(static_cast<bool>(animator), isMoving);
    EXPECT_EQ(placed.transform.Position().x > 0, isMoving);
  }
}

TEST_F(DrawerTest, AToyTellsTheLogOfItsSockets) {
  static std::string log;
  log.clear();
  ObserveLog([](LogLevel, std::string_view text) { log += std::string(text) + "\n"; });
  auto& ball = Get<TYDraggableObject>("Ball");
  auto& script = ball.object.AddComponent<CustomScript>();
  ball.OnOverSocketEnter.Add(script, &CustomScript::HandleSocketEnter);
  ball.OnOverSocketUp.Add(script, &CustomScript::HandleSocketUp);
  ball.SetLocalPositionZ(3);
  Down(0, At(0, 1.5f));
  Move(0, At(-1, 6));
  Wait(2);
  // Lying over the socket isn't enough; the script notes it when the toy is let go.
  EXPECT_FALSE(script.isIn);
  Up(0);
  Wait(2);
  ObserveLog(nullptr);
  EXPECT_EQ(log, "socket enter Peg\nsocket up Peg\n");
  EXPECT_TRUE(script.isIn);
  EXPECT_EQ(ball.LocalPositionZ(), 0);
}

// ---- Machines

class CoreMachineTest : public BakedContent {
 protected:
  // Other files that a test needs have to be written before this call, since it bakes. One frame
  // lets the machine enter its first state.
  void Play(std::string_view text, std::string_view parts = "Egg\n") {
    Write("prefabs/lamp.prefab", Text("StateMachine plan=lamp\n", parts));
    Write("machines/lamp.machine", text);
    lamp = Place("lamp");
    machine = lamp->GetComponent<StateMachine>();
    Wait(1);
  }
  Ref<SceneObject> lamp;
  Ref<StateMachine> machine;
};

TEST_F(CoreMachineTest, AnEventOfAComponentIsHeardWhileTheStateLasts) {
  Play(R"(
Egg egg=self
int cracks
text word=hey
- Watching
    EventListener targetObject=egg eventName=OnCracked results=[word cracks] calledEvent=Cracked
    EventListener targetObject=egg eventName=OnNothing calledEvent=Cracked
    to Done on Cracked
- Done
)");
  auto egg = lamp->GetComponent<Egg>();
  machine->SetObject("egg", nullptr);  // it still hears the one that it listens to
  // The arguments go to the results in order: the egg meets a text, which can't hold it, and 3
  // goes to cracks.
  egg->OnCracked(*egg, 3);
  EXPECT_EQ(machine->State(), "Done");
  EXPECT_EQ(machine->GetInt("cracks"), 3);
  EXPECT_EQ(machine->GetText("word"), "hey") << "an egg is no text";
  EXPECT_FALSE(egg->OnCracked.HasListeners());
}

TEST_F(CoreMachineTest, OneMachineAsksOthersForTheirValues) {
  Write("machines/teller.machine", R"(
int size=7
text word=hey
- Idle
    to Telling on Ask
- Telling  next Idle
    FsmVarTransfer transferType=Set vars=[size word word]
)");
  Write("prefabs/teller.prefab", "StateMachine plan=teller\n");
  Play(R"(
int size
bool word=true
text third
- Idle
    to Asking on Go
- Asking  next Idle
    FsmVarTransfer transferType=Get eventName=Ask vars=[size word third]
)");
  machine->Send("Go");
  EXPECT_EQ(machine->GetInt("size"), 0) << "nobody is there";
  SceneObject &first = Copy(*Resources::Load<SceneObject>("teller")), &second = Copy(first);
  second.GetComponent<StateMachine>()->SetInt("size", 9);
  Wait(1);
  machine->Send("Go");
  EXPECT_EQ(machine->GetInt("size"), 7) << "the first to answer";
  // Values are matched by their place in the two lists. 7 goes to size, the first hey meets a bool
  // and is left out, the second goes to third.
  EXPECT_TRUE(machine->GetBool("word"));
  EXPECT_EQ(machine->GetText("third"), "hey");

  // Who asked may be gone before somebody answers.
  DestroyNow(&first);
  // An inactive machine doesn't answer, so the question is still open when the lamp is destroyed.
  second.SetActive(false);
  machine->Send("Go");
  DestroyNow(lamp);
  second.SetActive(true);
  second.GetComponent<StateMachine>()->Send("Ask");
}

TEST_F(CoreMachineTest, AMachineGetsAPlayerOfItsOwn) {
  Play(R"(
AudioClip bell
TYAudioController player
bool yes
- Idle
    to Getting on Get
- Getting  next Idle
    AudioControllerAllocation clip=bell lockController=yes is3D=yes playOnCreate=yes controller=player
)");
  auto clip = New<AudioClip>();
  auto sounds = New<TYSoundManager>();
  machine->Send("Get");
  EXPECT_NE(logged.find("Missing Audio Clip!"), logged.npos);
  machine->SetObject("bell", *clip);
  // The manager exists but hasn't had HandleAwake yet, and that counts as having none.
  machine->Send("Get");
  EXPECT_NE(logged.find("TYSoundManager not initialised!"), logged.npos);
  EXPECT_FALSE(machine->GetObject("player"));

  Device::Set("memory", "1000");  // such a device saves nothing
  sounds->HandleAwake();
  SceneObject::Create("Game").AddComponent<TYGameManager>();
  machine->Send("Get");
  EXPECT_FALSE(machine->GetObject<TYAudioController>("player")->Is3D());
  machine->SetBool("yes", true);
  machine->Send("Get");
  Device::Set("memory", "");
  auto player = machine->GetObject<TYAudioController>("player");
  ASSERT_TRUE(player);
  EXPECT_TRUE(player->Source()->playOnAwake);
  EXPECT_EQ(player->transform.ParentPointer(), &lamp->transform);
  // A locked player is kept for the machine, so the same clip asked for elsewhere gets another
  // one.
  EXPECT_NE(sounds->Get(*clip), player);
}

TEST_F(CoreMachineTest, ValuesAreShuffledAndCounted) {
  Play(R"(
int found a=4 b=7 c=4 d=9
bool yes
int seven=7
SceneObject[] parts
int count
- Idle
    to Turning on Turn
    to Mixing on Mix
    to Pairing on Pair
    to Sevens on Seven
    to Listing on List
- Turning  next Idle
    RotateVariables vars=[a b d]
- Mixing  next Idle
    RotateVariables vars=[a yes]
- Pairing
    GetExceptions intVariables=[a b c d] groupEvent=Found storedValue=found searchCount=2
    to Idle on Found
- Sevens  next Idle
    GetExceptions intVariables=[a b c d] groupEvent=Found storedValue=found searchCount=2 searchValue=seven
- Listing  next Idle
    GetAllChildren storeChildren=parts storeLenght=count
)",
       "- One\n    - Inner\n- Two  off\n");
  // a and c both hold 4, which makes the two alike that searchCount asks for.
  machine->Send("Pair");
  EXPECT_EQ(machine->State(), "Idle");
  EXPECT_EQ(machine->GetInt("found"), 4);
  // Cleared, or the 4 from before could be taken for a find. 7 is held by b alone, and one is
  // fewer than searchCount.
  machine->SetInt("found", 0);
  machine->Send("Seven");
  EXPECT_EQ(machine->GetInt("found"), 0) << "there is only one";

  // Each variable takes the value of the next and the last that of the first: 4, 7, 9 becomes 7,
  // 9, 4.
  machine->Send("Turn");
  EXPECT_EQ(machine->GetInt("a"), 7);
  EXPECT_EQ(machine->GetInt("b"), 9);
  EXPECT_EQ(machine->GetInt("d"), 4);
  logged.clear();
  // A number and a bool can't change places, so a keeps the 7 it got from Turn.
  machine->Send("Mix");
  EXPECT_NE(logged.find("make shure the types are the same"), logged.npos);
  EXPECT_EQ(machine->GetInt("a"), 7);

  machine->Send("List");
  // One and Two count, although Two is off; Inner lies a level deeper and doesn't.
  EXPECT_EQ(machine->GetInt("count"), 2);
  ASSERT_EQ(machine->GetArray("parts")->size(), 2u);
  EXPECT_EQ(machine->GetArray("parts")->at(1).object, lamp->transform.Find("Two")->object);
}

TEST_F(CoreMachineTest, TwoSettingsChangePlaces) {
  Play(R"(
SceneObject bulb=Bulb
- Idle
    to Swapping on Swap
    to Mixing on Mix
- Swapping  next Idle
    SwapProperty propertyOne={member=Egg.shell} propertyTwo={object={name=bulb} member=Egg.shell}
- Mixing  next Idle
    SwapProperty propertyOne={member=Egg.shell} propertyTwo={member=Egg.enabled}
)",
       "Egg shell=#FF0000\n- Bulb\n    Egg shell=#00FF00\n");
  auto &mine = lamp->GetComponent<Egg>()->shell, &other = lamp->transform.Find("Bulb")->GetComponent<Egg>()->shell;
  // The first setting names no object and means the lamp's own; the second is found through the
  // variable bulb.
  machine->Send("Swap");
  EXPECT_EQ(mine, (Color{0, 1, 0}));
  EXPECT_EQ(other, (Color{1, 0, 0}));
  machine->Send("Mix");
  EXPECT_EQ(mine, (Color{0, 1, 0}));
  EXPECT_NE(logged.find("make shure the types are the same"), logged.npos);
}

TEST_F(CoreMachineTest, AToyLeavesOutSocketsAndTellsHowFarItsFingerIs) {
  Play(R"(
TYDraggableObject toy=self
TYSocket asked
float near=2
text red=Red
int number=5
bool all
int asks
- Free
    to Choosy on Choose
    to Pulled on Pull
- Choosy
    DraggableIgnoreSocket draggable=toy socket=asked onIgnoredObject=Asked
        ignore={ignoreAll={name=all} ignoreOptions=[{tag={name=red}} {ID={name=number}}]}
    to Free on Release
- Pulled
    DraggableDistanceFromPointer draggable=toy distance=near bigger=Far smaller=Near equal=Just
    to Free on Far
    to Choosy on Near
    to Listening on Just
- Listening
- any
    to Free on Release
    to Choosy on Asked when asks=1
)",
       "SortingGroup\nRigidBody\nBoxCollider isTrigger=true\nTYPhysics\nTYDraggableObject\n");
  auto& toy = *lamp->GetComponent<TYDraggableObject>();
  auto makeSocket = [](std::string tag, int32_t id) -> TYSocket& {
    SceneObject& made = SceneObject::CreateInactive("Socket");
    made.tag = tag;
    if (id) made.AddComponent<TYIdentifier>().ID = id;
    return made.AddComponent<TYSocket>();
  };
  TYSocket &red = makeSocket("Red", 0), &fifth = makeSocket("", 5), &plain = makeSocket("", 0);
  EXPECT_FALSE(toy.socketIgnoreInterogations.Ask(red));
  machine->Send("Choose");
  // One fitting option is enough: red has the tag and fifth the number.
  EXPECT_TRUE(toy.socketIgnoreInterogations.Ask(red));
  EXPECT_TRUE(toy.socketIgnoreInterogations.Ask(fifth));
  EXPECT_FALSE(toy.socketIgnoreInterogations.Ask(plain));
  EXPECT_EQ(machine->GetObject<TYSocket>("asked"), plain) << "also one that it doesn't leave out";
  machine->SetText("red", "");
  EXPECT_FALSE(toy.socketIgnoreInterogations.Ask(plain)) << "no tag is none";
  machine->SetBool("all", true);
  EXPECT_TRUE(toy.socketIgnoreInterogations.Ask(plain));
  machine->Send("Release");
  EXPECT_FALSE(toy.socketIgnoreInterogations.HasListeners());

  toy.SetWorldPosition({0, 0});
  for (auto [finger, state] : {std::pair{3.f, "Free"}, {1.f, "Choosy"}, {2.f, "Listening"}}) {
    // Each answer leads out of Pulled, so it is set again for the next distance.
    machine->SetState("Pulled");
    // The toy is at 0 and near is 2, so a finger at 3 is bigger, at 1 smaller and at exactly 2
    // equal.
    TYDraggableObject::SimulateOnPointerHold(toy, toy, {finger, 0});
    EXPECT_EQ(machine->State(), state);
  }
  EXPECT_FALSE(toy.OnPointerHold.HasListeners());
}

}
