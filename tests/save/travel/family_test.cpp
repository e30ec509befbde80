#include <random>

#include "core/drawer/bottom_menu.h"
#include "core/sockets/socket.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/house.h"

namespace Tillory::Test {

TEST_F(VisitTest, WhoeverIsTouchedStays) {
  auto family = People(false);
  ASSERT_GT(family.size(), 3u);
  EXPECT_EQ(People(true).size(), 0u);
  GoTo("startroom");
  EXPECT_EQ(People(true), family);
  EXPECT_EQ(People(false).size(), 0u);
  App::Pause(true);
  EXPECT_EQ(People(true).size(), 0u);
  App::Pause(false);
  Wait(5);
  EXPECT_EQ(People(true), family) << "they are back when the app is";

  auto mother = Person("CH_Mum");
  ASSERT_TRUE(BottomMenu::ContainsObjectSlowCheck(mother->object));
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  EXPECT_EQ(People(false), std::multiset<std::string>{"CH_Mum"});
  GoTo("home");
  EXPECT_EQ(People(true), std::multiset<std::string>{"CH_Mum"});
  EXPECT_EQ(People(false).size(), family.size() - 1);
  EXPECT_EQ(Person("CH_Mum")->shareInformations.originGame, "home");
  GoTo("startroom");
  EXPECT_EQ(People(false), std::multiset<std::string>{"CH_Mum"});
  EXPECT_EQ(People(true).size(), family.size() - 1);

  // Thrown away here, she goes home.
  Person("CH_Mum")->DestroyMe();
  Wait(1);
  EXPECT_FALSE(Person("CH_Mum"));
  GoTo("home");
  EXPECT_EQ(People(false), family);
  EXPECT_TRUE(BottomMenu::ContainsObjectSlowCheck(Person("CH_Mum")->object));
  GoTo("home");
  EXPECT_EQ(People(false), family);
  EXPECT_EQ(errors, "");
}

// An ordinary thing doesn't travel by itself: whoever was given it keeps it.
TEST_F(VisitTest, WhoeverIsGivenSomethingStays) {
  GoTo("startroom");
  Wait(5);
  auto mother = Person("CH_Mum");
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  GoTo("home");
  Wait(5);
  ASSERT_EQ(People(true), std::multiset<std::string>{"CH_Mum"});
  auto& hat = Get<TYDraggableObject>("BobbleHat");
  ASSERT_TRUE(Person("CH_Mum")->GetComponent<Extensions::TYECharacterController>()->socketData.hat->Receive(hat));
  EXPECT_EQ(People(true).size(), 0u);
  Restart();
  EXPECT_EQ(People(true).size(), 0u);
  EXPECT_TRUE(FindNamed("BobbleHat")->transform.IsBelow(Person("CH_Mum")->transform));
}

TEST_F(VisitTest, NobodyIsLostOrDoubledByDamage) {
  auto family = People(false);
  GoTo("startroom");
  Wait(5);
  auto father = Person("CH_Dad");
  TYDraggableObject::SimulateOnPointerDown(father->GetComponent<TYDraggableObject>(), *father, {});
  GoTo("home");
  std::string folder = TYGameManager::SharedFolder();
  auto everybody = [&] {
    auto all = People(false);
    all.merge(People(true));
    return all;
  };
  auto damage = [&](const std::string& file, auto change) {
    SCOPED_TRACE(file);
    App::Pause(true);
    std::string whole = *Files::Read(folder + file);
    change(folder + file, whole);
    Open("home");
    EXPECT_EQ(Difference(family, everybody()), "");
    App::Pause(true);
    Open("home");
    EXPECT_EQ(Difference(family, everybody()), "");
    EXPECT_EQ(People(false).size(), family.size() - 1);
  };
  auto remove = [](const std::string& path, const std::string&) { std::filesystem::remove(path); };
  auto cut = [](const std::string& path, const std::string& whole) {
    Files::Replace(path, whole.substr(0, whole.size() - 7));
  };
  auto shift = [](const std::string& path, std::string whole) {
    for (size_t i = 4; i < 12; ++i) whole[i] = 'x';  // an offset
    Files::Replace(path, whole);
  };
  damage("/home/SharedSceneObjectsList.json", remove);
  damage("/home/SharedSceneObjectsList.json", cut);
  damage("/home/Bedroom.roominfo", cut);
  damage("/startroom/SharedSceneObjectsList.json", cut);
  damage("/SharedObjects/home.objects", cut);
  damage("/SharedObjects/startroom.objects.meta", shift);
}

// Bits, cuts and numbers, in any file of the family.
TEST_F(CabinVisitTest, TheGameBeginsWhateverIsDamaged) {
  GoTo("startroom");
  Wait(5);
  auto mother = Person("CH_Mum");
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  GoTo("cabin");
  App::Pause(true);
  std::string family = TYGameManager::SharedFolder(), kept = family + "-kept";
  std::filesystem::copy(family, kept, std::filesystem::copy_options::recursive);
  std::vector<std::string> files;
  for (auto& entry : std::filesystem::recursive_directory_iterator(kept)) {
    if (entry.is_regular_file() && entry.file_size() > 0) files.push_back(entry.path().string().substr(kept.size()));
  }
  std::ranges::sort(files);
  std::minstd_rand random(1);
  for (int i = 0; i < 40; ++i) {
    SCOPED_TRACE(i);
    std::filesystem::remove_all(family);
    std::filesystem::copy(kept, family, std::filesystem::copy_options::recursive);
    std::string path = family + files[random() % files.size()], content = *Files::Read(path);
    for (int count = 1 + random() % 3; count > 0; --count) {
      size_t place = random() % content.size();
      int32_t number = std::array{-1, 0, 0x7FFFFFFF, 1 << 28}[random() % 4];
      switch (random() % 4) {
        case 0:
          content[place] ^= static_cast<char>(1 << random() % 8);
          break;
        case 1:
          content.resize(place + 1);
          break;
        case 2:
          content.insert(place, content.substr(random() % content.size(), 40));
          break;
        case 3:
          content.replace(place, 4, reinterpret_cast<char*>(&number), 4);
          break;
      }
    }
    Files::Write(path, content);
    Open(random() % 2 ? "cabin" : "startroom");
    Wait(3);
    App::Pause(true);
  }
  std::filesystem::remove_all(kept);
}

// A new build of one app begins its rooms anew. Who had moved to another app lives there still.
TEST_F(VisitTest, ANewBuildCallsNobodyBack) {
  GoTo("startroom");
  Wait(5);
  Person("CH_Dad")->UpdateCurrentGame();
  GoTo("home");
  TYSaveManager::Instance()->versioning.recievedGameUpdates = {1};
  Preferences::SetText("LastBuild", "1");
  GoTo("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  EXPECT_EQ(People(true), std::multiset<std::string>{"CH_Dad"});
  GoTo("startroom");
  EXPECT_EQ(People(false), std::multiset<std::string>{"CH_Dad"});
}

// Side by side on one screen: whoever was touched last in one of them lives there.
TEST_F(VisitTest, TwoAppsArePlayedAtOnce) {
  auto family = People(false);
  App::Pause(true), App::Pause(false), Wait(5);
  PlayBeside("startroom", [] {
    for (auto* name : {"CH_Dad", "CH_Mum"}) Person(name)->UpdateCurrentGame();
  });
  Person("CH_Mum")->UpdateCurrentGame();
  App::Pause(true), App::Pause(false), Wait(5);
  EXPECT_EQ(People(true), std::multiset<std::string>{"CH_Dad"});
  EXPECT_EQ(Difference(family, Everybody()), "");
  GoTo("startroom");
  EXPECT_EQ(People(false), std::multiset<std::string>{"CH_Dad"});
  EXPECT_EQ(Difference(family, Everybody()), "");
}

TEST_F(VisitTest, NobodyIsUndressedByTheAppThatTheyHaveLeft) {
  App::Pause(true), App::Pause(false), Wait(5);
  PlayBeside("startroom", [] { Person("CH_Dad")->UpdateCurrentGame(); });
  GoTo("startroom");
  EXPECT_FALSE(Person("CH_Dad")->GetComponent<Extensions::TYECharacterController>()->socketData.outfit->Toys().empty());
}

TEST_F(VisitTest, AFullDiskSendsNobodyAway) {
  GoTo("startroom");
  Wait(5);
  Ref<TYShareItem> father = Person("CH_Dad");
  father->UpdateCurrentGame();
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Create; };
  App::Pause(true);
  Files::mayDo = nullptr;
  App::Pause(false), Wait(5);
  EXPECT_TRUE(father) << "the same one, as he was played with";
  GoTo("home");
  EXPECT_EQ(People(true), std::multiset<std::string>{"CH_Dad"});
}

TEST_F(VisitTest, WhoeverCannotBeSentHomeStays) {
  GoTo("startroom");
  Wait(5);
  Ref<TYShareItem> father = Person("CH_Dad");
  std::string family = TYGameManager::SharedFolder();
  std::filesystem::create_directories(family + "/../outside/Restore");
  for (auto* home : {"", ".", "..", "../outside", "nowhere", "home/Restore/.."}) {
    SCOPED_TRACE(home);
    father->shareInformations.originGame = home;
    father->DestroyMe();
    Wait(1);
    ASSERT_TRUE(father);
  }
  EXPECT_TRUE(std::filesystem::is_empty(family + "/../outside/Restore"));
  father->shareInformations.originGame = "home";
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Sync; };
  father->DestroyMe();
  Files::mayDo = nullptr;
  Wait(1);
  ASSERT_TRUE(father);
  EXPECT_TRUE(std::filesystem::is_empty(family + "/home/Restore"));
  father->DestroyMe();
  Wait(1);
  EXPECT_FALSE(father);
  EXPECT_FALSE(std::filesystem::is_empty(family + "/home/Restore"));
}

TEST_F(VisitTest, HatsAreNotDoubledOnTheWay) {
  auto hats = [] {
    return std::ranges::count_if(Scene::Current().FindAll<TYDraggableObject>(true),
                                 [](auto& toy) { return toy->object.name == "BobbleHat"; });
  };
  ASSERT_TRUE(Person("CH_Dad")->GetComponent<Extensions::TYECharacterController>()->socketData.hat->Receive(
      Get<TYDraggableObject>("BobbleHat")));
  for (auto* app : {"startroom", "home", "startroom", "home"}) {
    SCOPED_TRACE(app);
    GoTo(app);
    Wait(60);
    EXPECT_FALSE(Person("CH_Dad")->BelongToThisGame()) << "nobody has touched him";
    EXPECT_EQ(hats(), 1);
    EXPECT_TRUE(FindNamed("BobbleHat")->transform.IsBelow(Person("CH_Dad")->transform));
    Person("CH_Dad")->UpdateCurrentGame();
  }
}

class LuggageTest : public CabinVisitTest {
 protected:
  void Put(std::string_view toy, std::string_view holder) {
    ASSERT_TRUE(FindNamed(holder)->GetComponentBelow<TYSocket>()->Receive(Get<TYDraggableObject>(toy)));
    Wait(5);
  }
  void GiveToMother(std::string_view toy) {
    auto& slots = Person("CH_Mum")->GetComponent<Extensions::TYECharacterController>()->socketData;
    auto& hand = slots.leftHand->Toys().empty() ? slots.leftHand : slots.rightHand;
    ASSERT_TRUE(hand->Receive(Get<TYDraggableObject>(toy)));
  }
  static std::string Count(std::string_view name) {
    int packed = 0, others = 0;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) {
      if (toy->object.name.starts_with(name))
        ++(toy->transform.IsBelow(FindNamed("Basket")->transform) ? packed : others);
    }
    return Text(packed, " packed, ", others, " not");
  }
};

// Of two cars alike one is packed, and a camera with its six photographs.
TEST_F(LuggageTest, WhatLiesInABasketIsAtHomeAgainAndNeverDoubled) {
  Put("Car1", "Basket"), Put("PhotoCamera", "Basket");
  GiveToMother("Basket");
  for (int trip = 0; trip < 2; ++trip) {
    for (int start = 0; start < 2; ++start) {
      GoTo("startroom");
      Wait(5);
      EXPECT_EQ(Count("Car"), "1 packed, 0 not");
      EXPECT_EQ(Count("Photo"), "7 packed, 0 not");
      Person("CH_Mum")->UpdateCurrentGame();
    }
    GoTo("cabin");
    Wait(5);
    EXPECT_EQ(Count("Car"), "1 packed, 2 not") << "she is only on a visit";
    EXPECT_EQ(Count("Photo"), "7 packed, 7 not");
    Person("CH_Mum")->UpdateCurrentGame();
    Wait(1);
    EXPECT_EQ(Count("Car"), "1 packed, 1 not");
    EXPECT_EQ(Count("Photo"), "7 packed, 0 not");
  }
}

TEST_F(LuggageTest, ItIsAtHomeAgainAlsoWhileThatIsOnTheScreen) {
  Put("Car1", "Basket"), GiveToMother("Basket");
  App::Pause(true), App::Pause(false), Wait(5);
  PlayBeside("startroom", [] { Person("CH_Mum")->UpdateCurrentGame(); });
  App::Pause(true), App::Pause(false), Wait(5);
  EXPECT_EQ(Count("Car"), "1 packed, 2 not");
}

TEST_F(LuggageTest, WhatIsPutIntoItElsewhereComesHome) {
  Put("Car1", "Basket"), GiveToMother("Basket"), GiveToMother("Duckling");
  for (auto* app : {"startroom", "cabin", "startroom"}) {
    GoTo(app);
    Wait(5);
    if (app != house) Person("CH_Mum")->UpdateCurrentGame();
  }
  Put("Duckling", "Car1");
  GoTo("cabin");
  Wait(5);
  Person("CH_Mum")->UpdateCurrentGame();
  GoTo("cabin");
  EXPECT_EQ(Toys().count("Duckling"), 1u);
}

TEST_F(LuggageTest, WhatLiesInAGuestsBasketStaysWhenThatIsSentHome) {
  GoTo("startroom");
  GoTo("cabin");
  Get<TYShareItem>("Basket").shareInformations.originGame = "startroom";
  Put("Car1", "Basket");
  Get<TYDraggableObject>("Basket").DestroyMe();
  Wait(60);
  EXPECT_FALSE(FindNamed("Basket"));
  EXPECT_EQ(Toys().count("Car1"), 1u);
}

TEST_F(VisitTest, WhatIsWornTravelsAlsoInPairsAndUnderAHat) {
  auto slots = []() -> auto& {
    return Person("CH_Dad")->GetComponent<Extensions::TYECharacterController>()->socketData;
  };
  for (auto [slot, name] :
       {std::pair{slots().gloveLeft, "BoxingGloves"}, {slots().wig, "ClownWig"}, {slots().hat, "TopHat"}}) {
    auto& item = Get<TYDraggableObject>(name);
    if (auto stand = item.HoldingSocket()) stand->Remove(item);
    ASSERT_TRUE(slot->Receive(item));
  }
  GoTo("startroom");
  Wait(60);
  for (auto& slot : {slots().outfit, slots().gloveLeft, slots().gloveRight, slots().wig, slots().hat})
    EXPECT_EQ(slot->Toys().size(), 1u) << slot->object.name;
  slots().gloveRight->DiscardAll();
  EXPECT_EQ(slots().leftHand->maxAcceptedItems, 2);
}

// Father moves from one app to the other and back, Mother is sent home, and the lights go out.
TEST_F(CabinVisitTest, APowerCutLosesNobody) {
  auto family = People(false);
  GoTo("startroom");
  GoTo("cabin");
  bool wasCut = true;
  for (int step = 1; wasCut; step += 5) {
    auto aftermath = Disk::aftermaths[step % 4];
    SCOPED_TRACE(Text("step ", step, ", aftermath ", static_cast<int>(aftermath)));
    {
      Disk disk(Device::Storage());
      disk.failing = step;
      disk.isLast = true;
      for (std::string_view app : {"startroom", "cabin"}) {
        GoTo(app);
        Wait(5);
        if (disk.IsDark()) break;
        Person("CH_Dad")->UpdateCurrentGame();
        if (app == "cabin") continue;
        auto mother = Person("CH_Mum");
        mother->BelongToThisGame() ? mother->DestroyMe() : mother->UpdateCurrentGame();
      }
      App::Pause(true);
      wasCut = disk.IsDark();
      Scenes::Close();
      disk.Restart(aftermath);
    }
    for (std::string_view app : {"startroom", "cabin", "startroom"}) {
      SCOPED_TRACE(app);
      Open(app);
      ASSERT_EQ(Difference(family, Everybody()), "");
      App::Pause(true);
    }
  }
}

}
