#include "locations/bakery/pizza.h"

#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/fire.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using Custom::Bakery::TYCCreatePizzaHandler;

class Pizza : public PlayedApp {
 protected:
  Pizza() : PlayedApp("bakery") { Go("PizzaRoom"); }

  static TYCCreatePizzaHandler& Handler() { return Get<TYCCreatePizzaHandler>("Pizza1"); }
  static std::string Shown() { return Picture("Pizza1/Sprites/food_sprite"); }
  static Color Tint(const Which& thing) { return Get<TYSprites>(thing).MainSprite()->color; }
  void PutIn() {
    Tap("OvenDoor");
    Wait(0.5f);
    Carry("Pizza1", "Oven/Hearth");
    Tap("OvenDoor");
    Wait(0.4f);
  }
  void TakeOut() {
    Tap("OvenDoor");
    Wait(0.5f);
    Carry("Pizza1", At(-6.4f, 3.7f));
    Tap("OvenDoor");
    Wait(0.5f);
  }
  void Bake() {
    PutIn();
    Wait(5.2f);
    TakeOut();
  }
  SceneObject& CutOff(int number) {
    Carry("Pizza1/Sprites/Slices/Cheese", At(-4.5f + static_cast<float>(number), 0.7f));
    Wait(0.5f);
    return Get<TYClickSpawner>("Pizza1/Sprites/Slices/Cheese").SpawnedDraggable()->object;
  }
};

TEST_F(Pizza, WhatIsOnTheDoughSaysWhatItBecomes) {
  auto& pizza = Handler();
  EXPECT_FALSE(pizza.AddIngredient(""));
  Hold("Ketchup", "Pizza1", 1.2f);
  Wait(1.5f);
  EXPECT_TRUE(IsIn("Ketchup", "Coaster")) << "it is back by itself";
  Press("CheeseMill", 3);
  Press("CheeseMill", 0.1f);
  Carry("MushroomBowl/Place", "Pizza1");
  EXPECT_EQ(pizza.ingredients, (std::vector<std::string>{"Ketchup", "Cheese", "Cheese", "Mushroom"}));
  Restart();
  Wait(0.5f);
  for (auto layer : {"Ketchup", "Cheese", "Mushroom"})
    EXPECT_TRUE(Thing(Text("Pizza1/Sprites/Toppings/", layer)).IsActive()) << layer;
  EXPECT_FALSE(Thing("Pizza1/Sprites/Toppings/Herbs").IsActive());
  Bake();
  EXPECT_EQ(Shown(), "mushroom-1");
  EXPECT_FALSE(Thing("Pizza1/Sprites/Toppings/Cheese").IsActive());
}

TEST_F(Pizza, ABottleThatIsLetGoTooEarlyHasGivenItsSauce) {
  Carry("Ketchup", "Pizza1");
  Wait(2);
  EXPECT_EQ(Handler().ingredients, std::vector<std::string>{"Ketchup"});
  EXPECT_TRUE(IsIn("Ketchup", "Coaster"));
  EXPECT_EQ(Thing("Ketchup").transform.EulerAngles().z, 0);
  Handler().cooked = true;
  Hold("Ketchup", "Pizza1", 1.5f);
  EXPECT_EQ(Handler().ingredients.size(), 1u);
}

TEST_F(Pizza, OfARecipeTheLastIngredientThatIsThereCounts) {
  auto& pizza = Handler();
  pizza.recipes = {{{"Ham", "Cheese"}, {}}, {{"Mushroom"}, {}}};
  pizza.foodSprites = {{"Cheese", pizza.foodSprites.front().foodSprites},
                       {"Cheese too", pizza.foodSprites.back().foodSprites}};
  EXPECT_FALSE(pizza.SearchRecipe());
  pizza.CookPiza();
  EXPECT_FALSE(pizza.cooked) << "plain dough stays dough";
  for (auto name : {"Mushroom (2)", "Cheese", "Ham"}) pizza.AddIngredient(name);
  EXPECT_TRUE(pizza.SearchRecipe());
  pizza.CookPiza();
  EXPECT_EQ(Shown(), "olive-1") << "of two kinds with that name the later one";
}

TEST_F(Pizza, SixSlicesMakeAPizzaAndThenItIsDoughAgain) {
  Press("CheeseMill", 0.2f);
  Bake();
  std::vector<std::string> slices;
  for (int i = 0; i < 4; ++i) slices.push_back(CutOff(i).name);
  EXPECT_EQ(Shown(), "cheese-5");
  Get<TYDraggableObject>(slices[0]).DestroyMe();  // as if it were eaten
  Restart();
  Wait(0.5f);
  EXPECT_EQ(Shown(), "cheese-5");
  EXPECT_EQ(Handler().slicesEaten, 1);
  for (int i = 4; i < 6; ++i) slices.push_back(CutOff(i).name);
  EXPECT_EQ(Shown(), "");
  EXPECT_TRUE(CanTouch("Pizza1")) << "the empty board";
  Restart();
  Wait(0.5f);
  EXPECT_EQ(Shown(), "");
  for (int i = 1; i < 6; ++i) {
    EXPECT_TRUE(Handler().cooked);
    Get<TYDraggableObject>(slices[static_cast<size_t>(i)]).DestroyMe();
  }
  EXPECT_FALSE(Handler().cooked);
  EXPECT_FALSE(Thing("Pizza1").IsActive()) << "it waits for its turn";
}

TEST_F(Pizza, SlicesOfAnEarlierPizzaComeBackForTheNextOne) {
  Press("CheeseMill", 0.2f);
  Bake();
  std::string first = CutOff(0).name, second = CutOff(1).name;
  Handler().Draggable()->DestroyMe();
  Handler().AddIngredient("Cheese");
  EXPECT_TRUE(Handler().SearchRecipe());
  Handler().CookPiza();
  auto& pool = *Get<TYClickSpawner>("Pizza1/Sprites/Slices/Cheese").poolTransform;
  EXPECT_EQ(pool.ChildCount(), 6);
  EXPECT_EQ(Handler().slicesEaten, 0);
}

TEST_F(Pizza, ASliceFindsHomeWhileItsPizzaWaits) {
  Press("CheeseMill", 0.2f);
  Bake();
  std::string slice = CutOff(0).name;
  Handler().Draggable()->DestroyMe();
  Restart();
  Wait(0.5f);
  SceneObject& found = Thing(slice);
  Get<TYDraggableObject>(found).DestroyMe();
  EXPECT_TRUE(IsIn(found, "Pizza1"));
  EXPECT_FALSE(Thing("Pizza1").IsActive());
}

TEST_F(Pizza, AForgottenPizzaBurnsAndTheAlarmPutsOutTheStove) {
  auto& fire = Get<Extensions::TYEFire>("Stove");
  Press("CheeseMill", 0.2f);
  PutIn();
  Wait(3);
  TakeOut();
  EXPECT_FALSE(Handler().cooked) << "too early";
  PutIn();
  Wait(2);
  for (int i = 0; i < 2; ++i) {  // a look at it changes nothing
    Tap("OvenDoor");
    Wait(0.5f);
  }
  Sounds();
  Wait(8.6f);
  EXPECT_EQ(Sounds(), "tick ring ");
  EXPECT_TRUE(Handler().cooked);
  EXPECT_EQ(Tint("Pizza1"), Color());
  Wait(1.5f);
  EXPECT_NE(Tint("Pizza1"), Color());
  EXPECT_EQ(Get<StateMachine>("SmokeDetector").State(), "OnTrigger");
  Wait(4);
  EXPECT_EQ(fire.fireHealth, 0);
  EXPECT_EQ(Get<StateMachine>("SmokeDetector").State(), "Idle");
  Restart();
  Wait(0.5f);
  EXPECT_NE(Tint("Pizza1"), Color());
  TakeOut();
  SceneObject& slice = CutOff(0);
  EXPECT_NE(Tint(slice), Color());
  Get<TYDraggableObject>(slice).DestroyMe();
  EXPECT_EQ(Tint(slice), Color());
  Handler().Draggable()->DestroyMe();
  EXPECT_EQ(Tint("Pizza1"), Color());
}

TEST_F(Pizza, TheRainPutsOutAPizzaAlsoWhenTheStoveIsOut) {
  Get<Extensions::TYEFire>("Stove").StopFire(1);
  Press("CheeseMill", 0.2f);
  PutIn();
  Wait(13.5f);
  auto flames = Get<Extensions::TYEInstantiateParticleSystem>("Oven/Flames").ParticleSystem();
  EXPECT_TRUE(flames->IsEmitting());
  Wait(4);
  EXPECT_FALSE(flames->IsEmitting());
}

TEST_F(Pizza, APizzaBakesWhenTheChildComesBackToIt) {
  Press("CheeseMill", 0.2f);
  Tap("OvenDoor");
  Wait(0.5f);
  Carry("Pizza1", "Oven/Hearth");
  Tap("OvenDoor");
  Go("Flat");
  Wait(7);
  EXPECT_FALSE(Handler().cooked);
  Go("Kitchen");
  Go("PizzaRoom");
  Wait(5.2f);
  EXPECT_TRUE(Handler().cooked);
}

TEST_F(Pizza, TheStoveCracklesForFiveSecondsAfterEachTap) {
  for (int tap = 0; tap < 2; ++tap) {
    Tap("Stove/Bellows");
    Wait(4);
    EXPECT_TRUE(IsSounding("Stove", "crackle"));
  }
  Wait(1.5f);
  EXPECT_FALSE(IsSounding("Stove", "crackle"));
}

TEST_F(Pizza, LogsFeedTheStoveAndGoBackToTheirPile) {
  auto& fire = Get<Extensions::TYEFire>("Stove");
  auto& pile = Get<TYClickSpawner>("LogPile");
  Wait(2);
  fire.StopFire(1);
  Wait(1);
  EXPECT_EQ(fire.fireHealth, 0);
  Tap("StoveDoor");
  Wait(0.5f);
  Carry("LogPile", "Stove/Logs");
  Wait(2);
  EXPECT_GT(fire.fireHealth, 0.9f);
  EXPECT_EQ(pile.AvailItemsCount(), 4);
  Carry("Log1", "LogReturn");
  Wait(0.2f);
  EXPECT_EQ(pile.AvailItemsCount(), 5);
  EXPECT_TRUE(Thing("End5").IsActive()) << "it shows at once";
}

}
