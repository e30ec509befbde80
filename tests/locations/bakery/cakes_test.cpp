#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/crafting.h"
#include "locations/bakery/cake_handler.h"
#include "locations/bakery/cake_machines.h"
#include "locations/bakery/cake_socket.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using Extensions::TYECrafting;

class Cakes : public PlayedApp {
 protected:
  Cakes() : PlayedApp("bakery") { Go("Kitchen"); }

  void FillMould(const char* mould) {
    Carry("BakingEgg1", mould);
    Wait(1);
    Carry("FlourBrown", mould);
    Wait(1);
    Hold("BakingMilk", mould, 2);
    Wait(1);
    ASSERT_TRUE(Get<TYECrafting>(mould).GetLastRecipe());
  }
  void Bake() {
    FillMould("Mould1");
    Hold("Mould1", "BigMachine/Funnel", 2.5f);
    Wait(1);
    Tap("Confirm");
    Wait(1);
    Tap("BigMachine/BakeKnob");
    Wait(4);
  }
  // One from the machine's store.
  static SceneObject& TakeOut(const char* spawner) {
    auto& source = Get<TYClickSpawner>(spawner);
    auto& output = Get<TYSocket>("BigMachine/Output");
    output.DiscardAll();
    EXPECT_TRUE(Extensions::HandOutWholeCake(source));
    SceneObject& cake = output.FirstToy()->object;
    output.DiscardAll();
    return cake;
  }
  // A finger rests on it, and lays the slice aside.
  void Cut(SceneObject& cake) {
    Press(cake.transform.Find("Sprites"), 0.6f);
    Wait(1);
  }
  static int SlicesLeft(const Which& cake) { return Get<TYClickSpawner>(cake).itemsLeft; }
};

TEST_F(Cakes, ACakeIsPouredChosenBakedAndTakenOut) {
  Sounds();
  Bake();
  EXPECT_TRUE(IsIn("RoseRoundCake1", "BigMachine/Output"));
  EXPECT_FALSE(CanTouch("RoseRoundCake1")) << "behind the door";
  Tap("BigMachine/Hatch");
  Wait(1);
  Carry("RoseRoundCake1", "CakePlace");
  Wait(1);
  EXPECT_TRUE(IsIn("RoseRoundCake1", "CakePlace"));
}

TEST_F(Cakes, CakesAreStackedDecoratedCarriedAndCutFromTheTop) {
  std::vector<SceneObject*> cakes;
  for (auto store : {"RoundRose", "WaveLemon", "PleatCocoa"}) {
    cakes.push_back(&TakeOut(store));
    Wait(1);
    Carry(*cakes.back(), "CakePlace");
    Wait(1);
    EXPECT_TRUE(IsIn(*cakes.back(), "CakePlace")) << store;
  }
  SceneObject &bottom = *cakes[0], &middle = *cakes[1], &top = *cakes[2];
  EXPECT_EQ(Get<TYCBakeryCakeHandlerv2>(bottom).accepted, 2);
  for (std::string decoration : {"Cherry", "Heart", "Bow"}) {
    Carry(decoration + "Cell", "CakePlace");
    Wait(1);
    EXPECT_TRUE(IsIn("Decoration" + decoration + "1", "CakePlace")) << decoration;
  }
  EXPECT_TRUE(IsIn("DecorationCherry1", top));
  Carry(bottom, At(-6, 0.6f));
  Wait(1);
  EXPECT_FALSE(IsIn(bottom, "CakePlace"));
  EXPECT_TRUE(IsIn(top, bottom));
  for (int i = 0; i < 5; ++i) {
    Cut(top);
    EXPECT_EQ(SlicesLeft(top), 4 - i);
  }
  EXPECT_EQ(Get<TYCBakeryCakeHandlerv2>(bottom).accepted, 1);
  Cut(middle);
  EXPECT_EQ(SlicesLeft(middle), 4);
}

}
