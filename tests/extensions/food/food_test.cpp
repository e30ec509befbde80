#include "engine/effects/particle_renderer.h"
#include "extensions/food/bowls.h"
#include "extensions/food/food_item.h"
#include "extensions/food/food_sources.h"
#include "extensions/food/plate.h"
#include "extensions/food/silverware.h"
#include "extensions/food/soup.h"
#include "tests/fixtures/meal.h"

namespace Tillory::Test {

using Extensions::TYEFoodItem, Extensions::TYEPlate, Extensions::TYESilverware;

static constexpr Color wellDone{0.7f, 0.5f, 0.4f, 1};

// ---- Food

TEST_F(Meal, FoodGoesBiteByBiteAndComesBackWhole) {
  Add("food/pear", 13, "Pear");
  Keep("Pear", "Ann/Sprites/Mouth");
  EXPECT_EQ(Picture("Pear"), "pear-1");
  ASSERT_TRUE(WaitUntil([&] { return Picture("Pear") == "pear-2"; }, 1));
  EXPECT_GT(Get<ParticleRenderer>("bite(Clone)").sortingOrder, Toy("Ann").SortingOrder());
  LetGo();
  Wait(1);
  Restart();
  EXPECT_EQ(Picture("Pear"), "pear-2");
  Feed("Pear", 2);
  EXPECT_EQ(Picture("Pear"), "");
  WaitForPool();
  EXPECT_EQ(Picture("Pear"), "pear-1");
  EXPECT_NEAR(Position("Pear").x, At(13, 0).x, 0.01f);
  EXPECT_TRUE(IsLoose("Pear"));
}

TEST_F(Meal, GrapesLosePiecesAndALollyShrinks) {
  Add("food/grapes", 13, "Grapes");
  Add("food/lolly", 14.5f, "Lolly");
  Feed("Grapes", 0.8f);
  EXPECT_FALSE(Thing("Grapes/Sprites/Tip").IsActive());
  EXPECT_TRUE(Thing("Grapes/Sprites/Middle").IsActive());
  PutAway("Grapes");

  Transform& candy = Thing("Lolly/Sprites/Candy").transform;
  Feed("Lolly", 1.5f);
  EXPECT_LT(candy.LocalScale().x, 0.7f);
  Toy("Lolly").DestroyMe();
  EXPECT_EQ(candy.LocalScale().x, 1);
  WaitForPool();
  Feed("Lolly", 3.5f);
  EXPECT_EQ(Picture("Lolly"), "");
}

TEST_F(Meal, WhatBecomesOfFoodAfterItsLastBite) {
  auto& leftOver = Get<TYEFoodItem>(Add("food/pear", 11, "Pear"));
  leftOver.destroyAfterLastState = false;
  for (int bite = 0; bite < 3; ++bite) EXPECT_TRUE(leftOver.GetItem(true));
  EXPECT_FALSE(leftOver.GetItem(true));
  EXPECT_EQ(Picture("Pear"), "pear-3");

  Ref<TYEFoodItem> gone = Get<TYEFoodItem>(Add("food/pear", 13, "Gone"));
  gone->destroyForever = true;
  Feed("Gone", 3);
  EXPECT_FALSE(gone);

  auto& cake = Get<TYEFoodItem>(Add("food/cake", 20, "Cake"));
  cake.ConsumeFood(true);
  Wait(58);
  EXPECT_EQ(Picture("Cake"), "cake-2");
  Wait(3);
  EXPECT_EQ(Picture("Cake"), "cake-1");
}

TEST_F(Meal, FoodThatIsNoToyShowsItsStatesBelowIt) {
  SceneObject& scoop = SceneObject::CreateInactive("Scoop");
  auto& picture = SceneObject::Create("Picture", &scoop.transform).AddComponent<SpriteRenderer>();
  auto& food = scoop.AddComponent<TYEFoodItem>();
  food.foodSprites = Get<TYEFoodItem>(Add("food/pear", 11, "Pear")).foodSprites;
  food.currentState = -1;
  scoop.SetActive(true);
  food.ConsumeFood(true);
  EXPECT_EQ(picture.sprite, food.foodSprites[1]);
}

TEST_F(Meal, RawFoodIsEatenOnlyOnceItIsCooked) {
  auto& corn = Get<TYEFoodItem>(Add("food/corn", 13, "Corn"));
  corn.eatOnlyIfCooked = true;
  Feed("Corn", 1);
  EXPECT_EQ(Picture("Corn"), "corn-1");
  PutAway("Corn");
  corn.CookFood(true);
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Corn"));
  Wait(0.7f);
  Feed("Corn", 0.8f);
  EXPECT_EQ(Picture("Corn"), "corn-2");
  EXPECT_EQ(Get<SpriteRenderer>("Corn").color, wellDone);
}

TEST_F(Meal, FoodThatIsDisturbedWhileItCooksEndsCookedOrAsNew) {
  struct Case {
    std::string name;
    std::function<void(SceneObject&)> disturb;
    bool isCooked;
  };
  float x = 10;
  for (auto& [name, disturb, isCooked] :
       {Case{"Saved", [&](auto&) { Restart(); }, true},
        Case{"SwitchedOff", [&](auto& corn) { corn.SetActive(false), Wait(2), corn.SetActive(true); }, true},
        Case{"ThrownAway", [&](auto& corn) { Toy(corn).DestroyMe(), WaitForPool(); }, false}}) {
    SCOPED_TRACE(name);
    Get<TYEFoodItem>(Add("food/corn", x += 1.5f, name)).CookFood(true);
    Wait(0.3f);
    disturb(Thing(name));
    Wait(0.1f);
    EXPECT_EQ(Get<TYEFoodItem>(name).isCooked, isCooked);
    EXPECT_NEAR(Get<SpriteRenderer>(name).color.g, isCooked ? wellDone.g : 1, 0.01f);
    EXPECT_TRUE(CanTouch(name));
  }
}

TEST_F(Home, WhatIsEatenComesBackIntoTheShutFridge) {
  Go("Kitchen");
  Tap("Fridge");
  Wait(0.3f);
  Vector2 place = Position("Fridge/Open/Lower/Tomato");
  auto& tomato = Get<TYEFoodItem>("Fridge/Open/Lower/Tomato");
  Carry(tomato, At(-12, 1));
  Tap("Fridge");
  for (int bite = 0; bite < 3; ++bite) tomato.ConsumeFood(true);
  Wait(33);
  EXPECT_FALSE(tomato.object.IsActive());
  Tap("Fridge");
  Wait(0.3f);
  EXPECT_EQ(Picture(tomato), "tomato-1");
  EXPECT_LT(Distance(Position(tomato), place), 0.05f);
  EXPECT_TRUE(CanTouch(tomato));
}

TEST_F(Meal, ATrayDrinkThatIsPutDownGoesBackAlsoWhenTheGameIsLeft) {
  Add("food/drinks-tray", 12, "Tray");
  auto inPool = [] { return Thing("Tray/Pool").transform.ChildCount(); };
  Keep("Tray", At(14.5f, 3));
  EXPECT_TRUE(Shows("Lemonade1/Sprites/Fizz")) << "the first one, too";
  LetGo();
  Wait(1);
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Carry("Tray", At(14.5f, 1));
    EXPECT_EQ(inPool(), 1);
    restarts ? Restart() : Wait(1);
    EXPECT_EQ(inPool(), 2);
  }
  Keep("Tray", "Ann/Sprites/Mouth");
  ASSERT_TRUE(WaitUntil([&] { return inPool() == 2; }, 4));
  LetGo();
  // The glass that was emptied may be handed out again at once, and stays in the hand.
  Keep("Tray", At(14.5f, 3));
  Wait(2);
  EXPECT_EQ(inPool(), 1);
  LetGo();
}

// ---- Plates and cutlery

class Dinner : public Meal {
 protected:
  Dinner() {
    Add("plate", 13, "Plate");
    Add("food/spoon", 14.8f, "Spoon");
  }

  void Ladle() {
    Carry("SoupPot/Pot", "Plate");
    Wait(0.2f);
  }
  static SpriteRenderer& Bite(const Which& cutlery) { return *Get<TYESilverware>(cutlery).foodSprite; }
  static bool IsEmpty(const Which& cutlery) { return Get<TYESilverware>(cutlery).isEmpty(); }
};

TEST_F(Dinner, SpaghettiStaysAloneOnItsPlateUntilAForkHasTakenItAll) {
  Add("food/spaghetti", 11, "Spaghetti");
  Add("food/pear", 9.5f, "Pear");
  Add("food/fork", 19.5f, "Fork");
  Carry("Spaghetti", "Plate");
  Restart();
  EXPECT_FALSE(CanTouch("Spaghetti"));
  Carry("Pear", "Plate");
  EXPECT_FALSE(IsIn("Pear", "Plate"));
  PutAway("Pear");
  Hold("Spoon", "Plate", 1);
  EXPECT_TRUE(IsEmpty("Spoon"));
  Carry("Spoon", At(9.5f, 1));

  for (auto left : {"spaghetti-2", "spaghetti-3", ""}) {
    Hold("Fork", "Plate", 1);
    EXPECT_EQ(Picture("Spaghetti"), left);
    EXPECT_FALSE(IsEmpty("Fork"));
    Feed("Fork", 0.7f);
    EXPECT_TRUE(IsEmpty("Fork"));
  }
  Carry("Pear", "Plate");
  EXPECT_TRUE(IsIn("Pear", "Plate"));
  WaitForPool();
  EXPECT_TRUE(IsLoose("Spaghetti"));
}

TEST_F(Dinner, APlateOverTheBinIsTippedOut) {
  Add("kitchen/bin", 9.5f, "Bin");
  for (auto name : {"Cookie1", "Cookie2"}) Carry(Add("food/cookie", 11.5f, name), "Plate");
  ASSERT_EQ(Get<TYSocket>("Plate").Count(), 2);
  Keep("Plate", "Bin");
  EXPECT_TRUE(WaitUntil([] { return Get<TYEPlate>("Plate").IsBare(); }, 2));
  Wait(1);
  EXPECT_EQ(Picture("Cookie1") + Picture("Cookie2"), "");
  LetGo();
}

TEST_F(Dinner, ThePotGivesTenLadlesThatAllShowAndItsKnobFillsItAgain) {
  Add("kitchen/soup-pot", 10, "SoupPot", 1.95f);
  auto& plate = Get<TYEPlate>("Plate");
  for (int ladle = 1; ladle <= 11; ++ladle) {
    SCOPED_TRACE(ladle);
    plate.RemoveSoup();
    ladle <= 10 ? Ladle() : Tap("SoupPot/Pot");
    EXPECT_FALSE(Get<Extensions::TYESoupLaddleSpawner>("SoupPot").laddleInstance());
    ASSERT_EQ(plate.hasSoup, ladle <= 10);
    if (plate.hasSoup) EXPECT_EQ(Picture(plate.soupInstance), "soup");
  }
  Tap("SoupPot/Knob");
  Wait(0.2f);
  EXPECT_EQ(Thing("SoupPot/Pot/Soup").transform.LocalScale().x, 1);
  Ladle();
  EXPECT_TRUE(plate.hasSoup);

  Keep("SoupPot/Pot", At(11, 6));
  Restart();
  EXPECT_FALSE(Scene::Current().FindFirst<Extensions::TYESoupLaddle>(true));
}

TEST_F(Dinner, SoupLastsFiveSpoonsAndLeavesTheSpoonAsItWas) {
  Add("kitchen/soup-pot", 10, "SoupPot", 1.95f);
  Vector2 size = Bite("Spoon").transform.LocalScale();
  Ladle();
  Carry(Add("food/pear", 20, "Pear"), "Plate");
  EXPECT_FALSE(IsIn("Pear", "Plate"));
  PutAway("Pear");
  for (int spoon = 0; spoon < 5; ++spoon) {
    SCOPED_TRACE(spoon);
    ASSERT_TRUE(Get<TYEPlate>("Plate").hasSoup);
    Hold("Spoon", "Plate", 1);
    if (spoon == 2) Restart();
    EXPECT_NE(Bite("Spoon").color, Color());
    Feed("Spoon", 0.7f);
    EXPECT_EQ(Bite("Spoon").color, Color());
    EXPECT_EQ(Vector2(Bite("Spoon").transform.LocalScale()), size);
  }
  EXPECT_FALSE(Get<TYEPlate>("Plate").hasSoup);
  EXPECT_FALSE(Get<TYEPlate>("Plate").soupInstance);
}

TEST_F(Dinner, ASpoonTakesJamAndCerealAndIsEmptiedOverTheBin) {
  Add("food/jam-jar", 11, "Jam");
  auto& bowl = Get<Extensions::TYEBowl>(Add("food/cereal-bowl", 20, "Bowl"));
  Add("kitchen/bin", 9, "Bin");
  Hold("Spoon", "Jam", 0.2f);
  ASSERT_FALSE(IsEmpty("Spoon"));
  int pieces = bowl.Count();
  Hold("Spoon", "Bowl", 1);
  EXPECT_EQ(bowl.Count(), pieces);
  Feed("Spoon", 0.7f);
  Hold("Spoon", "Bowl", 1);
  EXPECT_EQ(bowl.Count(), pieces - 1);
  EXPECT_EQ(Picture(Bite("Spoon")), "cereal-ring");
  Keep("Spoon", "Bin");
  Wait(0.5f);
  EXPECT_TRUE(IsEmpty("Spoon"));
  LetGo();
}

TEST_F(Dinner, CutleryCarriesWhateverHangsOnIt) {
  Add("food/cookie-jar", 10.5f, "Jar");
  Hold("Spoon", "Jar", 0.2f);
  Carry("Spoon", At(15, 1));
  Restart();
  auto cookie = Get<TYESilverware>("Spoon").foodObj();
  ASSERT_TRUE(cookie);
  Hold("Spoon", "Plate", 1);
  EXPECT_TRUE(IsIn(cookie, "Plate"));
  EXPECT_EQ(Picture(cookie), "cookie-1");
  EXPECT_NEAR(cookie->transform.Scale().x, 1, 0.01f);

  Hold("Spoon", "Jar", 0.2f);
  Carry("Spoon", At(15, 1));
  cookie = Get<TYESilverware>("Spoon").foodObj();
  ASSERT_TRUE(cookie);
  PutAway(cookie);
  EXPECT_TRUE(IsEmpty("Spoon"));
  EXPECT_TRUE(IsLoose(cookie));
}

TEST_F(Dinner, FoodThatIsDippedIntoGivesABiteAndStays) {
  SceneObject& opening = Add("food/jam-jar", 11, "Jar").transform.Find("Opening")->object;
  DestroyNow(opening.GetComponent<Extensions::TYEFoodItemNoSprite>());
  auto &model = Get<TYEFoodItem>(Add("food/pear", 20, "Pear")), &food = opening.AddComponent<TYEFoodItem>();
  food.foodSprites = model.foodSprites;
  food.foodSprite = model.foodSprite;
  food.canTakeWith = model.canTakeWith;
  food.Reset(0);
  Hold("Spoon", "Jar", 1);
  EXPECT_EQ(Bite("Spoon").sprite, model.foodSprite);
  EXPECT_EQ(food.currentState, 1);
  EXPECT_TRUE(opening.IsActive());
}

}
