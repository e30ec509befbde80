/*
 * Runs the app with the autotest setting switched on, presses the buttons of its test panels as a
 * finger would, and then looks at the scene, the save and the preferences. CheckedHome writes the
 * setting and starts the app again, so its tests begin in the kitchen with the tab pressed and go
 * on from there to a panel. The fitting tests work on copies of people and clothes and compare
 * counts of components before and after, which shows what a copy leaves behind.
 */
#include <fstream>
#include <set>

#include "autotest/equipment.h"
#include "autotest/pet_wearables.h"
#include "autotest/pets_panel.h"
#include "autotest/reward_panels.h"
#include "core/rewards/gifts.h"
#include "core/utilities.h"
#include "engine/drawing/made_assets.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_wearable.h"
#include "save/save_manager.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class CheckedHome : public Home {
 protected:
  CheckedHome() {
    // Home has been constructed by now, so the setting is written first and Restart then lets the
    // app start with it in place.
    std::ofstream(Device::Storage() + "/device") << "autotest on\n";
    Restart();
    Go("Kitchen");
    Click("Tab");
  }

  void Click(const std::string& button) {
    Tap(button);
    WaitFrames(4);
  }
  // Starts from the tab and goes through the menu of people or pets, so an open list and its menu
  // have to be closed with their Back buttons first.
  FittingPanel& OpenFitting(bool forPets, const std::string& caption) {
    Click(forPets ? "ToPetWear" : "ToPeople");
    Click(caption + " Button");
    return Get<FittingPanel>(forPets ? "PetFitting" : "PeopleFitting");
  }
  template <class T>
  static size_t CountOf() {
    return TYUtilities::FindAllComponentsOfType<T>().size();
  }
  // Copies are known by the start of their names. A person alone counts as 1, a person with an
  // item on as 2.
  static size_t Copies() {
    return std::ranges::count_if(TYUtilities::GetAllSceneObjects(),
                                 [](auto& each) { return each->object.name.starts_with("___ AUTOTEST"); });
  }
};

TEST_F(Home, HasNoPanelsWithoutTheSetting) { EXPECT_FALSE(SceneObject::FindPath("AutoTest Panels")); }

TEST_F(CheckedHome, CopiesAreDressedAndLeaveNoTrace) {
  const size_t shared = CountOf<Core::TYShareItem>(), known = CountOf<Core::TYIdentifier>();
  const size_t toys = CountOf<Core::TYDraggableObject>();
  for (bool forPets : {false, true}) {
    SCOPED_TRACE(forPets);
    FittingPanel& panel = OpenFitting(forPets, "HATS");
    EXPECT_EQ(Copies(), 1u) << "nothing is put on until it is chosen";
    // Nothing is chosen yet, and a step back from there goes to the last item. The step forward
    // then wraps round: of five hats, index 4 is followed by 0.
    Click("PreviousItem");
    EXPECT_EQ(panel.item, std::ssize(panel.items) - 1);
    EXPECT_TRUE(IsIn(FittingPanel::itemName, panel.personGO));
    Click("NextItem");
    EXPECT_EQ(panel.item, 0);
    EXPECT_EQ(Copies(), 2u);
    EXPECT_EQ(CountOf<Core::TYShareItem>(), shared);
    EXPECT_EQ(CountOf<Core::TYIdentifier>(), known);

    panel.AdvanceItem(1);  // these two are cut short
    panel.AdvancePerson(1);
    // Another list is loaded without a frame since the two steps, so whatever they began must not
    // end in a second copy.
    panel.LoadItems("HUMAN");
    WaitFrames(3);
    EXPECT_EQ(Copies(), 1u);
    Click("Items/Back");
    EXPECT_EQ(CountOf<Core::TYDraggableObject>(), toys);
    Click(forPets ? "PetMenu/Back" : "PeopleMenu/Back");
  }

  OpenFitting(false, "SHOES");
  Click("NextItem");
  Pause();
  EXPECT_EQ(Copies(), 0u);
  Click("Tab");
  EXPECT_TRUE(OpenFitting(false, "SHOES").personGO) << "the lists are of the rooms that were loaded";
}

TEST_F(CheckedHome, FiltersChooseWhoIsListed) {
  FittingPanel& panel = OpenFitting(false, "BABY OUTFITS");
  ASSERT_FALSE(panel.items.empty() || panel.persons.empty());
  for (auto& item : panel.items) EXPECT_TRUE(Get<Extensions::TYEClothing>(item).babySize);
  for (auto& who : panel.persons) EXPECT_EQ(Person(who).bodyType, Core::CharacterBodyType::Baby);

  panel.LoadItems("OUTFITS");
  Click("Body0");
  panel.ddnFilters->SetValue(2);
  ASSERT_FALSE(panel.persons.empty());
  for (auto& who : panel.persons) {
    using enum Core::CharacterBodyType;
    EXPECT_TRUE(Person(who).bodyType == Teenager || Person(who).bodyType == Child);
    EXPECT_EQ(Person(who).gender, Core::CharacterGender::Female);
  }

  Click("Body0");
  panel.ddnFilters->SetValue(3);
  WaitFrames(3);
  Click("NextItem");
  EXPECT_FALSE(panel.personGO->GetComponent<Extensions::TYECharacterController>());
  EXPECT_FALSE(Get<Button>("PeopleFitting/Controls/Sit").Interactable());
}

TEST_F(CheckedHome, EachModeOfTheSlideShowChangesItsOwnThings) {
  FittingPanel& panel = OpenFitting(false, "GLASSES");
  panel.sldSlideshow->SetValue(panel.sldSlideshow->maxValue - 0.2f);
  struct Case {
    int mode;
    bool items, persons, postures;
  };
  for (auto [mode, items, persons, postures] : {Case{0, false, true, true},
                                                {1, true, true, false},
                                                {3, false, true, false},
                                                {4, true, false, false},
                                                {5, false, false, true}}) {
    SCOPED_TRACE(mode);
    // A person left sitting by the case before would count as having sat in this one.
    Click("Stand");
    panel.ddnSlideShow0->SetValue(mode);
    std::set<int> seenItems, seenPersons;
    bool hasSat = false;
    Click("Controls/Play");
    // Ten items give 8 * 12 = 96 frames. The values are noted before the wait, so the item and
    // person at the start are counted too.
    for (size_t frame = 0; frame < 8 * (panel.items.size() + 2); ++frame) {
      seenItems.insert(panel.item);
      seenPersons.insert(panel.person);
      hasSat |= Person(panel.personGO).charState() == Core::CharState::Sitting;
      WaitFrames(1);
    }
    Click("Controls/Stop");
    // The set holds one item if the show never changed it, and otherwise must hold the whole list.
    // For persons a second one is enough, as the frames are reckoned by the items.
    EXPECT_EQ(seenItems.size(), items ? panel.items.size() : 1);
    EXPECT_EQ(seenPersons.size() > 1, persons);
    EXPECT_EQ(hasSat, postures);
  }
}

TEST_F(CheckedHome, AThousandRoundsLeaveNothingBehind) {
  FittingPanel& panel = OpenFitting(false, "HATS");
  panel.ddnSlideShow0->SetValue(1);
  panel.sldSlideshow->SetValue(panel.sldSlideshow->maxValue);
  auto play = [&](size_t rounds) {
    panel.SlideShow(true);
    for (size_t round = 0; round < rounds; ++round) {
      ASSERT_TRUE(WaitUntil([&, last = panel.item] { return panel.item != last; }));
    }
    panel.SlideShow(false);
    // Both counts are taken with the same person and item on show, or a bigger outfit would look
    // like something left behind.
    panel.SelectPerson(0);
    WaitFrames(3);
    panel.SelectItem(0);
    Wait(3);
  };
  // Goes through the list once before counting, so that what is made once and then kept doesn't
  // look like a leak after the thousand rounds.
  play(panel.items.size());
  const size_t objects = CountOf<Transform>(), textures = MadeAssets::Count();
  play(1000);
  EXPECT_LE(MadeAssets::Count(), textures);
  EXPECT_LE(CountOf<Transform>(), objects);
}

TEST_F(CheckedHome, TheFatherTakesAllThatTravelsButHimself) {
  OpenFitting(false, "HATS");
  auto dad = AutoTest_Equipment2::GetDad();
  auto hand = dad->socketData.leftHand;
  Click("GiveRoom");
  const int ofRoom = hand->Count();
  EXPECT_GT(ofRoom, 2);
  Click("GiveAll");
  EXPECT_GT(hand->Count(), ofRoom);
  EXPECT_NE(dad->DraggableObject()->CurrentSocketParent(), hand);
  EXPECT_TRUE(dad->socketData.outfit->FirstToy());
  // The hand holds more than two things by now, yet its limit must still be two.
  EXPECT_EQ(hand->maxAcceptedItems, 2);
  Click("TakeAll");
  EXPECT_EQ(hand->Count(), 0);
  Wait(2);
  Restart();
}

TEST_F(CheckedHome, APetIsDroppedIntoTheRoomAndStaysThere) {
  auto& hidden = *TYUtilities::FindAllComponentsOfType<Extensions::TYEPetController>().front();
  Transform* holder = hidden.transform.ParentPointer();
  const std::string name = hidden.object.name;
  hidden.object.SetActive(false);
  Click("ToPets");
  EXPECT_FALSE(hidden.object.IsActiveSelf());
  EXPECT_EQ(hidden.transform.ParentPointer(), holder);

  auto& panel = Get<AutoTest_Pets>("PetsPanel");
  // A button is known by the place of its pet in the list, so the third pet gives 2.
  panel.ButtonPressed(static_cast<int32_t>(std::ranges::find(panel.pets, Ref(hidden)) - panel.pets.begin()));
  // The Ref becomes empty when the sprite is destroyed, which is how the last line can tell.
  Ref<Sprite> photograph = panel.buttons.front()->transform.Child(0).GetComponent<Image>()->sprite;
  ASSERT_TRUE(photograph);
  Wait(3);
  Pause();
  EXPECT_TRUE(IsIn(name, "Kitchen"));
  EXPECT_FALSE(photograph);
}

TEST_F(CheckedHome, HeartsAreCountedAndNeverFewerThanNone) {
  Click("ToHearts");
  auto& panel = Get<AutoTest_Hearts>("HeartsPanel");
  for (auto [button, shown] : {std::pair{"OneLess", "0"}, {"OneMore", "1"}, {"SevenMore", "8"}, {"NoHearts", "0"}}) {
    Click(button);
    EXPECT_EQ(panel.hearts->text, shown) << button;
  }
}

TEST_F(CheckedHome, GiftsThatWereWonCanBeWonAgainAfterAReset) {
  auto win = [&] {
    Thing("Castle").SetActive(true);
    Get<Core::TYDayGiftItem>("Castle").AllocateGift();
    Thing("NightLight").SetActive(true);
    Get<Core::TYGiftItem>("NightLight").AllocateGift(0, Thing("NightLight").transform.ParentPointer());
    Wait(2);
    EXPECT_TRUE(Thing("Castle").IsActive() && Thing("NightLight").IsActive());
  };
  win();
  // Days are stored from 0 and shown from 1, so 3 appears as 4.
  Core::TYSaveManager::Instance()->dailyGifts.currentWeekDay = 3;
  Click("ToDays");
  EXPECT_EQ(Get<AutoTest_Gifts>("DaysPanel").gifts->text, "4");
  Click("ResetWeek");
  EXPECT_EQ(Get<AutoTest_Gifts>("DaysPanel").gifts->text, "1");
  EXPECT_FALSE(Preferences::Has("DGifts"));
  Click("DaysPanel/Back");
  Click("ToHearts");
  Click("ResetGifts");
  // The rooms show the reset after a new start, when both gifts are hidden and can be won a second
  // time.
  Restart();
  EXPECT_FALSE(Thing("Castle").IsActive() || Thing("NightLight").IsActive());
  win();
}

TEST_F(CheckedHome, ANewDayComesOnDemand) {
  AllowDailyWindow();
  Go("Kitchen");
  Click("Tab");
  OpenFitting(false, "HATS");
  Get<Core::TYDayReward>("DayRewards").BeginDailyGift();
  Wait(2);
  EXPECT_FALSE(Core::TYDayReward::popUpState) << "not behind a panel that covers the room";

  // With this day's gift collected, the window that comes at the end has to be owed to NewDay.
  Core::TYSaveManager::Instance()->dailyGifts.CollectDay();
  for (auto* button : {"Items/Back", "PeopleMenu/Back", "ToDays", "NewDay"}) Click(button);
  EXPECT_TRUE(WaitUntil([] { return Core::TYDayReward::popUpState; }));
}

}
