#include <map>
#include <set>

#include "core/sound/sound_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/gloves.h"
#include "extensions/characters/wearables/mannequin.h"
#include "extensions/characters/wearables/wig.h"
#include "extensions/stacking/stackable.h"
#include "save/travel/share_item.h"
#include "save/travel/visitors.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

// Ann stands in the middle of the street, which stays free.
class Clothes : public Home {
 protected:
  using enum CharacterBodyType;

  Clothes() {
    Go("Street");
    Add("people/woman", {1.5f, 0.6f}, "Ann");
  }
  SceneObject& Add(std::string_view prefab, Vector2 place, std::string_view name) {
    SceneObject& thing = Put(prefab, At(place.x, place.y), name);
    WaitFrames(2);
    return thing;
  }
  void Wear(std::string_view item, std::string_view name, const Which& who = "Ann") {
    Carry(Add(Text("clothes/", item), {-4, 1}, name), who);
    Wait(0.6f);
  }
  void TakeOff(const Which& item) {
    Carry(item, At(-6, 1.2f));
    Wait(1);
  }
  static CharacterSocketData& Slots() { return Person("Ann").socketData; }
  static std::string Hair() { return Picture(Person("Ann").visualData.hairRenderer); }
  static float Opacity(const Which& item) { return Thing(item).GetComponentBelow<SpriteRenderer>()->color.a; }
  static float Size(const Which& item) { return Get<TYSprites>(item).transform.Scale().x; }
  static std::vector<Ref<SceneObject>> Previews(const Which& who) {
    std::vector<Ref<SceneObject>> copies;
    for (auto& toy : Thing(who).GetComponentsBelow<TYDraggableObject>(true)) {
      if (WearPreview::IsCopy(toy->object)) copies.push_back(toy->object);
    }
    return copies;
  }
};

TEST_F(Clothes, EachKindIsPreviewedThenPushesOutWhatWasWorn) {
  struct Case {
    const char *worn, *held, *picture;
  };
  for (auto [worn, held, picture] : {Case{"dress", "suit", "suit-stand"},
                                     {"beads", "pearls", "pearls"},
                                     {"round-glasses", "sunglasses", "sunglasses"},
                                     {"clown-wig", "braids-wig", "braids-wig"},
                                     {"hero-mask", "fox-mask", "fox-mask"},
                                     {"cap", "top-hat", "top-hat"},
                                     {"paws", "mittens", "mitten"}}) {
    SCOPED_TRACE(held);
    Wear(worn, "Old");
    ASSERT_TRUE(IsIn("Old", "Ann"));
    Keep(Add(Text("clothes/", held), {-4, 1}, "New"), "Ann");
    Wait(0.3f);
    ASSERT_FALSE(Previews("Ann").empty());
    for (auto& copy : Previews("Ann")) {
      EXPECT_EQ(Picture(copy), picture);
      EXPECT_EQ(Opacity(copy), 1);
    }
    EXPECT_EQ(Opacity("New"), 0.4f);
    EXPECT_EQ(Picture("Old"), "");

    LetGo();
    EXPECT_EQ(Opacity("New"), 1);
    Wait(2);
    EXPECT_TRUE(Previews("Ann").empty());
    EXPECT_TRUE(IsIn("New", "Ann"));
    EXPECT_EQ(Picture("New"), picture);
    EXPECT_FALSE(IsIn("Old", "Ann"));
    EXPECT_NE(Picture("Old"), "");
    EXPECT_LT(Position("Old").y, 2.6f);
    EXPECT_TRUE(Get<TYPhysics>("Old").DraggableCollider()->IsEnabled());
    DestroyNow(&Thing("Old"));
    Thing("New").name = held;
  }
}

TEST_F(Clothes, WhatIsHiddenByAPreviewComesBackForASecondFingerAndForASave) {
  Wear("cap", "Cap");
  Keep(Add("clothes/crown", {-4, 1}, "Crown"), "Ann");
  Slots().hat->DiscardAll();
  WaitFrames(2);
  EXPECT_EQ(Picture("Cap"), "cap");
  LetGo();
  Wait(2);

  Keep("Cap", "Ann");
  Restart();
  Go("Ann");
  EXPECT_TRUE(Previews("Ann").empty());
  EXPECT_NE(IsIn("Crown", "Ann"), IsIn("Cap", "Ann"));
  EXPECT_EQ(Picture("Crown"), "crown");
  EXPECT_EQ(Opacity("Cap"), 1);
}

TEST_F(Clothes, OutfitsFitBabiesOrAllOthersAndTakeTheSizeOfTheBody) {
  for (auto [type, size] : {std::pair{Adult, 1.f}, {Teenager, 0.86f}, {Child, 0.64f}, {Baby, 1.f}}) {
    SCOPED_TRACE(static_cast<int>(type));
    auto& person = PutPerson(type, CharacterGender::Male, At(4, 0.6f));
    Wear(type == Baby ? "romper" : "suit", "Fitting", person);
    Carry(Add(type == Baby ? "clothes/suit" : "clothes/romper", {-4, 1}, "Other"),
          Position(person.socketData.outfit) - Vector2{0, 0.3f});
    Wait(1);
    EXPECT_TRUE(IsIn("Fitting", person));
    EXPECT_FALSE(IsIn("Other", person));
    EXPECT_FLOAT_EQ(Size("Fitting"), size);
    EXPECT_FALSE(CanTouch("Fitting"));
    DestroyNow(&Thing("Other"));
    DestroyNow(&person.object);
  }
}

TEST_F(Clothes, OutfitFollowsPostureAndBodyAlsoAfterARestart) {
  Add("furniture/chair", {4, 1.7f}, "Stool");
  Add("furniture/bed", {7.5f, 1.5f}, "Couch");
  static int dressings;
  dressings = 0;
  auto count = +[](TYEClothing&) { ++dressings; };
  TYEClothing::ShouldSendAnalyticsEvent.Add(count);
  Wear("suit", "Suit2");
  Person("Ann").bodyType = Child;
  Person("Ann").ForceUpdatePositions();
  EXPECT_EQ(Picture("Suit2"), "suit-stand");
  Carry("Ann", "Stool/Seat");
  Restart();
  Go("Ann");
  EXPECT_EQ(Picture("Suit2"), "suit-sit");
  EXPECT_FLOAT_EQ(Size("Suit2"), 0.64f);
  Carry("Ann", "Couch/Place");
  EXPECT_EQ(Picture("Suit2"), "");
  Restart();
  Go("Ann");
  Carry("Ann", At(1.5f, 0.6f));
  Wait(1);
  EXPECT_EQ(Picture("Suit2"), "suit-stand");
  EXPECT_FLOAT_EQ(Size("Suit2"), 0.64f);
  EXPECT_EQ(dressings, 1);
  TYEClothing::ShouldSendAnalyticsEvent.Remove(count);
}

TEST_F(Clothes, OutfitThatIsPushedOffAtOnceHasItsOwnSize) {
  auto& girl = PutPerson(Child, CharacterGender::Female, At(4, 0.6f));
  Carry(Add("clothes/suit", {-4, 1}, "Suit2"), girl);
  girl.socketData.outfit->DiscardAll();
  Wait(1);
  EXPECT_EQ(Picture("Suit2"), "suit-folded");
  EXPECT_FLOAT_EQ(Size("Suit2"), 1);
}

TEST_F(Clothes, WhatCarriesAPileIsNotPutOn) {
  for (const char* name : {"Lower", "Upper"}) {
    SceneObject& outfit = Put("clothes/suit", At(name[0] == 'L' ? -4 : -6, 1), name);
    outfit.SetActive(false);
    outfit.AddComponent<TYEStackable>().ID = "outfit";
    outfit.SetActive(true);
  }
  WaitFrames(2);
  ASSERT_TRUE(Get<TYEStackable>("Upper").AddToStackParent(Get<TYEStackable>("Lower")));
  EXPECT_TRUE(Get<TYDraggableObject>("Lower").socketIgnoreInterogations.Ask(*Slots().outfit));
  Get<TYEStackable>("Lower").UnStack(nullptr);
  EXPECT_FALSE(Get<TYDraggableObject>("Lower").socketIgnoreInterogations.Ask(*Slots().outfit));
}

TEST_F(Clothes, MannequinsShowOutfitsInTheirOwnPostureAndLetThemGo) {
  struct Case {
    const char *figure, *outfit, *picture;
    float size;
  };
  for (auto [figure, outfit, picture, size] : {Case{"mannequin", "suit", "suit-stand", 1},
                                               {"child-mannequin", "suit", "suit-stand", 0.64f},
                                               {"sitting-mannequin", "suit", "suit-sit", 1},
                                               {"baby-mannequin", "romper", "romper", 1},
                                               {"hanger", "suit", "suit-stand", 1}}) {
    SCOPED_TRACE(figure);
    Wear(outfit, "Shown", Add(Text("furniture/", figure), {4, figure[0] == 'h' ? 4.f : 1.5f}, "Dummy"));
    Restart();
    EXPECT_TRUE(IsIn("Shown", "Dummy"));
    EXPECT_EQ(Picture("Shown"), picture);
    EXPECT_FLOAT_EQ(Size("Shown"), size);
    TakeOff("Shown");
    EXPECT_EQ(Get<TYEClothing>("Shown").ClothState(), ClothStateType::Folded);
    EXPECT_FLOAT_EQ(Size("Shown"), 1);
    DestroyNow(&Thing("Shown"));
    DestroyNow(&Thing("Dummy"));
  }
}

TEST_F(Clothes, OnAMannequinOnlyWhatCoversHairHidesTheWig) {
  Wear("clown-wig", "Curls", Add("furniture/mannequin", {4, 1.5f}, "Dummy"));
  for (auto [item, hides] :
       {std::pair{"bunny-ears", false}, {"cap", true}, {"hero-mask", false}, {"lion-mask", true}}) {
    Wear(item, item, "Dummy");
    EXPECT_EQ(Thing("Curls").IsActive(), !hides) << item;
    TakeOff(item);
    EXPECT_TRUE(Thing("Curls").IsActive()) << item;
    DestroyNow(&Thing(item));
  }
}

TEST_F(Clothes, HatHidesHairAndWigUntilItIsTakenOffAlsoAfterARestart) {
  std::string own = Hair();
  Wear("clown-wig", "Curls");
  Wear("cap", "Cap2");
  Restart();
  Go("Ann");
  EXPECT_EQ(Picture("Curls"), "");
  EXPECT_EQ(Hair(), "hairshort");
  TakeOff("Cap2");
  EXPECT_EQ(Picture("Curls"), "clown-wig");
  TakeOff("Curls");
  EXPECT_EQ(Hair(), own);
}

TEST_F(Clothes, ABeardStaysUnderHatsAndWigs) {
  Add("people/grandfather", {5, 0.6f}, "Bert");
  for (auto worn : {"cap", "clown-wig"}) {
    Wear(worn, worn, "Bert");
    ASSERT_TRUE(IsIn(worn, "Bert"));
    EXPECT_EQ(Picture(Person("Bert").visualData.hairRenderer), "hairbeard") << worn;
    TakeOff(worn);
  }
}

TEST_F(Clothes, WigThatWasSavedUnderAHatLandsWhenItsWearerGoesToBed) {
  Add("furniture/bed", {5.5f, 1.5f}, "Couch");
  Wear("clown-wig", "Curls");
  Wear("bobble-hat", "NightCap");
  Restart();
  Go("Ann");
  Carry("Ann", "Couch/Place");
  Wait(3);
  EXPECT_TRUE(IsIn("NightCap", "Ann"));
  EXPECT_FALSE(IsIn("Curls", "Ann"));
  EXPECT_GT(Position("Curls").y, -0.5f);
  EXPECT_FALSE(Get<TYDraggableObject>("Curls").IsFalling());
}

TEST_F(Clothes, SmallHeadsGetSmallHats) {
  Wear("cap", "Cap2", PutPerson(Baby, CharacterGender::Male, At(4, 0.6f)));
  EXPECT_FLOAT_EQ(Size("Cap2"), 0.78f);
  TakeOff("Cap2");
  EXPECT_FLOAT_EQ(Size("Cap2"), 1);
}

TEST_F(Clothes, ExtensionTakesTheHairsColourStaysUnderAHatAndComesOffByItsBow) {
  std::string own = Hair();
  Wear("hair-extension", "Tail");
  EXPECT_EQ(Hair(), own);
  Wear("cap", "Cap2");
  Restart();
  Go("Ann");
  EXPECT_EQ(Picture("Tail"), "hair-extension");
  EXPECT_EQ(Get<SpriteRenderer>("Tail").color, Person("Ann").visualData.hairRenderer->color);
  EXPECT_EQ(Slots().wig->SortingOrder(), 50);
  TakeOff("Cap2");
  TakeOff("Tail");
  EXPECT_FALSE(IsIn("Tail", "Ann"));
  EXPECT_EQ(Get<SpriteRenderer>("Tail").color, (Color{1, 1, 1, 1}));
  EXPECT_FALSE(Thing("Tail/Sprites/sprite_decor").IsActive());
  EXPECT_EQ(Slots().wig->SortingOrder(), 250);
}

TEST_F(Clothes, ClipsLieBeforeAllHairWhicheverCameFirst) {
  auto order = [](const Which& thing) { return Thing(thing).GetComponent<SortingGroup>()->sortingOrder; };
  Wear("hair-clip", "First");
  Wear("hair-extension", "Tail");
  Wear("hair-clip", "Second");
  for (bool isRestored : {false, true}) {
    SCOPED_TRACE(isRestored);
    for (auto* clip : {"First", "Second"}) {
      EXPECT_TRUE(IsIn(clip, "Ann")) << clip;
      EXPECT_GT(order(clip), 300) << clip;
    }
    Restart();
    Go("Ann");
  }
  TakeOff("Tail");
  Wear("wig", "Wig");
  EXPECT_GT(order("First"), Slots().wig->SortingOrder());
}

TEST_F(Clothes, WhatASitterLosesFallsPastTheirSeat) {
  Carry("Ann", Add("furniture/chair", {4, 1.7f}, "Chair"));
  for (std::string kind : {"braids-wig", "fox-mask", "hood"}) {
    SCOPED_TRACE(kind);
    std::string old = "Old " + kind, next = "New " + kind;
    Wear(kind, old);
    ASSERT_TRUE(IsIn(old, "Ann"));
    Wear(kind, next);
    Wait(1.5f);
    EXPECT_TRUE(IsIn(next, "Ann"));
    EXPECT_FALSE(IsIn(old, "Chair"));
    EXPECT_LT(Position(old).y, Position("Chair/Seat").y);
    TakeOff(next);
  }
}

TEST_F(Clothes, GasMaskBreathesDropsGlassesAndShutsTheMouthUntilItIsOff) {
  auto breathes = [] {
    auto sources = Thing("Gas").GetComponentsBelow<TYAudioController>();
    return std::ranges::any_of(sources, [](auto& each) { return each->IsPlaying(); });
  };
  Wear("sunglasses", "Shades");
  Wear("gas-mask", "Gas");
  EXPECT_FALSE(IsIn("Shades", "Ann"));
  EXPECT_TRUE(breathes());
  Wait(3);
  EXPECT_FALSE(breathes());
  Restart();
  Go("Ann");
  EXPECT_FALSE(Slots().mouth->Active());
  EXPECT_FALSE(Slots().glasses->Collider()->IsEnabled());
  TakeOff("Gas");
  EXPECT_FALSE(breathes());
  EXPECT_TRUE(Slots().mouth->Active());
  Carry("Shades", "Ann");
  EXPECT_TRUE(IsIn("Shades", "Ann"));
}

TEST_F(Clothes, NecklaceLiesDanglesAndIsWorn) {
  Wear("locket", "Heart2");
  EXPECT_EQ(Picture("Heart2"), "locket");
  Keep("Heart2", At(-4, 3));
  EXPECT_EQ(Picture("Heart2"), "locket-hanged");
  LetGo();
  EXPECT_EQ(Picture("Heart2"), "locket-folded");
}

TEST_F(Clothes, BoxingGlovesLockBothHandsAndComeOffWholeByEitherHalf) {
  Add("clothes/boxing-gloves", {-4, 1}, "Pair");
  for (bool byLeft : {true, false}) {
    SCOPED_TRACE(byLeft);
    auto slot = [&] { return byLeft ? Slots().gloveLeft : Slots().gloveRight; };
    Carry(Add("food/apple", {4, 1}, "Snack"), Slots().rightHand);
    ASSERT_TRUE(IsIn("Snack", "Ann"));
    Carry("Pair", slot());
    Wait(1);
    EXPECT_FALSE(IsIn("Snack", "Ann"));
    DestroyNow(&Thing("Snack"));
    Restart();
    Go("Ann");
    EXPECT_TRUE(IsIn("Pair", Slots().gloveLeft));
    EXPECT_FLOAT_EQ(Size("Pair"), -0.93f);
    ASSERT_EQ(Thing("Ann").GetComponentsBelow<TYEGloves>(true).size(), 2u);
    EXPECT_FLOAT_EQ(Size(Slots().gloveRight->FirstChild()), 0.93f);
    EXPECT_EQ(Slots().leftHand->maxAcceptedItems + Slots().rightHand->maxAcceptedItems, 0);

    Ref<TYDraggableObject> copy = Slots().gloveRight->FirstChild();
    TakeOff(slot()->FirstChild());
    EXPECT_FALSE(copy);
    EXPECT_TRUE(Thing("Ann").GetComponentsBelow<TYEGloves>(true).empty());  // nor is a preview left
    EXPECT_NEAR(Position("Pair").x, At(-6, 0).x, 0.6f);
    EXPECT_FLOAT_EQ(Size("Pair"), 1);
    EXPECT_EQ(Slots().leftHand->maxAcceptedItems + Slots().rightHand->maxAcceptedItems, 4);
  }
}

TEST_F(Clothes, APairThatIsTakenByItsRightHalfAndLetGoAtOnceIsNotLost) {
  Wear("boxing-gloves", "Pair");
  Press(Slots().gloveRight->FirstChild(), 0.4f);
  Wait(2);
  EXPECT_TRUE(IsIn("Pair", Room()));
}

TEST_F(Clothes, OnlyTheRightGloveTurnsWhenItsWearerSits) {
  Wear("mittens", "Pair");
  Person("Ann").ChangeToSit();
  EXPECT_NEAR(Slots().gloveRight->FirstChild()->LocalRotation(), 360 - 67.8f, 0.01f);
  EXPECT_NEAR(Get<TYEGloves>("Pair").LocalRotation(), 0, 0.01f);
  Person("Ann").ChangeToStanding();
  EXPECT_NEAR(Slots().gloveRight->FirstChild()->LocalRotation(), 0, 0.01f);
}

TEST_F(Clothes, JamMoustacheDropsFromEachBunAlsoWhenSomebodyWearsIt) {
  Add("people/man", {4, 0.6f}, "Bob");
  Add("food/jam-bun", {-4, 1}, "Bun");
  Hold("Bun", Slots().mouth, 2.5f);
  Wait(3);
  EXPECT_EQ(Picture("Moustache"), "jam-moustache");
  EXPECT_LT(Position("Moustache").y, 2.6f);
  Carry("Moustache", "Bob");
  ASSERT_TRUE(IsIn("Moustache", "Bob"));

  ASSERT_TRUE(WaitUntil([] { return CanTouch("Bun"); }, 40));
  Hold("Bun", Slots().mouth, 2.5f);
  Wait(3);
  EXPECT_EQ(Person("Bob").socketData.mask->Count(), 0);
  Restart();
  EXPECT_NEAR(Position("Moustache").x, Position("Ann").x, 1);
  EXPECT_LT(Position("Moustache").y, 2.6f);
}

TEST_F(Home, EverythingInTheDressingRoomCanBeTakenAndPutOn) {
  Go("Dressing");
  auto& adult = PutPerson(CharacterBodyType::Adult, CharacterGender::Male, At(7, 0.5f));
  auto& baby = PutPerson(CharacterBodyType::Baby, CharacterGender::Male, At(5, 0.5f));
  adult.addToMenu = baby.addToMenu = false;
  WaitFrames(2);
  auto items = Thing("Dressing").GetComponentsBelow<TYEClothItem>();
  // A thing of many forms is put on once.
  std::erase_if(items, [](auto& item) { return item->template GetComponent<TYEClothItem>() != item; });
  std::erase_if(items, [](auto& item) { return IsIn(item, "CH_Aunt"); });
  ASSERT_GE(items.size(), 49u);
  for (auto& item : items) {
    SCOPED_TRACE(item->object.name);
    auto& wearer = item.As<TYEClothing>() && item.As<TYEClothing>()->babySize ? baby : adult;
    Carry(item, wearer);
    EXPECT_TRUE(IsIn(item, wearer));
    item->DestroyMe();
  }
}

TEST_F(Home, AllFromTheDressingRoomGoesAlongOnAVisit) {
  Go("Dressing");
  using Worn = std::map<std::string, std::multiset<std::string>>;
  auto look = [] {
    Worn worn;
    for (auto& person : TYECharacterController::characters) {
      for (auto& item : person->GetComponentsBelow<TYDraggableObject>()) {
        if (person->object.name.starts_with("Guest"))
          worn[person->object.name].insert(Text(item->object.name, " as ", Picture(item)));
      }
    }
    return worn;
  };
  int number = 0;
  for (auto& item : Thing("Dressing/Things").GetComponentsBelow<TYDraggableObject>()) {
    auto isWorn = [](auto& entry) {
      return entry.socketTag.name.starts_with("Default\\Char") && !entry.onlyDetectHover;
    };
    if (item->GetComponentAbove<TYECharacterController>() || std::ranges::none_of(item->socketTags, isWorn)) continue;
    auto outfit = item->GetComponent<TYEClothing>();
    auto body = outfit && outfit->babySize ? CharacterBodyType::Baby : CharacterBodyType::Adult;
    auto& guest = PutPerson(body, CharacterGender::Female, At(0, 0.5f), Text("Guest", ++number));
    guest.GetComponent<TYShareItem>()->shareInformations.objectID = number;
    WaitFrames(2);
    if (auto place = item->HoldingSocket()) place->Remove(item);
    auto slots = guest.socketData.Sockets();
    auto slot = std::ranges::find_if(slots, [&](auto& each) { return item->ContainsSocketTag(each->socketTag); });
    ASSERT_TRUE(slot != slots.end() && (*slot)->Receive(item)) << item->object.name;
  }
  Wait(1);
  Worn atHome = look();
  ASSERT_GT(atHome.size(), 60u);
  Open("startroom");
  AwaitedVisitor::BringAll();
  Wait(1);
  Worn away = look();
  for (auto& [guest, things] : atHome) EXPECT_EQ(away[guest], things) << guest;
}

}
