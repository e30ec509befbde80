/*
 * Sends food through the kitchen's lift, between a lower and an upper hatch, and along the
 * escalator between kitchen and shop. Hatches are named by strings, and a part's path is put
 * together from hatch and part name. A ride shuts the doors, so tests open the hatch at the far
 * end before they touch the food. Rides are also broken off by pauses, restarts and an opened
 * door; an interrupted lift counts as arrived, while a restarted escalator has its food back at
 * the start.
 */
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/food/sliced_cake.h"
#include "locations/bakery/food_lift.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class FoodOnItsWay : public PlayedApp {
 protected:
  FoodOnItsWay() : PlayedApp("bakery") { Go("Kitchen"); }

  static constexpr const char *lower = "LowerHatch", *upper = "UpperHatch";

  static std::string Part(const std::string& hatch, const char* part) { return hatch + "/" + part; }
  static bool IsOpen(const char* hatch) { return Get<TYCBakeryBlueMachine>(hatch).isOpen; }
  void Open(const char* hatch) {
    // Taps only a shut door, so the helper can be called whatever state the hatch is in.
    if (!IsOpen(hatch)) Tap(Part(hatch, "Door"));
    Wait(0.4f);
  }
  void Send(const char* hatch) {
    Tap(Part(hatch, "Start"));
    Wait(1.2f);
  }
  static bool IsLit(const std::string& lamp) { return Get<SpriteRenderer>(lamp).IsEnabled(); }
  static TYCBakeryWire& Wire() { return Get<TYCBakeryWire>("Wire"); }
  static bool Sparks() {
    return Get<Extensions::TYEInstantiateParticleSystem>("FoodLift/Sparks").ParticleSystem()->IsPlaying();
  }
};

TEST_F(FoodOnItsWay, TheLiftShootsFoodUpAndDownThroughShutDoors) {
  Open(lower);
  // The second ride starts where the first one ended, with the door that was opened there.
  for (auto [from, to] : {std::pair{lower, upper}, {upper, lower}}) {
    SCOPED_TRACE(from);
    Tap(Part(from, "Start"));
    WaitFrames(16);
    EXPECT_FALSE(CanTouch("LiftSnail"));
    EXPECT_TRUE(IsLit(Part(from, "Step1")));
    Wait(0.7f);
    EXPECT_TRUE(IsIn("LiftSnail", to));
    EXPECT_FALSE(IsOpen(from) || IsOpen(to) || CanTouch("LiftSnail"));
    EXPECT_FALSE(IsLit(Part(from, "Step1")));
    // Waited for rather than read once, since the lamp needn't be lit at the moment the food
    // arrives.
    EXPECT_TRUE(WaitUntil([&] { return IsLit(Part(to, "Lamp1")); }, 1));
    Open(to);
    EXPECT_TRUE(CanTouch("LiftSnail"));
    EXPECT_EQ(Thing("LiftSnail").transform.Scale(), Vector3(1, 1, 1));
    EXPECT_NEAR(Position("LiftSnail").x, Position(Part(to, "Tray")).x, 0.001f);
  }
  Carry("LiftSnail", At(-12, 0.6f));
  EXPECT_FALSE(IsLit(Part(lower, "Lamp1")));
  Sounds();
  Send(lower);
  EXPECT_FALSE(Heard("lift")) << "it is empty";
}

// The bun lies in the upper tray when the snail comes up. It must leave the whole lift, not just
// that hatch, and end where it can be touched.
TEST_F(FoodOnItsWay, WhatLiesWhereTheLiftArrivesDropsOut) {
  Open(upper);
  Carry("ShelfBun1", Part(upper, "Tray"));
  ASSERT_TRUE(IsIn("ShelfBun1", upper));
  Send(lower);
  EXPECT_TRUE(IsIn("LiftSnail", upper));
  Wait(2);
  EXPECT_FALSE(IsIn("ShelfBun1", "FoodLift"));
  EXPECT_TRUE(CanTouch("ShelfBun1"));
}

TEST_F(FoodOnItsWay, ALiftThatIsLeftOnItsWayHasArrived) {
  for (bool isRestarted : {false, true}) {
    // From the first frame of the ride to well after its end, so each stage is interrupted once by
    // a pause and once by a restart.
    for (int frames : {1, 4, 10, 16, 20, 23, 25, 40}) {
      SCOPED_TRACE(Text("restarted ", isRestarted, " after frames: ", frames));
      // Every round moves the snail to the other hatch, so the direction is worked out anew: up in
      // the first round, down in the second.
      bool wasUp = IsIn("LiftSnail", upper);
      const char *from = wasUp ? upper : lower, *to = wasUp ? lower : upper;
      Open(from);
      Tap(Part(from, "Start"));
      WaitFrames(frames);
      isRestarted ? Restart() : Pause();
      Wait(0.6f);
      Go("FoodLift");
      EXPECT_TRUE(IsIn("LiftSnail", to));
      // The tray that was sent off must be back at its resting height of 0.02, ready for the next
      // ride.
      EXPECT_NEAR(Thing(Part(from, "Tray")).transform.LocalPosition().y, 0.02f, 0.001f);
      Open(to);
      EXPECT_TRUE(CanTouch("LiftSnail"));
    }
  }
}

TEST_F(FoodOnItsWay, TheLiftTakesCakesButNoTowers) {
  auto takeOut = [&](const char* store) -> SceneObject& {
    auto& output = Get<TYSocket>("BigMachine/Output");
    EXPECT_TRUE(Extensions::HandOutWholeCake(Get<TYClickSpawner>(store)));
    SceneObject& cake = output.FirstToy()->object;
    output.DiscardAll();
    Wait(1);
    return cake;
  };
  SceneObject& cake = takeOut("RoundRose");
  Open(upper);
  Carry(cake, Part(upper, "Tray"));
  ASSERT_TRUE(IsIn(cake, upper));
  Carry(cake, "CakePlace");
  Wait(1);
  SceneObject& other = takeOut("WaveLemon");
  Carry(other, "CakePlace");
  Wait(1);
  ASSERT_TRUE(IsIn(other, cake));
  // The same cake went into the lift alone. With a second one on top, both the lift and the
  // escalator refuse it.
  for (auto hatch : {"UpperHatch/Tray", "ShopEscalator/Hatch/Tray"}) {
    Carry(cake, Position(hatch));
    Wait(1);
    EXPECT_FALSE(IsIn(cake, hatch));
  }
}

TEST_F(FoodOnItsWay, ABrokenWireStopsTheLiftUntilATapMendsIt) {
  EXPECT_FALSE(CanTouch("Wire")) << "it lies behind its lid";
  // The wire breaks by itself after a while, hence the long limit. From then on starting the lift
  // moves nothing, and the lid stands open so that the wire can be reached.
  ASSERT_TRUE(WaitUntil([] { return Wire().isBroken; }, 1500));
  Go("FoodLift");
  Send(lower);
  EXPECT_TRUE(IsIn("LiftSnail", lower));
  EXPECT_TRUE(Get<Extensions::TYEClickObjectAnimation>("WireLid").IsOpen());
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Wire().isBroken && Sparks());
  EXPECT_TRUE(Thing("Wire/Cut").IsActive());
  Tap("Wire");
  EXPECT_FALSE(Wire().isBroken || Sparks());
  EXPECT_TRUE(Thing("Wire/Whole").IsActive());
  Send(lower);
  EXPECT_TRUE(IsIn("LiftSnail", upper));
  Tap("WireLid");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Wire"));
}

// ---- The escalator

TEST_F(FoodOnItsWay, TheEscalatorLeadsIntoTheShopAndBack) {
  auto blinks = [&](const char* escalator) {
    // The sign goes on and off, so a single look could miss it; a false result means it stayed
    // dark for the whole 1.2.
    return WaitUntil([&] { return Thing(Part(escalator, "Arrived")).IsActive(); }, 1.2f);
  };
  struct Way {
    const char *from, *to, *room;
  };
  for (auto [from, to, room] :
       {Way{"ShopEscalator", "KitchenEscalator", "Shop"}, {"KitchenEscalator", "ShopEscalator", "Kitchen"}}) {
    SCOPED_TRACE(from);
    Tap(Part(from, "Start"));
    Wait(1.5f);
    EXPECT_TRUE(IsLit(Part(from, "Lamp2")));
    EXPECT_FALSE(IsLit(Part(from, "Lamp3")));
    EXPECT_FALSE(CanTouch("EscalatorPretzel")) << "its door has shut";
    // Changes to the room of arrival in mid-ride, which must not stop the food.
    Go(room);  // it goes on meanwhile
    Wait(2);
    ASSERT_TRUE(IsIn("EscalatorPretzel", to));
    EXPECT_TRUE(blinks(to));
    // The door at the far end may have opened already, so it is tapped only if the pretzel is out
    // of reach.
    if (!CanTouch("EscalatorPretzel")) Tap(Part(to, "Hatch/Door"));
    Wait(0.4f);
    Carry("EscalatorPretzel", Position(Part(to, "Start")) - Vector2(0, 2.5f));
    EXPECT_FALSE(blinks(to));
    EXPECT_FALSE(IsLit(Part(from, "Lamp1")));
    // Put back into the tray because the next round sends it home from here.
    Carry("EscalatorPretzel", Part(to, "Hatch/Tray"));
    ASSERT_TRUE(IsIn("EscalatorPretzel", to));
  }
}

TEST_F(FoodOnItsWay, AnEscalatorThatIsLeftOrOpenedOnItsWayLosesNothing) {
  auto tray = [] { return Thing("ShopEscalator/Hatch/Tray").transform.LocalPosition().y; };
  float rest = tray();
  Tap("ShopEscalator/Start");
  Wait(1.2f);
  EXPECT_GT(tray(), rest + 0.3f);
  // Cut off while the tray is more than 0.3 above its rest: the tray has to be down again, with
  // the pretzel still at the starting end.
  Restart();
  Wait(0.5f);
  EXPECT_NEAR(tray(), rest, 0.001f);
  EXPECT_TRUE(IsIn("EscalatorPretzel", "ShopEscalator"));

  Tap("ShopEscalator/Start");
  Wait(0.8f);
  // Opening the door during the ride lets the pretzel be taken out. The wait of 4 afterwards is
  // longer than the rides above took, so nothing may turn up in the kitchen later, and tray and
  // lamp must be back at rest.
  Tap("ShopEscalator/Hatch/Door");
  Wait(0.3f);
  Carry("EscalatorPretzel", At(-16, 0.6f));
  Wait(4);
  EXPECT_FALSE(IsIn("EscalatorPretzel", "KitchenEscalator"));
  EXPECT_NEAR(tray(), rest, 0.001f);
  EXPECT_FALSE(IsLit("ShopEscalator/Lamp1"));
}

}
