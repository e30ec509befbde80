#include "extensions/builder/builder.h"

#include <filesystem>

#include "core/start/game_manager.h"
#include "engine/content/scenes.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "save/travel/share_item.h"
#include "save/travel/visitors.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class CharacterBuilder : public Showroom {
 protected:
  void Enter() {
    Go("Panels");
    Tap("ToBuilder");
    ASSERT_TRUE(WaitUntil([] { return Scenes::Index() == 2; }));
    Wait(3);
  }
  void Leave() {
    Tap("Exit");
    ASSERT_TRUE(WaitUntil([] { return Scenes::Index() == 1; }, 30));
    Wait(4);
  }
  void Push(std::initializer_list<const char*> buttons) {
    for (const char* button : buttons) Tap(button), WaitFrames(3);
  }
  static Extensions::TYBuilderUI& Bench() { return Get<Extensions::TYBuilderUI>("Builder"); }
  static Extensions::TYECharacterController& Shown() { return *Bench().character; }
  static std::string ShownName() { return Shown().object.name; }
  static std::string Outfit() { return Shown().socketData.outfit->FirstChild()->object.name; }
  static TYValuesEnumerator& Pick(const std::string& what) { return Get<TYValuesEnumerator>("Pick" + what); }
  static bool Says(const char* words) { return Bench().txtConsole->text.find(words) != std::string::npos; }
  static Core::TYShareItem::ShareInformation& Identity(const Which& who) {
    return Get<Core::TYShareItem>(who).shareInformations;
  }
  static int CountPeople(std::string_view name) {
    return static_cast<int>(std::ranges::count_if(Scene::Current().FindAll<Extensions::TYECharacterController>(true),
                                                  [&](auto& each) { return each->object.name == name; }));
  }
};

TEST_F(CharacterBuilder, ShowsEverybodyInTurnAsTheyAre) {
  Enter();
  EXPECT_EQ(Bench().loadedText->text, "Characters Loaded: <b>8</b>");
  EXPECT_EQ(ShownName(), "CH_Dad");
  Push({"Previous"});
  EXPECT_EQ(ShownName(), "CH_BabyGirl");
  EXPECT_EQ(Get<InterfaceText>("PickType/Value").text, "Baby");
  Push({"Next", "Next"});
  EXPECT_EQ(ShownName(), "CH_Mum");
  EXPECT_EQ(Outfit(), "dress");
  EXPECT_EQ(Get<InterfaceText>("PickHair/Value").text, "Hair:hairlong");
  EXPECT_EQ(Get<InterfaceText>("PickClothes/Value").text, "dress");
  EXPECT_TRUE(Bench().emotions->datas[0].clip);
  Carry("CH_Mum", Vector2{1, 1});
  for (int i = 0; i < 6; ++i) Push({"Next"});
  Wait(1);
  EXPECT_LT(Position("CH_Mum").y, -30) << "who was carried off goes back to wait, too";
  EXPECT_NEAR(Distance(Position(Shown()), Position("Studio/Stand")), 0, 0.01);
  EXPECT_EQ(Bench().unsavedText->text, "");
  EXPECT_EQ(Bench().txtConsole->text, "");
}

TEST_F(CharacterBuilder, EveryChoiceCanBeMadeAndIsFoundAgain) {
  Enter();
  for (const char* what : {"Head", "SkinColor", "Hair", "HairColor", "Eyes", "MakeupColor", "Eyebrows", "EyebrowsColor",
                           "Nose", "Mouth", "LipsColor", "Clothes"}) {
    ASSERT_GE(Pick(what).Lenght(), 3u) << what;
    for (int choice = 0; choice < static_cast<int>(Pick(what).Lenght()); ++choice) {
      Pick(what).SetCurrentIndex(choice);
      Bench().SelectCharacter(6);
      Bench().SelectCharacter(0);
      WaitFrames(1);
      EXPECT_EQ(Pick(what).GetCurrentIndex(), choice) << what;
    }
  }
  for (auto& pair : Bench().shoes) {
    Pick("Shoes").SetCurrentIndex(static_cast<int>(&pair - Bench().shoes.data()));
    WaitFrames(2);
    ASSERT_EQ(Shown().socketData.shoes->Toys().size(), 1u);
    EXPECT_EQ(Shown().socketData.shoes->FirstToy()->object.name, pair->object.name);
  }
  EXPECT_EQ(Bench().unsavedText->text, "Unsaved Characters: <b>1</b>");
  Push({"SaveAll"});
  EXPECT_EQ(Bench().unsavedText->text, "");

  float neck = Shown().visualData.headRenderer->transform.Position().y;
  Pick("Type").Left();
  Wait(1);
  EXPECT_EQ(Outfit(), "sailor-romper") << "the last of what babies wear";
  EXPECT_LT(Shown().visualData.headRenderer->transform.Position().y, neck - 0.5f);
}

TEST_F(CharacterBuilder, ANudgeHasItsLimitAndOutlastsSittingAndCloning) {
  Enter();
  auto mouth = [] { return Bench().emotions->interior->transform.Position().y; };
  float built = mouth();
  Bench().joystick->dragged({0, 1, 0});
  EXPECT_EQ(mouth(), built) << "nothing is selected";
  Push({"PickMouth", "PickSkinColor"});
  for (int i = 0; i < 50; ++i) Bench().joystick->dragged({0, 1, 0});
  EXPECT_NEAR(mouth(), built + 0.4f, 0.001);
  Push({"SitDown", "StandUp", "Clone", "ConfirmClone"});
  EXPECT_EQ(ShownName(), "CH_Dad Clone");
  EXPECT_NEAR(mouth(), built + 0.4f, 0.001);
  Bench().joystick->dragged({0, -1, 0});
  EXPECT_NEAR(mouth(), built + 0.38f, 0.001);
}

TEST_F(CharacterBuilder, TheKnobRestsInTheMiddleAndTheFacesOpen) {
  Enter();
  Vector2 middle = Get<RectTransform>("Stick").Rect().Center();
  EXPECT_LT(middle.Length(), 0.01f) << "the knob rests on the stick's pivot";
  Push({"Faces"});
  Wait(1);
  auto wheel = Bench().emotions->emotionsObjects.objectUI;
  EXPECT_TRUE(wheel->IsActive());
  Push({"Next"});
  EXPECT_FALSE(wheel->IsActive());
}

TEST_F(CharacterBuilder, ACloneIsKnownByItsOutfit) {
  Enter();
  Push({"Clone", "ConfirmClone"});
  EXPECT_EQ(Get<InterfaceText>("PickClothes/Value").text, Outfit());
}

TEST_F(CharacterBuilder, NewPeopleGetNamesAndNumbersOfTheirOwn) {
  Enter();
  Identity("CH_Dad").staticObjectID = 77;
  Push({"Clone", "ConfirmClone"});
  EXPECT_EQ(Identity(Shown()).staticObjectID, 0);
  EXPECT_NE(Identity(Shown()).objectID, Identity("CH_Dad").objectID);
  EXPECT_EQ(Outfit(), Person("CH_Dad").socketData.outfit->FirstChild()->object.name);
  Push({"List", "Row CH_Dad", "Clone", "ConfirmClone"});
  EXPECT_TRUE(Says("already exists!"));
  Push({"CancelClone", "New", "New"});
  EXPECT_EQ(ShownName(), "New Male Adult 2");

  for (auto [typed, name] : {std::pair{"CH_Mum", "New Male Adult 2"}, {"CH_Bob", "CH_Bob"}}) {
    Push({"NameField"});
    Bench().nameInput->SetContent(typed);
    Bench().nameInput->Type("\n");
    EXPECT_EQ(ShownName(), name);
  }
  Push({"Import", "Row CH_Uncle", "Import", "Row CH_Grandma", "Import", "Row CH_Friend"});
  EXPECT_EQ(ShownName(), "CH_Friend");
  Wait(15);
  Push({"Import", "Import"});
  EXPECT_EQ(Bench().txtConsole->text, "<color=red>Nothing to import!</color>");
  Wait(0.7f);
  EXPECT_FALSE(Thing("Console").IsActive()) << "saying it again doesn't make it last";
}

TEST_F(CharacterBuilder, AfterwardsTheRoomsAreAsTheyWereSaved) {
  Go("Panels");
  Carry("CH_Winner", At(19, 1));
  Wait(1);
  Vector2 place = Position("CH_Winner");
  Enter();
  Push({"New", "Save"});
  Pause();
  Leave();
  Go("Panels");
  EXPECT_NEAR(Distance(Position(Person("CH_Winner")), place), 0, 0.05);
  EXPECT_EQ(CountPeople("CH_Winner"), 1);
  EXPECT_EQ(CountPeople("New Male Adult") + CountPeople("CH_Dad"), 0);
}

TEST_F(CharacterBuilder, WhoIsDeletedComesBackInNoApp) {
  auto winner = Identity(Person("CH_Winner"));
  Open("home");
  auto aunt = Identity(Person("CH_Aunt"));
  Open("showroom");
  Enter();
  for (auto& who : {winner, aunt}) {
    Identity(Shown()) = who;
    Push({"Delete", "ConfirmDelete"});
    EXPECT_TRUE(Says("was deleted."));
  }
  Leave();
  for (const char* app : {"home", "showroom"}) {
    Open(app);
    AwaitedVisitor::BringAll();
    Wait(0.5f);
    EXPECT_EQ(CountPeople("CH_Winner") + CountPeople("CH_Aunt"), 0) << app;
    EXPECT_EQ(CountPeople("CH_Uncle"), 1) << app;
  }
}

TEST_F(CharacterBuilder, WhoCannotBeDeletedStaysEverywhere) {
  auto winner = Identity(Person("CH_Winner"));
  Enter();
  Identity(Shown()) = winner;
  Files::mayDo = [](Files::Step step, const std::string& path) {
    return step != Files::Step::Write || path.find(".roominfo") == path.npos;
  };
  Push({"Delete", "ConfirmDelete"});
  Files::mayDo = nullptr;
  EXPECT_NE(Errors(), "");
  EXPECT_FALSE(Says("was deleted."));
  EXPECT_EQ(ShownName(), "CH_Dad");
  Push({"CancelDelete"});
  Leave();
  EXPECT_EQ(CountPeople("CH_Winner"), 1);
}

TEST_F(CharacterBuilder, AnEmptyStandTakesEveryButton) {
  Enter();
  Push({"Previous", "Delete", "ConfirmDelete"});
  EXPECT_EQ(ShownName(), "CH_Dad");
  for (int i = 0; i < 7; ++i) Push({"Delete", "ConfirmDelete"});
  EXPECT_TRUE(Says("No characters found."));
  Push({"Next", "Clone", "Delete", "SitDown", "Faces", "Save", "SaveAll", "PickNose", "New"});
  EXPECT_EQ(ShownName(), "New Male Adult");
}

TEST_F(CharacterBuilder, TheDesktopIsThatOfTheDevice) {
  Enter();
  std::string archive = Device::Storage() + "/Desktop/gameData.zip";
  std::filesystem::create_directories(Files::FolderOf(archive));
  ASSERT_TRUE(Files::Write(archive, "old"));
  Push({"Export"});
  EXPECT_FALSE(std::filesystem::exists(archive));
}

}
